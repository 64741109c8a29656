namespace Snoutkin.Client;

/// <summary>The root of everything that is drawn: six layers over one another.</summary>
public sealed class GameCanvas : Component
{
    [Child] public Canvas Scene = null!;
    [Child] public Canvas Content = null!;
    [Child] public Canvas Popup = null!;
    [Child] public Canvas Info = null!;
    [Child] public Canvas Guide = null!;
    [Child] public Canvas Top = null!;

    protected override void Awake() => Global.Canvas = this;

    public void Reset() { }
}
