using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>A call to somebody's boss, as it hangs on a message.</summary>
public sealed class DungeonHelpExtra : ExtraInfo
{
    public DungeonHelpExtra(JToken? json) : base(ExtraChatType.DungeonHelp)
    {
        DungeonId = JsonUtils.GetString(json, "dungeonId");
        FriendId = JsonUtils.GetInt(json, "friendId");
        TotalTime = JsonUtils.GetLong(json, "totalTime");
        Msg = Language.GetText("UnionGroup.extra.msg.dungeonhelp");
    }

    public string DungeonId { get; }
    public int FriendId { get; }

    /// <summary>When the boss runs away, in Unix seconds.</summary>
    public long TotalTime { get; }
}
