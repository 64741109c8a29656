/*
 * Places a bubble above an icon, or below it when the top of the screen is too near, and keeps it
 * within the left and right edges. SetTipsPosition works in screen coordinates, moves the node,
 * and only then converts the triangle's place into the moved bubble's own space.
 */
namespace Snoutkin.Client;

/// <summary>Puts a bubble beside a tapped icon, inside the screen, with its triangle at the icon.</summary>
public sealed class RewardPreviewTipsAdapter : Component
{
    private const string Tag = "[RewardPreviewTipsAdapter]";
    private const float EdgeMargin = 10, TriangleOverlap = 4;

    [Child("Container")] private Node _container = null!;
    [Child("Container/Triangle")] private Node _triangle = null!;

    public void SetTipsPosition(Node rectTrans)
    {
        // The container's size is read below, so its layout has to be up to date first.
        Layout.Now(_container);
        var screen = Screens.Size;
        var parent = Node.Parent!;
        var factor = new Vec2(screen.X / parent.Width, screen.Y / parent.Height);
        Vec2 icon = Screens.WorldToScreen(rectTrans.Position), triangle = Screens.WorldToScreen(_triangle.Position);
        var size = _container.Size;
        float iconHeight = rectTrans.Height * rectTrans.WorldScale.Y / parent.WorldScale.Y;
        Debug.Log($"{Tag} trianglePos: {icon.X} lossyScale.y: {rectTrans.WorldScale.Y}");
        Debug.Log($"{Tag} pos x: {icon.X} w: {size.X} h:{size.Y}  factor:{factor.X} screenWidth: {screen.X} screenHeight: {screen.Y}");

        // With a factor of 1, a bubble 300 wide and a screen 1000 wide, an icon at 950 gives 1000
        // - 150 - 10 = 840, and one at 100 gives 150, flush with the left edge.
        float half = size.X / 2 * factor.X, x = icon.X;
        if (x + half > screen.X)
            x = size.X > screen.X ? screen.X / 2 : screen.X - half - EdgeMargin;
        else if (x - half < 0)
            x = size.X > screen.X ? screen.X / 2 : half;

        float halfHeight = size.Y / 2 * factor.Y, y = icon.Y + factor.X * (size.Y + iconHeight) / 2;
        bool isBelow = y + halfHeight > screen.Y;
        if (isBelow)
        {
            y -= size.Y + 1.5f * iconHeight;
            triangle = (triangle.X, y + (size.Y + _triangle.Height) / 2 - TriangleOverlap);
        }
        else if (y - halfHeight < 0)
        {
            y += halfHeight;
        }
        Node.Position = Screens.ScreenToWorld((x, y));
        // Taken after the node has moved, since the result is relative to it. Using the icon's X
        // keeps the triangle at the icon even when the bubble was pushed sideways.
        var tip = Screens.ScreenToLocal(_triangle.Parent!, (icon.X, triangle.Y));
        _triangle.LocalPosition = (tip.X, isBelow ? tip.Y : _triangle.LocalPosition.Y);
        _triangle.Scale = isBelow ? (1, -1) : 1;
    }
}
