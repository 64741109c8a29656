/*
 * Checks where a HeadImage gets its picture: from the game's own numbered ones, or from an address
 * by way of a shared download and a folder on the disk. The constructor moves the data folder to a
 * temporary directory and waits for the game's pictures, which heads show until a download is
 * there. A PictureServer delivers the downloads and remembers the paths it was asked for, so the
 * tests can tell a kept picture from one that was fetched again.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class HeadImageTests : PictureTest
{
    private readonly PictureServer _server = new();
    private readonly Patience _patience = new();
    private readonly string _folder = Directory.CreateTempSubdirectory("snoutkin-heads-").FullName;

    public HeadImageTests()
    {
        DataFolder.Use(_folder);
        Global.UserData = new UserData();
        NewNode("start").Add<StartScene>();
        CoroutineProxy.StartWithoutStop(Global.Assets.LoadGameGlobalAsset());
        Until("the pictures are there", static () => Global.GetHead(0) != null);
    }

    /// <summary>
    /// Gives running web requests the chance to end before the next frame; the second function
    /// tells how many are still under way.
    /// </summary>
    protected override void BeforeFrame() => _patience.Wait(static () => WebRequest.Running == 0, static () => WebRequest.Running);

    public override void Dispose()
    {
        _server.Dispose();
        Global.UserData = new UserData();
        base.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// The head draws into the Image on its own node, so that one is added first.
    /// </summary>
    private static HeadImage NewHead()
    {
        var node = NewNode("Head");
        node.Add<Image>();
        return node.Add<HeadImage>();
    }

    private string Url(string name) => $"{_server.Address}{name}.png";

    /// <summary>
    /// Looks for the name anywhere in the path, so names that contain one another would be counted
    /// together.
    /// </summary>
    private int TimesAsked(string name) => _server.Asked.Count(path => path.Contains(name, StringComparison.Ordinal));

    /// <summary>
    /// A downloaded sprite is named after its address and the game's own after their number, so the
    /// name tells where the picture came from.
    /// </summary>
    private static string? Shown(HeadImage head) => head.Get<Image>()!.Sprite?.Name;

    [Theory]
    [InlineData("", "SysAvatar0")]
    [InlineData("head/7", "SysAvatar7")]
    [InlineData("head/seven", "SysAvatar0")]
    [InlineData("anything", "SysAvatar0")]
    public void TheGamesOwnPicturesAreNumbered(string head, string expected)
    {
        var image = NewHead();
        int shown = 0;
        // No frame passes before the check, so the picture must be set and the callback run once
        // before SetHead returns.
        image.SetHead(head, () => shown++);
        Assert.Equal((expected, 1), (Shown(image), shown));
    }

    [Fact]
    public void OneDownloadServesAllWhoAsk()
    {
        var heads = Enumerable.Range(0, 3).Select(static _ => NewHead()).ToArray();
        foreach (var head in heads)
            head.SetHead(4, Url("ann"));
        // The download cannot be there yet. Until then the heads show number 0, although 4 was
        // passed along with the address.
        Assert.All(heads, static head => Assert.Equal("SysAvatar0", Shown(head)));
        Until("all have it", () => heads.All(head => Shown(head) == Url("ann")));
        var late = NewHead();
        late.SetHead(4, Url("ann"));
        // The late head has the picture without a frame in between, and the server was still asked
        // only once.
        Assert.Equal((Url("ann"), 1), (Shown(late), TimesAsked("ann")));
    }

    [Fact]
    public void APictureThatComesLateStaysAwayFromAnotherPlayer()
    {
        var (kept, moved, gone) = (NewHead(), NewHead(), NewHead());
        foreach (var head in (HeadImage[])[kept, moved, gone])
            head.SetHead(4, Url("late"));
        // An empty address means the game's own picture 5, while the download for the old address
        // is still awaited.
        moved.SetHead(5, "");
        // The download must also cope with a head that no longer exists when it ends.
        gone.Node.Destroy();
        Until("the picture is there", () => Shown(kept) == Url("late"));
        Assert.Equal("SysAvatar5", Shown(moved));
        Assert.Empty(Failures);
    }

    [Fact]
    public void PicturesOutliveTheProgramForADay()
    {
        var head = NewHead();
        head.SetHead(0, Url("bo"));
        Until("the picture is there", () => Shown(head) == Url("bo"));
        Assert.Single(Directory.GetFiles(Path.Combine(_folder, "img_cache"), "*.bytes"));

        // The hours add up: after 23 the file still serves and the count stays at 1; 25 more make
        // it 48 hours old, and the server is asked a second time.
        foreach (var (hours, asked) in ((int, int)[])[(23, 1), (25, 2)])
        {
            // Takes the pictures in memory away with the downloader, so the next head depends on
            // the disk or the server.
            HeadImageDownload.instance.Node.DestroyNow();
            Clock.Advance(TimeSpan.FromHours(hours));
            var next = NewHead();
            next.SetHead(0, Url("bo"));
            Until("the picture is there again", () => Shown(next) == Url("bo"));
            Assert.Equal(asked, TimesAsked("bo"));
        }
    }

    /// <summary>The player may have changed it a minute ago.</summary>
    [Fact]
    public void ThePlayersOwnPictureIsNeverKept()
    {
        Global.UserData.HeadUrl = Url("me");
        var head = NewHead();
        head.SetHead(0, Url("me"));
        Until("the picture is there", () => Shown(head) == Url("me"));
        // Not even the folder is made for an address that equals the player's own HeadUrl.
        Assert.False(Directory.Exists(Path.Combine(_folder, "img_cache")));
    }

    [Fact]
    public void AMissingPictureLeavesTheUsualOne()
    {
        var head = NewHead();
        head.SetHead(3, Url("missing"));
        Seconds(3);
        Assert.Equal("SysAvatar0", Shown(head));
    }
}
