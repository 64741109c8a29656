/*
 * Offers a video and starts it when the player agrees. Opening keeps the play parameter, shows the
 * reward and reports the popup; the watch button closes the window, reports the click and passes
 * the same parameter on to the advertising manager.
 */
namespace Snoutkin.Client;

/// <summary>Asks whether the player would like to see a video, and says what it is good for.</summary>
public sealed class WatchAdView : UIWin
{
    private const string Texts = "SceneSubsidy.Video.RewardTip.";

    [Child("Panel/Content/Watch")] private Button _watchBtn = null!;
    [Child("Speech/Text")] private Text _tipText = null!;
    [Child("Panel/Content/Item")] private RewardPreviewItem _reward = null!;
    [Child("Host")] private ClipPlayer _host = null!;

    private AdvertisingPlayParam? _adPlayParam;

    protected override void OnAwake()
    {
        base.OnAwake();
        _watchBtn.OnClick += OnWatchBtnClick;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _adPlayParam = openParams as AdvertisingPlayParam;
        _host.Play("appear");
        _host.Queue("loop", loop: true);
        SetContent(_adPlayParam?.Data);
        Report(AdReportType.POP_AD);
    }

    private void Report(string status)
    {
        if (_adPlayParam is { } param)
            AdvertisingMgr.ActionReport(param.Data.Name, status);
    }

    private void SetContent(SceneSubsidyData? data)
    {
        // The conversion works on a clone, so the amount in the shared offer is not converted
        // again at each opening.
        var item = data?.RewardItemData?.Clone();
        item?.ConversionCoefficient();
        _reward.Node.SetActive(item != null);
        if (item != null)
            _reward.SetItem(item);
        string amount = StringUtils.FormatBigNumber(item?.Num ?? 0, 1);
        // The first key that exists wins: the reward's property name, then the place's name, then
        // the common text. With no reward, the amount shown is formatted from 0.
        string key = Array.Find([Texts + item?.PropertyName, Texts + data?.Name], Language.ContainsKey) ?? Texts + "common";
        _tipText.Content = StringUtils.FormatLanguage(key, amount);
    }

    private void OnWatchBtnClick()
    {
        // The window closes with true before the video starts; the parameter is still needed after
        // that.
        Close(true);
        Report(AdReportType.AD_CLICK_WATCH);
        if (_adPlayParam != null)
            AdvertisingMgr.Instance.PlayRewardedAdvertising(_adPlayParam);
    }
}
