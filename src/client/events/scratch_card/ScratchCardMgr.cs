/*
 * Keeps the current scratch-card record and runs its requests. InitMgr takes a new record and
 * loads its detail if it is active; OpenWin loads it on demand and opens the window only once
 * _isHere is true. RequestPlay brings the record up to date before it tells the caller the result.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Asks the server about the scratch cards, and opens their window.</summary>
public sealed class ScratchCardMgr : MonoSingleton<ScratchCardMgr>
{
    private Turn _info = new();
    private ScratchCardData? _data;
    /// <summary>
    /// Whether the detail of the current record has arrived; an answer without patterns leaves it
    /// false, so that a later call asks again.
    /// </summary>
    private bool _isHere;
    /// <summary>
    /// InitMgr does not reset it, so a new record cannot queue the guide a second time.
    /// </summary>
    private GameTask? _guideTask;

    /// <summary>A record that takes the place of another looks again whether the guide is due.</summary>
    public void InitMgr(ScratchCardData data)
    {
        // Has to be read before the next line overwrites _data.
        bool isFirst = _data == null;
        (_data, _info, _isHere) = (data, new Turn(), false);
        if (data.IsActive)
            StartRoutine(RequestDetailInfo(false, !isFirst));
    }

    public IEnumerator RequestDetailInfo(bool isShowLoading, bool needCheckGuide)
    {
        // There is nothing to ask without a record or once the detail is here. The record is held
        // in asked, so an answer for one that was replaced meanwhile does not count as the detail
        // of the new one.
        var request = _info.Take(() => _isHere || _data is not { } asked ? null : GameSocket.Take<ScratchCardInfoRsp>(CMD.ScratchCardInfoReq, new ScratchCardInfoReq(),
            rsp => _isHere = asked.ParseDetailInfo(rsp) && asked == _data, isShowLoading));
        yield return isShowLoading ? GameStateUtils.ActiveLoadingUntil(request) : request;
        // CheckStartGuide calls back with needCheckGuide false, which keeps the two from calling
        // each other forever.
        if (needCheckGuide && _isHere)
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
            // Pays by the cards really opened: five patterns in the answer take off 5, whatever
            // was asked for.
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
        if (!_isHere)
            yield return RequestDetailInfo(true, false);
        if (_isHere)
            yield return UIManager.Instance.OpenWin(WinID.UIScratchCard, null, _data);
    }

    /// <summary>Shows a newcomer the way to the cards as soon as the wheel is free, once in a session.</summary>
    public IEnumerator CheckStartGuide()
    {
        yield return Wait.Until(static () => ActivityCenterMgr.Instance.IsDataBack);
        if (_data is not { IsActive: true })
            yield break;
        // IsGuideDone comes with the detail, so the detail is seen to first.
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
