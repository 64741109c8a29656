/*
 * Draws whole scenes into bitmaps and judges them by single pixels. One test fills a sheet of 640
 * by 1140 with scripts, tags, effects, turned and scaled nodes, alignments and overflow modes, but
 * asserts only that the script lines have a plausible amount of ink. The other draws the same
 * standing text twice, first without a default font and then with one.
 */
using SkiaSharp;

namespace Snoutkin.Engine.Tests;

public sealed class TextPictureTests : PictureTest
{
    /// <summary>Lays a line on an arc and colours it from left to right.</summary>
    private sealed class Arc : MeshEffect
    {
        public override void ModifyMesh(Span<Vertex> vertices)
        {
            const float radius = 160;
            for (int i = 0; i < vertices.Length; i++)
            {
                ref var v = ref vertices[i];
                // The distance along the line becomes an angle from the vertical, hence sine for X
                // and cosine for Y. With X = 80 and Y = 0 the angle is .5, so the point lands near
                // (76.7, -19.6), while X = 0 stays where it was.
                var (sin, cos) = MathF.SinCos(v.Position.X / radius);
                v.Position = new Vec2(sin, cos) * (radius + v.Position.Y) - new Vec2(0, radius);
                v.Color = Color.Lerp(new Color(1, .9f, .3f), new Color(1, .4f, .6f), (float)i / vertices.Length);
            }
        }
    }

    [Fact]
    public void EveryScriptAndStyle()
    {
        Place(320, 570, 640, 1140).Add<Image>().Color = Color.Parse("#FFF4DC");
        string[] lines = ["1,234,567 Coins AVATAR", "金币大作战！转动转盘", "ยินดีต้อนรับสู่เกาะที่นี่ กตัญญู", "Tiếng Việt: Ế ữ ặ · Español ñ", "Plain <color=#C4233D>red <size=44>big</size></color> <b>bold</b> end"];
        // Rows start at 1080 and go down by 48: 1080, 1032, 984, 936, 888. The ink check at the
        // end repeats this sum, so both must change together.
        for (int i = 0; i < lines.Length; i++)
            Write(Place(320, 1080 - i * 48, 600, 44), lines[i], 30);
        var title = Write(Place(320, 760, 600, 90), "GRAND PRIZE", 64, "#FFFFFF");
        var gradient = title.Node.Add<Gradient>();
        (gradient.Top, gradient.Middle, gradient.Bottom) = (Color.White, Color.Parse("#FFF7C2"), Color.Parse("#FFC52E"));
        title.Node.Add<Outline>().Color = Color.Parse("#7A1238");
        title.Node.Add<Shadow>().Color = Color.Parse("#7A1238");
        var button = Write(Place(320, 690, 300, 60), "Build now Ågj", 40, "#FFFFFF");
        button.Node.Add<Outline>().Color = Color.Parse("#1C6E1A");
        button.Node.Add<Shadow>().Color = Color.Parse("#1C6E1A");
        var turned = Write(Place(120, 560, 200, 40), "Turned 30", 30);
        turned.Node.Rotation = 30;
        var large = Write(Place(550, 570, 80, 40), "Scaled", 24);
        large.Node.Scale = 2;
        var bent = Write(Place(320, 610, 300, 60), "BENT AND COLOURED", 34);
        bent.Node.Add<Outline>().Color = Color.Parse("#1C2A5E");
        bent.Node.Add<Shadow>().Color = Color.Parse("#1C2A5E");
        bent.Node.Add<Arc>();
        int n = 0;
        foreach (TextAnchor anchor in Enum.GetValues<TextAnchor>())
        {
            // The remainder picks the column and the quotient the row: n = 4 gives x = 320 and y =
            // 380.
            var box = Place(120 + n % 3 * 200, 460 - n / 3 * 80, 180, 70);
            box.Add<Image>().Color = Color.Parse("#E8BE7E");
            var text = Write(Place(0, 0, 0, 0, box), "Agh", 24);
            text.Node.Stretch();
            text.Alignment = anchor;
            n++;
        }
        string longText = "The quick brown fox jumps over the lazy dog and sails to the next island, 转动转盘赢取金币, ยินดีต้อนรับ.";
        // The same text in three modes. Each change comes after the text has been written, so it
        // must also work on a text that already stands.
        foreach (var (x, change) in new (float, Action<Text>)[] { (110, t => t.Wrap = true), (320, t => (t.Wrap, t.BestFit, t.MaxSize) = (true, true, 40)), (530, t => (t.Wrap, t.Truncate) = (true, true)) })
        {
            var box = Place(x, 130, 200, 150);
            box.Add<Image>().Color = Color.Parse("#FFFFFF");
            var text = Write(Place(0, 0, 0, 0, box), longText, 24);
            text.Node.Stretch();
            change(text);
        }
        using var picture = Picture("text");
        // Looks at the columns 20 to 619. An empty row would count 0 and a solid bar 600, so both
        // fall outside the range.
        for (int i = 0; i < lines.Length; i++)
            Assert.InRange(Enumerable.Range(20, 600).Count(x => HasInk(picture, x, 1080 - i * 48)), 200, 580);
    }

    /// <summary>
    /// Red alone tells ink from paper: the background has red 255, and even the tagged #C4233D has
    /// 196.
    /// </summary>
    private bool HasInk(SKBitmap picture, int x, int y) => Enumerable.Range(y - 15, 30).Any(at => At(picture, x, at).Red < 200);

    /// <summary>The login window is older than the fonts of some languages.</summary>
    [Fact]
    public void AStandingTextTakesItsLettersFromAFontThatComesLater()
    {
        var font = Font.Default;
        Place(320, 570, 640, 1140).Add<Image>().Color = Color.White;
        Write(Place(320, 570, 400, 200), "I", 200, "#000000");
        Font.Default = null;
        // Nothing touches the text between the two pictures, so it has to notice the returning
        // font by itself.
        using (var before = Picture("later-font"))
            Assert.Equal(SKColors.White, At(before, 320, 570));
        Font.Default = font;
        using var after = Picture("later-font");
        Assert.Equal(SKColors.Black, At(after, 320, 570));
    }
}
