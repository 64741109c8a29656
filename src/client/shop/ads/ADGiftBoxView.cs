/*
 * Runs a gift box's button and the tip with its rewards. SetData names the box and starts a
 * countdown, which locks the button while the box rests and frees it at the end. A tap goes
 * through SceneSubsidyMgr, and OnOfferEnd puts the server's answer into ADGiftBoxMgr before the
 * countdown starts again. The box's state stays in the manager, so the view looks it up by name
 * each time.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>One of the boxes: what may be in it, and the button that opens it for a film or says how long it rests.</summary>
public sealed class ADGiftBoxView : Component
{
    [Child("Help")] private Button _helpBtn = null!;
    [Child("Watch")] private Button _adBtn = null!;
    [Child("Watch/Row/Text")] private Text _btnText = null!;
    [Child("Watch/Row/Film")] private Node _film = null!;
    [Child("Icon")] private ClipPlayer _boxIcon = null!;
    [Child("Tip")] private ADTipView _tipContainer = null!;

    private string _boxName = "";
    private Routine? _countdown;

    /// <summary>The button accepts a tap.</summary>
    private bool isCanShowAD = true;

    private static ADGiftBoxMgr Mgr => ADGiftBoxMgr.Instance;
    private ADGiftBoxInfo? Info => Mgr.GiftBoxData?.ADGiftBOxDict.GetValueOrDefault(_boxName);

    protected override void Awake()
    {
        _helpBtn.OnClick += OnHelpBtnClickHandler;
        _adBtn.OnClick += OnAdBtnClickHandler;
    }

    public void SetData(string boxName)
    {
        _boxName = boxName;
        UpdateBtnText();
    }

    private void UpdateBtnText()
    {
        // The old routine has to stop first, or two of them would write to the same button.
        StopRoutine(_countdown);
        _countdown = StartRoutine(CountDown());
    }

    private IEnumerator CountDown()
    {
        _helpBtn.Node.SetActive(Info is { GiftBoxRewardList.Count: > 0 });
        // Read from the clock on each pass, so late wake-ups do not add up. An unknown box gives 0
        // and skips the loop.
        for (long left; (left = Mgr.GetCountTime(_boxName)) > 0;)
        {
            Show(canShow: false, Utils.GetCountdownString(left, "hh:mm:ss"));
            yield return Yielders.GetWaitForSeconds(1);
        }
        // Nobody knows yet whether the box may be opened.
        Show(canShow: Info != null, Language.GetText("Common.Free"));
        EventCenter.Invoke(EventNames.ActivityDataRefresh, ActivityName.ADGiftBox);
    }

    private void Show(bool canShow, string text)
    {
        isCanShowAD = canShow;
        _btnText.Content = text;
        _film.SetActive(canShow);
        Utils.SetButtonLocked(_adBtn, !canShow);
        string clip = canShow ? "ready" : "rest";
        // Show runs every second during a rest; Play is called just when the clip changes.
        if (_boxIcon.State != clip)
            _boxIcon.Play(clip, loop: true);
    }

    private void OnHelpBtnClickHandler()
    {
        _tipContainer.Node.SetActive(true);
        _tipContainer.SetData(Info?.GiftBoxRewardList ?? []);
    }

    private void OnAdBtnClickHandler()
    {
        if (!isCanShowAD)
            return;
        // Lowered before the offer starts, so a second tap cannot start another. The end of a
        // countdown raises it again.
        isCanShowAD = false;
        AdvertisingMgr.ActionReport(_boxName, AdReportType.AD_CLICK_WATCH);
        SceneSubsidyMgr.Instance.Trigger(_boxName, OnOfferEnd);
    }

    /// <summary>A film that was broken off leaves the box closed until the window is opened again.</summary>
    private void OnOfferEnd(bool isCancel, bool isSucc, object? resultObj)
    {
        if (!isSucc || resultObj is not JToken reply)
        {
            if (this.IsAlive())
                Utils.SetButtonLocked(_adBtn, true);
            return;
        }
        // Stored before the check for a living view: the new wait must reach the manager even if
        // the window is gone.
        Mgr.GiftBoxData?.Parse(JsonUtils.GetJson(reply, "data"));
        // UpdateNotice speaks up when a box is ready; this covers the opposite case, when the last
        // ready one was used.
        if (Mgr.GiftBoxData is { IsAnyReady: false })
            EventCenter.Invoke(EventNames.ActivityDataRefresh, ActivityName.ADGiftBox);
        if (this.IsAlive() && IsActiveAndEnabled)
            UpdateBtnText();
    }
}

/// <summary>What a box can hold, until the next tap has ended.</summary>
public sealed class ADTipView : Component
{
    [Child("Rewards")] private Node _rewards = null!;
    private List<RewardPreviewItem> _rewardItems = [];

    /// <summary>The tap that opened it ends in the same frame.</summary>
    private bool _isNew;

    public void SetData(List<RewardItemData> list)
    {
        _isNew = true;
        if (_rewardItems.Count == 0)
            _rewardItems = _rewards.GetAllInChildren<RewardPreviewItem>();
        // With 5 slots and 3 rewards, slots 0 to 2 are filled and 3 and 4 hidden. Rewards beyond
        // the last slot are not shown.
        for (int i = 0; i < _rewardItems.Count; i++)
        {
            _rewardItems[i].Node.SetActive(i < list.Count);
            if (i < list.Count)
                _rewardItems[i].SetItem(list[i]);
        }
    }

    protected override void Update()
    {
        // The first Update after SetData ignores a release and clears the mark; a later release
        // hides the tip.
        if (PlayerInput.WentUp && !_isNew)
            Node.SetActive(false);
        _isNew = false;
    }
}
