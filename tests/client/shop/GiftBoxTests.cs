/*
 * Checks that a watched film pays once for its box and puts that box to rest. Start comes first,
 * because it waits until the box data and the first offer are there; Open then taps the door, and
 * can be used again once the window is closed. Owned takes a snapshot of the purse on the server,
 * and the tests compare snapshots from before and after a film. Faults on the reward request show
 * that this also holds when the answer is late or lost.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The two boxes that open for a film.</summary>
public sealed class GiftBoxTests
{
    /// <summary>
    /// The number of the box and a child are appended: "1/Watch" leads to the button inside Box1.
    /// </summary>
    private const string Box = "ADGiftBoxPanel/Panel/Content/Box";

    private static GameRun Start()
    {
        var game = GameRun.LoggedIn(equip: static player => player.Record<IslandRecord>().Id = 3);
        game.Until("the boxes are known", static () => ADGiftBoxMgr.Instance.GiftBoxData != null && SceneSubsidyMgr.Instance.IsTriggerEnable(SceneSubsidyNames.ADGiftBox1), seconds: 20);
        game.Seconds(5);
        return game;
    }

    private static void Open(GameRun game)
    {
        game.Tap("adGiftBox/Panel/Button");
        game.Until("the window opens", static () => UIManager.Instance.IsWinShowing(WinID.UIADGiftBoxPanel));
        game.Seconds(1);
    }

    private static bool HasRedDot => ActivityCenterMgr.Instance.GetActivityData(ActivityName.ADGiftBox)!.IsNotice;

    /// <summary>
    /// Sorted by key and without zeros, so two snapshots are equal exactly when the same amounts
    /// are held, whatever order the record lists them in.
    /// </summary>
    private static string Owned(GameRun game) => game.Server.Change(Global.UserData.Uid, static player => string.Join(' ', player.Record<PurseRecord>().Amounts.Where(static a => a.Value > 0).OrderBy(static a => a.Key)));

    [Fact]
    public void AFilmOpensABoxAndThenItRests()
    {
        using var game = Start();
        Assert.True(HasRedDot);
        Open(game);
        game.Tap(Box + "1/Help");
        game.Seconds(.5f);
        game.SavePicture("film-boxes-help");
        // A tap elsewhere has to put the help of the first box away.
        game.Tap(Box + "2/Title");
        game.Seconds(.5f);
        Assert.False(game.Sees(Box + "1/Tip"));

        string before = Owned(game);
        game.Tap(Box + "1/Watch");
        game.Until("the film runs", () => game.Sees("LocalFilm"));
        game.TakeRewards();
        game.Seconds(2);
        game.SavePicture("film-boxes-rest");
        // C# evaluates the first argument before the assignment in the second, so old and new are
        // compared, and before then holds the new purse for the broken-off film below.
        Assert.NotEqual(before, before = Owned(game));
        // The rest lasts four hours, of which a few seconds have gone by now.
        Assert.Matches("^03:59:", game.TextOf(Box + "1/Watch/Row/Text"));
        // The second box can still be opened, so the dot stays until both rest.
        Assert.True(HasRedDot);

        // Whoever breaks the film off gets nothing, and can try again with the next opening.
        game.Tap(Box + "2/Watch");
        game.Until("the film runs", () => game.Sees("LocalFilm"));
        game.Seconds(2);
        game.SavePicture("film-close");
        game.Tap("LocalFilm/Close");
        game.Until("the game goes on", () => !game.Sees("LocalFilm") && GameStateMgr.Instance.InputEnabled);
        game.Seconds(2);
        Assert.Equal(before, Owned(game));
        game.Tap("ADGiftBoxPanel/Panel/CloseButton");
        game.Seconds(1);
        Open(game);
        game.Tap(Box + "2/Watch");
        game.TakeRewards();
        game.Until("both rest", static () => HasRedDot, false);
        Assert.NotEqual(before, Owned(game));
        game.CheckLog();
    }

    [Fact]
    public void ALostAnswerPaysOnce()
    {
        using var game = Start();
        Open(game);
        string before = Owned(game);
        game.Faults.Set("videoAD/reward", new Fault(FaultKind.LoseAnswer), times: 1);
        game.Tap(Box + "1/Watch");
        game.TakeRewards();
        string after = Owned(game);
        Assert.NotEqual(before, after);
        // Leaves time for a repeated request, which must not pay again.
        game.Seconds(15);
        Assert.Equal(after, Owned(game));
        game.Until("the box rests", static () => ADGiftBoxMgr.Instance.GetCountTime(SceneSubsidyNames.ADGiftBox1) > 3600);
    }

    /// <summary>Whoever looks at the boxes again, before the answer or without any, gets no second film for nothing.</summary>
    [Theory]
    [InlineData(FaultKind.Late, .5f)]
    [InlineData(FaultKind.LoseAnswer, 40)]
    public void AWatchedBoxRestsOnABadLineToo(FaultKind fault, float untilNextLook)
    {
        using var game = Start();
        Open(game);
        // Two requests are hit, so the first repeat fares no better than the first try.
        game.Faults.Set("videoAD/reward", new Fault(fault, 6), times: 2);
        game.Tap(Box + "1/Watch");
        game.Until("the film runs", () => game.Sees("LocalFilm"));
        game.Until("the film is over", () => !game.Sees("LocalFilm") && GameStateMgr.Instance.InputEnabled);
        game.Seconds(untilNextLook);
        game.Tap("ADGiftBoxPanel/Panel/CloseButton");
        game.Seconds(1);
        Open(game);
        game.Seconds(1);
        // The tens of minutes are enough here: even after the wait of 40 seconds about 03:59 is
        // left. A box ready for another film would show no such time.
        Assert.Matches("^03:5", game.TextOf(Box + "1/Watch/Row/Text"));
    }
}
