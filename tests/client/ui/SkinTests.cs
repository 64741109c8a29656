/*
 * Checks how a skin is chosen from configured rows and how its pictures or bundle reach a window.
 * PictureServer plays the CDN: a test puts lists into Texts, and requests for pictures get the
 * server's one PNG. BeforeFrame waits for running web requests, so that slow answers do not use up
 * the game's time. The CDN address and I18NManager are shared by the whole program, so Dispose
 * puts them back.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class SkinTests : InterfaceTest
{
    private readonly PictureServer _server = new();
    private readonly Patience _patience = new();
    /// <summary>
    /// A new folder name for each test keeps its addresses apart from those of other tests and
    /// runs.
    /// </summary>
    private readonly string _run = Guid.NewGuid().ToString("N");

    protected override void BeforeFrame() => _patience.Wait(static () => WebRequest.Running == 0, static () => WebRequest.Running);

    public override void Dispose()
    {
        GameConfig.CdnUrl = "";
        I18NManager.Reset();
        _server.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// from and to are distances from the present moment, so a row made with the defaults is valid
    /// now.
    /// </summary>
    private static Pb.CommonSkinKeyNameConfig Row(string key, string name, long from = -10, long to = 10, string version = "", int type = 2) => new()
    {
        skinkey = key, skinname = name, version = version, skinType = type,
        startTimestamp = NewDays.LocalTimeStamp + from, endTimestamp = NewDays.LocalTimeStamp + to,
    };

    /// <summary>
    /// The start belongs to the row's time and the end does not: 0 counts as from but not as to. A
    /// version that cannot be read, such as "soon", rules the row out.
    /// </summary>
    [Theory]
    [InlineData(0, 10, "", true)]
    [InlineData(-10, 0, "", false)]
    [InlineData(1, 10, "", false)]
    [InlineData(-10, 10, "9.10", true)]
    [InlineData(-10, 10, "10.0.0", false)]
    [InlineData(-10, 10, "soon", false)]
    public void ARowCountsInItsTimeAndForNewerVersions(long from, long to, string version, bool counts)
    {
        var data = new SkinUIConfigData();
        // Both rows have the same key. The first wins if it counts; otherwise the second, which is
        // valid now and asks for no version, takes its place.
        data.ParseConfig(new Pb.CommonSkinKeyNameConfigAry { ary = { Row("a", "first", from, to, version), Row("a", "second", type: 1) } });
        Assert.Equal((counts ? "first" : "second", SkinUISkinType.Image), (data.GetSkinName("a"), data.GetSkinType("a")));
        // A name set by hand is found without any row, but that does not make the skin valid. A
        // key nobody knows gives an empty name.
        data.SetActSkinNameCfg("b", "own");
        Assert.Equal(("own", false, ""), (data.GetSkinName("b"), data.CheckSkinValid("b"), data.GetSkinName("c")));
    }

    [Fact]
    public void AWindowWearsThePicturesOfItsSkinOnceTheyAreHere()
    {
        // The server's lists: languages, their resources, and the pictures by their keys.
        GameConfig.CdnUrl = _server.Address;
        _server.Texts[$"{_run}/list.json"] = $$"""[{"name": "CdnImageUrl", "unpackerType": "stringtable", "resourcePath": "{{_server.Address}}{{_run}}/pictures-1.txt"}]""";
        _server.Texts[$"{_run}/pictures-1.txt"] = $"beach_Panel = {_run}/panel.png\nbeach_gift = {_run}/gift.png\nsnow_Panel = {_run}/snow.png\n";
        // The lists lead to one another: this one names list.json, that one names pictures-1.txt,
        // and there a skin's name and a picture's name form the key, as in "beach_Panel".
        I18NManager.Instance.InitializeByJson(JArray.Parse(
            $$"""[{"version": "", "ary": [{"name": "{{Language.CurrentLanguage}}", "retrieverType": "http", "resourcePath": "{{_server.Address}}{{_run}}/list.json"}]}]"""));
        Until("the lists are here", () => I18NManager.Instance.IsInitedSuccess);

        var skin = ShowTemplate("Skinned").Get<SkinUIImage>()!;
        var (panel, icon, other) = (skin.SkinnedImgs[0].skinnedImage!, skin.SkinnedImgs[1].skinnedImage!, skin.SkinnedImgs[2].skinnedImage!);
        var (own, star) = (panel.Sprite, other.Sprite);
        skin.SetupSkin();
        // No skin is set yet, so half a second must pass without a request for a picture.
        Seconds(.5f);
        Assert.DoesNotContain(_server.Asked, a => a.EndsWith(".png"));

        var arrived = new List<object?>();
        EventCenter.AddListener(EventNames.SkinUIDownloadComplete, key =>
        {
            arrived.Add(key);
            skin.SetupSkin();
        });
        // Binds "summer" to the skin "beach", so the keys with "beach_" are used and "snow_Panel"
        // is never fetched.
        SkinUIMgr.Instance.SetActSkinNameCfg("summer", "beach");
        skin.SetupSkin();
        // The second call comes while the pictures are on their way and must not ask for them
        // again; the count of two requests below proves it.
        skin.SetupSkin();
        Assert.Same(own, panel.Sprite);
        Until("all pictures have come", () => arrived.Count, 2);
        Assert.Equal(["beach_Panel", "beach_gift"], arrived);
        // A PNG carries no border, so the 30 must be given to the new sprite after the download.
        // The icon takes the size of the served picture, 400 x 300.
        Assert.Equal((("Panel", 30f), new Vec2(400, 300)), ((panel.Sprite!.Name, panel.Sprite.Border.Left), icon.Node.Size));
        // The list has no picture for the third image, so it keeps its own sprite.
        Assert.Same(star, other.Sprite);
        Assert.Equal(2, _server.Asked.Count(a => a.EndsWith(".png")));
        Assert.NotNull(SkinUIMgr.Instance.GetSpriteFromImages("summer", "gift"));
    }

    [Fact]
    public void ASkinCanBeABundle()
    {
        // The first island comes with the program, in a bundle that is called as a skin's would be.
        var skins = SkinUIMgr.Instance;
        skins.Data.ParseConfig(new Pb.CommonSkinKeyNameConfigAry { ary = { Row("Island", "1", type: 1) } });
        object? arrived = null;
        // The event must bring the key "Island" and not the skin's name, "1".
        EventCenter.AddListener(EventNames.SkinUIDownloadComplete, key => arrived = key);
        var loading = CoroutineProxy.Start(skins.DownloadSkinUIBundle("Island"));
        Until("it is loaded", () => loading.IsDone, 30);
        Assert.Equal("Island", arrived);
        Assert.NotNull(skins.GetSprite("Island", "Ground"));
        Assert.NotNull(skins.GetPrefab("Island", "Island"));
        // A name that the bundle does not hold gives null instead of an error.
        Assert.Null(skins.GetSprite("Island", "anything else"));
    }
}
