using System.Collections;

namespace Snoutkin.Client;

// Full stages: each bursts, then the server pays them all.
public abstract partial class WheelEventBar
{
    private const string BurstClip = "baozha";

    private bool _isChecking;

    /// <summary>Marks the stage that is full as paid, before the server has said so.</summary>
    protected abstract void MarkStage();

    /// <summary>Stages that are full and not paid.</summary>
    protected abstract int CountFullStages();

    /// <summary>Asks the server to pay, and hands over what it gives; none after a failure, with the marks taken back.</summary>
    protected abstract IEnumerator Claim(int stages, Action<RewardData?> take);

    /// <summary>What follows when the last stage is paid.</summary>
    protected virtual void OnAllPaid() { }

    /// <summary>The first look at the event and a gain can want it at the same time: the second waits.</summary>
    private IEnumerator CheckReward()
    {
        yield return Wait.While(() => _isChecking);
        if (!this.IsAlive())
            yield break;
        _isChecking = true;
        try
        {
            yield return PayFullStages();
        }
        finally
        {
            _isChecking = false;
        }
    }

    private IEnumerator PayFullStages()
    {
        Debug.Log(Tag + " CheckReward");
        bool isPaid = true;
        while (isPaid && !IsDone && IsCanGetReward)
            yield return GetAllStageReward(paid => isPaid = paid);
        ActWheelEventMgr.Instance.PauseGetWheelEventRewardCount = 0;
        if (!IsDone)
            yield break;
        OnAllPaid();
        Node.Destroy();
    }

    private IEnumerator GetAllStageReward(Action<bool> callback)
    {
        int stages = CountFullStages();
        for (int i = 0; i < stages; i++)
        {
            if (StageReward is { } reward)
                Global.UserData.GetUserPropertyData(reward.PropertyName).ResumeValue();
            ShowScore(0, 0, 0);
            MarkStage();
            yield return Yielders.GetWaitForSeconds(.3f);
            _skeleton.Node.SetActive(true);
            _skeleton.Play(BurstClip);
            yield return RefreshUI();
            ShowLimitTimeOfStage();
            yield return Yielders.GetWaitForSeconds(.6f);
        }
        yield return Wait.While(static () => ActWheelEventMgr.Instance.PauseGetWheelEventRewardCount > 0);
        RewardData? rewards = null;
        yield return Claim(stages, given => rewards = given);
        if (rewards is { RewardCount: > 0 })
        {
            var display = new RewardDisplayInfo(rewards) { IsMultipleRewardAnimat = true }.Display();
            yield return display.WaitForComplete();
        }
        else if (rewards == null)
        {
            // The stage is full again, and will be offered with the next gain.
            yield return RefreshUI();
        }
        callback(rewards != null);
    }
}
