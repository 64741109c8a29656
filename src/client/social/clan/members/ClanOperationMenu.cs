/*
 * Offers actions on the player whose avatar was clicked and shows only those that the user's own
 * position allows. SetData stores the target and sets the buttons, and Bind wraps the actions so
 * that the menu hides after a click. Appointing, resigning and kicking out pass through Ask, which
 * wants a confirmation first. Their results reach the rows and the clan window as events, so this
 * menu changes no list itself.
 */
namespace Snoutkin.Client;

/// <summary>What the player can do with a member, an applicant or a member of another clan.</summary>
public sealed class ClanOperationMenu : Component
{
    private const string Texts = "Clan.MemberView.";

    [Child("Ground/AddFriend")] private Button _addFriendBtn = null!;
    [Child("Ground/ViceLeader")] private Button _manageViceLeaderBtn = null!;
    [Child("Ground/ViceLeader/Text")] private Text _manageViceLeaderText = null!;
    [Child("Ground/Resign")] private Button _resignBtn = null!;
    [Child("Ground/ViewIsland")] private Button _viewOrbelleBtn = null!;
    [Child("Ground/KickOut")] private Button _kickOutBtn = null!;

    private ClanMemberInfoData? _memData;
    private PlayerBaseData? _baseData;
    /// <summary>
    /// This only picks the question that is asked; Appoint works out the position again from the
    /// member.
    /// </summary>
    private int _toPosition;

    protected override void Awake()
    {
        Bind(_viewOrbelleBtn, () => UIManager.Open(WinID.ViewOrbellePanel, _baseData));
        Bind(_addFriendBtn, AddFriend);
        Bind(_manageViceLeaderBtn, () => Ask(_toPosition == (int)ClanPosition.ViceChief ? "Appoint" : "Dismiss", Appoint));
        Bind(_resignBtn, () => Ask("Resign.Confirm", Resign));
        Bind(_kickOutBtn, () => Ask("KickOut.Confirm", KickOut));
    }

    /// <summary>
    /// Actions run only with a player set, so they may rely on _baseData; the menu is hidden in
    /// either case.
    /// </summary>
    private void Bind(Button button, Action action) => button.OnClick += () =>
    {
        if (_baseData != null)
            action();
        EventCenter.Invoke(EventNames.HideClanOperationMenuEvent);
    };

    public void SetData(OperationMenuData data)
    {
        (_baseData, _memData) = (data.baseData, data.memberData);
        var own = (ClanPosition)Global.UserData.FamilyPosition;
        // Applicants come without member data and so never count as members of the own clan, which
        // hides the three leader buttons for them.
        bool isOwnClan = _memData != null && ClanMgr.Instance.CheckClanData?.familyId == Global.UserData.FamilyId;
        bool isChief = isOwnClan && own == ClanPosition.Chief;
        bool isViceChief = _memData?.position == (int)ClanPosition.ViceChief;
        _toPosition = (int)(isViceChief ? ClanPosition.Member : ClanPosition.ViceChief);
        _manageViceLeaderText.Content = Language.GetText(Texts + (isViceChief ? "OperationMenu.Btn6" : "OperationMenu.Btn2"), true);
        _manageViceLeaderBtn.Node.SetActive(isChief);
        _resignBtn.Node.SetActive(isChief);
        // A vice chief can remove only members whose position number is above his own, so another
        // vice chief is spared. isOwnClan already implies that _memData is set.
        _kickOutBtn.Node.SetActive(isChief || isOwnClan && own == ClanPosition.ViceChief && _memData!.position > (int)ClanPosition.ViceChief);
    }

    private void AddFriend() => CoroutineProxy.Start(AddFriendMgr.Instance.SendAddFriendRequest(_baseData!.Uid, static isSent =>
    {
        if (isSent)
            Tip("Friend.AddFriend.Apply.Succ");
    }, handleResultTips: true));

    private static void Tip(string key) => TopTip.Show(Language.GetText(key, true), 2);

    private void Ask(string key, Action<ClanMemberInfoData> action)
    {
        // The member is captured here, so the confirmation acts on the one named in the dialog
        // even if the menu has been given another since.
        if (_memData is { } member)
            UICommonDialogSnout.Show(new UICommonDialogSnoutParam(StringUtils.FormatLanguage(Texts + key, member.baseData.Name), isHappy: true,
                () => action(member), cancelCallback: static () => { }));
    }

    private static void Appoint(ClanMemberInfoData member)
    {
        bool isViceChief = member.position == (int)ClanPosition.ViceChief;
        int position = (int)(isViceChief ? ClanPosition.Member : ClanPosition.ViceChief);
        // The limit matters only for appointing: with a limit of 2 and two vice chiefs in the
        // list, 2 >= 2 stops the request. Without own clan data the count is skipped.
        if (!isViceChief && ClanMgr.Instance.SelfClanData is { } clan
            && clan.memberList.Count(static other => other.position == (int)ClanPosition.ViceChief) >= ClanMgr.Instance.Config.ViceChiefLimitCount)
        {
            Tip("Clan.Appoint.ViceChief.Enough");
            return;
        }
        ClanMgr.Instance.DoAppoint(member.baseData.Uid, position, () =>
        {
            // The position changes only in the callback, and before the event, so that listeners
            // find the member already updated.
            member.position = position;
            EventCenter.Invoke(EventNames.ClanPositionChangeEvent, new OperationData(member.baseData.Uid, position));
            Tip(Texts + (isViceChief ? "Dismiss.Succ" : "Appoint.Succ"));
        });
    }

    private static void Resign(ClanMemberInfoData member)
    {
        // The first id is the chief who steps down, the second the member who takes over; the clan
        // window swaps their positions on this event.
        EventCenter.Invoke(EventNames.ClanResignEvent, new ResignData(Global.UserData.Uid, member.baseData.Uid));
        ClanMgr.Instance.DoResign(member.baseData.Uid, static () => Tip(Texts + "Resign.Succ"));
    }

    /// <summary>
    /// The event is sent only from the callback, and the clan window then takes the member off its
    /// list.
    /// </summary>
    private static void KickOut(ClanMemberInfoData member) =>
        ClanMgr.Instance.DoKickOutClan(member.baseData.Uid, () => EventCenter.Invoke(EventNames.KickOutMemberEvent, member));
}
