/*
 * Loads pictures from a small local server into a UICdnImage and checks when it shows itself, what
 * it reports and how it cuts. The callback collects one result per load, and Load waits for the
 * next of them.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class CdnImageTests : ClientTest
{
    private readonly PictureServer _server = new();
    private readonly Patience _patience = new();
    private readonly Node _node;
    private readonly UICdnImage _image;
    private readonly List<bool> _results = [];

    public CdnImageTests()
    {
        GameConfig.CdnUrl = _server.Address;
        _node = new Node("Picture", Stage.Root) { SizeDelta = (200, 300) };
        _node.Add<Image>();
        _image = (UICdnImage)_node.Add(new UICdnImage { _showLoading = false });
        _image.SetDownloadCompleteCallback(_results.Add);
    }

    /// <summary>
    /// Downloads run in real time but the test's seconds are frames, so a frame waits until no
    /// request is running. Otherwise a wait could run out before the picture came.
    /// </summary>
    protected override void BeforeFrame() => _patience.Wait(static () => WebRequest.Running == 0, static () => WebRequest.Running);

    public override void Dispose()
    {
        GameConfig.CdnUrl = "";
        _server.Dispose();
        base.Dispose();
    }

    private void Load(Action start)
    {
        // Counted before the start, because the answer may already come during it.
        int before = _results.Count;
        start();
        Until("the picture has come", () => _results.Count > before);
    }

    [Fact]
    public void ItHidesUntilThePictureIsThere()
    {
        string path = $"{Guid.NewGuid()}.png";
        _image.Url = path;
        Assert.False(_node.IsActive);
        Until("the picture has come", () => _node.IsActive);
        Assert.Equal(new Vec2(400, 300), _node.Size);

        _image.Url = path;
        Load(() => _image.ForceLoadImage(path));
        // Three starts, three answers: setting the same address again is reported too, and not
        // just the forced load.
        Assert.Equal([true, true, true], _results);

        Load(() => _image.Url = "missing.png");
        Load(() => _image.Url = "");
        // A missing picture and an empty address both report false, and the node is hidden again.
        Assert.Equal((false, false, false), (_results[3], _results[4], _node.IsActive));
    }

    [Fact]
    public void ALargerPictureIsCutToTheImage()
    {
        var cut = (UICdnImage)new Node("Cut", Stage.Root) { SizeDelta = (200, 300) }.Add(new UICdnImage { _showLoading = false, _useImageRect = true });
        cut.Node.Add<Image>();
        cut.LoadByRawUrl = true;
        cut.Url = _server.Address + Guid.NewGuid() + ".png";
        Until("the picture has come", () => cut.Image?.Sprite != null);
        var sprite = cut.Image!.Sprite!;
        // The picture is 400 by 300 and the image 200 by 300, so the middle half is kept: (400 -
        // 200) / 2 = 100 is cut on each side, and 100 / 400 = .25 leaves .25 to .75.
        Assert.Equal((new Vec2(200, 300), .25f, .75f), (sprite.Size, sprite.U0, sprite.U1));
    }
}
