using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Events begin by themselves for whoever has left the first islands.</summary>
public sealed class CalendarTests
{
    private static void OnServer(GameRun game, Action<Player> work) => game.Server.Change(Global.UserData.Uid, work);

    [Fact]
    public void ThereIsAlwaysSomethingOn()
    {
        using var game = new GameRun(neighbours: true);
        game.LogIn();
        Assert.Null(ActivityCenterMgr.Instance.GetActivityData(ActivityName.WheelEvent));
        OnServer(game, static player =>
        {
            player.Record<IslandRecord>().Id = 3;
            player.Record<ModulesRecord>().Open.AddRange(["bet", "pet", "family", "miner"]);
            Pets.Give(player, Pets.Dog);
        });
        game.Restart();
        game.LogIn();
        game.Until("a wheel event has begun", () => game.Find("ActWheelEvent/Panel/Bar") != null, seconds: 30);
        game.Seconds(12);
        game.SavePicture("events-evening");
        GuideMgr.Instance.ExitCurrentGuide();
        foreach (string id in (string[])[ActivityName.StarComp, ActivityName.SnoutkinBank, ActivityName.WheelEventPassStage])
            Assert.True(ActivityCenterMgr.Instance.GetActivityData(id) is { IsActive: true }, id);

        // The player wins every stage long before its time is over.
        OnServer(game, static player => player.Record<WheelEventRecord>().Score = 10_000);
        CoroutineProxy.Start(ActWheelEventMgr.Instance.RequestDetail());
        game.Seconds(2);
        ActWheelEventMgr.Instance.AddScore(1);
        game.Until("the bank explains itself", static () => UIManager.Instance.IsWinOpened(WinID.SnoutkinBankPopup), seconds: 30);
        game.Seconds(1);
        game.Tap("SnoutkinBankPopup/Panel/CloseButton");
        game.Until("the next kind has its bar", () => game.Find("NewActWheelEvent/Panel/Bar") != null, seconds: 120);
        game.Seconds(5);
        game.SavePicture("events-next");
        game.CheckLog();
    }
}
