/*
 * Shows what the bank holds and its price, and runs the purchase that breaks it. Opening asks
 * SnoutkinBankMgr for the data; SetContent then draws it, looks up the product and settles whether
 * the button looks locked. A tap that passes the checks goes through Buy to PurchaseMgr, whose
 * reward callback plays the burst, shows the energy and starts UpdateData, which fetches the bank
 * anew and puts the pig back. Answers can outlive the window, so they check that it is still there
 * before touching its nodes.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The bank: what is in it, and the price for breaking it.</summary>
public sealed class SnoutkinBankPopup : UIWin
{
    private const string BurstClip = "Burst";
    private const string ScoreIcon = "<quadType=image id=SnoutkinBankIcon assetId=SnoutkinBankIcon_Small assetType=dynamical w=45 h=40/>";

    [Child("Panel/Content/Help")] private Button _infoBtn = null!;
    [Child("Panel/Buy")] private Button _buyBtn = null!;
    [Child("Panel/Buy/Text")] private Text _priceTxt = null!;
    [Child("Panel/Content/RichText")] private RichText _descText1 = null!;
    [Child("Panel/Content/SubTitle")] private Text _descText2 = null!;
    [Child("Panel/Content/Times")] private Text _remainBuyTimesTxt = null!;
    [Child("Panel/Content/Time/Text")] private Text _timeText = null!;
    [Child("Panel/Content/Bank")] private ClipPlayer _animator = null!;
    [Child("Panel/Content/Bank/Pig/Progress")] private SnoutkinBankProgress _progress = null!;
    [Child("Panel/Content/Bank/Pig/Num")] private Text _numText = null!;
    [Child("Panel/Content/Burst")] private ClipPlayer _snoutkinBankSkeleton = null!;

    private ProductItemData? _curProductItemData;
    private SnoutkinBankData? _data;
    private bool isBuy, _isBurst;

    private static ActivityData? Record => ActivityCenterMgr.Instance.GetActivityData(ActivityName.SnoutkinBank);

    protected override void OnAwake()
    {
        base.OnAwake();
        _infoBtn.OnClick += OnInfoClickHandle;
        _buyBtn.OnClick += OnBuyClickHandle;
        _progress.NumText = _numText;
        this.Hear(EventNames.PayChannelTypeSelected, OnPayChannelChangeHandler);
        // Only the end of the burst clip sets the flag; with |= the end of another clip cannot
        // clear it again.
        _snoutkinBankSkeleton.OnComplete = clip => _isBurst |= clip == BurstClip;
    }

    /// <summary>
    /// Looks the product up again, so that the price label is renewed and the report carries the
    /// newly chosen channel.
    /// </summary>
    private void OnPayChannelChangeHandler(object? _) => StartRoutine(SetProductInfo());

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (Record is { } record)
        {
            DevicePrefs.SetString(PrefsKeys.SnoutkinBankRedDot, record.UniqueID);
            // Whoever has seen it needs no explanation at the bar's first mark.
            DevicePrefs.SetString(PrefsKeys.SnoutkinBankPopup, record.UniqueID);
            record.SetNoticeStatus(false);
        }
        // A window closed in the middle of the burst may have left the pieces showing and the pig
        // hidden.
        _snoutkinBankSkeleton.Node.SetActive(false);
        _animator.Node.SetActive(true);
        // On a first visit nothing is known yet, so the button starts out grey; later visits judge
        // by the last answer until the new one comes.
        ShowLocked();
        Ask();
    }

    protected internal override void OnRenew()
    {
        // Gives a first request that failed another try; once data is held, a renewal asks for
        // nothing.
        if (_data == null)
            Ask();
    }

    /// <summary>
    /// Runs on the proxy and so goes on after a close, which is why the answer checks the window
    /// before it stores or draws anything.
    /// </summary>
    private void Ask() => CoroutineProxy.Start(SnoutkinBankMgr.Instance.RequestSnoutkinBankInfo(data =>
    {
        if (data == null || !this.IsAlive() || !IsOpened)
            return;
        _data = data;
        StartRoutine(SetContent());
    }, showTips: true));

    private IEnumerator SetContent()
    {
        InitView();
        yield return SetProductInfo();
        // InitView judged the button before the product was known. Now that the lookup is over,
        // the lock is worked out again.
        ShowLocked();
        if (Record is { } record)
            this.CountDown(_timeText, () => record.LeftSecond);
    }

    private IEnumerator SetProductInfo()
    {
        yield return PurchaseMgr.Instance.GetProductItemByProductId(_data?.ProductID ?? "", product => _curProductItemData = product);
        // Without a product there is neither a price to show nor anything to buy, so the window
        // closes.
        if (_curProductItemData is not { } found)
        {
            CloseWithoutParam();
            yield break;
        }
        _priceTxt.Content = found.PriceLabel;
        PayChannelReport("2");
    }

    private bool CheckIsFinish() => _data != null && _data.RewardData.Total >= _data.MaxTiliLimit;

    /// <summary>
    /// With a minimum of 100, a total of 99 is too little and 100 is enough. An empty bank is too
    /// little even if the minimum is 0, and so is one whose data has not come.
    /// </summary>
    private bool IsTooLittle => _data is not { RewardData.Total: > 0 } || _data.RewardData.Total < _data.MinTiliLimit;

    /// <summary>
    /// The order matters: IsTooLittle is true for missing data, so _data is not null by the time
    /// the purchases are compared. With a limit of 3, the third purchase locks the button.
    /// </summary>
    private bool CheckBtnIsLock() => _curProductItemData == null || IsTooLittle || _data!.BuyTimes >= _data.BuyTimesLimit;

    private void ShowLocked() => Utils.SetGreyStatusRecursively(_buyBtn.Node, colorful: !CheckBtnIsLock());

    private void InitView()
    {
        var data = _data!;
        bool isFull = CheckIsFinish();
        _descText1.Content = isFull ? Language.GetText("SnoutkinBank.Finish.Title", true) : StringUtils.FormatLanguage("SnoutkinBank.Unfinish.Title", ScoreIcon);
        _descText2.Content = isFull ? Language.GetText("SnoutkinBank.Finish.SubTitle", true) : StringUtils.FormatLanguage("SnoutkinBank.Unfinish.SubTitle", data.MinTiliLimit);
        _remainBuyTimesTxt.Content = StringUtils.FormatLanguage("SnoutkinBank.RemainTimes.Tips", StringUtils.Format("{0}/{1}", data.BuyTimes, data.BuyTimesLimit));
        _progress.SetMaxValue(data.MaxTiliLimit);
        // The fill is set at once, without animation, as this is a state to show and not a gain.
        _progress.SetProgress(data.RewardData.Total, needAnimation: false, null);
        ShowLocked();
        _animator.Play(isFull ? "Full" : "Empty", loop: true);
    }

    private void OnInfoClickHandle() => UIManager.Open(WinID.UICommonHelpPanel,
        new UICommonHelpPanelParam(Language.GetText("SnoutkinBank.Help.Title", true), Language.GetText("SnoutkinBank.Help.Content", true)));

    private void OnBuyClickHandle()
    {
        if (IsTooLittle)
        {
            TopTip.Show(Language.GetText("SnoutkinBank.Unreached.Tips", true), 2);
            return;
        }
        // isBuy turns away a second tap while a purchase is still running.
        if (_curProductItemData == null || isBuy)
        {
            Debug.Log(isBuy ? " isBuy is true" : " _curProductItemData is null");
            return;
        }
        PayChannelReport("17");
        GameStateUtils.ActiveLoadingUntil(Buy(_curProductItemData));
    }

    private IEnumerator Buy(ProductItemData product)
    {
        isBuy = true;
        try
        {
            // The first callback merely reports success. The second receives the bought energy and
            // starts the burst, with input disabled until that routine ends.
            yield return PurchaseMgr.Instance.MakePurchase(product, 1, ["6", "10", "22", product.ReportProductId.ToString(CultureInfo.InvariantCulture)], isSucc =>
            {
                if (isSucc)
                    PayChannelReport("22");
            }, energy => GameStateUtils.DisableInputUntil(PlaySnoutkinBankBurstAnimation(energy)));
        }
        finally
        {
            // Stands in finally so that a purchase that fails or throws does not leave the button
            // dead.
            isBuy = false;
        }
    }

    /// <summary>The player has paid: the energy comes whether this window is still there or not.</summary>
    private IEnumerator PlaySnoutkinBankBurstAnimation(RewardData energy)
    {
        if (this.IsAlive() && IsOpened)
        {
            _animator.Node.SetActive(false);
            _snoutkinBankSkeleton.Node.SetActive(true);
            // Cleared before the clip starts; left over from an earlier burst, it would end the
            // wait below at once.
            _isBurst = false;
            _snoutkinBankSkeleton.Play(BurstClip);
            AudioPlayer.Play(AudioNames.SnoutkinBankBreak);
            // Also ends when the window is closed or destroyed, since the clip's end may then
            // never be told and the energy below would not be shown.
            yield return Wait.Until(() => _isBurst || !this.IsAlive() || !IsOpened);
        }
        Purchase.Show(energy);
        // Started on the proxy because the window may already be gone, while the manager's data
        // must be renewed all the same.
        CoroutineProxy.Start(UpdateData());
    }

    private IEnumerator UpdateData()
    {
        var bank = SnoutkinBankMgr.Instance;
        yield return PurchaseCount.Take(known => bank.RequestSnoutkinBankInfo(data => known(data != null), showTips: false));
        // The manager has taken the new data by now; what follows concerns the window's own nodes.
        if (!this.IsAlive())
            yield break;
        // Until then the pieces lie there: the old pig would stand before the player whole and full.
        _snoutkinBankSkeleton.Node.SetActive(false);
        _animator.Node.SetActive(true);
        // A closed window that still lives gets its pig back but no new content, which the next
        // OnOpen asks for anyway.
        if (!IsOpened || bank.Data is not { } data)
            yield break;
        _data = data;
        InitView();
    }

    /// <summary>
    /// Sends nothing while no product is known, since the report needs its id and price.
    /// SetProductInfo passes "2", a tap that goes on to buy "17" and a successful purchase "22".
    /// </summary>
    private void PayChannelReport(string actionType)
    {
        if (_curProductItemData is not { } product)
            return;
        var report = new ReportData_UserAction("2", "10", "22", actionType);
        report.SetProduct(product.ReportProductId.ToString(CultureInfo.InvariantCulture), 1, ActivityName.SnoutkinBank);
        report.SetPurchaseInfo(product.Price.ToString(CultureInfo.InvariantCulture), PurchaseMgr.Instance.PayChannel);
        ReportHelper.ReportUserAction(report);
    }
}
