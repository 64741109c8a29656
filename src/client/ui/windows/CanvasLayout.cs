namespace Snoutkin.Client;

/// <summary>Moves the window or item on whose root it stands under its layer, as the first thing in its life.</summary>
[CreationOrder(-1)]
public sealed class CanvasLayout : Component
{
    public enum Layer { Scene = 10, Content = 20, Popup = 30, Top = 40 }
    public enum MatchMode { Adaptive = 0, MatchHeight = 1, MatchWidth = 2 }

    public Layer layer { get; set; } = Layer.Content;
    public MatchMode matchMode { get; set; }

    protected override void Awake()
    {
        var canvas = Global.Canvas;
        if (!canvas.IsAlive())
        {
            if (Global.GameStatus != GameStatus.Login)
                Debug.LogError($"[CanvasLayout] there is no canvas, game status {Global.GameStatus}, object {Node.Name}");
            return;
        }
        Node.SetParent((layer switch
        {
            Layer.Scene => canvas.Scene,
            Layer.Content => canvas.Content,
            Layer.Top => canvas.Top,
            _ => canvas.Popup,
        }).Node);
    }

    protected override void Start() => Remove();
}
