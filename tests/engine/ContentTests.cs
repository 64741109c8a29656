/*
 * Writes small sources into a temporary folder, builds them with ContentBuilder and opens the
 * bundles that come out. WriteSample supplies a common set that most tests start from; Write adds
 * or replaces single files under in, and the results lie under out. Bundles opened through Open
 * are remembered, so that End can unload them before it deletes the folder.
 */
using Snoutkin.Content;

namespace Snoutkin.Engine.Tests;

/// <summary>From small sources to bundles and back.</summary>
public sealed class ContentTests : SceneTest
{
    private readonly string _folder = Directory.CreateTempSubdirectory("content").FullName;
    /// <summary>
    /// In the order of opening; WhatIsWrittenCanBeLoaded takes the offer from here by its index, 1.
    /// </summary>
    private readonly List<AssetBundle> _open = [];

    private string Output => Path.Combine(_folder, "out");

    /// <summary>
    /// Makes missing folders and overwrites an existing file, which is how a test changes a source.
    /// </summary>
    private void Write(string path, string text)
    {
        string file = Path.Combine(_folder, "in", path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    private ContentResult Build() => ContentBuilder.Build(Path.Combine(_folder, "in"), Output);

    /// <summary>
    /// The part after the hyphen changes with the content, so the file has to be searched for. When
    /// there is none, the index throws and the test fails.
    /// </summary>
    private string BundleFile(string name) => Directory.GetFiles(Output, name + "-*", SearchOption.AllDirectories)[0];

    private AssetBundle Open(string name)
    {
        var bundle = AssetBundle.Open(name, BundleFile(name));
        _open.Add(bundle);
        return bundle;
    }

    protected override void End()
    {
        foreach (var bundle in _open)
            bundle.Unload();
        Directory.Delete(_folder, recursive: true);
        base.End();
    }

    /// <summary>
    /// The parts depend on each other: the offer uses a block and a style from Common and pictures
    /// from Shop, and the sun takes its shape from Art. Changing a name here also changes the
    /// messages that ABrokenSourceIsNamedAndTheLastResultStays expects.
    /// </summary>
    private void WriteSample()
    {
        Write("Art/shared.svg", """<svg xmlns="http://www.w3.org/2000/svg" data-atlas="1"><g id="sun"><rect width="20" height="10" fill="#FF0000"/></g></svg>""");
        // A data-unit of 2 halves the measures: 20 by 10 becomes a size of 10 by 5, and the border
        // 4 2 4 2 becomes 2 1 2 1.
        Write("Assets/Shop/Sun.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 20 10" data-unit="2" data-border="4 2 4 2"><use href="#sun"/></svg>""");
        Write("Assets/Shop/Set.svg", """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8" data-atlas="1">
              <g id="a" data-box="0 0 8 8"><rect width="8" height="8" fill="#00FF00"/></g>
              <g id="b" data-box="8 0 6 6"><rect x="8" width="6" height="6" fill="#0000FF"/></g>
            </svg>
            """);
        Write("Assets/Common/Styles.xml", """<Styles><Text style="big" fontSize="50"/></Styles>""");
        // The question mark makes amount compulsory. Slot is the place where the children of Use
        // go, so Extra ends up inside Cheap.
        Write("Assets/Common/Blocks/Price.xml", """<Block amount="?"><Image src="Assets/Shop/Set/a" type="Sliced"><Text name="Amount" style="big">{amount}</Text><Slot/></Image></Block>""");
        Write("Assets/Common/Blocks/Coin.xml", """<Block icon="?"><Image src="{icon}"/></Block>""");
        Write("Assets/Offer/Offer.xml", """
            <Node size="100 50">
              <Use block="Price" name="Cheap" amount="5"><Node name="Extra"/></Use>
              <Image name="Sun" src="Assets/Shop/Sun"/>
              <Template name="Row"><Text>row</Text></Template>
            </Node>
            """);
        // .5 seconds of tone and .1 of release give at most .6 seconds.
        Write("Assets/Offer/Ding.sound.xml", """<Sound><Tone for=".5" release=".1"/></Sound>""");
        // The bundle is named down to the number, remote_island_3, and also takes in what lies in
        // the folder Sea below it.
        Write("Remote/Island/3/Sea/Note.txt", "far away");
    }

    [Fact]
    public void WhatIsWrittenCanBeLoaded()
    {
        WriteSample();
        Build();

        var shop = Open("assets_shop");
        var sun = shop.Load<Sprite>("Sun")!;
        Assert.Equal((new Vec2(10, 5), new Border(2, 1, 2, 1)), (sun.Size, sun.Border));
        Assert.Equal(new Vec2(6, 6), shop.Load<SpriteAtlas>("Set")!.Get("b")!.Size);
        Assert.Null(shop.Load<Sprite>("Moon"));
        var pixels = sun.Texture.Pixels!;
        // The sprite is only a part of its page. The middle of its U and V range, times the page's
        // width and height, gives the pixel, and each pixel takes four bytes.
        int middle = ((int)((sun.V0 + sun.V1) / 2 * pixels.Height) * pixels.Width + (int)((sun.U0 + sun.U1) / 2 * pixels.Width)) * 4;
        Assert.Equal([255, 0, 0, 255], pixels.Bytes[middle..(middle + 4)].ToArray());

        var offer = Open("assets_offer").Load<Template>("Offer")!.Create(Stage.Root);
        Assert.Equal("5", offer.Find("Cheap/Amount")!.Get<Text>()!.Content);
        Assert.Equal(50, offer.Find("Cheap/Amount")!.Get<Text>()!.FontSize);
        Assert.NotNull(offer.Find("Cheap/Extra"));
        Assert.Equal(sun.Size, offer.Find("Sun")!.Size);
        Assert.Equal("row", offer.Find("Row")!.Get<InnerTemplate>()!.Template.Create<Text>().Content);
        Assert.InRange(_open[1].Load<Sound>("Ding")!.Seconds, .58f, .6f);
        Assert.Equal("far away", Open("remote_island_3").Load<TextAsset>("Note")!.Text);

        var needs = Open("assetbundles").Load<BundleManifest>("AssetBundleManifest")!;
        // Blocks and styles from Common are worked in during the build, so only the bundle with
        // the pictures is needed at run time.
        Assert.Equal(["assets_shop"], needs.GetAllDependencies("assets_offer"));

        // Whoever still shows a picture of an unloaded bundle shows nothing, and nothing breaks.
        shop.Unload();
        // The sprite object itself lives on and only reports that it is gone. Since shop stays in
        // the list, End unloads it a second time.
        Assert.True(sun.IsGone);
        Assert.Null(shop.Load<Sprite>("Sun"));
    }

    [Fact]
    public void APageThatNobodySeesGoesAndComesBack()
    {
        WriteSample();
        Build();
        var sun = Open("assets_shop").Load<Sprite>("Sun")!;
        using var window = Window.Hidden(64, 114);
        Assert.NotNull(sun.Texture.Pixels);
        // Draws 25 seconds of frames in which no node uses the page, until its pixels are
        // released.
        for (int i = 0; i < 25 * GameTime.FramesPerSecond; i++)
            window.Show();
        Assert.Null(sun.Texture.Pixels);

        // Large enough to cover the middle of the window, where the colour is read. Drawing the
        // sprite must bring the released page back.
        var node = new Node("Sun", Stage.Root) { SizeDelta = (600, 600) };
        node.Add<Image>().Sprite = sun;
        string file = Path.Combine(_folder, "sun.png");
        window.SavePicture(file);
        var picture = PictureFile.Read(File.ReadAllBytes(file))!;
        int middle = (picture.Height / 2 * picture.Width + picture.Width / 2) * 4;
        Assert.Equal([255, 0, 0, 255], picture.Bytes[middle..(middle + 4)].ToArray());
    }

    [Fact]
    public void APhraseIsPlayedWhereItIsNamed()
    {
        // A shift of 12 raises the phrase by an octave, C4 to C5. song:2 plays it twice, and
        // song@.5 multiplies its loudness marks, so .5 becomes .25. Written spells out the same
        // notes by hand.
        Write("Assets/A/Named.sound.xml", """<Sound><Phrase name="song">C4 - | E4:2@.5</Phrase><Notes beat=".1" shift="12">song:2 song@.5</Notes></Sound>""");
        Write("Assets/A/Written.sound.xml", """<Sound><Notes beat=".1">C5 - E5:2@.5 C5 - E5:2@.5 C5@.5 - E5:2@.25</Notes></Sound>""");
        Build();
        var sounds = Open("assets_a");
        float[] named = new float[20000], written = new float[20000];
        // The lower bound keeps two empty sounds from passing as equal, and the upper one is the
        // size of the buffer.
        Assert.InRange(new SoundReader(sounds.Load<Sound>("Named")!).Read(named), 10000, 20000);
        new SoundReader(sounds.Load<Sound>("Written")!).Read(written);
        Assert.Equal(written, named);
    }

    [Fact]
    public void OnlyWhatHasChangedIsBuiltAgain()
    {
        WriteSample();
        Assert.True(Build().Built > 2);
        Assert.True(Build().WasCurrent);
        // The names are taken before the change, because afterwards the search finds the new file.
        string shop = BundleFile("assets_shop"), offer = BundleFile("assets_offer");

        Write("Assets/Shop/Sun.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 20 10"/>""");
        // Only the bundle with the changed picture is built. The offer refers to that picture but
        // does not contain it, so its file keeps its name, and the outdated file of the shop is
        // removed.
        Assert.Equal(1, Build().Built);
        Assert.NotEqual(shop, BundleFile("assets_shop"));
        Assert.False(File.Exists(shop));
        Assert.Equal(offer, BundleFile("assets_offer"));
    }

    /// <summary>
    /// Each case adds one broken file to the good sample. The line breaks in the text decide the
    /// line number in the message, which needs to be only a part of the whole report.
    /// </summary>
    [Theory]
    [InlineData("Assets/A/W.xml", "<Node>\n<Button colour=\"red\"/></Node>", "Assets/A/W.xml(2): <Button> colour: Button has no such attribute")]
    [InlineData("Assets/A/W.xml", "<Node>\n<Buton/></Node>", "Assets/A/W.xml(2): <Buton> there is no component Buton")]
    [InlineData("Assets/A/W.xml", "<Image src=\"Assets/Store/Sun\"/>", "Assets/A/W.xml(1): <Image> src: there is no Sprite \"Assets/Store/Sun\"; Assets/Shop/Sun would be one")]
    [InlineData("Assets/A/W.xml", "<Node pos=\"1,5\"/>", "Assets/A/W.xml(1): <Node> pos: \"1,5\" is no number")]
    [InlineData("Assets/A/W.xml", "<Node>\n\n<Use block=\"Price\"/></Node>", "Assets/A/W.xml(3): the block \"Price\" needs \"amount\"")]
    [InlineData("Assets/A/W.xml", "<Use block=\"Price\" amount=\"1\">\n<Buton/></Use>", "Assets/A/W.xml(2): <Buton> there is no component Buton")]
    [InlineData("Assets/A/W.xml", "<Node>\n<Use block=\"Coin\" icon=\"Sun\"/></Node>", "Blocks/Coin.xml(1): <Image> src: there is no Sprite \"Sun\"; Assets/Shop/Sun would be one (used by Assets/A/W.xml, line 2)")]
    [InlineData("Assets/A/W.xml", "<Node><Text style=\"huge\"/></Node>", "Assets/A/W.xml(1): there is no style \"huge\" for Text")]
    [InlineData("Assets/A/W.xml", "<Node>\n</Nod>", "Assets/A/W.xml(2): ")]
    [InlineData("Assets/A/P.svg", "<svg viewBox=\"0 0 5 5\">\n<use href=\"#moon\"/></svg>", "Assets/A/P.svg(2): there is no \"moon\"")]
    [InlineData("Assets/A/P.svg", "<svg viewBox=\"0 0 5\"/>", "Assets/A/P.svg(1): \"0 0 5\" is no view box")]
    [InlineData("Assets/A/S.sound.xml", "<Sound>\n<Tone pitch=\"H4\"/></Sound>", "Assets/A/S.sound.xml(2): \"H4\" is no pitch")]
    [InlineData("Assets/A/S.sound.xml", "<Sound>\n<Notes>song</Notes><Phrase name=\"song\">C4</Phrase></Sound>", "Assets/A/S.sound.xml(2): no phrase \"song\" stands above")]
    [InlineData("Remote/A/1/W.xml", "<Image src=\"Assets/Shop/Sun\"/>", "remote_a_1: a downloaded bundle cannot use pictures or templates of assets_shop")]
    public void ABrokenSourceIsNamedAndTheLastResultStays(string path, string text, string message)
    {
        // A good build comes first, so that there is a last result that the failed build must
        // leave in place.
        WriteSample();
        Build();
        Write(path, text);
        Assert.Contains(message, Assert.Throws<ContentException>(Build).Message);
        Assert.True(File.Exists(BundleFile("assets_offer")));
        // With the broken file gone the same folder must build again, so a failure leaves nothing
        // behind that blocks the next build.
        File.Delete(Path.Combine(_folder, "in", path));
        Build();
    }

    [Fact]
    public void ADamagedBundleIsRefused()
    {
        WriteSample();
        Build();
        string file = BundleFile("assets_shop");
        // Read once, so that each shortened file is cut from the complete one and not from the one
        // before.
        byte[] whole = File.ReadAllBytes(file);
        foreach (int length in new[] { 0, 10, whole.Length / 2, whole.Length - 1 })
        {
            File.WriteAllBytes(file, whole[..length]);
            Assert.Throws<BundleException>(() => AssetBundle.Open("assets_shop", file));
        }

        // Wrong bytes in the pages, before the index: the bundle opens, and whoever wants the picture learns why it does not come.
        var damaged = (byte[])whole.Clone();
        // An exclusive or with 0x55 changes every byte it touches, whatever stood there. The loop
        // stops at the position read from the file itself, so the index stays whole.
        for (long i = 50; i < BitConverter.ToInt64(whole, 16); i += 20)
            damaged[i] ^= 0x55;
        File.WriteAllBytes(file, damaged);
        var load = AssetBundle.Open("assets_shop", file).LoadInBackground("Sun", typeof(Sprite));
        // No frames are turned here, so the load has to finish by itself; the test only looks
        // again and again, for at most 30 seconds.
        Assert.True(SpinWait.SpinUntil(() => load.IsDone, 30_000));
        Assert.NotNull(load.Error);
    }
}
