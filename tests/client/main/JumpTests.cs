using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

public sealed class JumpTests
{
    /// <summary>Doors that show nothing here: a browser, somebody's clan, news of another month.</summary>
    private static readonly JumpType[] s_empty = [JumpType.WebShop, JumpType.ClanMemberPanel, JumpType.Notice];

    private static readonly string[] s_moreEvents = [LuckyPool.Id, Dungeon.Id, TreasureDraw.Id, BuildMadness.Id, Party.Id, SnoutAdventure.Id];

    /// <summary>A player with an account, who starts again into a day on which everything runs.</summary>
    private static GameRun WithAllEvents()
    {
        var game = GameRun.LoggedIn(coins: 5_000_000, person: FacebookTestClient.Persons[0]);
        game.Server.Change(Global.UserData.Uid, static player =>
        {
            Samples.Equip(player);
            foreach (string id in s_moreEvents)
                Events.Start(player, id, 86400);
            player.Record<ModulesRecord>().Open.AddRange(["bet", "family", "miner", "dungeon", "magicTree", "pic"]);
            Pets.Give(player, Pets.Dog);
        });
        game.Restart();
        game.Until("the game has begun by itself", static () => Global.GameStatus, GameStatus.Playing, seconds: 60);
        for (int i = 0; i < 10; i++)
        {
            game.Seconds(1);
            UIManager.Instance.CloseAllWinNotBottom();
        }
        return game;
    }

    /// <summary>Behind every door there is a room: it opens, and nobody is told to try again.</summary>
    [Fact]
    public void EveryJumpLeadsSomewhere()
    {
        var empty = new List<string>();
        GameRun? game = null;
        try
        {
            foreach (var type in Features.All.Jumps.Keys.Except(s_empty).Order())
            {
                game ??= WithAllEvents();
                var jump = CoroutineProxy.Start(JumpInfoHelper.Jump(type, JumpFormType.None, null));
                for (int i = 0; i < 8 && !jump.IsDone; i++)
                    game.Seconds(.5f);
                game.Seconds(2);
                if (game.Sees(Language.GetText("Common.LoadConfigFail")) || BattleRun.IsAtTheWheel && UIManager.Instance.GetTopWinID() == WinID.None)
                    empty.Add(type.ToString());
                UIManager.Instance.CloseAllWinNotBottom();
                game.Seconds(2);
                // Whoever has been led into another scene begins anew.
                if (BattleRun.IsAtTheWheel)
                    continue;
                game.Dispose();
                game = null;
            }
        }
        finally
        {
            game?.Dispose();
        }
        Assert.Empty(empty);
    }
}
