namespace Snoutkin.Engine;

/// <summary>How sharp pictures have to be: pages come in full size only when the window shows more than a pixel for each canvas unit.</summary>
public static class PageDetail
{
    private static volatile bool _isHalf = true;

    internal static bool IsHalf => _isHalf;

    /// <summary>Told by the screen whenever its scale changes. Pages in use are read again in the size that fits.</summary>
    public static void Use(float pixelsPerUnit)
    {
        bool half = pixelsPerUnit <= 1.05f;
        if (half == _isHalf)
            return;
        _isHalf = half;
        PageTexture.ReadUsedAgain();
    }
}
