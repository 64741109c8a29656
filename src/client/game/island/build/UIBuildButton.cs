/*
 * Handles the build and back buttons of the island view and keeps a discount badge with its
 * countdown. Enabling the component runs DiscountCheck, which hides the badge or starts a
 * countdown on it. When the countdown ends it raises IslandDiscountExpire, and OnExpireHandle
 * hides the badge on that event. The hammer swing runs apart from this: PlayAppearAnimat starts it
 * a moment after showing the node.
 */
namespace Snoutkin.Client;

/// <summary>Opens the build panel from the island view, and tells when building is cheaper.</summary>
public sealed class UIBuildButton : Component
{
    [Child("Discount")] private Node _discountNode = null!;
    [Child("Discount/Text")] private Text _discountText = null!;
    [Child("Discount/Time")] private Text _timeText = null!;
    [Child("Container/Button")] private Button _button = null!;
    [Child("Container/Button/Icon")] private Node _iconTrans = null!;
    [Child("Back")] private Button _backButton = null!;
    [Child("Reminder")] private Template _reminder = null!;
    private Routine? _countDownId;

    internal Node BackButton => _backButton.Node;
    private Tween? _hammerTween;

    protected override void Awake()
    {
        _button.OnClick += OnButtonClick;
        _backButton.OnClick += static () => GameSceneController.Instance.LeaveIsland();
        _reminder.Create(Node.Parent);
        GuideMgr.Instance.SetTarget(GuideTargetID.BuildButton, _button.Node, GuideTargetType.UI);
        this.Hear(EventNames.IslandDiscountExpire, OnExpireHandle);
    }

    protected override void OnEnable() => DiscountCheck();

    /// <summary>
    /// While the component is inactive or the next island is being opened, the badge stays as it
    /// was; the next enabling checks again.
    /// </summary>
    public void DiscountCheck()
    {
        if (!IsActiveAndEnabled || IslandMgr.Instance.IsInOpendNextIslnad)
            return;
        if (!IslandMgr.Instance.IsIslandDiscount())
        {
            _discountNode.SetActive(false);
            return;
        }
        // This method runs at each enabling, so without the stop two countdowns would write into
        // the same text.
        _countDownId?.Stop();
        var discount = ActivityCenterMgr.Instance.GetActivityData(IslandMgr.DiscountId)!;
        _countDownId = this.CountDown(_timeText, () => discount.LeftSecond, static () => EventCenter.Invoke(EventNames.IslandDiscountExpire), "", StringUtils.SecondToHMS);
        _discountNode.SetActive(true);
        _discountText.Content = StringUtils.FormatLanguage("IslandDiscount.Popup.DiscountTips", IslandMgr.Instance.GetIslandDiscount()).Replace('\n', ' ');
    }

    private void OnExpireHandle(object? _) => _discountNode.SetActive(false);

    public void PlayAppearAnimat()
    {
        Node.SetActive(true);
        Utils.DelayCall(PlayHammerAnimat, .1f);
    }

    public void PlayHideAnimat() => Node.SetActive(false);

    public void PlayHammerAnimat()
    {
        // The old swing is killed before the test for life, because the delayed call from
        // PlayAppearAnimat can arrive when the component is already gone.
        _hammerTween?.Kill();
        if (!this.IsAlive())
            return;
        // Four swings of .2 seconds and a rest of 3 make a round of 3.8 seconds. It ends at 0
        // degrees, so the next round starts without a jump.
        _hammerTween = Tween.Sequence(Swing(-12), Swing(0), Swing(-12), Swing(0), Tween.Wait(3)).Loop();
    }

    private Tween Swing(float degrees) => _iconTrans.RotateTo(degrees, .2f, Ease.InSine);

    private static void OnButtonClick()
    {
        if (IslandMgr.Instance.IsAcrossIsland || IslandMgr.Instance.IsInOpendNextIslnad)
            Debug.Log("across island break build handle!");
        else if (IslandMgr.Instance.CanBuildCheck())
            IslandMgr.OpenBuildPanel();
        else
            Debug.Log("buildscore popup break build handle!");
    }
}
