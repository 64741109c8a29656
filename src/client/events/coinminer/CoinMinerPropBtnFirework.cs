/*
 * Replaces the common opening of blocks with one rocket per block. The clip's event starts Launch,
 * which sends the rockets off at short intervals, and each Fly opens its own block on arrival.
 * _playingNum counts the rockets still to land, and through IsPlayingAnim it keeps
 * PlayUsePropAnimation waiting after the clip has ended.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Sends rockets in wide curves to whatever ice lies in the light.</summary>
public sealed class CoinMinerPropBtnFirework : CoinMinerPropBtn
{
    private const float LaunchInterval = .2f, WorldUnitsPerSecond = 5;

    [Child("Trail")] private Template _trail = null!;
    [Child("Hit")] private Template _hitEffect = null!;

    /// <summary>Rockets that have not hit yet.</summary>
    private int _playingNum;

    public override string propName => PropertyNames.MineFirework;
    protected override string SceneSubsidyName => SceneSubsidyNames.CoinMinerFireworks;
    protected override string CountEvent => EventNames.MineFireworkNumChange;
    public override bool IsPlayingAnim => _playingNum > 0;

    protected override void OnDisable()
    {
        base.OnDisable();
        // Rockets cut off by the closing window must not leave the tool counted as playing.
        _playingNum = 0;
    }

    protected override void PlayAudio() => AudioPlayer.PlayAt(AudioNames.CoinMinerFireworkBurn, AnimNode);

    protected override void OnAnimEvent() => StartRoutine(Launch());

    private IEnumerator Launch()
    {
        var start = AnimNode.Position;
        // Set to the full number before the first launch. Counting up rocket by rocket could reach
        // zero between two launches and end the wait too early.
        _playingNum = _openBlockList.Length;
        // Goes diagonal by diagonal: (0, 0) comes first, then (1, 0) and (0, 1), then those whose
        // sum is 2.
        foreach (var block in _openBlockList.OrderBy(static block => block.pos.x + block.pos.y).ToArray())
        {
            StartRoutine(Fly(start, block));
            yield return Yielders.GetWaitForSeconds(LaunchInterval);
        }
    }

    private IEnumerator Fly(Vec2 start, CoinMinerBlock block)
    {
        var end = MiddleOf(block);
        // A block right at the start needs no flight and shows no hit, but it is still opened and
        // counted down.
        if (start != end)
        {
            AudioPlayer.Play(AudioNames.CoinMinerFireFly);
            yield return FlyCurve(start, end);
            ShowHit(_hitEffect, block);
        }
        // Opened before the count falls, so the wait cannot end with the last block still closed.
        Open(block);
        _playingNum--;
        AudioPlayer.PlayAt(AudioNames.CoinMinerFireworkHit, block.Node);
    }

    private IEnumerator FlyCurve(Vec2 start, Vec2 end)
    {
        var middle = (start + end) / 2;
        var (sin, cos) = MathF.SinCos(Random.Shared.NextSingle() * 2 * MathF.PI);
        // A random point in the circle around the middle that reaches both ends. With ends 4 apart
        // the radius is 2, and a random .25 gives a root of .5, so the point lies 1 from the
        // middle. The root spreads the points evenly instead of crowding them at the centre.
        var control = middle + new Vec2(cos, sin) * (MathF.Sqrt(Random.Shared.NextSingle()) * Vec2.Distance(middle, start));
        var trail = _trail.Create(Node);
        trail.Position = start;
        float duration = Vec2.Distance(start, end) / WorldUnitsPerSecond;
        for (float t = 0; t < duration; t += GameTime.Delta)
        {
            var place = Bezier.GetPoint(start, control, end, t / duration);
            var way = place - trail.Position;
            // The first step has not moved yet, and an angle taken from a zero vector would turn
            // the rocket to 0 degrees.
            if (way != Vec2.Zero)
                trail.Rotation = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;
            trail.Position = place;
            yield return null;
        }
        trail.Destroy();
    }
}
