/*
 * Shows another player's card and offers the friend button that fits. OnOpen hands the player to
 * UserInfoPanel, which asks the server and raises GetUserInfoComplete; OnUserInfo picks up that
 * event and only then shows the button for adding or removing. The answers to friend requests may
 * come late, so their callbacks compare the uid with _baseData before touching the buttons, as the
 * window may show somebody else by then.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Another player's card, with the way to their island and to a friendship.</summary>
public sealed class OtherUserProfilePanel : UIWin
{
    /// <summary>
    /// Cast from the server's friSrc number, so the values must match what it sends. 0 shows the
    /// add button, 2 the remove button, and 1 or an unlisted number shows neither.
    /// </summary>
    private enum Relation { None = 0, Asked = 1, Friend = 2 }

    [Child("Panel/Content/AddFriend")] private Button _addFriendBtn = null!;
    [Child("Panel/Content/AddFriend/Text")] private Text _addFriendText = null!;
    [Child("Panel/Content/RemoveFriend")] private Button _removeFriendBtn = null!;
    [Child("Panel/Content/ViewIsland")] private Button _viewIslandBtn = null!;
    [Child("Panel/Content/UserInfoPanel")] private UserInfoPanel _userInfoPanel = null!;

    private PlayerBaseData? _baseData;

    protected override void OnAwake()
    {
        _viewIslandBtn.OnClick += ViewIsland;
        _addFriendBtn.OnClick += AddFriend;
        _removeFriendBtn.OnClick += AskToRemove;
        this.Hear(EventNames.GetUserInfoComplete, OnUserInfo);
    }

    /// <summary>
    /// Both stay hidden until OnUserInfo knows the relation, so a button left from the last player
    /// cannot be pressed for this one.
    /// </summary>
    protected override void OnWinEnable() => ShowButtons(add: false, remove: false);

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        switch (openParams)
        {
            case LeaderboardRankData row:
                _baseData = row.BaseData;
                _userInfoPanel.SetData(row);
                break;
            case PlayerBaseData player:
                _baseData = player;
                _userInfoPanel.SetData(player);
                break;
        }
    }

    private void ShowButtons(bool add, bool remove)
    {
        _addFriendBtn.Node.SetActive(add);
        _removeFriendBtn.Node.SetActive(remove);
    }

    private void OnUserInfo(object? reply)
    {
        var data = JsonUtils.GetJson(reply as JToken, "data");
        var player = new PlayerBaseData(data);
        // The own profile tells of its player in the same way.
        if (player.Uid != _baseData?.Uid)
            return;
        // Replaces what the caller passed, for example a leaderboard row's data, so ViewIsland and
        // the removal dialog use the server's version from here on.
        _baseData = player;
        _userInfoPanel.UpdateUid($"{player.Uid}");
        var relation = (Relation)JsonUtils.GetInt(data, "friSrc");
        ShowButtons(relation == Relation.None, relation == Relation.Friend);
        SetRequested(UserInfoMgr.Instance.SendAddReqList.ContainsKey(player.Uid));
    }

    private void SetRequested(bool isRequested)
    {
        _addFriendText.Content = Language.GetText(isRequested ? "UserProfile.Friend.Requested" : "UserProfile.Friend.Add");
        Utils.SetButtonLocked(_addFriendBtn, isRequested);
    }

    private void ViewIsland()
    {
        UIManager.Open(WinID.ViewOrbellePanel, _baseData);
        CloseWithoutParam();
    }

    private void AddFriend()
    {
        if (_baseData is { } player)
            CoroutineProxy.Start(AddFriendMgr.Instance.SendAddFriendRequest(player.Uid, success => OnAsked(success, player.Uid), handleResultTips: true));
    }

    private void OnAsked(bool success, int uid)
    {
        if (!success)
            return;
        // Recorded even if the window is gone or shows another player, because OnUserInfo looks
        // here to lock the add button the next time this player's card is opened.
        UserInfoMgr.Instance.SendAddReqList[uid] = true;
        if (this.IsAlive() && _baseData?.Uid == uid)
            SetRequested(true);
    }

    private void AskToRemove()
    {
        if (_baseData is { } player)
            UICommonDialogSnout.Show(new UICommonDialogSnoutParam(
                StringUtils.FormatLanguage("UserProfile.Panel.Unfriend.Tips", player.Name), isHappy: false, () => Remove(player.Uid), cancelCallback: static () => { }));
    }

    private void Remove(int uid) => CoroutineProxy.Start(AddFriendMgr.Instance.SendDelFriendRequest(uid, success =>
    {
        if (!success || !this.IsAlive() || _baseData?.Uid != uid)
            return;
        SetRequested(false);
        ShowButtons(add: true, remove: false);
        CloseWithoutParam();
    }));
}
