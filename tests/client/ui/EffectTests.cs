using Snoutkin.Content;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class EffectTests : InterfaceTest
{
    private Node Show(string template)
    {
        var node = BuiltContent.ReadTemplate(Path.Combine(Folders.Repository, "tests/client/ui/Templates", template + ".xml")).Create(Global.Canvas.Popup.Node);
        Frame();
        return node;
    }

    private static Node Box(string name = "Box") => new(name, Global.Canvas.Content.Node) { SizeDelta = (100, 100) };

    [Fact]
    public void TextsBendAndTakeTwoColours()
    {
        Show("TextEffects");
        TextCss.UpdateFontColor(Get<Text>("Css"));
        SavePicture("text-effects");
        Assert.Equal((Color.White, Color.White), (TextEffect.GetShadowEffectColor(TextEffect.ShadowEffectType.Custom), TextEffect.GetGradientEffectColor(TextEffect.GradientEffectType.None).Color1));
    }

    [Theory]
    [InlineData(.5f, true)]
    [InlineData(1, true)]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void ABentTextLiesOnItsArc(float bend, bool isLower)
    {
        const float width = 200;
        var node = Box();
        node.SetSize((width, 40));
        node.Add<Text>();
        var effect = node.Add<TextBend>();
        (effect.bend, effect.isLowerArc) = (bend, isLower);
        Vertex At(float x, float y) => new((x, y), default, Color.White);
        Vertex[] letters = [At(-100, 20), At(-80, 20), At(-80, 0), At(-100, 0), At(80, 20), At(100, 20), At(100, 0), At(80, 0)];
        effect.ModifyMesh(letters);

        float radius = width / (MathF.PI * bend), side = isLower ? -1 : 1;
        var centre = new Vec2(0, side * radius);
        foreach (int foot in (int[])[2, 3, 6, 7])
            Assert.Equal(radius, Vec2.Distance(letters[foot].Position, centre), .01f);
        Assert.Equal(20, Vec2.Distance(letters[0].Position, letters[3].Position), .01f);
        Assert.Equal(-letters[3].Position.X, letters[6].Position.X, .01f);
    }

    [Fact]
    public void AFlipBookGoesOnWhereItStopped()
    {
        var sprites = Enumerable.Range(1, 3).Select(i => AssetPaths.Find<Sprite>($"Assets/Common/ThiefRun/run{i}")!).ToList();
        var book = BuiltContent.ReadTemplate("Book", """
            <Image UIFrameAnimation.animationSprites="Assets/Common/ThiefRun/run1, Assets/Common/ThiefRun/run2, Assets/Common/ThiefRun/run3"/>
            """u8.ToArray()).Create<UIFrameAnimation>(Global.Canvas.Content.Node);
        int ends = 0;
        book.Play(() => ends++);
        var image = book.Get<Image>()!;
        Assert.Same(sprites[0], image.Sprite);
        Seconds(.09f);
        book.Play(() => ends++);
        Assert.Same(sprites[2], image.Sprite);
        Seconds(.2f);
        Assert.Equal(1, ends);
        book.Play(() => ends++);
        Assert.Equal(2, ends);
        book.IsLoop = true;
        book.Play(() => ends++);
        Seconds(.75f);
        Assert.Equal(7, ends, 1f);
    }

    [Fact]
    public void ABadgePulsesOnlyWhileItsMarkShows()
    {
        var badge = Box();
        var mark = new Node("Mark", badge).Add<Image>();
        badge.SetActive(false);
        badge.Add<UIShaker>().SetShakeType(ShakeType.ButtonBreathAnimation);
        badge.SetActive(true);
        Seconds(.4f);
        Assert.Equal(Vec2.One, badge.Scale);
        Seconds(.3f);
        Assert.NotEqual(Vec2.One, badge.Scale);
        Seconds(.5f);
        Assert.Equal(Vec2.One, badge.Scale);

        mark.Node.SetActive(false);
        for (int i = 0; i < 60; i++)
        {
            Seconds(.1f);
            Assert.Equal(Vec2.One, badge.Scale);
        }
    }

    [Theory]
    [InlineData(ShakeType.listItemAppearScale, .6f, 1)]
    [InlineData(ShakeType.WheelEnergyText, .72f, 1.2f)]
    [InlineData(ShakeType.ActiveButtonEffect, .5f, 1)]
    public void AnItemGrowsIntoItsPlace(ShakeType type, float first, float last)
    {
        var item = Box();
        item.SetActive(false);
        item.Add<UIShaker>().shakeType = type;
        item.SetActive(true);
        Assert.Equal(first, item.Scale.X, .001f);
        Seconds(.5f);
        Assert.Equal(last, item.Scale.X, .001f);
        item.SetActive(false);
        Assert.Equal(Vec2.One, item.Scale);
    }

    [Fact]
    public void AnItemDropsIntoItsPlace()
    {
        var item = Box();
        var child = new Node("Inner", item) { SizeDelta = (100, 70), AnchoredPosition = (0, 5) };
        item.SetActive(false);
        item.Add<UIShaker>().shakeType = ShakeType.listItemAppearDrop;
        item.SetActive(true);
        Assert.Equal(25, child.AnchoredPosition.Y, .01f);
        Seconds(.4f);
        Assert.Equal(5, child.AnchoredPosition.Y, .01f);
    }

    [Fact]
    public void SymbolsThatServersLackAreTakenOutWhileTyping()
    {
        var field = Box().Add<InputFieldEx>();
        field.Node.Add<DisableInputEmoji>();
        var heard = new List<InputFieldEx.EventType>();
        field.OnEventCallback = heard.Add;
        field.Select();
        Type("a\u2600b\u2764\uFFFD\uFFFDc\uFFFD");
        Assert.Equal("abc\uFFFD", field.Content);
        Type("\U0001F600");
        Assert.Equal("abc\uFFFD\U0001F600", field.Content);
        field.Deselect();
        Assert.Equal((InputFieldEx.EventType.Select, InputFieldEx.EventType.ValueChanged, InputFieldEx.EventType.Deselect), (heard[0], heard[1], heard[^1]));
    }

    [Fact]
    public void ASliderPanelDropsInAndRollsUp()
    {
        var node = Box();
        var panel = node.Add<SliderPanel>();
        panel.autoActive = true;
        Assert.Equal(100, node.LocalPosition.Y, .01f);
        var show = CoroutineProxy.Start(panel.Show());
        Seconds(.4f);
        Assert.False(show.IsDone);
        Seconds(.5f);
        Assert.Equal((true, 0f, 1f), (show.IsDone, node.LocalPosition.Y, node.Scale.Y));
        Assert.True(CoroutineProxy.Start(panel.Show()).IsDone);
        CoroutineProxy.Start(panel.Hide());
        Seconds(.5f);
        Assert.Equal((false, 100f), (node.ActiveSelf, MathF.Round(node.LocalPosition.Y)));
    }

    [Fact]
    public void CurvesBeginAndEndWhereMotionsNeedThem()
    {
        static void Check(Curve curve, float start, float end) => Assert.Equal((start, end), (curve.At(0), curve.At(1)));
        Check(CurveRecord.GetPopupCurve(PopupType.Scale), 0, 1);
        Check(CurveRecord.GetPopupCurve(PopupType.Drop), 0, 1);
        Assert.Equal(0, CurveRecord.GetPopupCurve(PopupType.Drop).At(.3592f), 3);
        Check(CurveRecord.GetCurve("itemDrop"), 0, 1);
        foreach (string part in (string[])["slider{0}Show", "slider{0}Hide"])
            foreach (string name in (string[])["Panel", "Head"])
                Assert.Equal(1, CurveRecord.GetCurve(string.Format(null, part, name)).At(part.EndsWith("Show", StringComparison.Ordinal) ? 1 : 0), 3);
        Assert.Empty(Failures);
        Assert.Equal(0, CurveRecord.GetCurve("none").At(1));
        Assert.Contains(Failures, f => f.Contains("No Curve Of Name : none"));
    }

    [Fact]
    public void NumbersRunAndCallBack()
    {
        var text = Box().Add<Text>();
        string done = "";
        text.Content = "990";
        text.NumberProgressTo(1000, .2f, () => done += "a");
        Seconds(.3f);
        Assert.Equal("1000", text.Content);
        text.SplitNumberProgressTo(1000, 1234567, .2f, () => done += "b");
        Seconds(.3f);
        Assert.Equal(("1,234,567", "ab"), (text.Content, done));
    }
}
