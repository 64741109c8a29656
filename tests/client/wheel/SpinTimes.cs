using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>Measures every turn of the disc in a running game, from the press to the stop.</summary>
public sealed class SpinTimes : IDisposable
{
    private readonly List<double> _lengths = [], _rests = [];
    private readonly HashSet<double> _thumps = [];
    private WheelRollAniamt? _disc;
    private SpinContext? _spin;
    private double _start;

    /// <summary>The most seconds between a disc's rest and its sound.</summary>
    public double LatestThump => _rests.Max(rest => _thumps.Min(thump => Math.Abs(thump - rest)));

    public SpinTimes() => Stage.BeforeDrawing += Look;

    public double Shortest => _lengths.Min();
    public double Longest => _lengths.Max();
    public double Usual => _lengths.Order().ElementAt(_lengths.Count / 2);

    public void Dispose() => Stage.BeforeDrawing -= Look;

    private void Look()
    {
        if (!_disc.IsAlive())
            _disc = WheelMgr.Instance?.WheelView?.Node.Get<WheelRollAniamt>();
        // An automatic spin may start in the frame in which the last one ends.
        var spin = _disc?.IsTurning == true ? WheelMgr.Instance!.Spin : null;
        if (spin != _spin)
        {
            if (_spin != null)
                AddTurn();
            (_spin, _start) = (spin, GameTime.Now);
        }
        _thumps.Add(AudioPlayer.Instance.LastStart(AudioNames.WheelRest));
    }

    private void AddTurn()
    {
        _lengths.Add(GameTime.Now - _start);
        _rests.Add(GameTime.Now);
    }

    public override string ToString()
    {
        var sorted = _lengths.Order().ToList();
        double At(double share) => sorted[(int)((sorted.Count - 1) * share)];
        return $"turns {sorted.Count}, seconds: {At(0):0.00} shortest, {At(.1):0.00}, {At(.5):0.00} usual, {At(.9):0.00}, {At(.98):0.00}, {At(1):0.00} longest";
    }
}
