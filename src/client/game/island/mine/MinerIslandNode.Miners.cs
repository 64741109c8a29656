/*
 * Animates the miners of one island and lets them throw coins. Each level has its own node, and
 * two tables keyed by level hold the running work and smoke loops, so that a new state can end the
 * old one. Coming to the middle shows the miners up to CurMinerLv and starts the coin pulse;
 * leaving stops the loops and hides the nodes. A thrown coin is only an event that carries the
 * miner's position.
 */
using System.Collections;

namespace Snoutkin.Client;

// The miners: at work, asleep, or still being hired.
public sealed partial class MinerIslandNode
{
    private const float FrameSeconds = .2f, SmokeSeconds = .25f, PulseSeconds = 2;

    [Child("Miners")] private Node _miners = null!;
    [FromTemplate] private SpriteAtlas? _atlas = null;
    [FromTemplate] private Template? _buildEffectPrefab = null;

    /// <summary>Level 1 first.</summary>
    private readonly List<Node> _minerList = [];
    private readonly Dictionary<int, Tween> _smokeTweenDict = [], _minerWorkTweenDict = [];
    private Routine? _moneyCoroutine;

    private void FindMiners()
    {
        for (int level = 1; level <= IslandMinerData.MaxLevel; level++)
        {
            _minerList.Add(_miners.Find("Miner" + level)!);
            _minerList[^1].SetActive(false);
        }
    }

    /// <summary>
    /// Levels count from 1 and the list from 0, so level 1 is at index 0 and a level of 0 throws.
    /// </summary>
    private Node Miner(int level) => _minerList[level - 1];
    private Node Mark(int level) => Miner(level).Find("Mark")!;

    public void OnMoveToCenter()
    {
        // Without data the bound is null, the comparison is false and no miner is shown.
        for (int level = 1; level <= _islandMinerData?.CurMinerLv; level++)
            ShowMiner(level);
        // RefreshView calls this again for a node that is already in the middle. Unless the old
        // pulse stops first, two would run and throw double coins.
        _moneyCoroutine?.Stop();
        _moneyCoroutine = StartRoutine(StartMiningMoneyAnimat());
    }

    public void OnStartLeaveCenter()
    {
        _moneyCoroutine?.Stop();
        _moneyCoroutine = null;
        // Goes over all the nodes and not just up to CurMinerLv, because smoke may rise at a level
        // that is not bought yet.
        for (int level = 1; level <= _minerList.Count; level++)
        {
            StopWork(level);
            StopPlaySmoke(level);
            Miner(level).SetActive(false);
        }
    }

    public void ShowMiner(int level)
    {
        if (MinerMgr.Instance.IsMoneyBoxFull)
            PlayMinerSleep(level);
        else
            PlayMinerWork(level);
    }

    public void PlayMinerWork(int level)
    {
        StopWork(level);
        // Frames 1 and 2 change places every .2 seconds, so one swing takes .4. Sleep uses frame 3
        // and needs no loop.
        _minerWorkTweenDict[level] = Tween.Sequence(
            Tween.Call(() => ShowFrame(level, 1)), Tween.Wait(FrameSeconds),
            Tween.Call(() => ShowFrame(level, 2)), Tween.Wait(FrameSeconds)).Loop().Of(this);
    }

    public void PlayMinerSleep(int level)
    {
        StopWork(level);
        ShowFrame(level, 3);
    }

    private void StopWork(int level)
    {
        if (_minerWorkTweenDict.Remove(level, out var work))
            work.Kill();
    }

    private void ShowFrame(int level, int frame)
    {
        Miner(level).SetActive(true);
        var snout = Miner(level).Find("Snout")!;
        snout.SetActive(true);
        var image = snout.Get<Image>()!;
        // Level 3 in frame 2 shows animate_3_2. The native size is set afterwards because it
        // depends on the sprite.
        image.Sprite = _atlas?.Get($"animate_{level}_{frame}");
        image.SetNativeSize();
    }

    /// <summary>Until the server has said whether the miner comes.</summary>
    public void StartPlaySmoke(int level)
    {
        StopPlaySmoke(level);
        Miner(level).SetActive(true);
        _smokeTweenDict[level] = Tween.Sequence(Tween.Call(() => BlowSmoke(level)), Tween.Wait(SmokeSeconds)).Loop().Of(this);
    }

    private void BlowSmoke(int level)
    {
        if (_buildEffectPrefab?.Create(Mark(level)) is { } smoke)
            smoke.Get<IslandBuildEffect>()?.SetEventCallbcak(_ => smoke.Destroy());
    }

    public void StopPlaySmoke(int level)
    {
        if (_smokeTweenDict.Remove(level, out var smoke))
            smoke.Kill();
        // Killing the loop only prevents new puffs; those already in the air hang under Mark and
        // are removed here.
        Mark(level).DestroyChildren();
    }

    /// <summary>Every miner throws a coin into the box, one after the other.</summary>
    public IEnumerator StartMiningMoneyAnimat()
    {
        while (_islandMinerData != null)
        {
            // Level and box are read anew at each pulse, so a miner hired meanwhile joins in at
            // the next one, and a full box only pauses the coins without ending the loop.
            for (int level = 1; level <= _islandMinerData.CurMinerLv; level++)
                if (!MinerMgr.Instance.IsMoneyBoxFull)
                    StartRoutine(ThrowCoin(level));
            yield return Yielders.GetWaitForSeconds(PulseSeconds);
        }
    }

    private IEnumerator ThrowCoin(int level)
    {
        // Level 1 throws at once, level 5 after 4 * .2 = .8 seconds, well within the pulse of 2
        // seconds.
        if (level > 1)
            yield return Wait.Seconds((level - 1) * FrameSeconds);
        // The island may have left the middle during the delay; its miners are hidden then and
        // throw nothing.
        if (Miner(level).IsActive)
            EventCenter.Invoke(EventNames.MinerMiningMoney, Miner(level).Position);
    }
}
