/*
 * Shows a single product that covers a shortage and routes the tap on it to the right kind of
 * purchase. OnOpen stores the QuickStoreInfoData, shows the loading sign and asks QuickStoreMgr
 * for the product, which arrives later through a callback. A tap then leads to the store, to a
 * direct purchase, or to a dialog first. Closing with true tells the opener that the player was
 * served, so its callback for leaving is not run.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>One offer for what is missing, and the way to the shop.</summary>
public sealed class QuickStorePopup : UIWin
{
    [Child("Panel/Ribbon/Title")] private Text _titleText = null!;
    [Child("Panel/Content/GoStore")] private Button _btnGoStore = null!;
    [Child("Panel/Content/Diamonds/Text")] private Text _remainDiamonText = null!;
    [Child("Panel/Content/Product")] private QuickStoreProductItem _productItemView = null!;
    [Child("Panel/Content/Loading")] private Node _loadingGo = null!;

    /// <summary>
    /// Also tells which request a late answer belongs to; see the check in OnOpen.
    /// </summary>
    private QuickStoreInfoData? _infoData;

    /// <summary>
    /// The switch binds tighter than the plus, so it picks the ending first; null ends in
    /// "PropNotEnough".
    /// </summary>
    private static string TitleOf(string? property) => "QuickStore.Title." + property switch
    {
        PropertyNames.Diamond => "DiamondNotEnough",
        PropertyNames.Money => "MoneyNotEnough",
        PropertyNames.Energy => "EnergyNotEnough",
        _ => "PropNotEnough",
    };

    private StoreTabType Tab => _infoData?.PropertyName switch
    {
        PropertyNames.Money => StoreTabType.Money,
        PropertyNames.Energy => StoreTabType.Energy,
        PropertyNames.Diamond => StoreTabType.Diamond,
        _ => StoreTabType.Prop,
    };

    private List<string> ReportParams => _infoData?.ReportParamsList ?? ["0", "0", "0"];

    protected override void OnAwake()
    {
        base.OnAwake();
        _btnGoStore.OnClick += () => GoToStore(Tab);
        _productItemView.SetItemClickHandle(OnProductItemClick);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _infoData = openParams as QuickStoreInfoData;
        _titleText.Content = Language.GetText(TitleOf(_infoData?.PropertyName));
        _remainDiamonText.Content = Global.UserData.Diamond.Value.ToString(CultureInfo.InvariantCulture);
        // The product stays hidden until the answer comes, so a reopened window does not show the
        // previous one.
        _productItemView.Node.SetActive(false);
        _loadingGo.SetActive(_infoData != null);
        if (_infoData is not { } info)
            return;
        ReportExposure(ReportParams[0], ReportParams[1], ReportParams[2]);
        StartRoutine(QuickStoreMgr.Instance.GetQuickStoreProductItem(info, product =>
        {
            // Drops an answer to an earlier opening. Records compare by value, so one for an equal
            // request still counts, and its product fits as well.
            if (info != _infoData)
                return;
            _loadingGo.SetActive(false);
            _productItemView.Node.SetActive(product != null);
            if (product != null)
                _productItemView.SetData(product);
        }));
    }

    private void GoToStore(StoreTabType tab)
    {
        // Closed first with true; the jump runs on CoroutineProxy, not on the window being closed.
        Close(true);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.Store, JumpFormType.QuickStore, new StorePopupParams(tab, false, ReportParams)));
    }

    private void OnProductItemClick(ProductItemData product)
    {
        // The order of cases matters: with 30 diamonds and a price of 50 the player goes to the
        // diamond tab before any dialog opens. Cash is bought without a question here, money and
        // energy ask first, and other goods let the player choose in BuyMultipleDialog.
        if (product.PurchaseType == ProductPurchaseType.Diamond && Global.UserData.Diamond.Value < product.Price)
            GoToStore(StoreTabType.Diamond);
        else if (product.PurchaseType == ProductPurchaseType.Cash)
            Buy(product);
        else if (product.PropertyType is PropertyNames.Money or PropertyNames.Energy)
            PayExchConfirmDialog.Show(new PayExchConfirmDialogParams(product), isConfirmed =>
            {
                if (isConfirmed)
                    Buy(product);
            });
        else
            StartRoutine(UIManager.Instance.OpenWin(WinID.BuyMultipleDialog, msg => CloseAfter(msg is true), new BuyMultipleDialogParams(product, ReportParams)));
    }

    private void Buy(ProductItemData product) =>
        GameStateUtils.ActiveLoadingUntil(PurchaseMgr.Instance.MakePurchase(product, 1, ReportParams, CloseAfter));

    private void CloseAfter(bool isBought)
    {
        // The answer may come after the window is gone, hence the check. A failed purchase leaves
        // it open for another try.
        if (isBought && this.IsAlive())
            Close(true);
    }
}
