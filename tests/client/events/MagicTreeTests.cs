using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;
using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Client.Tests;

/// <summary>The magic tree: snowballs, presents, pieces, friends.</summary>
public sealed class MagicTreeTests
{
    private static MagicTreeData Tree => MagicTreeMgr.Instance.MagicTreeData;

    private static GameRun AtTheTree(Action<Player>? equip = null)
    {
        var game = GameRun.LoggedIn(equip: player =>
        {
            player.Record<IslandRecord>().Id = 5;
            Events.Start(player, MagicTree.Id, 86400);
            player.SetAmount(PropertyType.Diamond, 500);
            equip?.Invoke(player);
        });
        game.Until("the event is known", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.MagicTree) != null);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.MagicTree, JumpFormType.None, null));
        game.Until("the tree is there", () => game.Sees("MagicTreeView/Overlay/Friends") && game.Sees("Slingshot") && GameStateMgr.Instance.InputEnabled, seconds: 20);
        game.Seconds(2);
        return game;
    }

    /// <summary>Pulls the pouch straight down.</summary>
    private static void Shoot(GameRun game, float pull)
    {
        var pouch = EngineRun.PlaceOf(game.Get("Slingshot/Wapper"));
        game.Press(pouch);
        game.Frames(2);
        game.MoveTo(pouch - (0, pull / 2));
        game.Frames(2);
        game.MoveTo(pouch - (0, pull));
        game.Frames(3);
    }

    [Fact]
    public void ASnowballBringsDownAPresent()
    {
        using var game = AtTheTree();
        game.SavePicture("magic-tree");
        Shoot(game, 106);
        game.SavePicture("magic-pull");
        game.Release(EngineRun.PlaceOf(game.Get("Slingshot/Wapper")));
        game.Seconds(.45f);
        game.SavePicture("magic-flight");
        game.Until("the present is taken", static () => !Tree.BoxItemList[9].HasBox);
        game.Until("the snowball is used", () => game.TextOf("Overlay/Snowballs"), "9");
        game.Seconds(.9f);
        game.SavePicture("magic-won");
        game.Seconds(3);
        game.SavePicture("magic-after");
        game.CheckLog();
    }
}
