using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;
using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Client.Tests;

/// <summary>
/// Somebody plays on while one answer in five is refused, late, lost or never given. Input always comes back, and in the end both
/// sides count the same.
/// </summary>
/// <param name="play">Takes one step in the event.</param>
public sealed class BadLine
{
    /// <summary>No show holds input off for so long.</summary>
    private const float LongestHold = 45, BetweenSteps = .4f;

    private static readonly Fault[] s_ways = [new(FaultKind.Refuse, 5002), new(FaultKind.LoseAnswer), new(FaultKind.Ignore), new(FaultKind.Late, 3)];

    private readonly GameRun _game;
    private readonly Action _play;
    private double _lastFree = GameTime.Now, _nextStep;
    private bool _isInGame = true;

    public BadLine(GameRun game, int seed, Action play)
    {
        (_game, _play) = (game, play);
        // Commands of the game and forms; heartbeats and the way into the game have tests of their own.
        game.Faults.AtRandom(.2, seed, what => _isInGame && what != $"{(int)CMD.GameHeartbeatReq}" && !what.StartsWith("broadcast", StringComparison.Ordinal) && !what.Contains('.'), s_ways);
    }

    public void PlayOn(float seconds)
    {
        double end = GameTime.Now + seconds;
        _game.Until("the evening goes on", () =>
        {
            Step(_play);
            return GameTime.Now >= end;
        }, seconds: seconds + 10);
    }

    private void Step(Action play)
    {
        if (GameStateMgr.Instance.InputEnabled)
            _lastFree = GameTime.Now;
        else if (GameTime.Now - _lastFree > LongestHold)
            Assert.Fail($"input stays off: {GameStateMgr.Instance.InputEnabled}");
        if (GameTime.Now < _nextStep || !GameStateMgr.Instance.InputEnabled)
            return;
        _nextStep = GameTime.Now + BetweenSteps;
        if (!_game.TakeReward() && !RewardMgr.Instance.IsDisplayingReward && !Tap("UICommonDialogSnout/Panel/Content/Confirm", "SnoutTipsDialog/Panel/Content/Confirm", "BottomTip/Content/Confirm"))
            play();
    }

    /// <summary>The first of these that is in sight.</summary>
    public bool Tap(params ReadOnlySpan<string> buttons)
    {
        foreach (string button in buttons)
            if (_game.Sees(button))
            {
                _game.Tap(EngineRun.PlaceOf(_game.Get(button)));
                return true;
            }
        return false;
    }

    /// <summary>The player closes the program and comes back. The way in is a good one.</summary>
    public void Restart()
    {
        _isInGame = false;
        _game.Restart();
        _game.LogIn();
        _isInGame = true;
        (_lastFree, _nextStep) = (GameTime.Now, 0);
    }

    /// <summary>The line is good again, and all windows are closed.</summary>
    /// <param name="compare">What the event itself counts: a name, the server's number, the client's.</param>
    public void Rest(Func<Player, (string, long, long)[]> compare)
    {
        _game.Faults.Clear();
        double busy = GameTime.Now;
        _game.Until("all has come to rest", () =>
        {
            Step(() =>
            {
                if (UIManager.Instance.GetTopWinID() != WinID.None)
                    _game.Key(Key.Escape);
            });
            if (!GameRun.CanTap || RewardMgr.Instance.IsDisplayingReward || RewardMgr.Instance.IsPlayingReward || UIManager.Instance.GetTopWinID() != WinID.None)
                busy = GameTime.Now;
            return GameTime.Now - busy > 5;
        }, seconds: 120);
        string differences = "";
        try
        {
            _game.Until("both sides agree", () => GameTime.Frame % 45 == 0 && (differences = Differences(compare)).Length == 0, seconds: 60);
        }
        catch (RunException)
        {
            Assert.Fail(differences);
        }
    }

    private string Differences(Func<Player, (string, long, long)[]> compare) => _game.Server.Change(Global.UserData.Uid, player =>
    {
        var counts = compare(player).ToList();
        foreach (PropertyType type in player.Record<PurseRecord>().Amounts.Keys.Order())
            if (PropertyNames.GetPropertyName(type) is { Length: > 0 } name)
            {
                counts.Add((name, player.Amount(type), Global.UserData.GetUserPropertyData(name).Value));
                counts.Add((name + " on the screen", player.Amount(type), Global.UserData.GetUserPropertyData(name).ValueOnShow));
            }
        return string.Join('\n', counts.Where(static count => count.Item2 != count.Item3));
    });
}
