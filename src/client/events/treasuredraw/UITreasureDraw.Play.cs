/*
 * Plays one exploration from click to prize. Explore takes the price, sends the request and runs
 * the light, while OnResult stores the answer in _targetCellId and queues the rewards.
 * PlayExploreEffect watches that field to know when to brake, and PlayResult then takes the
 * rewards from the queue in the same order. _isExploring keeps a second exploration out until all
 * this is over.
 */
using System.Collections;

namespace Snoutkin.Client;

// From the tap to the last prize: a light runs round the ring until the server's cell is known, brakes, and lands there.
public sealed partial class UITreasureDraw
{
    /// <summary>
    /// Awaited and Failed share a field with real cell numbers, so no cell may be numbered 0 or -1.
    /// </summary>
    private const int Awaited = 0, Failed = -1, Blinks = 4;
    private const float SlowStart = .1f, FastStep = .02f, SlowStop = .15f, SpeedUpSeconds = .8f, LeastSeconds = 2;

    /// <summary>What the exploration still has to show and to give.</summary>
    private readonly Queue<RewardDisplayInfo> _stillToGive = [];
    private int _targetCellId;
    private bool _isExploring;

    protected internal override bool IsBusy => _isExploring;

    protected internal override void OnRenew() => StartRoutine(LoadAgain(isShowLoading: false));

    private void OnExploreButtonClicked(TreasureDrawRoundType type)
    {
        if (_isExploring)
            return;
        // Without a board the click is repeated after loading. ExploreWhenLoaded does so only if
        // loading worked, so a failure does not loop.
        if (TreasureDrawMgr.Instance.LoadedData == null)
        {
            StartRoutine(ExploreWhenLoaded(type));
            return;
        }
        // Must come before the checks, which would otherwise judge and charge a ring of an
        // outdated record.
        FollowRecord();
        if (!IsRunning() || _data!.GetRoundInfo(type) is not { } ring || !ring.IsEffective())
            return;
        if (_data.CurrencyCount < ring.CostCurrencyCount)
        {
            ShowQuickBuyWin("0");
            return;
        }
        StartRoutine(Explore(_data, ring));
    }

    private IEnumerator ExploreWhenLoaded(TreasureDrawRoundType type)
    {
        yield return LoadAgain();
        if (TreasureDrawMgr.Instance.LoadedData != null)
            OnExploreButtonClicked(type);
    }

    /// <summary>A new list of events may have brought a new board meanwhile.</summary>
    private void FollowRecord()
    {
        if (TreasureDrawMgr.Instance.LoadedData is not { } running)
            return;
        _data = running;
        SetContent();
    }

    /// <summary>The last answer about the board is missing.</summary>
    private IEnumerator LoadAgain(bool isShowLoading = true)
    {
        yield return TreasureDrawMgr.Instance.RequestDetailInfo(isShowLoading, false);
        // If loading fails, the old record stays on show.
        _data = TreasureDrawMgr.Instance.LoadedData ?? _data;
        SetContent();
    }

    private IEnumerator Explore(TreasureDrawActData data, TreasureDrawRoundInfo ring)
    {
        TreasureDrawRoundType? next = null;
        _isExploring = true;
        try
        {
            TreasureDrawExploreResult? result = null;
            _targetCellId = Awaited;
            // Taken before the answer, so that the buttons drawn next already show the lower count
            // and the used turn.
            data.CostCurrency(ring.CostCurrencyCount, ring.Type);
            SetExploreButtons();
            // Runs on the manager, not on the window, so that the answer is handled even when the
            // window's own routines have ended.
            TreasureDrawMgr.Instance.StartRoutine(TreasureDrawMgr.Instance.RequestExplore(ring.Type, answer =>
            {
                result = answer;
                OnResult(data, ring, answer);
            }));
            yield return WithHold(GameStateMgr.Instance.InputEnabled, PlayExploreEffect(ring.Type));
            // PlayExploreEffect ends only after an answer, so null means failure here and not that
            // the answer is still to come.
            if (result != null)
                yield return WithHold(GameStateMgr.Instance.UnderPopupEnabled, PlayResult(result, chosen => next = chosen));
            else
                yield return LoadAgain();
            FollowRecord();
            SetExploreButtons();
        }
        finally
        {
            _isExploring = false;
        }
        // Only after _isExploring has been cleared, or the click would be ignored. The chosen ring
        // passes the same checks as a tap.
        if (next is { } inside)
            OnExploreButtonClicked(inside);
    }

    /// <summary>
    /// Switches the state off for this channel while the steps run; finally switches it on again
    /// also when the routine is disposed early.
    /// </summary>
    private static IEnumerator WithHold(GameState state, IEnumerator steps)
    {
        state.SetValue(false, Channel);
        try
        {
            yield return steps;
        }
        finally
        {
            state.SetValue(true, Channel);
        }
    }

    /// <summary>Comes also when the window has been closed.</summary>
    private void OnResult(TreasureDrawActData data, TreasureDrawRoundInfo ring, TreasureDrawExploreResult? result)
    {
        _targetCellId = result?.TargetCellId ?? Failed;
        // The refund goes to the record that was charged, even if _data has changed since. The
        // manager calls this before it asks for the board again.
        if (result == null)
            data.CostCurrency(-ring.CostCurrencyCount, ring.Type);
        // Cell, trophy, lamp: PlayResult dequeues in this order, so both places must change
        // together.
        foreach (var reward in (RewardDisplayInfo?[])[result?.CellReward, result?.CollectionTrophyReward, result?.CollectionLampReward])
            if (reward != null)
                _stillToGive.Enqueue(reward);
        if (!this.IsAlive() || !Node.IsActive)
            LeavePlay();
        else if (result == null)
            SetExploreButtons();
    }

    /// <summary>A window that is closed meanwhile keeps nothing back.</summary>
    private void LeavePlay()
    {
        // No display will run, so the rewards are booked directly.
        while (_stillToGive.TryDequeue(out var reward))
            reward.ModifyPropertyDirectly();
    }

    private IEnumerator PlayExploreEffect(TreasureDrawRoundType type)
    {
        int start = _roundStartIdDict.GetValueOrDefault(type), end = _roundEndIdDict.GetValueOrDefault(type), current = start;
        double elapsed, begin = GameTime.Now;
        do
        {
            elapsed = GameTime.Now - begin;
            // The pause shrinks from .1 to .02 seconds within the first .8: after .4 seconds it is
            // .06.
            yield return Step(Lerp(SlowStart, FastStep, elapsed / SpeedUpSeconds));
        }
        while (_targetCellId == Awaited || elapsed < LeastSeconds);

        // A failure or a cell outside this ring would never be reached, and the braking loop would
        // not end.
        if (_targetCellId < start || _targetCellId > end)
            yield break;
        begin = GameTime.Now;
        // At least one step is made, so a light that already stands on the target runs a full
        // round first. The pause grows to .15 within a second. The target itself is lit only by
        // the blinks below.
        do
            yield return Step(Lerp(FastStep, SlowStop, GameTime.Now - begin));
        while (current != _targetCellId);

        yield return Yielders.GetWaitForSeconds(.2f);
        AudioPlayer.Play(AudioNames.TreasureDrawLand);
        for (int i = 0; i < Blinks; i++)
        {
            _cellItemDict.GetValueOrDefault(current)?.ShowLight();
            yield return Yielders.GetWaitForSeconds(.1f);
        }

        IEnumerator Step(float gap)
        {
            _cellItemDict.GetValueOrDefault(current)?.ShowLight();
            AudioPlayer.Play(AudioNames.TreasureDrawStep);
            yield return Yielders.GetWaitForSeconds(gap);
            // Wraps from the last cell of the ring to its first.
            current = current < end ? current + 1 : start;
        }
    }

    private static float Lerp(float from, float to, double share) => from + (to - from) * (float)Math.Clamp(share, 0, 1);

    private IEnumerator PlayResult(TreasureDrawExploreResult result, Action<TreasureDrawRoundType> choose)
    {
        var cell = _cellItemDict.GetValueOrDefault(result.TargetCellId);
        // The record has already marked the cell as explored; the mask is held back until the
        // light has landed.
        cell?.SetDoneMask();
        yield return Yielders.GetWaitForSeconds(.3f);
        if (result.CellReward != null)
            yield return GiveNext().Display().WaitForComplete();
        foreach (var (property, reward) in ((string, RewardDisplayInfo?)[])[(PropertyNames.TreasureDrawTrophy, result.CollectionTrophyReward), (PropertyNames.TreasureDrawLamp, result.CollectionLampReward)])
            if (reward != null)
                yield return _collectionItemDict[property].PlayDone(GiveNext());
        SetCollections();
        // Asks only when the gate leads to a ring that still has something to find; that ring was
        // renewed when the answer was parsed.
        if (cell?.Info is { IsEntry: true } gate && _data?.GetRoundInfo(gate.RoundType + 1) is { } inside && _data.IsRoundCanExplore(inside.Type))
            yield return ShowEntryOption(inside, choose);
        if (!result.NeedRefresh)
            yield break;
        TopTip.Show(Language.GetText("TreasureDraw.Main.Tips.Refresh"));
        // Forces a request although a board is loaded, and the cells are dealt out only after it.
        yield return TreasureDrawMgr.Instance.RequestDetailInfo(true, true);
        yield return WithHold(GameStateMgr.Instance.InputEnabled, RefreshCellItems());
    }

    private RewardDisplayInfo GiveNext() => _stillToGive.Dequeue();

    private static IEnumerator ShowEntryOption(TreasureDrawRoundInfo ring, Action<TreasureDrawRoundType> choose)
    {
        AudioPlayer.Play(AudioNames.TreasureDrawGate);
        bool isClosed = false;
        yield return UITreasureDrawEntryOption.Show(ring, message =>
        {
            isClosed = true;
            // Closing without a ring as message chooses nothing, and no further exploration
            // follows.
            if (message is TreasureDrawRoundType chosen)
                choose(chosen);
        });
        yield return Wait.Until(() => isClosed);
    }

    private IEnumerator RefreshCellItems()
    {
        // Ordered by number, so that the cells change one after another along the board; 25 cells
        // take about 2 seconds.
        foreach (var (id, cell) in _cellItemDict.OrderBy(static entry => entry.Key))
        {
            cell.SetItem(_data?.GetCellInfo(id));
            cell.ShowLight();
            AudioPlayer.Play(AudioNames.TreasureDrawStep);
            yield return Yielders.GetWaitForSeconds(.08f);
        }
        SetCollections();
    }
}
