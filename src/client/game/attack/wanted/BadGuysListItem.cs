/*
 * Shows one bad guy with clan, harm done and a button that opens the warrant window. SetData fills
 * the row from a BadGuysData, which it keeps for the button and for the event that a warrant was
 * used. A tap on the avatar sends the player and a screen position, from which BadGuysPanel places
 * its menu.
 */
namespace Snoutkin.Client;

/// <summary>One bad guy, and the button that puts a price on them.</summary>
public sealed class BadGuysListItem : Component
{
    [Child("PlayerInfo")] private PlayerInfoNode _avatar = null!;
    [Child("Clan")] private Node _clanInfo = null!;
    [Child("Clan/Icon")] private Image _clanIcon = null!;
    [Child("Clan/Name")] private Text _clanName = null!;
    [Child("Sign")] private Text _signText = null!;
    [Child("Harm/Fire")] private Node _fireInfo = null!;
    [Child("Harm/Fire/Num")] private Text _fireNumText = null!;
    [Child("Harm/Steal")] private Node _stealInfo = null!;
    [Child("Harm/Steal/Num")] private Text _stealNumText = null!;
    [Child("Wanted")] private Button _wantedBtn = null!;
    private BadGuysData? _data;

    protected override void Awake()
    {
        // _data is read at the moment of the tap, so this one subscription serves whichever player
        // the row shows by then.
        _wantedBtn.OnClick += () => UIManager.Open(WinID.WantedBadGuysPanel, _data);
        _avatar.SetAvatarClickHandle(player => EventCenter.Invoke(EventNames.ShowClanOperationMenuEvent,
            new OperationMenuData(Screens.WorldToScreen(_avatar.Avatar.Node.Position), player)));
        this.Hear(EventNames.AllWarrantUseEvent, OnAllWarrantUse);
    }
    public void SetData(BadGuysData data)
    {
        _data = data;
        _avatar.SetPlayerData(data, hideIconWhenNotVip: true, nameMaxLen: 8);
        _clanInfo.SetActive(data.FamilyId > 0);
        _clanName.Content = data.FamilyName ?? "";
        _clanIcon.Sprite = GlobalAssets.GetSprite(Global.Assets.ClanIconAtlas, "sys_clan_icon_" + data.FamilyIcon);
        _signText.Content = Language.GetText(data.CanTj == 1 ? "BadGuys.Item.Can.Wanted" : "BadGuys.Item.Had.Wanted");
        ShowHarm(_fireInfo, _fireNumText, data.Attack);
        ShowHarm(_stealInfo, _stealNumText, data.Steal);
        Utils.SetButtonLocked(_wantedBtn, data.CanTj == 0);
    }

    private static void ShowHarm(Node info, Text text, int count)
    {
        info.SetActive(count > 0);
        text.Content = StringUtils.FormatBigNumber(count, 1);
    }

    private void OnAllWarrantUse(object? player)
    {
        if (_data == null || player is not PlayerBaseData { Uid: var uid } || uid != _data.Uid)
            return;
        // Each row hears the event, and the uid picks the right one. The change is written into
        // the data as well as the button, so filling the row again from the same object keeps it
        // locked.
        _data.CanTj = 0;
        Utils.SetButtonLocked(_wantedBtn, true);
    }
}
