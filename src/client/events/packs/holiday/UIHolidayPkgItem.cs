/*
 * Draws one stage and sells it through its button. SetDataAndUI sets the whole look at once, while
 * PlayBought and Unlock animate the change when a stage sells out. The stage object is shared with
 * HolidayPackageData, which updates it in place, so RefreshTimes finds new counts without being
 * handed anything. Whether the stage is on sale is asked anew from the manager's CurrentStage.
 */
using System.Collections;
using System.Globalization;
using HolidayStagePackData = Snoutkin.Client.HolidayPackageData.HolidayStagePackData;

namespace Snoutkin.Client;

/// <summary>One of the packages: what is in it, its price, and whether its turn has come.</summary>
public sealed class UIHolidayPkgItem : Component
{
    private const float ShrinkSeconds = .3f;

    [Child("Bottom/Buy")] private PurchaseButton _btnBuy = null!;
    [Child("Lock")] private Node _goLock = null!;
    [Child("Times")] private Text _txtTimes = null!;
    [Child("Tick")] private Node _tick = null!;
    [Child("Rewards")] private Node _rewardParent = null!;
    [Child("Reward")] private Template _rewardTemplate = null!;
    private readonly List<RewardPreviewItem> _rewards = [];
    private HolidayStagePackData? _data;

    private static HolidayPackageMgr Mgr => HolidayPackageMgr.Instance;

    protected override void Awake()
    {
        _btnBuy.MayBuy = IsOnSale;
        _btnBuy.OnProduct = ShowRewards;
    }

    /// <summary>
    /// A product that is missing or has no reward is drawn as an empty reward.
    /// </summary>
    private void ShowRewards(ProductItemData? product) =>
        (product?.Reward?.ConversionReward(product.Reward) ?? new RewardData()).ShowByAutoLoadPreviewItem(_rewardTemplate, _rewardParent, _rewards);

    protected override void OnDisable()
    {
        // A hidden cell must not go on to the end of its shrinking, which would switch the button
        // off and start the tick.
        Tween.KillOf(_btnBuy.Node);
        Tween.KillOf(_tick);
    }

    public void SetDataAndUI(HolidayStagePackData stage)
    {
        _data = stage;
        // With CurrentStage 1, stage 2 is locked while stages 0 and 1 are not.
        _goLock.SetActive(stage.Stage > Mgr.HolidayPackData.CurrentStage);
        // PlayBought leaves the button at scale 0, where it would stay invisible if the cell were
        // filled again.
        _btnBuy.Node.Scale = Vec2.One;
        _btnBuy.Node.SetActive(!stage.Compeleted);
        ShowRewards(stage.ProductData);
        _btnBuy.Init("[UIHolidayPkgItem]", () => Mgr.AddBuyTimes(stage.Stage), ReportOf(stage));
        _btnBuy.SetContent(stage.ProductId);
        _tick.SetActive(stage.Compeleted);
        RefreshTimes();
    }

    /// <summary>
    /// Counts what is left: one bought of three gives "2/3". A sold-out or unset stage gives an
    /// empty text.
    /// </summary>
    public void RefreshTimes() => _txtTimes.Content = _data is { Compeleted: false } stage
        ? StringUtils.Format("{0}/{1}", stage.TotalBuyTimes - stage.hadBuyTimes, stage.TotalBuyTimes) : "";

    /// <summary>The button makes room for a tick.</summary>
    public void PlayBought()
    {
        RefreshTimes();
        _tick.Scale = Vec2.Zero;
        _tick.SetActive(true);
        // The tick grows only when the button is gone, so the two take 0.6 seconds together.
        _btnBuy.Node.ScaleTo(0, ShrinkSeconds).OnEnd(() =>
        {
            _btnBuy.Node.SetActive(false);
            _tick.ScaleTo(1, ShrinkSeconds);
        });
    }

    public IEnumerator Unlock()
    {
        yield return _goLock.ScaleTo(0, ShrinkSeconds);
        _goLock.SetActive(false);
        // Restored while hidden, so that a lock set later has its full size.
        _goLock.Scale = Vec2.One;
    }

    private bool IsOnSale()
    {
        // Without data the comparison is false, so an unfilled cell sells nothing and shows the
        // tip.
        bool isOnSale = _data?.Stage == Mgr.HolidayPackData.CurrentStage;
        if (!isOnSale)
            PopupTip.Show(Language.GetText("HolidayPackage.ItemUI.UnlockTip"));
        return isOnSale;
    }

    internal static OfferReport ReportOf(HolidayStagePackData stage) => new(ReportModule1.MainUI, ReportModule2.GiftPack, ReportModule3.HolidayPackage, "holidaypack")
    {
        Icon = stage.LevelId, Package = stage.LevelId, Model = stage.modelId.ToString(CultureInfo.InvariantCulture), CountsEveryTap = true,
    };
}
