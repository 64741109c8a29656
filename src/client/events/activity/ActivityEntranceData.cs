/*
 * Holds the record behind the entrance to the activity centre, which shows on the right islands
 * whatever its end says, and the details of one activity for its tab.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The door to the activity centre.</summary>
public sealed class ActivityEntranceData : ActivityData
{
    protected override void SetOwnValues() => Weight = 999;

    public override bool IsShowAble() => IsOnIsland();
    public override bool IsShowNotice() => ActivityCenterMgr.Instance.IsEntryRedPoint(ActivityPosition.ActivityPanel);
    public override void HandleEntranceClick() => Jump(JumpType.ActivityCenter);
}

/// <summary>What the activity centre shows of one activity.</summary>
public sealed class ActivityDetailData
{
    public ActivityDetailData(JToken? json) => ParseData(json);

    public string ImageUrl { get; set; } = "";
    public JToken? ExtraData { get; private set; }
    public JToken? DataJson { get; private set; }

    public void ParseData(JToken? json)
    {
        DataJson = json;
        // The present values are the fallback, so an answer without banner or extra keeps them,
        // while DataJson is replaced even by null.
        ImageUrl = JsonUtils.GetString(json, "banner", ImageUrl);
        ExtraData = JsonUtils.GetJson(json, "extra") ?? ExtraData;
    }
}
