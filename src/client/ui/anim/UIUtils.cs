namespace Snoutkin.Client;

/// <summary>Small questions about elements and their places.</summary>
public static class UIUtils
{
    public static void SetAlpha(Graphic graphic, float alpha) => graphic.Alpha = alpha;
    public static void SetAlpha(TextDecoration shadow, float alpha) => shadow.Color = shadow.Color.WithAlpha(alpha);

    /// <summary>A picture at its own size, without a parent.</summary>
    public static Image CreatImage(string name, Sprite? sprite)
    {
        var image = new Node(name).Add<Image>();
        image.Sprite = sprite;
        image.SetNativeSize();
        return image;
    }

    /// <summary>The element's rectangle on the screen.</summary>
    public static Rect UISpaceToScreen(Node target) =>
        Between(Screens.LocalToScreen(target, target.Rect.Min), Screens.LocalToScreen(target, target.Rect.Max));

    public static Rect WorldSpaceToScreen(Node target) => UISpaceToScreen(target);

    /// <summary>The element's rectangle in another node's own units.</summary>
    public static Rect WorldSpaceToUISpace(Node target, Node space) =>
        Between(space.WorldToLocal(target.LocalToWorld(target.Rect.Min)), space.WorldToLocal(target.LocalToWorld(target.Rect.Max)));

    private static Rect Between(Vec2 a, Vec2 b) =>
        Rect.Between((Math.Min(a.X, b.X), Math.Min(a.Y, b.Y)), (Math.Max(a.X, b.X), Math.Max(a.Y, b.Y)));

    /// <summary>The room that the letters take side by side.</summary>
    public static float GetCharWidth(Font? font, float fontSize, string text) => font == null ? 0 : text.Sum(letter => font.Advance(letter, fontSize));

    /// <summary>All scales up to the canvas that the element lies on.</summary>
    public static Vec2 GetTotalUiScale(Node transform)
    {
        var scale = Vec2.One;
        for (Node? node = transform; node != null && node.Get<Canvas>() == null; node = node.Parent)
            scale *= node.Scale;
        return scale;
    }
}
