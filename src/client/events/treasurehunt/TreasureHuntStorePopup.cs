/*
 * Sells coins for diamonds during the hunt. The popup pairs its store items with the data's offers
 * by position when it opens, and each item checks the diamonds and sends its own purchase. A
 * completed purchase raises TreasureHuntBuyMoneyEvent, which the popup hears and closes on.
 */
namespace Snoutkin.Client;

/// <summary>Coins for whoever runs short of them in the middle of the hunt. One purchase closes it.</summary>
public sealed class TreasureHuntStorePopup : UIWin
{
    [Child("Panel/CloseButton")] private Button _closeBtn = null!;
    [Child("Panel/Content/Offers")] private Node _offers = null!;
    private List<TreasureHuntStoreItem> _storeItems = [];

    protected override void OnAwake()
    {
        base.OnAwake();
        _storeItems = _offers.GetAllInChildren<TreasureHuntStoreItem>();
        _closeBtn.OnClick += CloseWithoutParam;
        this.Hear(EventNames.TreasureHuntBuyMoneyEvent, _ => CloseWithoutParam());
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // The number of items in the layout sets the limit: items beyond the last offer get null
        // and hide, and offers beyond the last item are not shown.
        for (int i = 0; i < _storeItems.Count; i++)
            _storeItems[i].SetData(TreasureHuntMgr.Instance.Data.BuyList.ElementAtOrDefault(i));
    }
}

public sealed class TreasureHuntStoreItem : Component
{
    [Child("Gold")] private Text _goldNumText = null!;
    [Child("Left")] private Text _leftText = null!;
    [Child("Buy/Price")] private Text _costText = null!;
    [Child("Buy")] private Button _buyBtn = null!;
    private TreasureBuyMsg? _itemData;

    protected override void Awake() => _buyBtn.OnClick += OnBuyHandle;

    /// <summary>A place without an offer is empty.</summary>
    public void SetData(TreasureBuyMsg? offer)
    {
        _itemData = offer;
        Node.SetActive(offer != null);
        if (offer == null)
            return;
        _goldNumText.Content = StringUtils.FormatBigNumber(offer.Gold, 1);
        _costText.Content = StringUtils.FormatBigNumber(offer.Diamond, 1);
        // With a limit of 5 and 2 bought, 3 are left; the floor of 0 keeps the text from going
        // negative if more were bought than allowed. The button locks once 5 are bought.
        _leftText.Content = StringUtils.FormatLanguage("Activity.QuickBuy.Tips.LeftTimes", Math.Max(0, offer.LimitNum - offer.BuyNum), offer.LimitNum);
        Utils.SetButtonLocked(_buyBtn, offer.BuyNum >= offer.LimitNum);
    }

    private void OnBuyHandle()
    {
        if (_itemData is not { } offer)
            return;
        // At a price of 100 with 70 diamonds in hand, 30 are missing; the player is sent to the
        // quick store for that amount, and no purchase is requested.
        long missing = offer.Diamond - Global.UserData.Diamond.Value;
        if (missing > 0)
        {
            QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.Diamond, missing, ["2", ReportModule2.TreasureHunt, "0"]);
            return;
        }
        // The manager updates the diamonds and the offers before it runs this callback, so whoever
        // hears the event below already finds the new values.
        GameStateUtils.ActiveLoadingUntil(UIManager.ActOnce(TreasureHuntMgr.Instance.BuyMoneyPackage(offer.ID, 1, static rsp =>
        {
            if (rsp.Reward != null)
                new RewardDisplayInfo([rsp.Reward]).Display();
            EventCenter.Invoke(EventNames.TreasureHuntBuyMoneyEvent);
        }), WinID.TreasureHuntStorePopup));
    }
}
