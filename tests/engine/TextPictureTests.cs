namespace Snoutkin.Engine.Tests;

public sealed class TextPictureTests : PictureTest
{
    [Fact]
    public void EveryScriptAndStyle()
    {
        Place(320, 570, 640, 1140).Add<Image>().Color = Color.Parse("#FFF4DC");
        string[] lines = ["1,234,567 Coins AVATAR", "金币大作战！转动转盘", "ยินดีต้อนรับสู่เกาะที่นี่ กตัญญู", "Tiếng Việt: Ế ữ ặ · Español ñ", "Plain <color=#C4233D>red <size=44>big</size></color> <b>bold</b> end"];
        for (int i = 0; i < lines.Length; i++)
            Write(Place(320, 1080 - i * 48, 600, 44), lines[i], 30);
        var title = Write(Place(320, 760, 600, 90), "GRAND PRIZE", 64, "#FFFFFF");
        var gradient = title.Node.Add<Gradient>();
        (gradient.Top, gradient.Middle, gradient.Bottom) = (Color.White, Color.Parse("#FFF7C2"), Color.Parse("#FFC52E"));
        title.Node.Add<Outline>().Color = Color.Parse("#7A1238");
        title.Node.Add<Shadow>().Color = Color.Parse("#7A1238");
        var button = Write(Place(320, 680, 300, 60), "Build now Ågj", 40, "#FFFFFF");
        button.Node.Add<Outline>().Color = Color.Parse("#1C6E1A");
        button.Node.Add<Shadow>().Color = Color.Parse("#1C6E1A");
        var turned = Write(Place(120, 560, 200, 40), "Turned 30", 30);
        turned.Node.Rotation = 30;
        var large = Write(Place(420, 560, 100, 40), "Scaled 2", 24);
        large.Node.Scale = 2;
        int n = 0;
        foreach (TextAnchor anchor in Enum.GetValues<TextAnchor>())
        {
            var box = Place(120 + n % 3 * 200, 460 - n / 3 * 80, 180, 70);
            box.Add<Image>().Color = Color.Parse("#E8BE7E");
            var text = Write(Place(0, 0, 0, 0, box), "Agh", 24);
            text.Node.Stretch();
            text.Alignment = anchor;
            n++;
        }
        string longText = "The quick brown fox jumps over the lazy dog and sails to the next island, 转动转盘赢取金币, ยินดีต้อนรับ.";
        foreach (var (x, change) in new (float, Action<Text>)[] { (110, t => t.Wrap = true), (320, t => (t.Wrap, t.BestFit, t.MaxSize) = (true, true, 40)), (530, t => (t.Wrap, t.Truncate) = (true, true)) })
        {
            var box = Place(x, 130, 200, 150);
            box.Add<Image>().Color = Color.Parse("#FFFFFF");
            var text = Write(Place(0, 0, 0, 0, box), longText, 24);
            text.Node.Stretch();
            change(text);
        }
        Picture("text");
    }
}
