using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;
using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Client.Tests;

/// <summary>The lucky pool: balloons in one's own pool and in others', and the great prize.</summary>
public sealed class LuckyPoolTests
{
    private static LuckyPoolData Pool => LuckyPoolMgr.Instance.Data;

    /// <summary>The list of pools is open. The player's own boxes hold, from the first balloon on: coins, coins, coins, energy, energy, a small shield, the key.</summary>
    private static GameRun AtThePools(int darts = 20, Action<Player>? equip = null)
    {
        var game = GameRun.LoggedIn(equip: player =>
        {
            player.Record<IslandRecord>().Id = 5;
            Events.Start(player, LuckyPool.Id, 86400);
            Fill(player);
            LuckyPoolRecord pool = player.Record<LuckyPoolRecord>();
            (pool.Run, pool.Day) = (Events.Running(player, LuckyPool.Id)!.Run, player.World.Now / 86400);
            player.SetAmount(PropertyType.Dart, darts);
            player.SetAmount(PropertyType.Diamond, 100);
            equip?.Invoke(player);
        });
        game.Until("the event is known", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.LuckPool) != null);
        Open(game);
        return game;
    }

    private static void Fill(Player owner)
    {
        LuckyPoolRecord pool = owner.Record<LuckyPoolRecord>();
        Pools.Fill(owner, pool);
        pool.Boxes.ForEach(static box => box.Opener = 0);
        pool.Boxes = [.. pool.Boxes.OrderBy(static box => box.IsSuper).ThenBy(static box => box.Type switch { PropertyType.Money => 0, PropertyType.Energy => 1, _ => 2 })];
    }

    private static void Open(GameRun game)
    {
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.LuckyPool, JumpFormType.None, null));
        game.Until("the pools are listed", () => Pool.FriendList.Count > 0 && game.Sees("LuckyPoolPopup"));
        game.Seconds(1);
    }

    private static void Enter(GameRun game)
    {
        game.Tap("LuckyPoolPopup/Panel/Content/Enter");
        game.Until("the wheel is there", () => game.Sees("LuckyPoolGameView/Wheel"));
        game.Seconds(2.5f);
    }

    private static Node Ball(GameRun game, int id) => game.Get($"LuckyPoolGameView/Wheel/Ball{id}");

    private static void Agree(GameRun game)
    {
        foreach (var type in (ReadOnlySpan<PropertyType>)[PropertyType.Money, PropertyType.Energy, PropertyType.Dart, PropertyType.Diamond, PropertyType.MiniShield])
            Assert.Equal((type, game.Server.Change(Global.UserData.Uid, player => player.Amount(type))), (type, Global.UserData.GetUserPropertyData(PropertyNames.GetPropertyName(type)).ValueOnShow));
    }

    [Fact]
    public void TheOwnPoolIsPlayedToTheGreatPrizeAndFilledAgain()
    {
        using var game = AtThePools();
        game.SavePicture("pool-list");
        Enter(game);
        game.SavePicture("pool-wheel");
        game.Tap(Ball(game, 1));
        for (int i = 1; i <= 6; i++)
        {
            game.Seconds(.12f);
            game.SavePicture($"pool-throw-{i}");
        }
        game.Seconds(1.4f);
        game.SavePicture("pool-coins");
        game.Tap(Ball(game, 4));
        game.Seconds(1.8f);
        game.SavePicture("pool-energy");
        game.Seconds(4);
        game.Press(EngineRun.PlaceOf(Ball(game, 1)));
        game.Seconds(.3f);
        game.SavePicture("pool-tips");
        game.Release(EngineRun.PlaceOf(Ball(game, 1)));
        Agree(game);
        Assert.Equal(18, Pool.DartsCount);

        game.Tap(Ball(game, 7));
        for (int i = 1; i <= 6; i++)
        {
            game.Seconds(.65f);
            game.SavePicture($"pool-key-{i}");
        }
        game.TakeRewards();
        game.Until("the list is back", () => game.Sees("LuckyPoolPopup/Panel/Content/Frozen"));
        game.Seconds(1);
        game.SavePicture("pool-frozen");
        Agree(game);
        game.Tap("LuckyPoolPopup/Panel/Content/Enter");
        game.Until("a new pool is offered", () => game.Sees("UICommonDialogSnout/Panel/Content/Confirm"));
        game.Seconds(1);
        game.SavePicture("pool-refresh");
        game.Tap("UICommonDialogSnout/Panel/Content/Confirm");
        game.Until("it is open", () => game.Sees("LuckyPoolGameView/Wheel"));
        Assert.All(Pool.Boxs, static box => Assert.Equal(0, box.Uid));
        Agree(game);
        game.CheckLog();
    }
}
