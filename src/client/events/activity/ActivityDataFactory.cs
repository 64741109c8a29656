using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>What the activity centre does with an activity.</summary>
/// <param name="Jump">Where its button leads; None closes the window.</param>
/// <param name="DetailPrefabPath">A page of its own; empty for picture, title and text.</param>
/// <param name="isOverlay">The page lies over the standard one.</param>
public sealed record ActivityCenterConfigData(JumpType Jump, string DetailPrefabPath = "", bool isOverlay = false, string? HelpContentKey = null);

/// <summary>Turns the server's entries into records of the right kind, and knows what else hangs on an activity's id.</summary>
public static class ActivityDataFactory
{
    public const string EntrancePrefabPath = "Assets/MainEntrance/";

    /// <summary>Activities without an entry do not show in the activity centre.</summary>
    public static Dictionary<string, ActivityCenterConfigData> ActivityCenterConfigList => Features.All.CenterPages;

    /// <summary>What the client takes from a server's list.</summary>
    public static List<string> ActivityWhiteList => Features.All.EventIds;

    /// <summary>The tables' values for the run go before the server's.</summary>
    public static ActivityData CreateActivityData(JToken? json)
    {
        ActivityCenterMgr.Instance.GetActivityConfig(json);
        return Features.All.EventKinds.TryGetValue(JsonUtils.GetString(json, "id"), out var create) ? create(json) : ActivityData.Create<ActivityData>(json);
    }

    public static string GetSpecialEntrancePrefabPath(ActivityData? data) =>
        EntrancePrefabPath + "MainEntranceItem_" + Features.All.Entrances.GetValueOrDefault(data?.ID ?? "", "Normal");

    public static void RegisterEntrance(ActivityData? data, Node transform)
    {
        foreach (string property in Features.All.CollectedProperties.GetValueOrDefault(data?.ID ?? "", []))
            CommonAnimationHelper.Instance.RegisterDefaultTarget(property, transform);
    }
}
