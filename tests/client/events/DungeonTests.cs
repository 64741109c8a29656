using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The boss is woken, shot, beaten and paid for; friends come along and are helped.</summary>
public sealed class DungeonTests
{
    private static DungeonData Data => DungeonMgr.Instance.dungeonData;

    private static GameRun WithDungeon(Action<Player>? equip = null)
    {
        var game = GameRun.LoggedIn(equip: player =>
        {
            player.Record<ModulesRecord>().Open.AddRange(["bet", "family", "miner", "dungeon", "magicTree", "pic"]);
            Events.Start(player, "dungeon", 86400);
            player.Record<DungeonRecord>().HasFought = true;
            player.SetAmount(Tarnwick.Com.Orbelle.Proto.PropertyType.Dungeongun, 60);
            equip?.Invoke(player);
        });
        game.Until("the event is there", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.Dungeon) is DungeonEntranceData, seconds: 30);
        game.Seconds(2);
        return game;
    }

    private static void Enter(GameRun game)
    {
        ActivityCenterMgr.Instance.GetActivityData(ActivityName.Dungeon)!.OnEntranceClick();
        try { game.Until("the cave is open", () => game.Sees("Home/Main") && GameStateMgr.Instance.InputEnabled, seconds: 10); } catch { game.SavePicture("dungeon-x"); game.CheckLog(); throw; }
        game.Seconds(.5f);
    }

    private static void EnterFight(GameRun game)
    {
        game.Until("the fight is open", () =>
        {
            if (game.Sees("Home/Main") && GameStateMgr.Instance.InputEnabled && GameTime.Frame % 45 == 0)
                game.Tap("Home/Main");
            return game.Sees("Cannon/Touch");
        }, seconds: 30);
        game.Seconds(2);
    }

    private static void Shoot(GameRun game, float seconds = .6f)
    {
        var place = EngineRun.PlaceOf(game.Get("Cannon/Touch"));
        game.Press(place);
        game.Seconds(seconds);
        game.Release(place);
        game.Seconds(.1f);
    }

    [Fact]
    public void ABossIsWokenBeatenAndPaidFor()
    {
        using var game = WithDungeon();
        Enter(game);
        game.SavePicture("dungeon-home");
        game.Tap("Home/Main");
        game.Seconds(.8f);
        game.SavePicture("dungeon-wakes");
        game.Until("the boss is awake", () => game.TextOf("Home/Timer").Length > 0 && game.TextOf("Home/Main") == "Fight!");
        game.Seconds(2);
        game.SavePicture("dungeon-awake");
        EnterFight(game);
        game.SavePicture("dungeon-fight");
        var place = EngineRun.PlaceOf(game.Get("Cannon/Touch"));
        game.Press(place);
        game.Seconds(.4f);
        game.SavePicture("dungeon-aims");
        game.Release(place);
        game.Seconds(.7f);
        game.SavePicture("dungeon-shell");
        game.Seconds(.55f);
        game.SavePicture("dungeon-hit");
        game.Until("the shell is paid", static () => Data.gun, 59L);
        for (int i = 0; i < 50 && Data.remain_hp > 0; i++)
        {
            game.Until("the next shot", () => game.Get<DungeonCannon>("Cannon").isAnimalFinished);
            Shoot(game);
            if (i == 7)
            {
                game.Seconds(1.2f);
                game.SavePicture("dungeon-rage");
            }
        }
        Assert.Equal(game.Server.Change(Global.UserData.Uid, static player => player.Record<DungeonRecord>().Fights[^1].Hp), (long)Data.remain_hp);
        Assert.Equal(0, Data.remain_hp);
        game.Seconds(1.8f);
        game.SavePicture("dungeon-dead");
        game.Until("the result is shown", () => game.Sees("DungeonResultPopup/Claim"), seconds: 20);
        game.Seconds(1);
        game.SavePicture("dungeon-result");
        long coins = Global.UserData.Money.Value;
        game.Tap("DungeonResultPopup/Claim");
        game.TakeRewards();
        game.Until("the boss sleeps again", () => game.Sees("Home/Mirror"), seconds: 20);
        Assert.True(Global.UserData.Money.Value > coins);
        Assert.Equal(game.Server.Change(Global.UserData.Uid, static player => player.Amount(Tarnwick.Com.Orbelle.Proto.PropertyType.Money)), Global.UserData.Money.Value);
        Assert.False(Data.rewardRedDot);
        game.Seconds(2);
        game.SavePicture("dungeon-after");
        game.Tap("Home/CloseButton");
        game.Until("the player is back at the wheel", static () => GameRun.CanTap);
        game.CheckLog();
    }
}
