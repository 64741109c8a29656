/*
 * Pays out what a finished spin has won and moves the hunt through its stages. GetReward is called
 * when the light ends and starts Collect, which plays the flight; points go on to GetStageReward,
 * other rewards straight to OnRewardHandle. GetStageReward claims full stages one by one until the
 * score falls short, or calls Finish when the hunt is complete. If an answer is missing, AskAnew
 * loads the state from the server. _isGetRewarding stays set through all of this and is cleared at
 * the end of each path.
 */
using System.Collections;

namespace Snoutkin.Client;

// What the light has found flies to its counter; points fill the stage, and a full stage pays.
public sealed partial class UITreasureHuntMainView
{
    private const float GuideSeconds = 1.8f;

    private void GetReward()
    {
        // No reward here means that the answer was missing or not valid, since OnSpinResult stores
        // one only for a valid cell.
        if (_spinReward is not { } reward)
        {
            Debug.Log(logTag + " spin failed!");
            _isGetRewarding = true;
            StartRoutine(AskAnew());
            return;
        }
        _spinReward = null;
        _isGetRewarding = true;
        StartRoutine(Collect(reward));
    }

    private IEnumerator Collect(Reward reward)
    {
        bool isScore = reward.PropID == PropertyType.TreasureHuntScore;
        // The points count before the flight begins, so GetStageReward already sees them.
        if (isScore)
            _data.Score += reward.Incr;
        bool hasHit = false;
        yield return CommonAnimationHelper.Instance.PlayCollectEffect([new RewardItemData(reward)], null, () =>
        {
            // The callback may come more than once, but the counter should jump only once.
            if (!hasHit)
                Hit(_scoreTrans);
            hasHit = true;
        });
        LandCoins();
        if (isScore)
        {
            yield return GetStageReward();
            yield break;
        }
        Hit(_moneyTrans);
        OnRewardHandle();
    }

    private static void Hit(Node counter)
    {
        AudioPlayer.Play(AudioNames.RollPrizeGrid);
        // An older jump of the same counter would fight with the new one over its scale.
        Tween.KillOf(counter);
        Tween.Sequence(counter.ScaleTo(1.2f, .12f), counter.ScaleTo(.8f, .12f), counter.ScaleTo(1, .12f));
    }

    private void OnRewardHandle()
    {
        // The flag must fall first, because OnSpinHandle turns away while it is set.
        _isGetRewarding = false;
        if (_isAutoSpin)
            OnSpinHandle();
    }

    /// <summary>Nobody spins while stages are paid: their points would count twice.</summary>
    private IEnumerator GetStageReward()
    {
        _isGetRewarding = true;
        while (!_data.IsComplete)
        {
            Debug.Log($"{logTag} curScore: {_data.Score} total: {_data.CurAward.Score} pos: {_data.Pos} _data.Awards.Count: {_data.Awards.Count}");
            yield return _progressbar.SetProgress(true);
            // A new stage may bring a longer bet list, so the bets are loaded again in each round
            // before the score is compared.
            InitBet();
            yield return Wait.While(() => _isUnlockBetAnim);
            RefreshView();
            // Reaching the number is enough: with 100 needed, 99 ends the loop and 100 claims the
            // stage.
            if (_data.Score < _data.CurAward.Score)
            {
                OnRewardHandle();
                yield break;
            }
            RewardDisplayInfo? prizes = null;
            yield return TreasureHuntMgr.Instance.GetTreasureReward(shown => prizes = shown);
            if (prizes == null)
            {
                yield return AskAnew();
                yield break;
            }
            yield return prizes.WaitForComplete();
            if (_data.NewGuide && _isStartGuide)
                Utils.DelayCall(static () => GuideMgr.Instance.InvokeEvent(GuideEvent.TreasureHuntGetReward), GuideSeconds);
        }
        // The last chest's card is still being looked at.
        yield return Wait.While(static () => RewardMgr.Instance.IsPlayingReward || RewardMgr.Instance.IsDisplayingReward || UIManager.Instance.IsWinShowing(WinID.UIGuardCardBoxAnimation));
        Finish();
    }

    /// <summary>An answer is missing, but the server may have done what it was asked for. The next spin claims what is left.</summary>
    private IEnumerator AskAnew()
    {
        CancelAuto();
        LandCoins();
        yield return TreasureHuntMgr.Instance.GetTreasureHuntInfo(static _ => { });
        BreakGuide();
        InitBet();
        RefreshView();
        _progressbar.SetData();
        _isGetRewarding = false;
    }

    protected internal override void OnRenew()
    {
        if (!_data.NewGuide)
            StartRoutine(AskAnew());
    }

    private void Finish()
    {
        CancelAuto();
        _isGetRewarding = false;
        _completeTipText.Node.SetActive(true);
        _progressbar.Node.SetActive(false);
        // With 1 stored again, the next hunt announces its higher bets anew.
        SetMaxBet(1);
        actData?.SetDoneStatus(true);
        UICommonDialogSnout.Show(new UICommonDialogSnoutParam(Language.GetText("TreasureHunt.OverTips")), _ =>
        {
            if (this.IsAlive() && Node.IsActive)
                CloseWithoutParam();
        });
    }
}
