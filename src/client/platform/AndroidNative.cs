namespace Snoutkin.Client;

/// <summary>Questions to the device. A desktop window has no notches, and it always answers.</summary>
public static class AndroidNative
{
    public static void GetSafeArea(Action<Rect> answer) => answer(Rect.Between(Vec2.Zero, Utils.GetResolution()));
}
