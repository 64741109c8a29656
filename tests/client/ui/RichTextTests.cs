/*
 * Checks how RichText turns tags into nodes: pictures, underlines and prefabs become children of
 * the text's node, found by their id or as "line". Each test that looks at nodes sets Content,
 * lets frames pass for the layout and then reads the children through ShownIn. FlagSetter, at the
 * end, is the component that a prefab in the text carries to show what it was told.
 */
using System.Reflection;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class RichTextTests : InterfaceTest
{
    private const string Coin = "<quadType=image id=prize assetId=coin/>";

    private readonly Node _scene;
    private readonly RichText _help, _price;

    /// <summary>
    /// Runs once before the first test, so the types are known when the constructor shows the
    /// template.
    /// </summary>
    static RichTextTests() => ComponentTypes.Register(Assembly.GetExecutingAssembly(), typeof(RichTextTests).Namespace!);

    public RichTextTests()
    {
        _scene = ShowTemplate("Rich");
        (_help, _price) = (_scene.FindDeep("Help")!.Get<RichText>()!, _scene.FindDeep("Price")!.Get<RichText>()!);
    }

    /// <summary>
    /// Skips children that are switched off, so a hidden node does not pass for a shown one.
    /// </summary>
    private static List<Node> ShownIn(RichText text, string name) => [.. text.Node.Children.Where(c => c.Name == name && c.ActiveSelf)];

    [Fact]
    public void PicturesStandAmongTheLettersAndLinksUnderThem()
    {
        string tapped = "";
        _help.SetListener((name, parameter) => tapped += name + ":" + parameter + " ");
        _help.Content = $"Spin the wheel and win {Coin} coins and <quadType=image id=e assetId=energy/> energy. Then read " +
            "<material=underline c=#2C98F6 h=2 n=open p=rules>all the rules of the great summer contest</material>, or " +
            "<material=underline c=red>nothing</material>.\n<quadType=image id=g assetId=gift scale=1.5/>";
        _price.Content = $"<color=#A3560C>{Coin} 1,200</color>";
        Frames(2);
        SavePicture("rich-text");

        var coin = Assert.Single(ShownIn(_help, "prize"));
        // The picture's height on the screen is its own height times its scale, and that must
        // match the letters.
        Assert.Equal(_help.FontSize, coin.Height * coin.Scale.Y, .1f);
        var lines = ShownIn(_help, "line");
        Assert.Equal(3, lines.Count);                                   // the link takes two lines
        Tap(EngineRun.PlaceOf(lines[0]) + (0, 12));
        Tap(EngineRun.PlaceOf(lines[1]) + (0, 12));
        // This line belongs to the second link, which has neither n nor p, so the tap must add
        // nothing to the two entries of the first.
        Tap(EngineRun.PlaceOf(lines[2]) + (0, 12));
        Assert.Equal("open:rules open:rules ", tapped);

        var before = coin.AnchoredPosition;
        // A narrower node breaks the lines elsewhere, and the coin has to move along with its
        // place in the text.
        _help.Node.Width = 380;
        Frames(3);
        Assert.NotEqual(before, coin.AnchoredPosition);
        // Without tags no child may be left at all, not even a hidden one.
        _help.Content = "Plain";
        Frames(2);
        Assert.Empty(_help.Node.Children);
        Assert.Empty(Failures);
    }

    /// <summary>
    /// Each laid-out sign takes four vertices; spaces and tags take none. The first text has a, b
    /// and c, so 3 * 4 = 12. The second has a quad and x, so 8. In the third the 8 signs of
    /// "&lt;island&gt;" are plain text and y is the ninth, so 36.
    /// </summary>
    [Theory]
    [InlineData("a b<color=red>c</color>", 12)]
    [InlineData("<quad size=24 width=1 height=1/> x", 8)]
    [InlineData("<island> <b>y</b>", 36)]                               // the first is no tag
    public void LettersAreCountedAsTheyAreLaidOut(string text, int vertices)
    {
        Assert.Equal(vertices, RichText.GetVertexOfString(text.Length, text));
        var label = new Node("Label", Stage.Root).Add<Text>();
        var mesh = label.Node.Add<MeshReader>();
        label.Content = text;
        Frame();
        Assert.Equal(vertices / 4, mesh.Quads);
    }

    /// <summary>
    /// A line needs an opening tag, a closing tag after it and something in between. Tags in the
    /// wrong order or around nothing draw none, a material that is no underline draws none either,
    /// and a nested pair draws a line of its own, which makes two.
    /// </summary>
    [Theory]
    [InlineData("<material=underline>ab</material>", 1)]
    [InlineData("<material=underline>a</material>", 1)]
    [InlineData("<material=underline></material>ab", 0)]
    [InlineData("</material>ab<material=underline>cd", 0)]
    [InlineData("<material=#2>ab</material>", 0)]
    [InlineData("<material=underline>a<material=underline>bc</material>d</material>", 2)]
    public void UnderlinesPairLikeBrackets(string text, int lines)
    {
        _price.Content = text;
        Frames(2);
        Assert.Equal(lines, ShownIn(_price, "line").Count);
    }

    [Fact]
    public void LatePicturesGetTheirOwnRoom()
    {
        // The two pictures come from different kinds of asset and need not arrive together. The
        // first in the text must stand left of the second whichever is loaded first.
        _price.Content = "<quadType=image id=late assetId=money assetType=globalAssets/><quadType=image id=now assetId=star/> and";
        Frames(3);
        Assert.Equal((1, 1), (ShownIn(_price, "late").Count, ShownIn(_price, "now").Count));
        Assert.True(ShownIn(_price, "late")[0].AnchoredPosition.X < ShownIn(_price, "now")[0].AnchoredPosition.X);

        // Neither asset can be had. Half a second leaves time for the loading to fail, after which
        // no empty node may remain.
        _price.Content = "<quadType=image id=x assetId=no-such/> <quadType=image id=y assetId=../x assetType=dynamical/>!";
        Seconds(.5f);
        Assert.Empty(_price.Node.Children);
    }

    [Fact]
    public void ObjectsHearWhatTheTextsOwnerSays()
    {
        // The text looks up "flag" in this cache, so the entry must be there before Content names
        // it.
        _price.Get<ObjectCache>()!.Set("flag", ((InnerTemplate)_scene.Find("Flag")!.Components[0]).Template);
        _price.Content = "Clan <quadType=prefab id=f assetId=flag/> wins";
        _price.InitRichTextPrefab("f", "red");
        // No object in the text has this id, so its value must not reach the flag.
        _price.InitRichTextPrefab("other", "blue");
        Frames(3);
        Assert.Equal("red", Assert.Single(ShownIn(_price, "f")).Get<FlagSetter>()!.Said);
    }
}

public sealed class FlagSetter : RichTextPrefabSetterBase
{
    public string Said { get; private set; } = "";
    /// <summary>
    /// Appends instead of replacing, so a second call would show: "redred" would fail the test that
    /// expects "red".
    /// </summary>
    public override void Init(object? obj) => Said += obj;
}
