/*
 * Moves the island's node and the build button whenever the player changes between wheel, island,
 * map, steal, attack and menu. Departures to the map, a steal or an attack end in Leave, which
 * hides the island's group, and the ways back call Show(true) before they move anything. The
 * island rests either at zero, the centre view, or at _selfIslandOriPosition, its place beside the
 * wheel. With no living island the motions are skipped, but the callback still runs, so a waiting
 * view is not left hanging.
 */
using System.Collections;

namespace Snoutkin.Client;

// How the island follows the switches between the views. A callback is told whether or not there is an island.
public sealed partial class IslandMgr
{
    private static float HalfWidth => Global.CanvasSize.X / 2;
    private static float Height => Global.CanvasSize.Y;
    /// <summary>
    /// On a canvas of 720 by 1280 this is (560, -460), which is 200 past the right edge and 180
    /// above the bottom.
    /// </summary>
    private static Vec2 AttackPlace => new(HalfWidth + 200, 180 - Height / 2);

    private Node? Island => GetCurrentIsland()?.Node;

    public IEnumerator PlayToCenterViewAnimat(Action? completeCallback)
    {
        HideSwitchToIslandButton();
        if (Island is { } island)
        {
            island.LocalMoveTo(Vec2.Zero, .8f);
            // The move started above is not waited for. It takes .8 seconds and the two scalings
            // 1.2, so the island is in place before the arrival.
            yield return Tween.Sequence(island.ScaleTo(SmallScale, .6f), island.ScaleTo(1, .6f));
        }
        ArriveInCenter(completeCallback);
    }

    public void PlayToCenterViewAnimatImmediately(Action? completeCallback)
    {
        HideSwitchToIslandButton();
        if (Island is { } island)
            (island.LocalPosition, island.Scale) = (Vec2.Zero, Vec2.One);
        ArriveInCenter(completeCallback);
    }

    private void ArriveInCenter(Action? completeCallback)
    {
        GetBuildButton()?.PlayAppearAnimat();
        // Without a callback the arrival ends here, with neither the check for a finished island
        // nor the repair buttons.
        if (completeCallback == null)
            return;
        completeCallback();
        CheckIsComplete();
        GetCurrentIsland()?.ShowRepairButtons();
    }

    public IEnumerator PlayToOriginViewAnimat(Action? completeCallback)
    {
        GetBuildButton()?.PlayHideAnimat();
        GetCurrentIsland()?.HideRepairButtons();
        Show(true);
        if (Island is { } island)
        {
            island.LocalMoveTo(_selfIslandOriPosition, .8f);
            yield return island.ScaleTo(SmallScale, .8f);
        }
        ShowSwitchToIslandButton();
        completeCallback?.Invoke();
    }

    public IEnumerator PlayWheelToMap(Action? completeCallback) => MoveAway(down: Height / 2, completeCallback);

    public IEnumerator PlayIslandToMap(Action? completeCallback)
    {
        // This method is no iterator, so the button vanishes at the call itself, before the
        // returned routine takes a step.
        GetBuildButton()?.Node.SetActive(false);
        return MoveAway(down: Height, completeCallback);
    }

    /// <summary>
    /// The end point is measured from the island's place at the call: down by half the height from
    /// the wheel, by all of it from the centre.
    /// </summary>
    private IEnumerator MoveAway(float down, Action? completeCallback) =>
        Leave(Island is { } island ? island.LocalMoveTo(island.LocalPosition - (0, down), .75f, Ease.InSine) : null, completeCallback);

    private IEnumerator Leave(Tween? move, Action? completeCallback)
    {
        yield return move;
        // The callback comes before the hiding, so it still finds the island shown.
        completeCallback?.Invoke();
        Show(false);
    }

    public IEnumerator PlayMapBackIsland(Action? completeCallback)
    {
        Show(true);
        yield return Island?.LocalMoveTo(Vec2.Zero, .75f, Ease.OutSine);
        GetBuildButton()?.Node.SetActive(true);
        GetCurrentIsland()?.ShowRepairButtons();
        completeCallback?.Invoke();
    }

    public IEnumerator PlayToSteal(Action? completeCallback) =>
        Leave(Island is { } island ? island.LocalMoveTo((HalfWidth + 200, island.LocalPosition.Y), .3f) : null, completeCallback);

    public IEnumerator PlayStealBack(Action? completeCallback)
    {
        yield return Yielders.GetWaitForSeconds(1);
        yield return ComeHome(.2f, completeCallback);
    }

    public IEnumerator PlayToAttack(Action? completeCallback) => Leave(Island?.LocalMoveTo(AttackPlace, .5f), completeCallback);

    public IEnumerator PlayAttackBack(Action? completeCallback) => ComeHome(.5f, completeCallback);

    private IEnumerator ComeHome(float seconds, Action? completeCallback)
    {
        Show(true);
        yield return Island?.LocalMoveTo(_selfIslandOriPosition, seconds);
        completeCallback?.Invoke();
    }

    public IEnumerator OnMenuOpen(float time, bool isInIslandView)
    {
        if (isInIslandView)
            MoveBuildButton(_buildBtnOriPosition.X + HalfWidth, time);
        // The island is shifted from where it stands now, the button from its stored place.
        // OnMenuClose therefore names fixed end points for both and does not subtract the shift.
        yield return Island is { } island ? island.LocalMoveTo(island.LocalPosition + (HalfWidth, 0), time) : null;
    }

    public IEnumerator OnMenuClose(float time, bool isInIslandView)
    {
        if (isInIslandView)
            MoveBuildButton(_buildBtnOriPosition.X, time);
        yield return Island?.LocalMoveTo(isInIslandView ? Vec2.Zero : _selfIslandOriPosition, time);
    }

    private void MoveBuildButton(float x, float time) => GetBuildButton()?.Node.LocalMoveTo((x, _buildBtnOriPosition.Y), time);
}
