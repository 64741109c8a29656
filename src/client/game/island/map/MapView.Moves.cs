/*
 * Moves the map window in and out, and plays the step to a new island. PlayEnterAnimat follows
 * OnOpen, which has left the scroll view above the screen. For a new island, OnOpen calls
 * ShowWayToNewIsland to set the stage, PlayOpenNewIsland then carries the player over, and
 * PlayOpenNewIslandExit closes the map.
 */
using System.Collections;

namespace Snoutkin.Client;

// How the map comes and goes, and the step to a new island.
public sealed partial class MapView
{
    private static bool IsMinerUnlocked => ModuleUnlockMgr.Instance.IsUnlocked(UnlockModuleName.Miner);

    public void PlayEnterAnimat(bool immediately)
    {
        // On the way to a new island nobody turns back.
        _btnBack.Node.SetActive(!_isInOpenNewIsland);
        _cloundTrans.SetActive(true);
        if (immediately)
            ShowAtOnce();
        else
            SlideIn();
        // Scrolling comes before the check for pictures, so that the islands around the player are
        // the ones asked for.
        ScrollToCurrentIsland();
        CheckIslandNodeAndLoadThumb();
    }

    private void ShowAtOnce()
    {
        MapMinerMoves.ShowAtOnce(_cloundTrans, _btnBack.Node);
        _scrollRect.Node.AnchoredPosition = Vec2.Zero;
        _btnSwitch.Node.SetActive(true);
        _btnSwitch.Node.Scale = 1;
    }

    private void SlideIn()
    {
        MapMinerMoves.SlideIn(_cloundTrans, _btnBack.Node);
        _scrollRect.Node.DropTo(0);
        // Without the mine, or on the way to a new island, the switch button stays hidden as
        // OnWinEnable left it.
        if (!IsMinerUnlocked || _isInOpenNewIsland)
            return;
        var button = _btnSwitch.Node;
        button.Scale = .3f;
        Tween.Sequence(
            Tween.Wait(.55f),
            Tween.Call(() => button.SetActive(true)),
            button.ScaleTo(1.1f, .12f, Ease.OutSine),
            button.ScaleTo(.95f, .18f, Ease.OutSine),
            button.ScaleTo(1, .18f, Ease.OutSine));
    }

    public void PlayExitAnimat()
    {
        // Keeps OnScroll from moving clouds and loading pictures while the map slides away.
        _prepareExit = true;
        MapMinerMoves.SlideOut(_cloundTrans, _btnBack.Node);
        _scrollRect.Node.MoveYTo(Height, MapMinerMoves.Seconds, Ease.InOutSine);
        if (IsMinerUnlocked)
            _btnSwitch.Node.ScaleTo(0, .2f);
        Utils.DelayCall(CloseWithoutParam, MapMinerMoves.ExitSeconds);
    }

    /// <summary>The new island lies in the middle, still grey; the player stands on the old one.</summary>
    private void ShowWayToNewIsland()
    {
        // The saved island is already the new one. With its place at (220, 118) and the middle at
        // (0, 0) both layers move to (-220, -38), which puts the island at (0, 80). Lines and
        // islands share the shift, or the way would miss its islands.
        var (place, middle) = (MapLayoutConfig.GetIslandPositon(CurrentIsland), _islandTrans.WorldToLocal(Vec2.Zero));
        _lineTrans.LocalPosition = _islandTrans.LocalPosition = -(place - middle - (0, 80));
        // Built again because the looks depend on _isInOpenNewIsland, which was not yet set when
        // OnAwake built the map.
        CreateView();
        IslandAt(CurrentIsland - 1)?.SetAvatar(Global.UserData, 1);
        IslandAt(CurrentIsland)?.SetAvatar(Global.UserData, 0);
    }

    public IEnumerator PlayOpenNewIsland()
    {
        // Line k has index k - 1 and leads from island k to the next. For new island 5 the line
        // from island 4 has index 3; for island 1 the index is -1 and there is no line.
        if (_mapLineImageList.ElementAtOrDefault(CurrentIsland - 2) is { } line)
            line.Look = Look.Normal;
        yield return null;
        IslandAt(CurrentIsland)?.SetThumbMaterial(Look.Normal);
        yield return Yielders.GetWaitForSeconds(.4f);
        yield return IslandAt(CurrentIsland - 1)?.PlayHideAvatar();
        AudioPlayer.Play(AudioNames.PointHit);
        yield return IslandAt(CurrentIsland)?.PlayShowAvatar();
    }

    /// <summary>The islands shrink away; sky and sea stay in place and fade, or their edges would show.</summary>
    public void PlayOpenNewIslandExit()
    {
        _backdrop.SetParent(Node, keepWorld: true);
        // Behind the scroll view again, now that both have the same parent.
        _backdrop.SetAsFirstSibling();
        _backdrop.GetOrAdd<Group>().FadeTo(0, .4f);
        _scrollRect.Node.GetOrAdd<Group>().FadeTo(0, .4f);
        // Takes .5 seconds against .4 for the fades, so the window closes when they are done.
        _scrollRect.Node.ScaleTo(.3f, .5f, Ease.OutSine).OnEnd(CloseWithoutParam);
    }
}
