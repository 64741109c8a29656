/*
 * Lists the friends who can hear of a warrant and sends the news to the chosen ones. Opening needs
 * the hunted player and the warrant, and has ChooseFriendMgr refill the list that the rows are
 * drawn from. The rows write their choices into those list items, so Send asks the manager for the
 * chosen friends and not the rows.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Chooses the friends who are told about a warrant.</summary>
public sealed class ChooseFriendPanel : UIWin
{
    public const int MostFriends = 5;
    private const int SmallWarrant = 1, LargeWarrant = 2;
    private const float Timeout = 10;

    [Child("Panel/Content/Send")] private Button _sendBtn = null!;
    [Child("Panel/Content/List")] private VirtualList _vList = null!;
    [Child("Panel/Content/NoDataHint")] private Node _noDataHint = null!;
    [Child("Panel/Content/CheckButton")] private UICheckButton _checkBtn = null!;
    private List<ChooseFriendItemData> _friendList = [];
    private PlayerBaseData? _userData;
    private UserPropertyData? _propsData;

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.UpdateCheckBtnStatus, OnCheckStatus);
        _sendBtn.OnClick += Send;
        _checkBtn.SetValueChangeCallback(static isSelected =>
        {
            // The flags change before the event goes out, so a row that answers it finds its
            // friend already marked and does not run into the limit.
            ChooseFriendMgr.Instance.SetFriendsItemStatus(isSelected);
            EventCenter.Invoke(EventNames.InviteFriendSelectedAllEvent, isSelected);
        });
        _vList.Fill(() => _friendList, static (ChooseFriendItem row, ChooseFriendItemData data) => row.SetData(data));
    }
    private void OnCheckStatus(object? isSelected) => _checkBtn.SetCheckBtnStatus(isSelected is true);

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        var dict = openParams as Dictionary<string, object>;
        _userData = dict?.GetValueOrDefault("userData") as PlayerBaseData;
        _propsData = dict?.GetValueOrDefault("propsData") as UserPropertyData;
        if (_userData == null || _propsData == null)
        {
            CloseWithoutParam();
            return;
        }
        _checkBtn.Node.SetActive(false);
        // The manager refills its one list with new items, so each opening begins with nobody
        // selected.
        _friendList = ChooseFriendMgr.Instance.GetFriendList(_userData.Uid);
        _vList.Rebuild(_friendList.Count);
        _noDataHint.SetActive(_friendList.Count == 0);
    }

    private void Send()
    {
        var friends = ChooseFriendMgr.Instance.GetSendFriendsList();
        // Select-all sets the flags without counting them, so the upper limit is tested here
        // again: one to five friends pass, none or six end in a tip and the window stays open.
        if (friends.Count is < 1 or > MostFriends)
        {
            TopTip.Show(Language.GetText(friends.Count < 1 ? "Invite.Not.Selected" : "Wanted.Invite.Limit"));
            return;
        }
        QuietMgr.Instance.SendQuiet(QuietMessageType.WantedSend, friends, null, false);
        // Type is 1 when the warrant handed in equals the player's WantedSmall and 2 otherwise.
        // The window closes without waiting for the reply.
        HTTP.SendRequest("tongji/broadcast", new WebForm
        {
            { "Friends", string.Join(',', friends.Select(static friend => friend.Uid.ToString(CultureInfo.InvariantCulture))) },
            { "WantedUID", _userData!.Uid },
            { "Type", _propsData == Global.UserData.WantedSmall ? SmallWarrant : LargeWarrant },
        }, timeout: Timeout);
        CloseWithoutParam();
    }
}
