/*
 * Shows a player's name and badge through SetData, which remembers the player and the options,
 * restores the template's look with ShowPlain and lets ShowVip paint over it for members. The
 * template's look is caught once, at the first SetData, and is the base for each later drawing.
 * The name and membership events redraw only an item that shows the local player.
 */
namespace Snoutkin.Client;

/// <summary>A player's name, red and with a badge for members.</summary>
public sealed class NameItem : Component
{
    public const string SVIPIconName = "svip_icon";
    public const string VIPIconName = "Vip1Icon";

    private const int UsualLength = 8;
    private static readonly Color VipColor = new(1, 0, 0);

    [Child("Name")] private Text _userNameText = null!;
    [Child("VipIcon", Optional = true)] private Image? _vipIcon;

    private bool _hideIconWhenNotVip = true;
    private int _nameMaxLen = UsualLength;
    /// <summary>
    /// Whether members see the badge: taken from the template in Awake, unless
    /// ResetVipIconDefaultVisiable sets it later.
    /// </summary>
    private bool _vipIconDefaultVisiable;
    private int _uid;

    /// <summary>How the template shows players without a membership.</summary>
    private (Color Name, Look Icon)? _plain;
    /// <summary>
    /// The outline's colour in the template, caught before ShowVip can turn it white.
    /// </summary>
    private Color? _rim;

    private Outline? NameOutline => _userNameText.Get<Outline>();

    protected override void Awake()
    {
        _vipIconDefaultVisiable = _vipIcon?.Node.ActiveSelf ?? false;
        this.Hear(EventNames.UserNameChangeEvent, OnNameChange);
        this.Hear(EventNames.VipExpired, OnVipChange);
        this.Hear(EventNames.SVIPValueChange, OnVipChange);
    }

    /// <summary>
    /// Until SetData has run, _plain is null and _uid names nobody, so events are ignored.
    /// </summary>
    private bool IsLocalPlayer => _plain != null && _uid == Global.UserData.Uid;

    private void OnNameChange(object? name)
    {
        if (IsLocalPlayer && name is string { Length: > 0 } text)
            _userNameText.Content = Utils.ShortenNick(text, _nameMaxLen);
    }

    private void OnVipChange(object? _)
    {
        // Passes on the stored options, so the redrawn name keeps the length and icon rule its
        // caller chose.
        if (IsLocalPlayer)
            SetData(Global.UserData, _hideIconWhenNotVip, _nameMaxLen);
    }

    public void ResetVipIconDefaultVisiable(bool visible) => _vipIconDefaultVisiable = visible;

    public void SetData(PlayerBaseData player, bool hideIconWhenNotVip = true, int nameMaxLen = UsualLength)
    {
        (_hideIconWhenNotVip, _nameMaxLen, _uid) = (hideIconWhenNotVip, nameMaxLen, player.Uid);
        // Read only the first time: after a member has been shown the text is red, and reading it
        // again would make red the plain colour.
        _plain ??= (_userNameText.Color, _vipIcon?.Look ?? Look.Normal);
        // Names are the players' own words, not markup.
        _userNameText.RichText = false;
        _userNameText.Content = Utils.ShortenNick(player.Name, nameMaxLen);
        // Comes before the membership check because an item can be given another player, and a
        // member's red and badge must not stay on the next name.
        ShowPlain();
        if (player.IsSVIP)
            ShowVip(SVIPIconName);
        else if (player.IsVip)
            ShowVip(VIPIconName);
    }

    private void ShowPlain()
    {
        _userNameText.Color = _plain!.Value.Name;
        if (NameOutline is { } outline)
            (outline.Enabled, outline.Color) = (true, _rim ??= outline.Color);
        if (_vipIcon == null)
            return;
        _vipIcon.Look = _plain.Value.Icon;
        // Without this option the icon's active state is left alone here.
        if (_hideIconWhenNotVip)
            _vipIcon.Node.SetActive(false);
    }

    private void ShowVip(string iconName)
    {
        // Red on blue is read only with a light rim, which texts on paper do not need.
        bool isOnDark = _plain!.Value.Name.R > .8f;
        _userNameText.Color = VipColor;
        // A white name (red part 1) counts as standing on dark and gets the rim; a dark one (0.2)
        // has its outline turned off until ShowPlain enables it again.
        if (NameOutline is { } outline)
            (outline.Enabled, outline.Color) = (isOnDark, Color.White);
        if (_vipIcon == null)
            return;
        // A template that hides its badge keeps it hidden for members too.
        _vipIcon.Node.SetActive(_vipIconDefaultVisiable);
        // Undoes the template's look that ShowPlain has just put back.
        _vipIcon.Look = Look.Normal;
        _vipIcon.Sprite = GlobalAssets.GetSprite(Global.Assets.CommonAtlas, iconName);
        _vipIcon.SetNativeSize();
    }
}
