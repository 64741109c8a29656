namespace Snoutkin.Client;

/// <summary>A progress bar whose round ends keep their shape at every length.</summary>
public class UIFillSlicedImage : Image
{
    public UIFillSlicedImage() => Type = ImageType.Filled;

    public float sliceFillAmount { get => FillAmount; set => FillAmount = value; }
}
