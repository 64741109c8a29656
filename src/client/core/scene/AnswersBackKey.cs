namespace Snoutkin.Client;

/// <summary>For what lies over the game without being a window: the back key takes it away, not what lies below.</summary>
public sealed class AnswersBackKey : Component
{
    protected override void OnEnable() => EventCenter.Invoke(EventNames.OpenWindow, new BackInfo(Node.Name) { close = Node.Destroy });
    protected override void OnDisable() => EventCenter.Invoke(EventNames.CloseWindow, new BackInfo(Node.Name));
}
