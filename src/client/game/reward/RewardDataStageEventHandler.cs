/*
 * Keeps callbacks by property key in one shared instance and runs the matching one when a
 * RewardItemData is constructed or its display is done. Features register beforehand; a reward
 * whose key has no entry passes silently. Resume actions work differently: they run together, each
 * with the value stored beside it, and are then forgotten.
 */
namespace Snoutkin.Client;

/// <summary>Lets features react when a reward of theirs is made, and when it has arrived on the screen.</summary>
public sealed class RewardDataStageEventHandler
{
    public sealed record ResumeAction(long TargetValue, Action<long> Action);

    private readonly Dictionary<string, Action<RewardItemData>> _constructActions = [];
    private readonly Dictionary<string, Action<RewardItemData>> _displayDoneActions = [];
    private readonly Dictionary<string, ResumeAction> _resumeActions = [];

    public static RewardDataStageEventHandler Instance { get; } = new();

    /// <summary>
    /// A second registration for the same key replaces the first.
    /// </summary>
    public void RegisterRewardConstructActionDict(string propertyKey, Action<RewardItemData> action) => _constructActions[propertyKey] = action;
    public void RegisterRewardDisplayDoneActionDict(string propertyKey, Action<RewardItemData> action) => _displayDoneActions[propertyKey] = action;
    public void RegisterResumePropValueActionDict(string propertyKey, ResumeAction action) => _resumeActions[propertyKey] = action;

    /// <summary>
    /// Clone and CreateByOldJson in RewardItemData reach this twice for one item, the second time
    /// with its inner rewards filled in.
    /// </summary>
    public void OnRewardConstruct(RewardItemData reward) => _constructActions.GetValueOrDefault(reward.PropertyName)?.Invoke(reward);

    public void OnRewardDisplayDone(RewardItemData reward) => _displayDoneActions.GetValueOrDefault(reward.PropertyName)?.Invoke(reward);

    public void ResumeCachePropValue()
    {
        // The copy keeps the loop valid if an action changes the table.
        foreach (var resume in _resumeActions.Values.ToArray())
            resume.Action(resume.TargetValue);
        _resumeActions.Clear();
    }

    public void Clear()
    {
        _constructActions.Clear();
        _displayDoneActions.Clear();
        _resumeActions.Clear();
    }
}
