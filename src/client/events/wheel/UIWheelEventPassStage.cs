using System.Collections;

namespace Snoutkin.Client;

/// <summary>What the banner shows.</summary>
/// <param name="CurStage">Before the step.</param>
/// <param name="FinalStage">After it; none to show how things stand.</param>
/// <param name="PassStageList">Stages that the step has finished.</param>
/// <param name="CloseCall">Comes with the banner's end.</param>
/// <param name="AllRewardData">Shown when the banner has left.</param>
public sealed record UIWheelEventPassStageOpenParam(AccumulateStageInfo? CurStage, AccumulateStageInfo? FinalStage,
    List<AccumulateStageInfo>? PassStageList, Action<object?>? CloseCall, RewardData? AllRewardData);

/// <summary>A banner that slides out from under the king's plate, tells how far the next stage is, and leaves.</summary>
public sealed class UIWheelEventPassStage : UIWin
{
    private const float AniLength = .4f, HidePosY = 120, ShowPosY = -120;

    [Child("Below/Place/Item")] private WheelEventPassStage _itemGo = null!;

    private UIWheelEventPassStageOpenParam? _openParam;
    private RewardData? _rewards;
    private Node _itemRect = null!;

    public static void Show(UIWheelEventPassStageOpenParam param, Action<object?>? closeBack) =>
        UIManager.Open(WinID.UIWheelEventPassStage, param, closeBack);

    protected override void OnAwake()
    {
        base.OnAwake();
        _itemRect = _itemGo.Node;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _openParam = openParams as UIWheelEventPassStageOpenParam;
        if (_openParam == null)
        {
            CloseWithoutParam();
            return;
        }
        _rewards = _openParam.AllRewardData;
        _itemRect.AnchoredPosition = (0, HidePosY);
        StartRoutine(Play(_openParam));
    }

    private IEnumerator Play(UIWheelEventPassStageOpenParam param)
    {
        bool isShown = false;
        _itemGo.SetData(param, true, () => isShown = true);
        yield return _itemRect.MoveTo((0, ShowPosY), AniLength);
        _itemGo.PlayAni();
        yield return Wait.Until(() => isShown);
        yield return Yielders.GetWaitForSeconds(AniLength);
        yield return _itemRect.MoveTo((0, HidePosY), AniLength);
        if (TakeRewards() is { } rewards)
            yield return rewards.WaitForComplete();
        CloseWithoutParam();
    }

    /// <summary>They belong to the player, also when somebody closes the banner early.</summary>
    private RewardDisplayInfo? TakeRewards()
    {
        var rewards = _rewards;
        _rewards = null;
        return rewards is { RewardCount: > 0 } ? new RewardDisplayInfo(rewards) { IsMultipleRewardAnimat = true }.Display() : null;
    }

    protected override void OnClose()
    {
        base.OnClose();
        TakeRewards();
        var param = _openParam;
        _openParam = null;
        param?.CloseCall?.Invoke(null);
    }
}
