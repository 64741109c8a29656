using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>A friend, and whether there is something to shoot at.</summary>
public sealed class MagicTreeFriendsData(GameFriendData friend, bool canShot) : GameFriendData(friend)
{
    public bool canShot { get; } = canShot;
    public int sortNum => canShot ? 1 : 0;

    public static List<MagicTreeFriendsData> Sort(IEnumerable<MagicTreeFriendsData> friends) => [.. friends.OrderByDescending(static friend => friend.sortNum)
        .ThenByDescending(static friend => friend.IsSVIP).ThenByDescending(static friend => friend.IsVip).ThenByDescending(static friend => friend.StarNum)];
}

public enum MagicTreeNewsItemType { SendProp = 0, GetProp = 1, StealProp = 2 }

/// <summary>What a friend has done: given a piece, taken one, shot a present.</summary>
public sealed class MagicTreeNewsItemData(JToken json)
{
    public PlayerBaseData UserData { get; } = new(json);
    public int Id { get; } = JsonUtils.GetInt(json, "id");

    /// <summary>Seconds ago.</summary>
    public int Span { get; } = JsonUtils.GetInt(json, "time");
    public MagicTreeNewsItemType Type { get; } = (MagicTreeNewsItemType)JsonUtils.GetInt(json, "type");
}

/// <summary>The magic tree in the activity centre.</summary>
public sealed class MagicTreeEntranceData : ActivityData
{
    public override bool IsShowNotice() => MagicTreeMgr.Instance is { HasNewMsg: true };

    public override void HandleEntranceClick() => Jump(JumpType.MagicTree);

    public override string GetHelpContent()
    {
        var raiders = JsonUtils.GetJson(DetailData?.DataJson, "raiders");
        return StringUtils.Format(base.GetHelpContent(), JsonUtils.GetString(raiders, "startTime", "0"), JsonUtils.GetString(raiders, "endTime", "0"));
    }
}
