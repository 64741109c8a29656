/*
 * Turns the server's message list into rows and leads on to the invite window. Load passes the
 * request to the base class, and its callback calls Fill with one record for each entry. PlayerOf
 * needs the friend list, which the base class has loaded before Load runs.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>What friends have done for the pets, or to them.</summary>
public sealed class UIPetFriendMsgView : PetFriendListView<UIPetFriendMsgListItemData>
{
    [Child("Panel/Content/AskHelp")] private Button _askHelpBtn = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        _askHelpBtn.OnClick += () =>
        {
            UIManager.Open(WinID.UIPetFriendInviteView);
            CloseWithoutParam();
        };
    }

    protected override IEnumerator Load() => PetMgr.RequestFriendMsg((_, reply) => Fill([.. JsonUtils.GetArray(reply, "list").Select(static entry =>
        new UIPetFriendMsgListItemData(PlayerOf(entry),
            JsonUtils.GetInt(entry, "type"), JsonUtils.GetInt(entry, "msgID"), NewDays.ConvertIntDateTime(JsonUtils.GetLong(entry, "time"))))]));

    /// <summary>The message knows only a name and an address; the face of a friend is in the friend list.</summary>
    private static PlayerBaseData PlayerOf(JToken entry)
    {
        int uid = JsonUtils.GetInt(entry, "fUid");
        var player = new PlayerBaseData(uid, JsonUtils.GetString(entry, "fName"), JsonUtils.GetString(entry, "fPic"), SexClassify.Sex.female);
        // Somebody who is not in the friend list keeps the head and frame that a new
        // PlayerBaseData starts with; the name and picture come from the message either way.
        if (GameFriendMgr.Instance.GetFriendData(uid, out var friend))
            (player.HeadDefaultId, player.PicFrameId) = (friend.HeadDefaultId, friend.PicFrameId);
        return player;
    }

    protected override string NameOf(UIPetFriendMsgListItemData row) => row.PlayerData.Name;
    protected override void ShowRow(Node row, UIPetFriendMsgListItemData data, int index) => row.Get<UIPetFriendMsgListItem>()!.SetData(data, index);
}
