/*
 * Shows the build button with its discount badge and swinging hammer, and opens the build panel
 * when a click is allowed. The badge is checked on enabling and when the activity centre is ready,
 * and hidden when the discount expires. The listeners are held only between OnEnable and
 * OnDisable.
 */
namespace Snoutkin.Client;

/// <summary>Opens the build panel from the island view, and tells when building is cheaper.</summary>
public sealed class UIBuildButton : Component
{
    [Child("Discount")] private Node _discountNode = null!;
    [Child("Container/Button")] private Button _button = null!;
    [Child("Container/Button/Icon")] private Node _iconTrans = null!;
    private Tween? _hammerTween;

    protected override void Awake()
    {
        _button.OnClick += OnButtonClick;
        GuideMgr.Instance.SetTarget(GuideTargetID.BuildButton, _button.Node, GuideTargetType.UI);
    }

    protected override void OnEnable()
    {
        EventCenter.AddListener(EventNames.IslandDiscountExpire, OnExpireHandle);
        EventCenter.AddListener(EventNames.ActivityCenterInitComplete, DiscountCheck);
        // Checked directly as well, since the events may have passed while the button was
        // disabled.
        DiscountCheck(null);
    }

    protected override void OnDisable()
    {
        EventCenter.RemoveListener(EventNames.IslandDiscountExpire, OnExpireHandle);
        EventCenter.RemoveListener(EventNames.ActivityCenterInitComplete, DiscountCheck);
    }

    private void DiscountCheck(object? _)
    {
        // While the next island is being opened the badge keeps its present state.
        if (!IslandMgr.Instance.IsInOpendNextIslnad)
            _discountNode.SetActive(IslandMgr.Instance.IsIslandDiscount());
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
        // The old loop is stopped first, or two would turn the same icon. The check after it
        // matters because the delayed call may arrive when the button is gone.
        _hammerTween?.Kill();
        if (!this.IsAlive())
            return;
        // Four swings of .2 seconds and a rest of 3 make a round of 3.8 seconds, ending at 0
        // degrees where the next begins.
        _hammerTween = Tween.Sequence(Swing(-12), Swing(0), Swing(-12), Swing(0), Tween.Wait(3)).Loop();
    }

    private Tween Swing(float degrees) => _iconTrans.RotateTo(degrees, .2f, Ease.InSine);

    private static void OnButtonClick()
    {
        if (IslandMgr.Instance.IsAcrossIsland)
            Debug.Log("across island break build handle!");
        else if (IslandMgr.Instance.CanBuildCheck())
            CoroutineProxy.Start(UIManager.Instance.OpenWin(WinID.UIIslandBuildPanel));
        else
            Debug.Log("buildscore popup break build handle!");
    }
}
