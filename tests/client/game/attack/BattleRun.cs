/*
 * Brings a logged-in player into a fight of a chosen kind and offers the steps that fight tests
 * share. The constructor fixes the next wheel slot on the server and taps the pointer, then
 * returns while the spin may still be running, so callers wait for the targets themselves.
 * BackAtTheWheel ends a test by comparing client and server, and PlayAlong fights on its own in
 * long runs.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>A player whose spin has just been won: an attack or a raid.</summary>
public sealed class BattleRun : IDisposable
{
    /// <summary>
    /// The slot is set before equip is called, so equip can still change it, and both happen before
    /// the tap that starts the spin.
    /// </summary>
    public BattleRun(WheelResultType result, int bet = 1, Action<Player>? equip = null, FacebookTestClient.Person? person = null)
    {
        Game = GameRun.LoggedIn(energy: 60, bet: bet, coins: 1_000_000, equip: player =>
        {
            player.Record<ModulesRecord>().Open.Add("bet");
            player.Record<NextSpinRecord>().Slot = Wheel.SlotOf(player, result);
            equip?.Invoke(player);
        }, person: person);
        Game.Seconds(2);
        Game.Tap("PointerHandle");
    }

    public GameRun Game { get; }

    public void Dispose() => Game.Dispose();

    public T OnServer<T>(Func<Player, T> ask) => Game.Server.Change(Global.UserData.Uid, ask);

    public void BackAtTheWheel()
    {
        Game.Until("the wheel is back", static () => IsAtTheWheel, seconds: 60);
        Game.Seconds(2);
        Game.Check("the counters are back", () => Game.Sees("Left/Money"), true);
        // Compares the amount on show, not just the stored one, so a counter that stopped short of
        // the server's sum fails here.
        Assert.Equal(OnServer(static player => player.Amount(PropertyType.Money)), Global.UserData.Money.ValueOnShow);
    }

    public static bool IsAtTheWheel => GameRun.CanTap && GameStateMgr.Instance is { } states && states.WheelButonEnabled && states.UIMainEntranceVisible
        && states.SystemMsgVisible && GameSceneController.Instance.CurrentSceneType == GameSceneType.Wheel && !WheelMgr.Instance.IsInSpin;

    /// <summary>For runs of many spins, to be called in every frame: takes part in whatever a spin has won.</summary>
    public static void PlayAlong(GameRun game)
    {
        // Acts in one frame out of twenty, so that a tap can take effect before the next.
        if (GameTime.Frame % 20 != 0 || !GameRun.CanTap)
            return;
        // In an attack it takes the first visible part in enum order, unless a shot is under way;
        // in a raid it takes Slot1. Otherwise nothing is tapped.
        string? target = UIManager.Instance?.GetWinInstance(WinID.UIAttackView) is UIAttackView { IsShooting: false }
            ? Enum.GetNames<IslandPartType>().Select(static part => "Btn" + part).FirstOrDefault(game.Sees)
            : UIManager.Instance?.GetWinInstance(WinID.StealView) is StealView && game.Sees("Slot1/Button") ? "Slot1/Button" : null;
        if (target != null)
            game.Tap(target);
    }

    public void Pictures(string name, params float[] moments)
    {
        float now = 0;
        foreach (float moment in moments)
        {
            // The moments count from the call and must rise: .5 and 1.5 wait half a second, then
            // one second more.
            Game.Seconds(moment - now);
            now = moment;
            Game.SavePicture($"{name}-{moment:00.0}");
        }
    }
}
