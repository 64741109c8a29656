/*
 * Shows the player's picture, name and four amounts and keeps them current. OnEnable fills in
 * everything through SetContent; after that, each event in Listeners refreshes only its own part.
 * Both ways read Global.UserData, so the amounts never come from the event itself.
 */
namespace Snoutkin.Client;

/// <summary>The player's face, name and amounts at the head of the menu.</summary>
public sealed class UIMenuPlayerInfo : Component
{
    private const int LongestName = 8;

    [Child("Avatar")] private PlayerAvatar _playerAvatar = null!;
    [Child("Name")] private NameItem _nameItem = null!;
    [Child("Star/Text")] private Text _star = null!;
    [Child("Energy/Text")] private Text _energy = null!;
    [Child("Diamond/Text")] private Text _diamond = null!;
    [Child("Money/Text")] private Text _money = null!;

    /// <summary>
    /// Looked up at each use and not stored, so a replaced user data object is picked up at the
    /// next refresh.
    /// </summary>
    private static UserData Player => Global.UserData;

    protected override void Awake()
    {
        foreach (var (name, handler) in Listeners)
            this.Hear(name, handler);
    }

    /// <summary>
    /// A new amount needs a row here and a call in SetContent; otherwise it is either not updated
    /// or empty at first.
    /// </summary>
    private (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.StarChanged, OnStarChanged),
        (EventNames.EnergyChanged, OnEnergyChanged),
        (EventNames.DiamondChanged, OnDiamondChanged),
        (EventNames.MoneyChanged, OnMoneyChanged),
        (EventNames.AvatarChangeEvent, OnAvatarChanged),
        (EventNames.PicFrameChangeEvent, OnPicFrameChanged),
    ];

    protected override void OnEnable() => SetContent();

    /// <summary>
    /// The amount handlers ignore their argument and can be called with null. The picture handlers
    /// would do nothing with null, so SetPlayerData stands in for them.
    /// </summary>
    public void SetContent()
    {
        OnStarChanged(null);
        OnEnergyChanged(null);
        OnDiamondChanged(null);
        OnMoneyChanged(null);
        _nameItem.ResetVipIconDefaultVisiable(true);
        _nameItem.SetData(Player, true, LongestName);
        _playerAvatar.SetPlayerData(Player);
    }

    private static void Show(Text text, UserPropertyData property) => text.Content = StringUtils.FormatNumberWithSplit(property.ValueOnShow);

    private void OnStarChanged(object? _) => Show(_star, Player.Star);
    private void OnEnergyChanged(object? _) => Show(_energy, Player.Energy);
    private void OnDiamondChanged(object? _) => Show(_diamond, Player.Diamond);
    private void OnMoneyChanged(object? _) => Show(_money, Player.Money);

    private void OnAvatarChanged(object? headId)
    {
        // Anything but an int is ignored. The event brings only the id; the picture's address is
        // read from the player.
        if (headId is int id)
            _playerAvatar.UpdateHead(id, Player.HeadUrl);
    }

    private void OnPicFrameChanged(object? frameId)
    {
        if (frameId is int id)
            _playerAvatar.SetPicFrame(id);
    }
}
