/*
 * Lists all friends with check boxes and sends the ticked ones to PetMgr as one text of numbers.
 * The base class calls Load once the friends are there, and ShowRow binds each one to its row.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Chooses the friends who are asked for help.</summary>
public sealed class UIPetFriendInviteView : PetFriendListView<UIPetFriendInviteListItemData>
{
    [Child("Panel/Content/Send")] private Button _actionBtn = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        _actionBtn.OnClick += Send;
    }

    protected override IEnumerator Load()
    {
        // New row objects mean that every load starts without ticks.
        Fill([.. GameFriendMgr.Instance.GetFriendDataList().Select(static friend => new UIPetFriendInviteListItemData(friend))]);
        yield break;
    }

    protected override string NameOf(UIPetFriendInviteListItemData row) => row.PlayerData.Name;
    protected override void ShowRow(Node row, UIPetFriendInviteListItemData data, int index) => row.Get<UIPetFriendInviteListItem>()!.SetData(data, index);

    /// <summary>Only to those who are in sight: what the search hides is not sent.</summary>
    private void Send()
    {
        // Two ticked friends, 12 and 34, give "12,34"; no tick gives an empty text and keeps the
        // window open.
        string uids = string.Join(',', _listData.Where(static row => row.IsSelected).Select(static row => row.PlayerData.Uid.ToString(CultureInfo.InvariantCulture)));
        Debug.Log("Selected uids: " + uids);
        if (uids.Length == 0)
        {
            TopTip.Show(Language.GetText("Invite.Not.Selected"));
            return;
        }
        // Runs on CoroutineProxy because this window closes right after.
        CoroutineProxy.Start(PetMgr.Instance.RequestInviteFriend(uids));
        CloseWithoutParam();
    }
}
