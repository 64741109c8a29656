using System.Collections;

namespace Snoutkin.Client;

/// <summary>A star that was just earned: it jumps up, rests a moment and flies to the counter.</summary>
public static class StarFlight
{
    private const int FlyOrder = 101;

    /// <param name="start">In the parent's units.</param>
    public static IEnumerator Play(Node parent, Vec2 start, float scale, float restSeconds)
    {
        var star = new Node("Star", parent) { Scale = scale };
        var image = star.Add<Image>();
        image.Sprite = GlobalAssets.GetSprite(Global.Assets.CommonAtlas, "UIMainStar");
        image.RaycastTarget = false;
        image.SetNativeSize();
        star.LocalPosition = start;
        var rest = new Vec2((2 * IslandAnimatMaker.GetRandom() - 1) * 20, 20 + 20 * IslandAnimatMaker.GetRandom());
        Vec2[] way = [start, new Vec2(start.X * .25f, Math.Max(start.Y, 0) + 300), rest];
        yield return Tween.Sequence(
            star.Follow(way, .6f, Ease.OutSine),
            star.LocalMoveTo(rest + (0, 20), .1f, Ease.OutSine),
            star.LocalMoveTo(rest, .4f, Ease.OutBounce),
            Tween.Wait(restSeconds));
        // The counter climbs with this event, so it must come even if the star's own view was closed.
        Utils.DelayCall(static () => EventCenter.Invoke(EventNames.GotStar), .27f);
        if (star.IsAlive())
            FlyToCounter(star, parent);
        yield return Wait.Seconds(.3f);
    }

    private static void FlyToCounter(Node star, Node parent)
    {
        star.Add(new Canvas { OverrideSorting = true, SortingOrder = FlyOrder });
        star.LocalMoveTo(parent.WorldToLocal(UIMainMgr.Instance.GetStarCollectPosition()), .3f, Ease.InSine).OnEnd(() =>
        {
            AudioPlayer.PlayAt("Assets/Audio/IslandBuild/IslandbuildGotStar", star);
            star.Destroy();
        });
    }
}
