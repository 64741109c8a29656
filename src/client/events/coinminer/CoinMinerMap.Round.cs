/*
 * Slides the mine down after a dig and leads from one round to the next. Move compares the deepest
 * open row with the rows in view, creates the missing ones and lets MoveUpMap slide the root. If
 * the lucky box lies open after that, its reward is requested and shown, and ShowCountDownView
 * clears the old round. StartNewRound later builds the new mine and slides into it. New cells
 * arrive with the reward, so ResetData must run before anything is built from them.
 */
using System.Collections;

namespace Snoutkin.Client;

// The mine moves down with its player, until the lucky box lies open.
public sealed partial class CoinMinerMap
{
    /// <summary>The kind of lucky box that lies at the bottom.</summary>
    private const int MineBox = 10000;
    private const float ShortestSlide = 3, ShakeOfRoot = 8, ShakeOfCounter = 5, CounterHeight = 100;

    /// <summary>In the wait between two rounds the player stands on the surface of the next one.</summary>
    private const float WallInWait = -8 * Cell;

    /// <summary>
    /// Positive when the deepest open row lies below startRow + 5. With startRow 0 and row 7 open
    /// it is 7 - 7 + 2 = 2; after that move row 7 is the last but one in view.
    /// </summary>
    public int GetAddLine() => _openMaxRow - Map.ShowMapMaxRow + 2;

    private void CountOpenMaxRow()
    {
        // The maximum only grows here; ResetData sets it back for a new round.
        foreach (var cell in _minerData.openPosList)
            _openMaxRow = Math.Max(_openMaxRow, cell.y);
    }

    public IEnumerator Move()
    {
        CountOpenMaxRow();
        int addLine = GetAddLine();
        if (addLine > 0)
        {
            Debug.Log($"{logTag} Move _openMaxRow:{_openMaxRow},ShowMapMaxRow:{Map.ShowMapMaxRow},startRow:{Map.startRow},mapMaxRow:{Map.mapMaxRow}");
            int rowsBelow = RowsBelow;
            // Must come before startRow is raised, because the new rows begin at the old
            // ShowMapMaxRow.
            CreateNewLines(addLine);
            Map.startRow += addLine;
            // Reported without waiting, so the slide does not depend on the answer.
            CoroutineProxy.Start(CoinMinerMgr.Instance.RequestAddRow(addLine, null));
            // Four rows would give 2.8 seconds and are held at 3; six rows take 3.8.
            yield return MoveUpMap(Math.Max(ShortestSlide, .5f * addLine + .8f), rowsBelow);
            // Cells lit while their rows were not yet drawn now have blocks to redraw.
            UpdateLightStatus();
            _rowIndex.Refresh(RowsBelow);
        }
        OnFinalRewardHandle();
    }

    private void CreateNewLines(int addLine)
    {
        // Near the bottom fewer rows are created than the mine slides by.
        int end = Math.Min(Map.mapMaxRow, Map.ShowMapMaxRow + addLine);
        Debug.Log($"{logTag} CreateNewLine start: {Map.ShowMapMaxRow}, mapMaxRow: {Map.mapMaxRow}, startRow:{Map.startRow} end: {end},addLine:{addLine}");
        CreateCells(Map.ShowMapMaxRow, end);
        _bgTrans.AnchoredPosition = (_bgTrans.AnchoredPosition.X, -Cell * (Map.ShowMapMaxRow + addLine));
    }

    /// <summary>Slides to where the rows that are seen now belong.</summary>
    /// <param name="rowsBelow">What the counter says at the start; none when it does not count.</param>
    private IEnumerator MoveUpMap(float duration, int? rowsBelow)
    {
        int sound = AudioPlayer.Play(AudioNames.CoinMinerMapMove, true);
        try
        {
            // Both ends are read when the slide starts, so startRow must hold its new value by
            // then.
            float startY = _rootTrans.AnchoredPosition.Y, endY = RestHeight;
            for (float elapsed = 0; elapsed < duration; elapsed += GameTime.Delta)
            {
                float y = startY + (endY - startY) * elapsed / duration;
                _rootTrans.AnchoredPosition = (ShakeOfRoot * Random.Shared.NextSingle(), y);
                _rowIndex.Node.AnchoredPosition = (ShakeOfCounter * Random.Shared.NextSingle(), CounterHeight);
                // Counts down by whole rows passed: from 20, after 130 of 200 units, it shows 19.
                // Move sets the exact number afterwards.
                if (rowsBelow is { } rows && (int)((y - startY) / Cell) is > 0 and var passed)
                    _rowIndex.Refresh(rows - passed);
                yield return null;
            }
            (_rootTrans.AnchoredPosition, _rowIndex.Node.AnchoredPosition) = ((0, endY), (0, CounterHeight));
            // Rows above the view go back to the pool, except in a finished mine, whose blocks
            // stay until ResetData.
            if (!CheckFinish())
                RecycleBlock();
        }
        finally
        {
            AudioPlayer.StopAudio(sound);
        }
    }

    /// <summary>
    /// Validity is checked first, since openPosList may still belong to the old round when the map
    /// already holds the next one's cells.
    /// </summary>
    public bool CheckFinish() => _minerData.openPosList.Exists(cell => Map.CheckPointValid(cell) && Map.CheckPosIsFinalReward(cell));

    private void OnFinalRewardHandle()
    {
        if (!CheckFinish())
            return;
        // Without an answer nothing is shown and the mine stays finished; CreateMap asks again the
        // next time it runs.
        GameStateUtils.DisableInputUntil(CoinMinerMgr.Instance.RequestFinalReward(rsp =>
        {
            if (rsp != null)
                ShowFinalReward(rsp);
        }));
    }

    private void ShowFinalReward(GameMiningRewardRsp rsp)
    {
        var box = new RewardItemData(PropertyNames.LuckyBox, 1, 1, MineBox);
        // The manager has taken the new totals: what flies out of the box must not be counted again.
        box.InnerRewardList.AddRange(rsp.Rewards.Select(static reward =>
            new RewardItemData(PropertyNames.GetPropertyName(reward.PropID), reward.Incr, reward.Incr, (int)reward.ID)));
        new RewardDisplayInfo(new RewardData(box)).SetCompleteCallback(() =>
        {
            if (this.IsAlive() && Node.IsActive)
                ShowCountDownView();
        }).Display();
    }

    /// <summary>Leaves the finished round behind. The server's next one is here already.</summary>
    public void ShowCountDownView()
    {
        // Taken anew before ResetData, which clears the lists and view state of this object but
        // leaves the cells in maps alone.
        _minerData = CoinMinerMgr.Instance.Data;
        ResetData();
        _rootTrans.AnchoredPosition = 0;
        _bgTrans.AnchoredPosition = (_bgTrans.AnchoredPosition.X, WallInWait);
        _rowIndex.Node.SetActive(false);
        _finalRewardGo.SetActive(false);
        EventCenter.Invoke(EventNames.CoinMinerNextRoundEvent);
    }

    private void ResetData()
    {
        _openMaxRow = 0;
        _checkPos.Clear();
        _minerData.openPosList.Clear();
        _minerData.lightPosList.Clear();
        Map.ResetMapData();
        ClearBlocks();
    }

    public void StartNewRound()
    {
        RecycleBlock();
        // CreateMap puts the root at its resting height. The old position is restored so that the
        // slide starts where the player stood.
        var surface = _rootTrans.AnchoredPosition;
        CreateMap(Map.maps);
        _rootTrans.AnchoredPosition = surface;
        GameStateUtils.DisableInputUntil(MoveUpMap(ShortestSlide, null));
    }
}
