/*
 * Fills the discount window from IslandMgr each time it opens and counts down the time left. Its
 * button closes the window and may lead from the wheel to the island.
 */
namespace Snoutkin.Client;

/// <summary>Tells where and for how long building is cheaper.</summary>
public sealed class IslandDiscountPopup : UIWin
{
    [Child("Panel/Content/Go")] private Button _goBtn = null!;
    [Child("Panel/Content/Discount/Text")] private Text _discountText = null!;
    [Child("Panel/Content/Desc")] private Text _descText = null!;
    [Child("Panel/Content/Time")] private Text _timeText = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        _goBtn.OnClick += OnGoClick;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        var (min, max) = IslandMgr.Instance.GetIslandDiscountRange();
        _discountText.Content = StringUtils.FormatLanguage("IslandDiscount.Popup.DiscountTips", IslandMgr.Instance.GetIslandDiscount());
        _descText.Content = StringUtils.FormatLanguage("IslandDiscount.Popup.Desc2", min, max);
        Debug.Log("[IslandDiscountPopup] " + Language.GetText("IslandDiscount.Popup.Desc2"));
        // Emptied first, so no time from an earlier opening remains when the activity is missing
        // or has run out.
        _timeText.Content = "";
        if (ActivityCenterMgr.Instance.GetActivityData(IslandMgr.DiscountId) is { LeftSecond: > 0 } activity)
            this.CountDown(_timeText, () => activity.LeftSecond);
    }

    private void OnGoClick()
    {
        // The window closes in any case; the switch needs the wheel scene with its button enabled.
        // The routine runs on the proxy, not on this closing window.
        CloseWithoutParam();
        if (GameSceneController.Instance.CurrentSceneType == GameSceneType.Wheel && GameStateMgr.Instance.WheelButonEnabled)
            CoroutineProxy.Start(GameSceneController.Instance.SwitchWheelToIsland());
    }
}
