/*
 * Decides which border lines and snow a cell shows by comparing it with its neighbours on the map
 * and with the lit list. ShowBarrier calls SetBlockEdge for ice and rock alike; the prefix picks
 * the sprite set. The cover comes last because it replaces the sprite of the top line. Row 0 is
 * the top, so above means y - 1.
 */
namespace Snoutkin.Client;

// Ice grows together into one mass. Lines and snow show only where it ends, or where the light does.
public sealed partial class CoinMinerBlock
{
    /// <summary>
    /// The share left without snow: a roll from 0 up to 1 must reach .8, so about one cell in five
    /// gets it.
    /// </summary>
    private const float CoverShare = .8f;

    private void SetBlockEdge(string prefix)
    {
        ShowEdge(_topEdge, prefix + "Top", IsTopShown());
        ShowEdge(_bottomEdge, prefix + "Bottom", IsSideShown(0, 1));
        ShowEdge(_leftEdge, prefix + "Left", IsSideShown(-1, 0));
        ShowEdge(_rightEdge, prefix + "Right", IsSideShown(1, 0));
        SetCover(prefix);
    }

    private void ShowEdge(Image edge, string sprite, bool isShown)
    {
        edge.Node.SetActive(isShown);
        edge.Sprite = _spriteCache.Get(sprite);
        edge.SetNativeSize();
    }

    private static bool IsLit(CoinMiner.Point p) => Mine.lightPosList.Contains(p);

    private bool IsTopShown()
    {
        if (pos.y == 0)
            return true;
        var above = pos with { y = pos.y - 1 };
        if (_mapData.CheckPosIsRock(pos))
            return _mapData.CheckPosIsIce(above) || _mapData.CheckPosIsEmpty(above);
        return _mapData.CheckPosIsEmpty(above) || _mapData.CheckPosIsFinalReward(above) && IsLit(pos);
    }

    private bool IsSideShown(int x, int y)
    {
        var next = new CoinMiner.Point(pos.x + x, pos.y + y);
        // The mine's outer left, right and bottom borders get no line. A negative y needs no
        // check, as callers pass only 0 or 1 for it.
        if (next.x < 0 || next.x >= _mapData.mapMaxCol || next.y >= _mapData.mapMaxRow)
            return false;
        if (_mapData.CheckPosIsRock(pos))
            return !_mapData.CheckPosIsRock(next);
        // Between two ice cells a line appears only where one is lit and the other dark. The upper
        // cell draws it as its bottom line; IsTopShown gives the lower one none.
        return !_mapData.CheckPosIsIce(next) || IsLit(pos) != IsLit(next);
    }

    /// <summary>Snow lies on a few edges; which, is drawn once.</summary>
    private void SetCover(string prefix)
    {
        int index = _mapData.GetPointIndex(pos);
        if (!_mapData.coverDict.TryGetValue(index, out hadCover))
        {
            _mapData.coverDict[index] = Random.Shared.NextSingle() >= CoverShare;
            return;
        }
        if (hadCover && CanBeCovered())
            ShowEdge(_topEdge, prefix + "Cover", true);
    }

    private bool CanBeCovered()
    {
        if (pos.y == 0)
            return false;
        var above = pos with { y = pos.y - 1 };
        // Rock needs only an empty cell above, while ice also needs that cell to be in
        // openPosList.
        return _mapData.CheckPosIsEmpty(above) && (_mapData.CheckPosIsRock(pos) || Mine.openPosList.Contains(above));
    }
}
