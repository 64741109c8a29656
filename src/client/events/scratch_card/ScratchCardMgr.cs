using System.Collections;

namespace Snoutkin.Client;

/// <summary>Asks the server about the scratch cards, and opens their window.</summary>
public sealed class ScratchCardMgr : MonoSingleton<ScratchCardMgr>
{
    private enum RequestDataStatus { None = 0, Requesting = 1, Back = 2 }

    private ScratchCardData? _data;
    private RequestDataStatus _requestDataStatus;
    private GameTask? _guideTask;

    /// <summary>A record that takes the place of another looks again whether the guide is due.</summary>
    public void InitMgr(ScratchCardData data)
    {
        bool isFirst = _data == null;
        (_data, _requestDataStatus) = (data, RequestDataStatus.None);
        if (data.IsActive)
            StartRoutine(RequestDetailInfo(false, !isFirst));
    }

    public IEnumerator RequestDetailInfo(bool isShowLoading, bool needCheckGuide)
    {
        while (_requestDataStatus == RequestDataStatus.Requesting)
            yield return null;
        if (_requestDataStatus == RequestDataStatus.Back || _data is not { } asked)
            yield break;
        _requestDataStatus = RequestDataStatus.Requesting;
        ScratchCardInfoRsp? rsp = null;
        try
        {
            var request = GameSocket.Ask<ScratchCardInfoRsp>(CMD.ScratchCardInfoReq, new ScratchCardInfoReq(), answer => rsp = answer, isShowLoading);
            yield return isShowLoading ? GameStateUtils.ActiveLoadingUntil(request) : request;
        }
        finally
        {
            // The answer to an older record's question says nothing about this one.
            if (_data == asked)
                _requestDataStatus = rsp != null && asked.ParseDetailInfo(rsp) ? RequestDataStatus.Back : RequestDataStatus.None;
        }
        if (needCheckGuide && _requestDataStatus == RequestDataStatus.Back)
            StartRoutine(CheckStartGuide());
    }

    public IEnumerator RequestPlay(bool isMultiPlay, Action<bool, ScratchCardPlayResult?> callback)
    {
        yield return GameStateUtils.ActiveLoadingUntil(GameSocket.Ask<ScratchCardOpenRsp>(CMD.ScratchCardOpenReq, new ScratchCardOpenReq { IsFiveOpen = isMultiPlay }, rsp =>
        {
            if (rsp == null)
            {
                callback(false, null);
                return;
            }
            ScratchCardData.CostCard(rsp.OpenPatterns.Count);
            _data?.ParsePlayResult(rsp);
            callback(true, new ScratchCardPlayResult(
                [.. rsp.OpenPatterns],
                rsp.ReceivedCollectReward.Count > 0 ? new RewardDisplayInfo(rsp.ReceivedCollectReward) : null,
                rsp.ReceivedStageReward.Count > 0 ? [.. rsp.ReceivedStageReward.Select(static stage => new ScratchCardStageInfo(stage))] : null));
        }));
    }

    public IEnumerator OpenWin()
    {
        if (_requestDataStatus != RequestDataStatus.Back)
            yield return RequestDetailInfo(true, false);
        if (_requestDataStatus == RequestDataStatus.Back)
            yield return UIManager.Instance.OpenWin(WinID.UIScratchCard, null, _data);
    }

    /// <summary>Shows a newcomer the way to the cards as soon as the wheel is free, once in a session.</summary>
    public IEnumerator CheckStartGuide()
    {
        yield return Wait.Until(static () => ActivityCenterMgr.Instance.IsDataBack);
        if (_data is not { IsActive: true })
            yield break;
        yield return RequestDetailInfo(false, false);
        if (_data.IsGuideDone || _guideTask != null)
            yield break;
        _guideTask = new GameTask(StartGuide, TaskPriority.FuncGuide, static () => GameStateMgr.Instance.InputEnabled.Value && TaskPredicate.GameSceneAtPlay());
        _guideTask.Invoke();
    }

    private void StartGuide()
    {
        GuideMgr.Instance.ActiveGuide(GuideID.ScratchCard);
        _guideTask?.Complete();
    }
}
