/*
 * Buys its way along a trail of nine packages and checks that each purchase moves it on, even when
 * answers are late or refused. Start begins the event after the login and makes the client fetch
 * it, Open shows the window, and Buy taps a stage's price and answers the store where money is
 * asked. Trail is the client's view, in which curStageIdx is the stage on sale. TakeMore clears
 * prizes that follow the goods, and has to run before the next purchase can be tapped.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The long trail of packages.</summary>
public sealed class SixStagePackTests
{
    private const int Stages = 9;
    /// <summary>
    /// Stages counted from 0 that lead to the store's question; the others are bought by the tap
    /// alone.
    /// </summary>
    private static readonly int[] s_forMoney = [0, 4, 8];

    /// <summary>
    /// Read anew at each use, so data that the manager replaces is seen. It may only be used once
    /// the offer is there.
    /// </summary>
    private static SixStagePackData Trail => SixStagePackMgr.Instance.StagePackData!;

    private static GameRun Start()
    {
        var game = GameRun.LoggedIn(equip: static player =>
        {
            player.Record<IslandRecord>().Id = 4;
            player.SetAmount(PropertyType.Diamond, 500);
        });
        // Later than the game would open the offer by itself.
        game.Seconds(4);
        game.Server.Change(Global.UserData.Uid, static player => Events.Start(player, SixStagePack.Id, 86400));
        // The event was started on the server behind the client's back, so the client has to ask
        // for the list to learn of it.
        CoroutineProxy.Start(ActivityCenterMgr.Instance.RequestActivityCenterList(null));
        game.Until("the offer is there", static () => GameRun.HasPack(SixStagePack.Id));
        game.Seconds(1);
        return game;
    }

    private static void Open(GameRun game)
    {
        game.OpenPack(SixStagePack.Id);
        game.Until("it opens", static () => UIManager.Instance.IsWinShowing(WinID.UISixStagePack));
        game.Seconds(2);
    }

    /// <summary>
    /// The views are taken to lie in the order of pageList, which need not be that of the stages,
    /// so the stage is looked up there first. A stage not in the list gives -1, and the index
    /// throws.
    /// </summary>
    private static Node PriceOf(int stage) => UIManager.Instance.GetWinInstance(WinID.UISixStagePack)!.Node.GetAllInChildren<SixStagePackItem>()[Trail.pageList.FindIndex(item => item.Idx == stage)].GetFlyStartTrans();

    private static void Buy(GameRun game, int stage, string answer = "Confirm")
    {
        // Rewards and the mask lie over the window after a purchase; a tap made earlier would not
        // reach the price.
        game.Until("the package can be bought", () => GameStateMgr.Instance.InputEnabled && !RewardMgr.Instance.IsDisplayingReward && !game.Sees("UISixStagePack/Mask"), seconds: 30);
        game.Seconds(1);
        game.Tap(PriceOf(stage));
        // No question follows here, and waiting for one would only run into the time limit.
        if (!s_forMoney.Contains(stage))
            return;
        game.Until("the store asks", () => game.Sees("UICommonDialogSnout"));
        game.Seconds(1);
        game.Tap("UICommonDialogSnout/Panel/Content/" + answer);
    }

    [Fact]
    public void EveryPackageBringsThePlayerToTheNext()
    {
        using var game = Start();
        Open(game);
        game.SavePicture("offer-voyage");
        // A locked one, and one that is not paid after all.
        game.Tap(PriceOf(1));
        Buy(game, 0, "Cancel");
        game.Seconds(2);
        // Neither the tap on locked stage 1 nor the cancelled payment for stage 0 may move the
        // trail.
        Assert.Equal(0, Trail.curStageIdx);
        for (int stage = 0; stage < Stages; stage++)
        {
            Buy(game, stage);
            game.TakeRewards();
            int next = stage + 1;
            game.Until($"package {stage} is bought", () => Trail.itemList[stage].IsComplete);
            // TakeMore stands first because it also acts: each look takes whatever prize is
            // showing, which could otherwise keep the mask up for good.
            game.Until("everything has been shown", () => TakeMore(game) || !game.Sees("UISixStagePack/Mask"), seconds: 40);
            // More prizes can follow one another, so this goes on until a look finds none.
            game.Until("all prizes are taken", () => !TakeMore(game), seconds: 40);
            if (stage is 0 or 4 or 8)
                game.SavePicture($"offer-voyage-{next}");
        }
        game.Until("the offer has gone", static () => !GameRun.HasPack(SixStagePack.Id), seconds: 30);
        // The server's amount is read once, before the wait, while the client's is read again
        // until it matches.
        game.Until("both sides agree", () => Global.UserData.Diamond.Value, game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Diamond)));
        game.CheckLog();
    }

    /// <summary>Prizes of the bar come after the goods.</summary>
    private static bool TakeMore(GameRun game)
    {
        // Gives the next prize time to appear; without the pause, a gap between two would look
        // like the end.
        game.Seconds(1);
        if (!RewardMgr.Instance.IsDisplayingReward)
            return false;
        game.TakeRewards();
        return true;
    }

    [Fact]
    public void GoodsThatComeLongAfterMoveTheOpenTrailOn()
    {
        using var game = Start();
        Open(game);
        // Three delivery answers in a row are lost, so the goods come only after repeated tries,
        // and the wait below is long.
        game.Faults.Set((int)CMD.PayDeliveryCallBackReq, new Fault(FaultKind.LoseAnswer), times: 3);
        Buy(game, 0);
        game.Until("the goods come", static () => RewardMgr.Instance.IsDisplayingReward, seconds: 90);
        game.TakeRewards();
        // The window was never closed, so the open trail itself has to take up the late goods.
        game.Until("the next one is on sale", static () => Trail.curStageIdx, 1);
    }

    [Fact]
    public void APurchaseWhosePointsAreLateStillCounts()
    {
        using var game = Start();
        Open(game);
        // The package is paid and delivered, but the request that adds its points is refused once.
        game.Faults.Set((int)CMD.SixPackAddScoreReq, new Fault(FaultKind.Refuse, 1), times: 1);
        Buy(game, 0);
        game.TakeRewards();
        // The client moves on to stage 1 without waiting for the points.
        game.Until("the next one is on sale", () => Trail.curStageIdx == 1 && !game.Sees("UISixStagePack/Mask"), seconds: 20);
        game.Tap("UISixStagePack/Page/Panel/CloseButton");
        game.Until("it closes", static () => !UIManager.Instance.IsWinOpened(WinID.UISixStagePack));
        game.Seconds(1);
        // Opening the window afresh makes the check below look at a score that outlived the closed
        // one.
        Open(game);
        game.Check("the server has added them", static () => Trail.accumulateInfo.Score, 10L);

        // The offer ends on the open window.
        game.Server.Change(Global.UserData.Uid, static player => Events.Running(player, SixStagePack.Id)!.Until = player.World.Now + 5);
        // The client keeps its own end time, so it is moved along with the server's, each to 5
        // past its own clock.
        ActivityCenterMgr.Instance.GetActivityData(SixStagePack.Id)!.SetEndTimestamp(Global.UserData.ServerTime + 5);
        game.Until("the window closes by itself", static () => !UIManager.Instance.IsWinOpened(WinID.UISixStagePack), seconds: 40);
        // A window that closes by itself must not leave the screen blocked.
        game.Until("the wheel is free", static () => GameRun.CanTap);
    }
}
