namespace Snoutkin.Engine;

/// <summary>
/// Between the world and the picture. The picture always measures 640 x 1140, from its lower left corner.
/// A canvas with a scale of its own fills the picture all the same.
/// </summary>
public static class Screens
{
    public static readonly Vec2 Size = new(Stage.CanvasWidth, Stage.CanvasHeight);

    /// <summary>The picture ends where whatever fills it ends: on its last edge a tap would go past every mask.</summary>
    public static bool Contains(Vec2 screen) => new Rect(0, 0, Size.X, Size.Y).Contains(screen);

    public static Vec2 WorldToScreen(Vec2 world) => world / Stage.WorldPerUnit + Size / 2;
    public static Vec2 ScreenToWorld(Vec2 screen) => (screen - Size / 2) * Stage.WorldPerUnit;
    public static Vec2 ScreenToLocal(Node node, Vec2 screen) => node.WorldToLocal(ScreenToWorld(screen));
    public static Vec2 LocalToScreen(Node node, Vec2 local) => WorldToScreen(node.LocalToWorld(local));
}
