using System.Globalization;
using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>
/// Somebody plays on while one answer in five is refused, late, lost or never given. Input always comes back, and in the end both
/// sides count the same.
/// </summary>
/// <param name="play">Takes one step in the event.</param>
/// <param name="tell">Hears which windows the player sees.</param>
public sealed class BadLine(GameRun game, Action play, Action<string>? tell = null)
{
    /// <summary>No show holds input off for so long.</summary>
    private const float LongestHold = 40, BetweenSteps = .4f;

    private static readonly Fault[] s_ways = [new(FaultKind.Refuse, 5002), new(FaultKind.LoseAnswer), new(FaultKind.Ignore), new(FaultKind.Late, 3)];

    private double _lastFree = GameTime.Now, _nextStep;
    private bool _isInGame = true;
    private string _seen = "";

    /// <summary>One for each evening: many when the test is started by hand with EVENINGS=20.</summary>
    public static IEnumerable<int> Seeds =>
        Enumerable.Range(1, int.TryParse(Environment.GetEnvironmentVariable("EVENINGS"), NumberStyles.None, CultureInfo.InvariantCulture, out int count) ? count : 1);

    /// <summary>Commands of the game and forms; heartbeats and the way into the game have tests of their own.</summary>
    public void Spoil(int seed) => game.Faults.AtRandom(.2, seed,
        what => _isInGame && what != $"{(int)CMD.GameHeartbeatReq}" && !what.StartsWith("broadcast", StringComparison.Ordinal) && !what.Contains('.'), s_ways);

    /// <param name="isEnough">With bad luck it takes longer until something has happened that can be counted.</param>
    public void PlayOn(float seconds, Func<Player, bool>? isEnough = null)
    {
        double end = GameTime.Now + seconds;
        game.Until("enough has happened", () =>
        {
            Step(play);
            return GameTime.Now >= end && (isEnough == null || game.Server.Change(Global.UserData.Uid, isEnough));
        }, seconds: seconds + 60);
    }

    private void Step(Action next)
    {
        if (GameStateMgr.Instance.InputEnabled)
            _lastFree = GameTime.Now;
        else if (GameTime.Now - _lastFree > LongestHold)
            Assert.Fail($"input stays off: {GameStateMgr.Instance.InputEnabled.Describe()}");
        if (GameTime.Now < _nextStep || !GameStateMgr.Instance.InputEnabled)
            return;
        Pause(BetweenSteps);
        string seen = $"{UIManager.Instance.GetTopWinID()}{(RewardMgr.Instance.IsDisplayingReward ? ", a prize" : "")}{(GuideMgr.Instance.IsGuiding() ? ", a guide" : "")}";
        if (seen != _seen)
            tell?.Invoke($"{GameTime.Now:0} s: {_seen = seen}");
        // A question may lie over a prize.
        if (game.TakeReward() || Tap("UICommonDialogSnout/Confirm", "SnoutTipsDialog/Confirm", "UISimpleWin/CloseButton", "BottomTip/Content/Confirm") || RewardMgr.Instance.IsDisplayingReward)
            return;
        if (UIManager.Instance.IsWinOpened(WinID.QuickStorePopup))
            game.Key(Key.Escape);
        else
            next();
    }

    /// <summary>The player looks on for a moment.</summary>
    public void Pause(float seconds) => _nextStep = GameTime.Now + seconds;

    /// <summary>Taps the first of these that is in sight, whatever lies over it.</summary>
    public bool Tap(params ReadOnlySpan<string> buttons)
    {
        foreach (string button in buttons)
            if (game.Find(button) is { } node)
            {
                game.Tap(EngineRun.PlaceOf(node));
                return true;
            }
        return false;
    }

    /// <summary>The way back into the game is a good one.</summary>
    public void Leave(Action leave)
    {
        _isInGame = false;
        leave();
        game.LogIn();
        _isInGame = true;
        (_lastFree, _nextStep) = (GameTime.Now, 0);
    }

    /// <summary>The line is good again, and nothing more is done than to leave all windows.</summary>
    public void Rest()
    {
        game.Faults.Clear();
        double quietSince = GameTime.Now;
        string unrest = "";
        game.Until("what still goes on", () =>
        {
            Step(() =>
            {
                if (!GameRun.CanTap || UIManager.Instance.GetTopWinID() != WinID.None)
                    game.Key(Key.Escape);
            });
            if (Unrest() is { Length: > 0 } now)
                (quietSince, unrest) = (GameTime.Now, now);
            return GameTime.Now - quietSince > 5 ? "" : unrest;
        }, "", seconds: 120);
    }

    private static string Unrest()
    {
        bool isPrize = RewardMgr.Instance.IsDisplayingReward || RewardMgr.Instance.IsPlayingReward;
        return GameRun.CanTap && !isPrize ? ""
            : $"{UIManager.Instance.GetTopWinID()}{(isPrize ? ", a prize" : "")}, {GameStateMgr.Instance.InputEnabled.Describe()}, {GameStateMgr.Instance.ContentEnabled.Describe()}";
    }

    /// <param name="compare">What the event itself counts: a name, the server's number, the client's.</param>
    /// <param name="isReady">Whether the client has had a chance to know.</param>
    public void Agree(Func<Player, (string, long, long)[]> compare, Func<bool>? isReady = null)
    {
        string differences = "";
        try
        {
            game.Until("both sides agree", () => GameTime.Frame % 45 == 0 && !game.TakeReward() && isReady?.Invoke() != false && (differences = Differences(compare)).Length == 0, seconds: 60);
        }
        catch (RunException)
        {
            Assert.Fail($"After the evening: {differences} (on the screen, {game.SavePicture("bad-line")}: {string.Join(", ", game.VisibleTexts().Take(20))})");
        }
    }

    private string Differences(Func<Player, (string, long, long)[]> compare) => game.Server.Change(Global.UserData.Uid, player =>
    {
        var counts = compare(player).ToList();
        foreach (PropertyType type in player.Record<PurseRecord>().Amounts.Keys.Order())
            // The treasure draw counts its own things by itself.
            if (type is not (PropertyType.TreasureDrawBell or PropertyType.TreasureDrawTrophy or PropertyType.TreasureDrawLamp) && PropertyNames.GetPropertyName(type) is { Length: > 0 } name)
            {
                counts.Add((name, player.Amount(type), Global.UserData.GetUserPropertyData(name).Value));
                counts.Add((name + " on the screen", player.Amount(type), Global.UserData.GetUserPropertyData(name).ValueOnShow));
            }
        return string.Join('\n', counts.Where(static count => count.Item2 != count.Item3));
    });
}
