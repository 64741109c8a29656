using System.Collections;

namespace Snoutkin.Client;

/// <summary>Sizes of the interface. The picture always has the shape of the design, so the canvas always measures the same.</summary>
public static class ScreenAdaptiver
{
    public static Vec2 GetCanvasSize()
    {
        var (design, screen) = (GameConfig.ReferenceResolution, Utils.GetResolution());
        float shape = screen.Y / screen.X, designShape = design.Y / design.X;
        if (Math.Abs(shape - designShape) < 1e-4f)
            return design;
        return shape < designShape ? new Vec2(design.Y / shape, design.Y) : new Vec2(design.X, design.X * shape);
    }
}

/// <summary>A fixed extra scale on top of the template's own.</summary>
public sealed class FullScreenScaler : Component
{
    public float Scale { get; set; } = 1;

    protected override void Awake() => Node.Scale *= Scale;
}

/// <summary>Shrinks a full-screen panel to the part of the screen that notches and system bars leave free.</summary>
public sealed class SafeAreaAdaptiver : Component
{
    private static Rect s_safeArea;
    private static Vec2 s_resolution;

    /// <summary>Whether a band at the top or the bottom is lost.</summary>
    public static bool HasDangerArea { get; set; }
    public static Rect SafeArea { get => s_safeArea; set => s_safeArea = value; }

    protected override void Awake()
    {
        if (s_safeArea.Size.Length < 1e-5f)
            CoroutineProxy.StartWithoutStop(GetSafeArea());
        else
            ApplySafeArea(s_safeArea);
    }

    private IEnumerator GetSafeArea()
    {
        s_resolution = Utils.GetResolution();
        Rect? answer = null;
        AndroidNative.GetSafeArea(area => answer = area);
        while (answer == null)
            yield return null;
        s_safeArea = answer.Value;
        HasDangerArea = s_safeArea.Y > 0 || s_safeArea.Top < s_resolution.Y;
        Debug.Log($"[SafeAreaAdaptiver] GetSafeArea:{s_safeArea}, s_resolution = {s_resolution}, has danger = {HasDangerArea}");
        if (!HasDangerArea)
            yield break;
        if (this.IsAlive())
            ApplySafeArea(s_safeArea);
        EventCenter.Invoke(EventNames.SafeAreaAdapterEvent, null);
    }

    public void ApplySafeArea(Rect area)
    {
        if (s_resolution.X <= 0 || s_resolution.Y <= 0)
            return;
        Node.AnchorMin = new Vec2(area.X / s_resolution.X, area.Y / s_resolution.Y);
        Node.AnchorMax = new Vec2(area.Right / s_resolution.X, area.Top / s_resolution.Y);
    }
}
