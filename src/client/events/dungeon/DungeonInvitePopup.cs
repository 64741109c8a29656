/*
 * Lists the player's friends with ticks and calls the ticked ones, or the clan's chat room, to the
 * fight. The ticks live in isSelect of the items in DungeonData.friendList, so the rows, the box
 * for all and the request work on the same objects. A row reports a tick by DungeonInviteSelect,
 * and the window reaches the rows by DungeonInviteSelectAll. The last clan call is kept in
 * UserPrefs, by day and by fight.
 */
namespace Snoutkin.Client;

/// <summary>Calls friends and the clan to the own boss.</summary>
public sealed class DungeonInvitePopup : UIWin
{
    /// <summary>
    /// The first key holds the day of the last clan call, the second the dungeonKey of the fight it
    /// was for.
    /// </summary>
    private const string ClanDayKey = "dungeon_clan_invite", ClanFightKey = "dungeon_clan_inviteKey";

    [Child("Panel/Content/List")] private VirtualList _mVList = null!;
    [Child("Panel/Content/NoDataHint")] private Node _mEmptyText = null!;
    [Child("Panel/Content/All")] private UICheckButton t_checkbox = null!;
    [Child("Panel/Content/Clan")] private Button x_button = null!;
    [Child("Panel/Content/Invite")] private Button _invite = null!;

    private bool hasClanInvited;

    private static DungeonData Data => DungeonMgr.Instance.dungeonData;
    private static List<DungeonInviteItemData> Friends => Data.friendList ?? [];

    /// <summary>Days begin at noon, so that a call of the evening is not followed by another after midnight.</summary>
    private static double Today => Math.Round(Utils.getTime(false) / 86400.0);

    protected override void OnAwake()
    {
        base.OnAwake();
        // Friends is read when a row is asked for, so a newly parsed list needs only a Rebuild.
        _mVList.OnRequestItem = item => item.gameObject.Get<DungeonInviteListItem>()!.Show(Friends[item.Index], item.Index);
        t_checkbox.SetValueChangeCallback(SelectAll);
        _invite.OnClick += InviteButton_OnClick;
        x_button.OnClick += ClanButton_OnClick;
    }

    protected override void OnBind()
    {
        base.OnBind();
        AddListener(EventNames.DungeonInviteSelect, _ => OnChosen());
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // The friends come a frame later at the earliest; until then neither old rows nor the hint
        // may show.
        _mVList.ClearList();
        _mEmptyText.SetActive(false);
        StartRoutine(DungeonMgr.Instance.GetInviteListData(() =>
        {
            _mEmptyText.SetActive(Friends.Count == 0);
            _mVList.Rebuild(Friends.Count);
            ShowCount();
        }));
        ShowClanButton();
    }

    /// <summary>Counted anew each time: ticks stay when the window is closed.</summary>
    private void ShowCount() => t_checkbox.SetCheckBtnStatus(Friends.Count > 0 && Friends.TrueForAll(static friend => friend.isSelect));

    private void ShowClanButton()
    {
        bool isSameFight = UserPrefs.GetString(ClanFightKey) == Data.dungeonKey;
        // A call counts for one fight only: another dungeonKey drops both stored values and opens
        // the button again.
        if (!isSameFight)
        {
            UserPrefs.DeleteKey(ClanFightKey);
            UserPrefs.DeleteKey(ClanDayKey);
        }
        // Both sides are whole day numbers, small enough for a float to hold exactly: 20000 -
        // 20000 is 0 and locks, 20001 - 20000 is 1 and does not.
        hasClanInvited = isSameFight && Today - UserPrefs.GetFloat(ClanDayKey) < .1;
        Utils.SetButtonLocked(x_button, hasClanInvited || Global.UserData.FamilyId == 0);
    }

    private void SelectAll(bool isOn)
    {
        // The items come first: rows that listen now change by the event, but a row bound later
        // takes its tick from isSelect.
        foreach (var friend in Friends)
            friend.isSelect = isOn;
        EventCenter.Invoke(EventNames.DungeonInviteSelectAll, isOn);
        OnChosen();
    }

    /// <summary>Others may be called now.</summary>
    private void OnChosen()
    {
        ShowCount();
        Utils.SetButtonLocked(_invite, false);
    }

    private void InviteButton_OnClick()
    {
        if (Friends.Count > 0)
            StartRoutine(DungeonMgr.Instance.SendAssistReq(() =>
            {
                if (this.IsAlive())
                    Utils.SetButtonLocked(_invite, true);
            }));
    }

    /// <summary>
    /// The day is stored only after SendDungeonHelp has returned true, so a closed room leaves the
    /// player free to try again.
    /// </summary>
    private void ClanButton_OnClick()
    {
        if (Global.UserData.FamilyId == 0)
            TopTip.Show(Language.GetText("Leaderboard.Tip.NoClan"));
        else if (hasClanInvited)
            TopTip.Show(Language.GetText("DUNGEON.INVITE.TIP"));
        else if (DungeonMgr.Instance.SendDungeonHelp())
            RememberClanCall();
        else
            TopTip.Show(Language.GetText("UI.quietMessage.sendfail"));
    }

    private void RememberClanCall()
    {
        TopTip.Show(Language.GetText("UI.quietMessage.SendSucce"));
        UserPrefs.SetFloat(ClanDayKey, (float)Today);
        UserPrefs.SetString(ClanFightKey, Data.dungeonKey ?? "");
        // Reads the stored values back, which sets hasClanInvited and locks the button at once.
        ShowClanButton();
    }
}

public sealed class DungeonInviteListItem : Component
{
    [Child("Stripe")] private Node t_background = null!;
    [Child("Avatar")] private PlayerAvatar t_avator = null!;
    [Child("Name")] private Text t_name = null!;
    [Child("CheckButton")] private UICheckButton t_checkbox = null!;
    private DungeonInviteItemData? inviteData;

    protected override void Awake()
    {
        t_checkbox.SetValueChangeCallback(isOn =>
        {
            inviteData!.isSelect = isOn;
            EventCenter.Invoke(EventNames.DungeonInviteSelect, isOn ? 1 : 0);
        });
        this.Hear(EventNames.DungeonInviteSelectAll, isOn => t_checkbox.SetCheckBtnStatus(isOn is true));
    }

    public void Show(DungeonInviteItemData invite, int index)
    {
        // Bound before the box is set: its callback writes to inviteData, so from here on a tick
        // belongs to this friend and not to the one shown before.
        inviteData = invite;
        t_background.SetActive(index % 2 == 0);
        t_avator.SetPlayerData(invite.friendData);
        t_name.Content = invite.friendData.Name;
        t_checkbox.SetCheckBtnStatus(invite.isSelect);
    }
}
