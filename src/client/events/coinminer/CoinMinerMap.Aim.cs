/*
 * Turns the drag of a tool button into highlighted blocks and, on release, into a dig. The button
 * handler moves the icon, finds the cell under the finger with CellAt and gathers the blocks at
 * stake in _focusList by way of GetFocus. DigHandle takes its targets from that shared list, so it
 * must be filled for the drop cell before the dig starts. Refusal decides from rock, hollow and
 * light whether the drop is allowed, and its number picks the tip that the player reads.
 */
namespace Snoutkin.Client;

// A tool on its way to the ice: what it would break lights up. Who only taps hears that it wants to be dragged.
public sealed partial class CoinMinerMap : IPointerClick
{
    private const float Lift = 30, LiftSeconds = .1f;
    private const string ErrTips = "CoinMiner.UseProp.ErrTips";

    private void OnPropBtnHandle(HandleParam param)
    {
        switch (param.Type)
        {
            case HandleType.PointerDown:
                _movingPropGo.SetActive(true);
                _movingPropImg.Sprite = GetPropSprite(param.PropName);
                _movingPropImg.SetNativeSize();
                PlaceMovingProp(param.MousePos);
                // The lift has to come after PlaceMovingProp, which would kill its tween. The
                // first Move ends it in the same way, so the icon then follows the finger.
                _movingPropGo.MoveYTo(_movingPropGo.AnchoredPosition.Y + Lift, LiftSeconds);
                break;
            case HandleType.Move:
                PlaceMovingProp(param.MousePos);
                UnFocus();
                Focus(param.PropName, CellAt(param.MousePos));
                break;
            case HandleType.PointerUp:
                _movingPropGo.SetActive(false);
                // Let go beside the mine but on the screen, the tool brings up the drag tip; off
                // the screen nothing is said.
                if (CellAt(param.MousePos) is not { } cell)
                    ExplainDrag(Screens.Contains(param.MousePos));
                else if (CheckUsePropValid(param.PropName, cell))
                {
                    // The mine may have been built anew since the finger last moved.
                    UnFocus();
                    Focus(param.PropName, cell);
                    GameStateUtils.DisableInputUntil(DigHandle(param.PropName, cell));
                }
                break;
        }
    }

    public void OnPointerClick(PointerData pointer) => ExplainDrag(CellAt(pointer.Position) is { } cell && BlockAt(cell) != null);

    private static void ExplainDrag(bool isNeeded)
    {
        if (isNeeded)
            TopTip.Show(Language.GetText("CoinMiner.UseProp.Drag"));
    }

    private void PlaceMovingProp(Vec2 screen)
    {
        Tween.KillOf(_movingPropGo);
        _movingPropGo.Position = Screens.ScreenToWorld(screen);
    }

    public Sprite? GetPropSprite(string propName) => _propBtns.Find(button => button.propName == propName)?.propIcon.Sprite;

    /// <summary>None beside the mine, whose rows go on below its frame.</summary>
    private CoinMiner.Point? CellAt(Vec2 screen)
    {
        if (!_window.Rect.Contains(Screens.ScreenToLocal(_window, screen)))
            return null;
        var place = Screens.ScreenToLocal(_rootTrans, screen);
        // Undoes the layout of CreateBlock. Cell (2,3) is anchored at (200, -200) and has its
        // middle at (250, -150): the column is round(200 / 100) = 2, the row 1 - round(-200 / 100)
        // = 3.
        var cell = new CoinMiner.Point((int)MathF.Round((place.X - Cell / 2) / Cell), 1 - (int)MathF.Round((place.Y - Cell / 2) / Cell));
        // The column is checked apart because CheckPointValid looks at the index alone: column 6
        // of row 0 would have index 6, which is column 0 of row 1.
        return cell.x >= 0 && cell.x < Map.mapMaxCol && Map.CheckPointValid(cell) ? cell : null;
    }

    /// <summary>
    /// Adds to what is lit up already, so callers run UnFocus first to aim anew. Cells without a
    /// block are passed over, and no block is listed twice.
    /// </summary>
    private void Focus(string propName, CoinMiner.Point? cell)
    {
        if (cell is not { } target)
            return;
        foreach (var point in GetFocus(propName, target))
        {
            if (BlockAt(point) is not { } block || _focusList.Contains(block))
                continue;
            block.SetFocusStatus(true);
            _focusList.Add(block);
        }
    }

    private void UnFocus()
    {
        for (int i = _focusList.Count - 1; i >= 0; i--)
            _focusList[i].SetFocusStatus(false);
        _focusList.Clear();
    }

    /// <summary>The cells that a tool would break there.</summary>
    public List<CoinMiner.Point> GetFocus(string propName, CoinMiner.Point cell)
    {
        if (!CheckPointInView(cell) || !Map.CheckPointValid(cell))
            return [];
        return propName switch
        {
            PropertyNames.MineShovel => CheckPointFocusValid(cell) ? [cell] : [],
            PropertyNames.MineBomb => GetBoomFocus(cell),
            PropertyNames.MineFirework => GetFireworkFocus(cell),
            _ => [],
        };
    }

    /// <summary>
    /// A hollow still sealed in is empty on the map but missing from openPosList, so neither bomb
    /// nor firework can go off inside it.
    /// </summary>
    private bool IsOpenHollow(CoinMiner.Point cell) => Map.CheckPosIsEmpty(cell) && _minerData.openPosList.Contains(cell);

    private List<CoinMiner.Point> GetBoomFocus(CoinMiner.Point cell)
    {
        if (!IsOpenHollow(cell))
            return [];
        var targets = Map.GetAroundPos(cell).FindAll(p => Map.CheckPointValid(p) && !Map.CheckPosIsEmpty(p) && !Map.CheckPosIsRock(p));
        // DigHandle reverses the list once more for the server, so the indexes go out in the order
        // of GetAroundPos.
        targets.Reverse();
        return targets;
    }

    private List<CoinMiner.Point> GetFireworkFocus(CoinMiner.Point cell)
    {
        if (!IsOpenHollow(cell))
        {
            Debug.Log($"{logTag} GetFireworkFocus return empty list ");
            return [];
        }
        var targets = new List<CoinMiner.Point>();
        // ShowMapMaxRow may lie past the last row of the mine; CheckPointFocusValid drops such
        // cells before they are looked up.
        for (int y = Map.startRow; y < Map.ShowMapMaxRow; y++)
            for (int x = 0; x < Map.mapMaxCol; x++)
                if (new CoinMiner.Point(x, y) is var point && CheckPointFocusValid(point))
                    targets.Add(point);
        return targets;
    }

    /// <summary>
    /// The bounds come first, since the other checks read the map by index and would throw outside
    /// it.
    /// </summary>
    public bool CheckPointFocusValid(CoinMiner.Point p) =>
        Map.CheckPointValid(p) && !Map.CheckPosIsRock(p) && !Map.CheckPosIsEmpty(p) && !CheckPosUnLight(p);

    public bool CheckPointInView(CoinMiner.Point p) => p.y >= Map.startRow && p.y <= Map.mapMaxRow && p.x >= 0 && p.x < Map.mapMaxCol;
    public bool CheckPosUnLight(CoinMiner.Point p) => !_minerData.lightPosList.Contains(p);

    /// <summary>Whether the tool may be dropped there; the player hears why not.</summary>
    public bool CheckUsePropValid(string propName, CoinMiner.Point cell)
    {
        // The cell must lie in the map, as one from CellAt does. Refusal 4 gives the text key
        // CoinMiner.UseProp.ErrTips4, but a shovel on a hollow gets the drag tip instead of its
        // number 2.
        int refusal = Refusal(propName, cell);
        if (refusal != 0)
            TopTip.Show(Language.GetText(propName == PropertyNames.MineShovel && Map.CheckPosIsEmpty(cell)
                ? "CoinMiner.UseProp.Drag" : StringUtils.Format(ErrTips + "{0}", refusal)));
        return refusal == 0;
    }

    /// <summary>
    /// Zero allows the drop, also for a tool not named here. For the shovel, rock is reported
    /// before hollow, and hollow before unlit. A bomb needs an open hollow with ice among its
    /// neighbours, corners included.
    /// </summary>
    private int Refusal(string propName, CoinMiner.Point cell) => propName switch
    {
        PropertyNames.MineShovel => Map.CheckPosIsRock(cell) ? 3 : Map.CheckPosIsEmpty(cell) ? 2 : CheckPosUnLight(cell) ? 1 : 0,
        PropertyNames.MineBomb => !Map.CheckPosIsEmpty(cell) ? 5 : IsOpenHollow(cell) && Map.GetAroundPos(cell).Exists(Map.CheckPosIsIce) ? 0 : 2,
        PropertyNames.MineFirework => GetFireworkFocus(cell).Count > 0 ? 0 : 4,
        _ => 0,
    };
}
