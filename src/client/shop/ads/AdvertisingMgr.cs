/*
 * Takes a request for a rewarded video from the question to the player through to the reward. Show
 * asks first or goes straight to PlayRewardedAdvertising, which hands the film to the SDK. The SDK
 * answers through OnRewardedAdShow, OnPlayRewardedAdResult and OnRewardedVideoAdCloseed, while a
 * watchdog covers answers that do not come. The first result ends the film, and a completed one
 * asks SceneSubsidyMgr for the reward before the caller hears of it.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>One wish to see a video for a reward.</summary>
public sealed class AdvertisingPlayParam(SceneSubsidyData data, Action<bool, bool, object?>? callback)
{
    public SceneSubsidyData Data { get; } = data;
    public Action<bool, bool, object?>? Callback { get; } = callback;

    /// <summary>The place shows the reward in its own way.</summary>
    public bool noRewardAnimat { get; init; }
}

/// <summary>Plays one rewarded video at a time and fetches the reward for it.</summary>
public sealed class AdvertisingMgr : MonoSingleton<AdvertisingMgr>
{
    private const float LongestOpening = 3, LongestFilm = 63, AfterClose = .1f;

    private AdvertisingSdk _sdk = null!;
    private readonly ADRevenueData _revenueData = new();
    /// <summary>
    /// _isPlayingAd bars a second film and keeps the loading screen up. _hasCalledAdResult lets the
    /// first result win; the next film clears it.
    /// </summary>
    private bool _hasInit, _isPlayingAd, _hasCalledAdResult;
    private string _currentChannel = "";
    private Routine? _adCallbackWatchdog;
    private AdvertisingPlayParam? _playParam;

    protected override void OnAwake()
    {
        base.OnAwake();
        _sdk = AdvertisingSdk.CreateSdk();
    }

    public void InitSdk()
    {
        if (_hasInit)
            return;
        _hasInit = true;
        _sdk.Init();
    }

    /// <summary>Networks say it on threads of their own.</summary>
    public void SetRevenueData(string group, float revenue, string currency) => Loom.QueueOnMainThread(_ => _revenueData.SetData(group, revenue, currency));

    public static void ActionReport(string sceneName, string status) =>
        ReportHelper.ReportToDataCenter(new ReportDataBase(ReportTableName.T_Client_Showad_New, Instance._revenueData.Values(sceneName, status)));

    public void ShowTestUI() => _sdk.ShowTestUI();

    public void Show(SceneSubsidyData data, Action<bool, bool, object?>? callback, bool isShowWatchView)
    {
        bool isQuiet = data.Name is SceneSubsidyNames.GuessRevive or SceneSubsidyNames.PetEnergyNotEnough;
        var param = new AdvertisingPlayParam(data, callback) { noRewardAnimat = isQuiet };
        // GuessRevive plays without a question, PetEnergyNotEnough is asked about every time, and
        // other places follow isShowWatchView.
        if (data.Name != SceneSubsidyNames.GuessRevive && (isShowWatchView || isQuiet))
            UIManager.Open(WinID.WatchAdView, param, isWatching =>
            {
                // No value means that the window closed without a choice, which counts as
                // declined.
                if (isWatching == null)
                    callback?.Invoke(true, false, null);
            });
        else
            PlayRewardedAdvertising(param);
    }

    public void PlayRewardedAdvertising(AdvertisingPlayParam param)
    {
        _revenueData.Reset();
        // A refused request leaves _playParam alone, since it may belong to the film that is
        // running.
        if (_isPlayingAd || !_sdk.IsAdEnable(""))
        {
            ActionReport(param.Data.Name, AdReportType.AD_ON_THE_WAY);
            TopTip.Show(Language.GetText("SceneSubsidy.Video.NoAdValid"), 2);
            param.Callback?.Invoke(false, false, null);
            return;
        }
        _playParam = param;
        (_hasCalledAdResult, _isPlayingAd) = (false, true);
        GameStateUtils.ActiveLoadingUntil(() => !_isPlayingAd);
        // Must start before ShowRewardedAd: an SDK may report the opening within that call, and
        // this short watch would then replace the long one.
        Watch(LongestOpening, () =>
        {
            // This frees the lock but keeps _playParam, so a result that comes late can still
            // reach its caller if no new film has begun.
            _isPlayingAd = false;
            Debug.LogWarning("[AdCallback] Ad show callback timeout");
            ActionReport(param.Data.Name, AdReportType.AD_FILE_ERROR);
        });
        _sdk.ShowRewardedAd(param.Data.Name);
    }

    private void Watch(float seconds, Action onTimeout)
    {
        // There is one watchdog at a time: the one for the film replaces the one for the opening.
        StopRoutine(_adCallbackWatchdog);
        _adCallbackWatchdog = StartRoutine(After(seconds, onTimeout));
    }

    private static IEnumerator After(float seconds, Action action)
    {
        yield return Yielders.GetWaitForSeconds(seconds);
        action();
    }

    public void OnRewardedAdShow(string channelName)
    {
        _currentChannel = channelName;
        // Whoever has looked at it that long has seen it.
        Watch(LongestFilm, () =>
        {
            Debug.LogWarning("[AdCallback] Ad compelete callback timeout, channel = " + _currentChannel);
            OnPlayRewardedAdResult(true, false, _currentChannel, "");
        });
    }

    /// <summary>
    /// The delay lets a completion that arrives just after the closing come first. If a result is
    /// already in, the closing changes nothing; otherwise it counts as cancelled.
    /// </summary>
    public void OnRewardedVideoAdCloseed() => Utils.DelayCall(() =>
    {
        if (!_hasCalledAdResult)
            OnPlayRewardedAdResult(false, true, "", "vedio closed by user.");
    }, AfterClose);

    /// <summary>One result for each video, whatever its network still says.</summary>
    public void OnPlayRewardedAdResult(bool isComplete, bool isCancel, string channelName, string errorMsg)
    {
        if (_hasCalledAdResult)
            return;
        (_isPlayingAd, _hasCalledAdResult, _currentChannel) = (false, true, "");
        StopRoutine(_adCallbackWatchdog);
        // Neither complete nor cancelled means that the film failed: the player gets a tip, and no
        // report is sent from here.
        if (!isComplete && !isCancel)
        {
            string text = Language.GetText("Advertising.Tips.PlayFailed");
            TopTip.Show(errorMsg.Length > 0 ? StringUtils.Format("{0}({1})", text, errorMsg) : text, 2);
        }
        // Taken out before the callback runs, because the callback may start another film and set
        // its own.
        var param = _playParam;
        _playParam = null;
        if (param == null)
            return;
        if (isComplete || isCancel)
            ActionReport(param.Data.Name, isComplete ? AdReportType.AD_COMPLETE : AdReportType.AD_INCOMPLETE);
        // Here isSucc comes from the server's answer, so a film watched to its end can still reach
        // the caller as unsuccessful.
        if (isComplete)
            StartRoutine(SceneSubsidyMgr.Instance.RequestAnyReward(param.Data, param.noRewardAnimat, (isSucc, rsp) => param.Callback?.Invoke(isCancel, isSucc, rsp)));
        else
            param.Callback?.Invoke(isCancel, false, null);
    }
}
