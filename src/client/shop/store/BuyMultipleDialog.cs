/*
 * Lets the player choose a number of one product and buy them together. OnOpen takes the product
 * from its parameters, the plus and minus buttons change _buyNum within the limit, and each change
 * redraws amount and price. The buy button checks the balance for diamonds and clan points, asks
 * for confirmation where needed, and hands over to PurchaseMgr. _isBuy blocks further purchases
 * until the answer has been dealt with.
 */
using System.Globalization;

namespace Snoutkin.Client;

public sealed class BuyMultipleDialogParams(ProductItemData data, List<string> list)
{
    public ProductItemData itemData = data;
    public List<string> reportParamList = list;
}

/// <summary>How many of one thing to buy.</summary>
public sealed class BuyMultipleDialog : UIWin
{
    private static readonly float[] scaleFactor = [.7f, .6f, .6f, .6f];
    /// <summary>
    /// The place in this list is also the index into _iconSprites and scaleFactor, so all three
    /// must keep the same order.
    /// </summary>
    private static readonly List<ProductPurchaseType> _iconDict =
        [ProductPurchaseType.Diamond, ProductPurchaseType.Money, ProductPurchaseType.Contribution, ProductPurchaseType.ClanLimitTimeScore];

    [Child("Panel/Content/Item")] private RewardPreviewItem _rewardPreviewItem = null!;
    [Child("Panel/Content/Count")] private Text _numText = null!;
    [Child("Panel/Content/Minus")] private Button _subBtn = null!;
    [Child("Panel/Content/Plus")] private Button _plusBtn = null!;
    [Child("Panel/Content/Buy")] private Button _buyBtn = null!;
    [Child("Panel/Content/Buy/Price")] private Text _buyText = null!;
    [Child("Panel/Content/Buy/Currency/Icon")] private Image _buyAssetsIcon = null!;
    [Child("Panel/Content/Own/Text")] private Text _ownNumText = null!;
    [Child("Panel/Content/Own/Currency/Icon")] private Image _ownAssetsIcon = null!;
    [FromTemplate] private List<Sprite> _iconSprites = [];

    private BuyMultipleDialogParams? _params;
    private ProductItemData _data = new();
    private int _buyNum = 1, _maxNum;
    private bool _isBuy;

    private long Total => _data.Price * _buyNum;

    protected override void OnAwake()
    {
        base.OnAwake();
        _subBtn.OnClick += () => Change(-1);
        _plusBtn.OnClick += () => Change(1);
        _buyBtn.OnClick += OnBuyBtnClickHandler;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _isBuy = false;
        _params = openParams as BuyMultipleDialogParams;
        // The buy button relies on _params being set, so the window does not stay open without
        // them.
        if (_params == null)
        {
            CloseWithoutParam();
            return;
        }
        _data = _params.itemData;
        InitView();
    }

    private void InitView()
    {
        Debug.Log(StringUtils.Format("type:{0}", _data.TakeType));
        // A limit of 0 means no limit. Otherwise the remaining times count, cut to what an int can
        // hold.
        _maxNum = _data.BuyLimit != 0 ? (int)Math.Min(int.MaxValue, _data.RemainTimes) : int.MaxValue;
        // The icon follows PurchaseType, while the balance follows TakeType. A currency that is
        // not in the list gives -1 and hides both icons.
        int currency = _iconDict.IndexOf(_data.PurchaseType);
        foreach (var icon in (Image[])[_buyAssetsIcon, _ownAssetsIcon])
        {
            icon.Node.SetActive(currency >= 0);
            if (currency < 0)
                continue;
            icon.Sprite = _iconSprites.ElementAtOrDefault(currency);
            icon.SetNativeSize();
            icon.Node.Scale = scaleFactor[currency];
        }
        _rewardPreviewItem.SetItem(_data.Reward?.GetRewardByIndex(0));
        _ownNumText.Content = StringUtils.FormatNumberWithSplit(Owned);
        RefreshViewInfo();
    }

    /// <summary>
    /// Read afresh at each use, which lets MakePurchase compare the points before and after. It is
    /// 0 without a clan and for other currencies.
    /// </summary>
    private long Owned => _data.TakeType switch
    {
        ProductPurchaseType.Diamond => Global.UserData.Diamond.Value,
        ProductPurchaseType.Money => Global.UserData.Money.Value,
        ProductPurchaseType.Contribution => ClanMgr.Instance.SelfClanData?.Contribution ?? 0,
        ProductPurchaseType.ClanLimitTimeScore => ClanMgr.Instance.SelfClanData?.ClanLimitTimeScore ?? 0,
        _ => 0,
    };

    private void Change(int by)
    {
        // Never below 1, even when nothing remains. With a maximum of 5, plus at 5 stays at 5;
        // minus at 1 stays at 1.
        _buyNum = Math.Max(1, Math.Min(_buyNum + by, Math.Max(1, _maxNum)));
        RefreshViewInfo();
    }

    private void RefreshViewInfo()
    {
        // For a property the units are shown, not the packs: three packs of 50 read 150.
        _numText.Content = (StorePopup.IsProperty(_data) ? _data.Num * _buyNum : _buyNum).ToString(CultureInfo.InvariantCulture);
        _buyText.Content = StringUtils.FormatNumberWithSplit(Total);
        Utils.SetButtonLocked(_subBtn, _buyNum <= 1);
        Utils.SetButtonLocked(_plusBtn, _buyNum >= _maxNum);
    }

    private void OnBuyBtnClickHandler()
    {
        // Too few diamonds lead to the store, too few clan points only to a tip. Other currencies
        // are not checked in this dialog.
        if (_data.TakeType == ProductPurchaseType.Diamond && Owned < Total)
        {
            CloseWithoutParam();
            UIManager.Open(WinID.StorePopup, new StorePopupParams(StoreTabType.Diamond, false, _params!.reportParamList));
            return;
        }
        if (IsPaidByClan && Owned < Total)
        {
            TopTip.Show(Language.GetText("Clan.Points.NotEnough", true), 2);
            return;
        }
        if (_isBuy)
            return;
        // Set before the confirmation opens, so that a second tap cannot start another purchase; a
        // refusal or End clears it.
        _isBuy = true;
        if (IsJumpConfirmDialog)
            MakePurchase();
        else
            PayExchConfirmDialog.Show(new PayExchConfirmDialogParams(_data, _buyNum), isConfirmed =>
            {
                if (isConfirmed)
                    MakePurchase();
                else
                    _isBuy = false;
            });
    }

    private bool IsPaidByClan => _data.TakeType is ProductPurchaseType.Contribution or ProductPurchaseType.ClanLimitTimeScore;
    private bool IsJumpConfirmDialog => IsPaidByClan || StorePopup.IsProperty(_data);

    private void MakePurchase()
    {
        // Takes the number before the wait, so the event later names what was ordered.
        var bought = new Dictionary<string, object> { ["num"] = _buyNum, ["data"] = _data };
        long owned = Owned;
        GameStateUtils.ActiveLoadingUntil(PurchaseMgr.Instance.MakePurchase(_data, _buyNum, _params!.reportParamList, isSucc =>
        {
            if (!isSucc && IsPaidByClan)
            {
                // The answer may be lost: whether it was bought shows in the points that are left.
                ClanMgr.Instance.GetClanInfo(Global.UserData.FamilyId, _ => End(Owned < owned), () => End(false));
                return;
            }
            // Points are taken off only after a plain success. In the case above they have just
            // been asked for from the server, and taking them off again would count the purchase
            // twice.
            if (isSucc && IsPaidByClan)
                TakePoints();
            End(isSucc);
        }));

        void End(bool isBought)
        {
            // Cleared on success and failure alike; after a failure the window stays open and the
            // player can try again.
            _isBuy = false;
            if (!isBought || !this.IsAlive())
                return;
            if (IsPaidByClan)
                EventCenter.Invoke(EventNames.BuyClanPropsEvent, bought);
            Close(true);
        }
    }

    /// <summary>The server names no balance for them.</summary>
    private void TakePoints()
    {
        // The player may have no clan by the time the answer comes; then there is nothing to take
        // from.
        if (ClanMgr.Instance.SelfClanData is not { } clan)
            return;
        if (_data.TakeType == ProductPurchaseType.Contribution)
            clan.Contribution = Math.Max(0, clan.Contribution - Total);
        else
            clan.ClanLimitTimeScore = Math.Max(0, clan.ClanLimitTimeScore - Total);
    }
}
