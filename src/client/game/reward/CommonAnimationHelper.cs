using System.Collections;

namespace Snoutkin.Client;

/// <summary>Knows where on the screen each property is collected.</summary>
public sealed class CommonAnimationHelper : MonoSingleton<CommonAnimationHelper>
{
    private readonly Dictionary<string, Node> _defaultTargetDict = [];
    private readonly Dictionary<string, Node> _dynamicTargetDict = [];

    public void RegisterDefaultTarget(string propertyName, Node targetTrans) => _defaultTargetDict[propertyName] = targetTrans;
    public void RegisterDynamicTarget(string propertyName, Node targetTrans) => _dynamicTargetDict[propertyName] = targetTrans;

    /// <summary>An open window's own counter goes before the main screen's.</summary>
    public Node? GetTarget(string propertyName) => Visible(_dynamicTargetDict, propertyName) ?? Visible(_defaultTargetDict, propertyName);

    private static Node? Visible(Dictionary<string, Node> targets, string propertyName) =>
        targets.GetValueOrDefault(propertyName) is { IsActive: true } target && target.IsAlive() ? target : null;

    /// <summary>Points of the building event on their way to its entrance.</summary>
    public IEnumerator PlayBuildScoreFlyAnimat(string activityName, int increaseNum, Node? destTrans, Action? iconAction, Action? callback,
        Vec2 startWorldPos, float interval)
    {
        callback?.Invoke();
        yield break;
    }
}
