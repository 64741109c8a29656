/*
 * Draws scenes with the kinds, looks, masks and effects of images and reads single pixels back
 * from the finished picture. Sprites are painted in code, nodes are placed by their centre with y
 * pointing up, and Picture renders the stage under a name. ColorAt then turns a pixel into an
 * engine colour, which is compared either exactly or, through AssertNear, within a small
 * tolerance.
 */
using SkiaSharp;

namespace Snoutkin.Engine.Tests;

public sealed class ImagePictureTests : PictureTest
{
    private static readonly SKColor Ink = new(0xff1c2a5e), Gold = new(0xffffb61e), Sky = new(0xff2c98f6);

    /// <summary>
    /// Ink, gold and sky lie in nested round rectangles. The largest corner radius, 30, stays
    /// inside the border of 32, so slicing can stretch the middle without bending a corner.
    /// </summary>
    private static Sprite Panel() => Paint(96, 96, c =>
    {
        using var paint = new SKPaint { IsAntialias = true, Color = Ink };
        c.DrawRoundRect(0, 0, 96, 96, 30, 30, paint);
        paint.Color = Gold;
        c.DrawRoundRect(6, 6, 84, 84, 24, 24, paint);
        paint.Color = Sky;
        c.DrawRoundRect(16, 16, 64, 64, 14, 14, paint);
    }, new Border(32, 32, 32, 32), 2);

    /// <summary>
    /// The sky-coloured bar sits left of the centre, so a disc that is turned or mirrored can be
    /// told from one that is not. The corners of the square stay transparent, which the masks below
    /// depend on.
    /// </summary>
    private static Sprite Disc() => Paint(256, 256, c =>
    {
        using var paint = new SKPaint { IsAntialias = true, Color = Ink };
        c.DrawCircle(128, 128, 126, paint);
        paint.Color = Gold;
        c.DrawCircle(128, 128, 110, paint);
        paint.Color = Sky;
        c.DrawRect(60, 60, 60, 140, paint);
    }, default, 2);

    [Fact]
    public void EveryKindOfImage()
    {
        Place(320, 570, 640, 1140).Add<Image>().Color = Color.Parse("#FFF4DC");
        Sprite panel = Panel(), disc = Disc();
        Image Show(float x, float y, float w, float h, Sprite sprite, ImageType type = ImageType.Simple)
        {
            var image = Place(x, y, w, h).Add<Image>();
            (image.Sprite, image.Type) = (sprite, type);
            return image;
        }
        Show(150, 1040, 260, 160, panel, ImageType.Sliced);
        // Only 20 wide, this one has less room than its left and right borders ask for, so slicing
        // has to cope without any middle.
        Show(350, 1040, 20, 160, panel, ImageType.Sliced);
        Show(500, 1040, 230, 160, panel, ImageType.Tiled);
        float[] amounts = [.1f, .3f, .5f, .8f, 1];
        // Each column takes the next amount. Only i = 1 fills its radial disc anticlockwise, and
        // the straight fills alternate between horizontal and vertical. The shift halves the plain
        // disc each time: 110, 55, 27, 13 and 6.
        for (int i = 0; i < 5; i++)
        {
            var radial = Show(70 + i * 125, 890, 110, 110, disc, ImageType.Filled);
            (radial.FillMethod, radial.FillOrigin, radial.FillAmount, radial.Clockwise) = (FillMethod.Radial, FillOrigin.Top, amounts[i], i != 1);
            var straight = Show(70 + i * 125, 770, 110, 110, disc, ImageType.Filled);
            (straight.FillMethod, straight.FillOrigin, straight.FillAmount) = (i % 2 == 0 ? FillMethod.Horizontal : FillMethod.Vertical, i < 2 ? FillOrigin.Left : FillOrigin.Top, amounts[i]);
            // The same picture ever smaller must stay smooth.
            Show(70 + i * 125, 650, 110 >> i, 110 >> i, disc);
        }
        Show(80, 540, 100, 100, disc).Look = Look.Grey;
        Show(200, 540, 100, 100, disc).Look = Look.Sketch;
        // The assignment evaluates its targets from left to right, so Add has attached the group
        // before Get looks for it.
        var faded = Place(320, 540, 100, 100);
        (faded.Add<Group>().Alpha, faded.Get<Group>()!.Look) = (.5f, Look.Grey);
        faded.Add<Image>().Sprite = disc;
        Write(Place(50, 0, 100, 40, faded), "Grey", 30, "#F34840").Node.Add<Outline>().Color = Color.Parse("#7A1238");
        var turned = Show(450, 540, 100, 60, panel, ImageType.Sliced);
        turned.Node.Rotation = 25;

        var clip = Place(120, 400, 160, 100);
        clip.Add<RectClip>();
        // A child is placed from the lower left corner of its parent, so this disc is centred on
        // the clip's corner at (40, 350) and spills far over it. Without the clip it would cover
        // the point (30, 400) that is checked below.
        Place(0, 0, 300, 300, clip).Add<Image>().Sprite = disc;
        var mask = Place(320, 380, 180, 180);
        mask.Add<Image>().Sprite = disc;
        mask.Add<Mask>().ShowGraphic = false;
        Place(90, 90, 180, 180, mask).Add<Image>().Color = Color.Parse("#F34840");
        Write(Place(90, 90, 300, 60, mask), "Masked text", 40, "#FFFFFF");
        // The outer mask spans 230 to 410 across, so this node's centre comes to (390, 380). The
        // green child reaches from 340 to 440 across and 380 to 440 up. At (342, 428) it lies
        // inside the outer disc but about 68 from the inner centre, beyond the inner radius of
        // about 49, so the red beneath must show.
        var inner = Place(160, 90, 100, 100, mask);
        inner.Add<Image>().Sprite = disc;
        inner.Add<Mask>();
        Place(50, 80, 100, 60, inner).Add<Image>().Color = Color.Parse("#5BCB1E");
        Show(540, 400, 120, 120, panel).Round = true;
        Show(320, 230, 600, 60, panel, ImageType.Tiled).Flow = (100, 30);
        var sparks = Place(320, 100, 60, 20).Add<Particles>();
        (sparks.Sprite, sparks.Loops, sparks.Rate, sparks.Life, sparks.Speed, sparks.Spread, sparks.Gravity, sparks.Size, sparks.Spin) =
            (panel, true, 60, (.5f, 1.5f), (100, 250), 60, (0, -200), (.2f, .7f), (-200, 200));
        sparks.Tints.AddRange([Color.White, Color.Parse("#FFB61E"), Color.Parse("#F9669F")]);
        // The sparks need time to appear before the picture is taken. As they loop, they must
        // still be playing afterwards.
        Frames(60);
        Assert.True(sparks.IsPlaying);
        var picture = Picture("images");

        Assert.Equal(Color.Parse("#FFF4DC"), ColorAt(picture, 30, 400));          // outside the clip
        Assert.Equal(Color.Parse("#FFF4DC"), ColorAt(picture, 237, 463));         // outside the disc that masks, inside its square
        Assert.Equal(Color.Parse("#F34840"), ColorAt(picture, 320, 440));
        Assert.Equal(Color.Parse("#5BCB1E"), ColorAt(picture, 390, 400));         // a mask in a mask
        Assert.Equal(Color.Parse("#F34840"), ColorAt(picture, 342, 428));         // the inner one cuts as well
    }

    [Theory]
    [InlineData(Look.Normal, "#FFB61E", "#FFB61E")]
    [InlineData(Look.Grey, "#FFB61E", "#C3C6D4")]
    [InlineData(Look.Grey, "#F34840", "#8990AB")]
    [InlineData(Look.Grey, "#F3484080", "#C4C7D5")]
    [InlineData(Look.Sketch, "#000000", "#3F66AE")]
    public void EveryLookHoldsInEverySize(Look look, string color, string expected)
    {
        Place(320, 570, 640, 1140).Add<Image>().Color = Color.White;
        // An odd number of pixels has some left over wherever several are counted at once.
        var plain = Paint(101, 101, c => c.Clear(SKColor.Parse(color.Length == 9 ? "#" + color[7..] + color[1..7] : color)));
        // The size also sets the place, at 500, 200, 100 and 45 across, so no image touches
        // another. All but the first shrink the 101 pixels to less than half.
        float[] sizes = [100, 40, 20, 9];
        foreach (float size in sizes)
        {
            var image = Place(size * 5, 600, size, size).Add<Image>();
            (image.Sprite, image.Look) = (plain, look);
        }
        using var picture = Picture("look");
        Assert.All(sizes, size => AssertNear(Color.Parse(expected), ColorAt(picture, size * 5, 600)));
    }

    [Fact]
    public void APictureThatIsStillToComeIsNoWhiteBox()
    {
        var sea = Color.Parse("#1596D6");
        Place(320, 570, 640, 1140).Add<Image>().Color = sea;
        // Neither sprite nor colour is set here. The images above have no sprite either but do
        // have a colour, and they fill their box; this one must let the sea show through.
        Place(320, 570, 200, 200).Add<Image>();
        using var picture = Picture("awaited");
        AssertNear(sea, ColorAt(picture, 320, 570));
    }

    /// <summary>
    /// The pixel's alpha is dropped, so only red, green and blue take part in a comparison.
    /// </summary>
    private Color ColorAt(SKBitmap picture, float x, float y)
    {
        var c = At(picture, x, y);
        return new Color(c.Red / 255f, c.Green / 255f, c.Blue / 255f);
    }

    private static void AssertNear(Color expected, Color actual)
    {
        // Each channel may be off by two of its 255 levels, which leaves room for rounding when
        // pixels are blended or shrunk; three levels fail.
        const float step = 2.5f / 255;
        Assert.True(Math.Abs(expected.R - actual.R) < step && Math.Abs(expected.G - actual.G) < step && Math.Abs(expected.B - actual.B) < step, $"expected {expected}, but it is {actual}");
    }
}
