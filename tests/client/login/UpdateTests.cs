/*
 * Checks what the login dialog makes of the server's update answer: an update that may wait, one
 * that is forced, and a pause for maintenance. Each dialog test goes through Start, which changes
 * the reply before the login runs and returns a second after the panel has appeared. Meanwhile
 * Host.Current is a Desk, so opened addresses and the closing of the window land in its list
 * instead of reaching the machine. The version theory needs no game and calls GetVersionCode
 * directly.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class UpdateTests : IDisposable
{
    private sealed class Desk : Host
    {
        public List<string> Did { get; } = [];
        public override void CloseWindow() => Did.Add("closed");

        public override bool OpenAddress(string address)
        {
            Did.Add(address);
            return true;
        }
    }

    /// <summary>
    /// Field initialisers run before the constructor's body, so this still holds the host from
    /// before the swap and Dispose can put it back.
    /// </summary>
    private readonly Host _before = Host.Current;
    private readonly Desk _desk = new();

    public UpdateTests() => Host.Current = _desk;

    public void Dispose() => Host.Current = _before;

    private static LoginRun Start(Action<AccAppUpdateRsp> change)
    {
        var game = new LoginRun(server => server.Faults.Change(change));
        game.Until("the dialog is there", () => game.Sees("GameUpdatePanel/Panel"));
        game.Seconds(1);
        return game;
    }

    private static Action<AccAppUpdateRsp> Version(string prompt, string force = "") => reply => reply.AppUpdate = new AppUpdateInfo
    {
        PromptVersion = prompt, ForceMinVersion = force, Content = "Much is new", DownloadUrl = "https://www.snoutkin.example/get",
    };

    [Fact]
    public void ANewVersionCanWait()
    {
        using var game = Start(Version("10.1.0"));
        Assert.True(game.Sees("Much is new"));
        game.Tap("GameUpdatePanel/Confirm");
        game.UntilButtons();
        Assert.Equal(["https://www.snoutkin.example/get"], _desk.Did);
    }

    [Fact]
    public void AnOldVersionEndsAtTheStore()
    {
        using var game = Start(Version("10.1.0", force: "10.0.1"));
        Assert.Equal((false, false), (game.Sees("GameUpdatePanel/Cancel"), game.Sees("GameUpdatePanel/CloseButton")));
        game.Tap("GameUpdatePanel/Confirm");
        // Neither the store, the back key nor waiting may lead past a forced update: the panel
        // stays and no guest button appears.
        game.Key(Key.Escape);
        game.Seconds(5);
        Assert.Equal((true, false), (game.Sees("GameUpdatePanel/Panel"), game.Sees("BtnGuest")));
        Assert.Equal(["https://www.snoutkin.example/get"], _desk.Did);
    }

    [Fact]
    public void MaintenanceLeavesOnlyTheWayOut()
    {
        using var game = Start(reply => reply.ServerInfo = new ServerInfo { IsPause = true, Content = "Back at noon" });
        Assert.True(game.Sees("Back at noon"));
        game.Tap("GameUpdatePanel/Confirm");
        game.Seconds(3);
        Assert.False(game.Sees("BtnGuest"));
        Assert.Equal(["closed"], _desk.Did);
    }

    /// <summary>
    /// Four parts count, weighted 1,000,000, 10,000, 100 and 1: "4.7.0.12.9" gives 4,000,000 +
    /// 70,000 + 0 + 12, and the fifth part is dropped. Parts are not capped, so the 100 in
    /// "1.100.0" carries over into 2,000,000. A part that is no number counts as 0.
    /// </summary>
    [Theory]
    [InlineData("4.7.0", 4_070_000)]
    [InlineData("4.7", 4_070_000)]
    [InlineData("4.7.0.12.9", 4_070_012)]
    [InlineData("1.100.0", 2_000_000)]
    [InlineData("", 0)]
    [InlineData("4.x.1", 4_000_100)]
    public void VersionsGrow(string version, long code) => Assert.Equal(code, GameUpdateData.GetVersionCode(version));
}
