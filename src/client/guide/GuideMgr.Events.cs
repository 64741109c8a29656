using System.Collections;

namespace Snoutkin.Client;

// What has happened, and where things are.
public sealed partial class GuideMgr
{
    /// <summary>Something that a guide may wait for has happened.</summary>
    public void InvokeEvent(GuideEvent type, params object[] args) => _guideEvents[type] = args is not [bool value, ..] || value;

    public bool GetEventValue(GuideEvent type) => _guideEvents.GetValueOrDefault(type);
    public void RemoveEvent(GuideEvent type) => _guideEvents.Remove(type);
    public void RemoveAllEvent() => _guideEvents.Clear();

    /// <summary>Uses the event up: who waits for the same one next needs it to happen again.</summary>
    public IEnumerator WaitForGuideEventTrue(GuideEvent type)
    {
        yield return Wait.Until(() => GetEventValue(type));
        RemoveEvent(type);
    }

    /// <summary>Makes a control known, so that guides can point at it.</summary>
    public void SetTarget(GuideTargetID id, Node transform, GuideTargetType targetType)
    {
        var item = GuideConfig.Instance.GetTargetConfigItem(id) ?? new TargetConfigItem(id, 1, 1);
        item.targetType = targetType;
        _targetList[id] = new GuideTarget(transform, item);
    }

    public GuideTarget? GetTarget(GuideTargetID id) => _targetList.GetValueOrDefault(id);
    public bool IsContainTargetKey(GuideTargetID id) => IsTargetAlive(id);
    public void RemoveTarget(GuideTargetID id) => _targetList.Remove(id);

    /// <summary>The target is known and its view has not been destroyed since.</summary>
    public bool IsTargetAlive(GuideTargetID id) => GetTarget(id) is { transform: var node } && node.IsAlive();
}
