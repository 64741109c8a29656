/*
 * Carries out the use of a tool: DigHandle asks the server first and opens the blocks of
 * _focusList once it has agreed. Break plays the tool's show and lets Dig empty the cells, from
 * which LightNear spreads through connected hollows and fills openPosList and lightPosList. Those
 * lists steer the redrawing and tell Move how far the mine must slide. _focusList has to last
 * until the final redraw, which still reads it.
 */
using System.Collections;

namespace Snoutkin.Client;

// The ice breaks, and light falls into what lay behind it.
public sealed partial class CoinMinerMap
{
    private const int fireworkEffectCount = 5;

    private GameMiningUseItemRsp? _useItemRsp;

    /// <summary>How often a tool was used.</summary>
    public int Digs { get; private set; }

    public IEnumerator DigHandle(string propName, CoinMiner.Point cell)
    {
        if (propName == PropertyNames.MineFirework)
            ChooseFireworkTargets();
        if (_focusList.Count == 0)
            yield break;
        // Counted before the server answers, so a request that fails is included.
        Digs++;
        // The server knows cells by index, six to a row: column 3 of row 2 is 15.
        var cells = _focusList.ConvertAll(block => Map.GetPointIndex(block.pos));
        cells.Reverse();
        bool isDone = false;
        // Emptied first, so that CheckCollectReward cannot take rewards from the answer to an
        // earlier dig.
        _useItemRsp = null;
        yield return CoinMinerMgr.Instance.RequestUseProp(PropertyNames.GetPropertyType(propName), cells, Math.Max(0, GetAddLine()),
            (ok, rsp) => (isDone, _useItemRsp) = (ok, rsp));
        // The mine may have been destroyed while the request was under way.
        if (!isDone || !this.IsAlive())
        {
            UnFocus();
            yield break;
        }
        yield return Break(propName, cell);
        // Must run before the list is cleared: it lifts the broken targets above the other blocks.
        UpdateLightStatus();
        _focusList.Clear();
        if (_minerData.NewGuild)
        {
            _minerData.NewGuild = false;
            GuideMgr.Instance.InvokeEvent(GuideEvent.KnockIce);
            Debug.Log("[ShowFingerDragUp] DigHandle GuideEvent.KnockIce");
        }
        yield return Move();
        Debug.Log($"{logTag} openPosList: {PrintPointList(_minerData.openPosList)}");
        Debug.Log($"{logTag} openMaxRow:{_openMaxRow}");
    }

    private void ChooseFireworkTargets()
    {
        if (_focusList.Count <= fireworkEffectCount)
            return;
        var chosen = new List<CoinMinerBlock>();
        // Draws without repeats by taking each choice out of _focusList. Of eight lit blocks five
        // are chosen, and UnFocus then darkens the three left over while the chosen stay
        // highlighted.
        while (chosen.Count < fireworkEffectCount)
        {
            int index = Random.Shared.Next(_focusList.Count);
            chosen.Add(_focusList[index]);
            _focusList.RemoveAt(index);
        }
        UnFocus();
        _focusList = chosen;
    }

    /// <summary>Whatever the tool's show leaves closed is opened when it is over: the server has broken it.</summary>
    private IEnumerator Break(string propName, CoinMiner.Point cell)
    {
        var closed = _focusList.ToList();
        if (_propBtns.Find(button => button.propName == propName) is { } tool && BlockAt(cell) is { } start)
            yield return tool.PlayUsePropAnimation(start.Node, OpenBlock, [.. closed]);
        // Runs over a copy because OpenBlock takes blocks out of the list. Without a tool button
        // or a start block there was no show, and all targets open here.
        foreach (var block in closed.ToArray())
            OpenBlock(block);

        void OpenBlock(CoinMinerBlock block)
        {
            // Removal succeeds once per block, so one that the show has opened is not dug again.
            if (!closed.Remove(block) || !block.IsAlive())
                return;
            Dig(block.pos);
            block.SetData(block.pos);
        }
    }

    private void Dig(CoinMiner.Point cell)
    {
        // The reward is read off the block before its cell is emptied and it is drawn again.
        CheckCollectReward(cell);
        BlockAt(cell)?.PlayDigAnim();
        // A lucky box that a bomb hits is found, not destroyed.
        if (!Map.CheckPosIsFinalReward(cell))
            Map.SetPointValue(cell, (int)CoinMiner.ItemEnum.Empty);
        foreach (var near in Map.GetNearPos(cell))
            BlockAt(near)?.SetData(near);
        _checkPos.Clear();
        _checkPos.Enqueue(cell);
        // Entered before the spread, which would otherwise come back to this cell as a new hollow.
        // A lucky box entered here is what CheckFinish looks for.
        _minerData.openPosList.Add(cell);
        _minerData.lightPosList.Remove(cell);
        LightNear();
        UpdateLightStatus();
    }

    /// <summary>Goes through all that is hollow from here on, and lights the ice around it.</summary>
    private void LightNear()
    {
        // Rock stops the light, and ice is lit but not entered. Hollows and the lucky box are
        // noted as open when queued, so the search visits them once and ends. With a hollow below
        // the dug cell and ice below that, the hollow opens and the ice is lit.
        while (_checkPos.TryDequeue(out var from))
            foreach (var near in Map.GetNearPos(from))
            {
                if (Map.CheckPosIsRock(near))
                    continue;
                if (Map.CheckPosIsIce(near))
                {
                    if (CheckPosUnLight(near))
                        Light(near);
                }
                else if (!_minerData.openPosList.Contains(near))
                {
                    _checkPos.Enqueue(near);
                    _minerData.openPosList.Add(near);
                }
            }
    }

    private void Light(CoinMiner.Point cell)
    {
        // Ice below the drawn rows has no block yet. It is noted all the same, and shows as lit
        // when its row has been created.
        _minerData.lightPosList.Add(cell);
        Redraw(cell);
    }

    private void UpdateLightStatus()
    {
        foreach (var cell in _minerData.lightPosList.ToArray())
            Redraw(cell);
        // Splinters fly over everything.
        foreach (var block in _focusList)
            if (Map.CheckPosIsEmpty(block.pos))
                block.Node.SetAsLastSibling();
    }

    /// <summary>Lit ice lies over its neighbours, so that its edges are whole.</summary>
    private void Redraw(CoinMiner.Point cell)
    {
        if (BlockAt(cell) is not { } block)
            return;
        bool isTarget = _focusList.Contains(block);
        block.SetData(cell);
        block.SetFocusStatus(isTarget && !Map.CheckPosIsEmpty(cell));
        block.Node.SetAsLastSibling();
    }

    private void CheckCollectReward(CoinMiner.Point cell)
    {
        if (BlockAt(cell) is not { RewardItem: { } reward } || !_exchangeBtnTransform.IsAlive())
            return;
        // What the server says lies in this cell replaces what the block showed.
        if (_useItemRsp?.UpdateItems.TryGetValue(Map.GetPointIndex(cell), out var given) == true)
            reward = new RewardItemData(given);
        // At the right edge it would leave the screen.
        var from = cell.x == Map.mapMaxCol - 1 ? cell with { x = cell.x - 1 } : cell;
        // The neighbour to the left exists, as rows are created whole. From column 5 the reward
        // thus starts in the middle of column 4.
        var start = BlockAt(from)!.Node.LocalToWorld((Cell / 2, Cell / 2));
        UIPropJumpOutAnim.Show(new UIPropJumpOutAnim.Param(reward, start, _exchangeBtnTransform.Position, reward.PropertyName == PropertyNames.Energy));
    }
}
