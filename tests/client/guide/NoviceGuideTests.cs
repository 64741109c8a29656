using Snoutkin.Engine;
using Snoutkin.Server;
using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Client.Tests;

/// <summary>The guide that a new player is led through, played as it asks.</summary>
public sealed class NoviceGuideTests
{
    private static bool IsOver => Global.GameStatus == GameStatus.Playing && !Global.IsNoviceGuide();

    private static GuidedPlayer Begin(GameRun game)
    {
        game.Until("the login window offers its buttons", () => game.Sees("BtnGuest"), seconds: 60);
        game.Seconds(1);
        game.Tap("BtnGuest");
        return new GuidedPlayer(game);
    }

    private static void CheckFree(GameRun game)
    {
        game.Until("the guide has gone", () => !GuideMgr.Instance.IsGuiding() && UIGuide.Instance == null);
        game.Until("input, swipes and back key are free", () => GameRun.CanTap && NoviceGuideMgr.Instance.IsFingerEnable() && !PhysicalBtnBack.IsDisableBackButton);
        int uid = Global.UserData.Uid;
        game.Until("the server has taken over", () => game.Server.Change(uid, player => player.Record<AccountRecord>().GuideComplete));
        game.Check("the same island", () => game.Server.Change(uid, player => player.Record<IslandRecord>().Id), Global.UserData.IslandData.IslandId);
        game.Check("the same coins", () => game.Server.Change(uid, player => player.Amount(PropertyType.Money)), Global.UserData.Money.Value);
    }

    [Fact]
    public void ANewPlayerIsLedToTheSecondIsland()
    {
        using var game = new GameRun(tutorial: true);
        int shown = 0;
        var player = Begin(game);
        player.OnMove = step =>
        {
            if (step != shown)
                game.SavePicture($"guide-{shown = step:00}");
        };
        player.PlayUntil("the guide is over", () => IsOver);
        CheckFree(game);
        game.Check("the second island", () => Global.UserData.IslandData.IslandId, 2);
        game.Seconds(3);
        game.SavePicture("guide-end");
    }
}
