/*
 * Presents the membership from the data in SVIPMgr and sells it to those who have none. Opening
 * draws the last known values at once, then Refresh asks the server, draws again and requests the
 * product that fits the player. The button's answer lands in OnProduct, which keeps the product
 * for InitBtnView and InitPriceText. Events about draws, renewal and changed values redraw the
 * page while Tick keeps the remaining time current. Members do not buy here: MayBuy sends them to
 * the renewal window.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>
/// None is a player without membership, Buy a member with too many days left to renew, and ReNew a
/// member who may renew. The button is hidden only for Buy.
/// </summary>
public enum SVIPStatus { None = 0, Buy = 1, ReNew = 2 }

/// <summary>All about the membership on one page: what it gives today, what it costs, when it ends.</summary>
public sealed class SVIPDetailPopup : UIWin
{
    private const string logTag = "[SVIPDetailPopup]";
    private const long daySeconds = 86400;

    [Child("Panel/Info")] private Button _infoBtn = null!;
    [Child("Panel/Content/Draw")] private Button _lotteryBtn = null!;
    [Child("Panel/Buttons/Buy")] private PurchaseButton _buyBtn = null!;
    [Child("Panel/Content/Open")] private Text _openText = null!;
    [Child("Panel/Content/Card/Days")] private Text _rewardTipsText = null!;
    [Child("Panel/Content/Card/Slogan")] private Text _slogan = null!;
    [Child("Panel/Content/Card/Avatar")] private PlayerAvatar _avatar = null!;
    [Child("Panel/Content/Price")] private Node _price = null!;
    [Child("Panel/Content/Price/Before")] private Text _originPriceText = null!;
    [Child("Panel/Content/Price/Term")] private Text _termText = null!;
    [Child("Panel/Content/Draw/Times")] private Text _remainTimesText = null!;
    [Child("Panel/Content/Draw/RedMark")] private Node _drawMark = null!;
    [Child("Panel/Content/Present/Taken")] private Node _taken = null!;
    [Child("Panel/Content/Energy/Percent")] private Text _energyUpPercentText = null!;
    [Child("Panel/Content/Trade/Percent")] private Text _tradeUpPercentText = null!;
    [Child("Panel/Content/Clan/Percent")] private Text _clanScoreUpPercentText = null!;
    [Child("Panel/Content/Cup/Percent")] private Text _clanChampionshipText = null!;
    [Child("Panel/Content/Tips")] private Node _tipsGo = null!;
    [Child("Panel/Content/Tips/Text")] private Text _tipsText = null!;

    /// <summary>
    /// Null until the shop has answered, and again when it finds nothing; the buy button is enabled
    /// only while there is a product.
    /// </summary>
    private ProductItemData? _curProductItemData;
    private SVIPStatus status;

    private static SVIPMgr Mgr => SVIPMgr.Instance;
    private static SVIPData Data => Mgr.svipData;
    private static bool IsMember => Global.UserData.IsSVIP;

    protected override void OnAwake()
    {
        base.OnAwake();
        _infoBtn.OnClick += OnInfoBtnClickHandle;
        _lotteryBtn.OnClick += static () => UIManager.Open(WinID.SVIPLotteryPopup);
        _buyBtn.MayBuy = MayBuy;
        _buyBtn.OnProduct = OnProduct;
        // SVIPData raises this whenever RemainTimes is set, which Parse does last, so the handler
        // sees the other new values as well.
        this.Hear(EventNames.SVIPLotteryTimesChange, OnSVIPLotteryTimesChangeHandle);
        this.Hear(EventNames.SVIPRenew, OnSVIPRenewHandle);
        this.Hear(EventNames.SVIPValueChange, _ => StartRoutine(Refresh()));
    }

    protected override void OnWinEnable() => StartRoutine(Tick());

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // The product of an earlier opening is dropped, so the button stays disabled until the
        // shop answers for this one.
        _curProductItemData = null;
        _avatar.SetPlayerData(Global.UserData);
        _avatar.SetPicFrame(SVIPMgr.SVIPPicFrameId);
        InitView();
        UILoading.ShowLoading(this, Refresh());
    }

    protected internal override void OnRenew() => StartRoutine(Refresh());

    private IEnumerator Refresh()
    {
        bool isDone = false;
        yield return Mgr.RequestLotteryInfo(isOk => isDone = isOk);
        // When the request fails, the page keeps the values it already shows and no product is
        // requested.
        if (!isDone)
            yield break;
        InitView();
        GetProductItem();
    }

    private void GetProductItem()
    {
        // Members are shown the discounted product, everybody else the regular one.
        string id = IsMember ? Data.DiscountPID : Data.PID;
        _buyBtn.Init(logTag, OnPurchaseDone, ReportOf(id));
        _buyBtn.SetContent(id);
    }

    internal static OfferReport ReportOf(string pid) => new(ReportModule1.MainUI, ReportModule2.GiftPack, ReportModule3.SVIP, ActivityName.SVIP) { Model = pid };

    private void OnProduct(ProductItemData? product)
    {
        if (!IsOpened)
            return;
        // A missing product replaces the old one too. The window stays open with its button
        // disabled, and the player gets a short notice.
        _curProductItemData = product;
        InitBtnView();
        if (product != null)
            ReportOf(product.Pid).Tell(ReportActionType.Exposure, product);
        else
            TellNotFound(logTag, IsMember ? Data.DiscountPID : Data.PID);
    }

    internal static void TellNotFound(string logTag, string pid)
    {
        TopTip.Show(Language.GetText("Purchase.GetProduct.NotFound"), 2);
        Debug.Log($"{logTag} GetProductItemByProductId coundn't found product: {pid}");
    }

    private void OnSVIPRenewHandle(object? _)
    {
        // Draws from the data at hand without asking the server; the product is requested again
        // because the id depends on membership.
        InitView();
        GetProductItem();
    }

    private void InitView()
    {
        // The hint shows only below the required island: with 50 required, a player on island 49
        // sees it and one on island 50 does not.
        _openText.Node.SetActive(Global.UserData.IslandData.IslandId < Data.Orbelle);
        _openText.Content = StringUtils.FormatLanguage("SVIP.DetailView.Open.Tips", Data.Orbelle);
        _energyUpPercentText.Content = Percent(Data.MaxEnergyPercent);
        _tradeUpPercentText.Content = Percent(Data.TradeTimesPercent);
        _clanScoreUpPercentText.Content = Percent(Data.FamilyScorePercent);
        _clanChampionshipText.Content = Percent(Data.FamilyCompPercent);
        ShowDays();
        ShowTimes();
        InitBtnView();
    }

    private static string Percent(long value) => StringUtils.Format("{0}%", value);

    private IEnumerator Tick()
    {
        while (true)
        {
            yield return Yielders.GetWaitForSeconds(1);
            ShowDays();
        }
    }

    /// <summary>The last day is told by the clock.</summary>
    private void ShowDays()
    {
        _rewardTipsText.Node.SetActive(IsMember);
        _slogan.Node.SetActive(!IsMember);
        // Computed anew on each call, whereas RemainExpireDay stands as of the last Parse. With a
        // term of 30 days and 29 days and one hour gone, RemainExpireDay is 1 and 82800 seconds
        // are left, so the clock is shown. With more than one day, or no time left, the text
        // counts days.
        long left = Data.EndTime - Global.UserData.ServerTime;
        _rewardTipsText.Content = Data.RemainExpireDay > 1 || left is <= 0 or > daySeconds
            ? StringUtils.FormatLanguage("SVIP.DetailView.GetReward.Tips", Data.RemainExpireDay)
            : StringUtils.FormatLanguage("ActivityCenter.Act.RemainTime.Tips", Utils.GetCountdownString(left, "hh:mm:ss"));
    }

    private void ShowTimes()
    {
        _remainTimesText.Content = StringUtils.FormatLanguage("SVIP.LotteryView.RemainTimes", Data.RemainTimes);
        _drawMark.SetActive(SVIPEntranceData.hadLotteryTimes);
        // Marks today's present as taken once the number sent reaches the limit; players without
        // membership never see the mark.
        _taken.SetActive(IsMember && Data.DailySendTimes >= Data.DailySendLimit);
    }

    private void OnSVIPLotteryTimesChangeHandle(object? _)
    {
        // With the last draw used up, the notice at the entrance goes off too. Nothing here turns
        // it on again, and a missing activity is skipped.
        if (Data.RemainTimes == 0)
            ActivityCenterMgr.Instance.GetActivityData(ActivityName.SVIP)?.SetNoticeStatus(false);
        ShowTimes();
    }

    private void InitBtnView()
    {
        // With a renewal limit of 2, a member with 3 days left gets Buy and one with 2 days gets
        // ReNew.
        status = !IsMember ? SVIPStatus.None : Data.RemainExpireDay > Data.RemainRenewalDay ? SVIPStatus.Buy : SVIPStatus.ReNew;
        if (IsMember)
            Debug.Log(StringUtils.Format("{0} RemainExpireDay: {1}, RemainRenewalDay: {2}", logTag, Data.RemainExpireDay, Data.RemainRenewalDay));
        bool isOnSale = status != SVIPStatus.Buy;
        _buyBtn.Node.SetActive(isOnSale);
        _price.SetActive(isOnSale);
        _tipsGo.SetActive(!isOnSale);
        _tipsText.Content = StringUtils.FormatLanguage("SVIP.DetailView.Renew.Tips", Data.RemainRenewalDay);
        _termText.Content = StringUtils.FormatLanguage("SVIP.DetailView.Term", SVIPMgr.SvipExpireDay);
        // Comes after status is set, because the label of the button depends on it.
        InitPriceText();
        _buyBtn.SetStatus(_curProductItemData != null);
    }

    private void InitPriceText()
    {
        string before = _curProductItemData is { OriginalPrice: >= 1 } product ? product.OriginalPriceLabel : "";
        _originPriceText.Node.SetActive(before.Length > 0);
        _originPriceText.Content = before;
        _buyBtn.Label = status == SVIPStatus.ReNew ? Language.GetText("SVIP.DailyReward.Btn.Renew") : "";
    }

    private static void OnInfoBtnClickHandle() => UIManager.Open(WinID.UICommonHelpPanel,
        new UICommonHelpPanelParam(Language.GetText("SVIP.DetailView.Rule")));

    /// <summary>A member gets his price in a window of its own.</summary>
    private static bool MayBuy()
    {
        // False keeps the button from buying here, and the member continues in the renewal window.
        if (IsMember)
            UIManager.Open(WinID.SVIPRenewPopup);
        return !IsMember;
    }

    private void OnPurchaseDone()
    {
        // The membership begins even if the window was closed during the purchase; only the
        // closing depends on it still being open.
        Mgr.Begin();
        if (this.IsAlive() && IsOpened)
            CloseWithoutParam();
    }
}
