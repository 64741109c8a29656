/*
 * Shows one product and keeps its state in step with the player's clan. SetItemData fills what
 * stays the same and leaves lock, count, colour and button to ShowState. That runs again when
 * points change or this product is bought, so the cell needs no rebuild. Buying isn't decided
 * here: a tap only sends the product out as ClanStoreItemClick.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>One thing on a shelf: what it costs, how often it can still be taken, and from which clan level on.</summary>
public sealed class ClanStoreProductItemView : Component
{
    [Child("Tag1")] private Node _tag1Go = null!;
    [Child("Tag2")] private Node _tag2Go = null!;
    [Child("Prize")] private RewardPreviewItem _itemPreviewItem = null!;
    [Child("Info")] private Node _propInfoGo = null!;
    [Child("Info/Name")] private Text _propDesc = null!;
    [Child("Info/Remain")] private Text _propRemain = null!;
    [Child("Buy")] private Button _btnBuy = null!;
    [Child("Buy/Price")] private Text _price = null!;
    [Child("Buy/Icon")] private Image _priceDiamondImg = null!;
    [Child("Lock")] private Node _lockView = null!;
    [Child("Lock/Text")] private Text _unlockLevelText = null!;

    /// <summary>For contributions, and for the event.</summary>
    [FromTemplate] private Sprite[] _scoreSprite = [];

    private ProductItemData? _itemData;
    private Color _originColor;

    private static ClanData? Clan => ClanMgr.Instance.SelfClanData;

    private bool IsPaidWithContribution => _itemData?.PurchaseType == ProductPurchaseType.Contribution;

    protected override void Awake()
    {
        // Taken before ShowState can turn the text red, so that it can be turned back.
        _originColor = _propRemain.Color;
        _btnBuy.OnClick += () => EventCenter.Invoke(EventNames.ClanStoreItemClick, _itemData);
        this.Hear(EventNames.BuyClanPropsEvent, OnBuyClanPropsHandler);
        this.Hear(EventNames.ContributeChangeEvent, OnPointsChange);
        this.Hear(EventNames.ClanLimitTimeScoreChangeEvent, OnPointsChange);
    }

    public void SetItemData(ProductItemData product)
    {
        _itemData = product;
        _tag1Go.SetActive(product.IsBestSelling);
        _tag2Go.SetActive(product.IsBestCostEffective);
        _itemPreviewItem.SetItem(product.Reward?.GetRewardByIndex(0));
        _unlockLevelText.Content = StringUtils.FormatLanguage("Clan.ScoreStore.Limit.Text", product.LimitExtra);
        _price.Content = product.PriceLabel;
        _priceDiamondImg.Sprite = _scoreSprite[IsPaidWithContribution ? 0 : 1];
        ShowState(product);
    }

    private void ShowState(ProductItemData product)
    {
        // Without a clan the level counts as 0. With LimitExtra 5, level 4 is locked and level 5
        // is open.
        bool isLocked = (Clan?.Level ?? 0) < product.LimitExtra;
        _lockView.SetActive(isLocked);
        _propInfoGo.SetActive(!isLocked);
        _propDesc.Content = PropertyUtils.WithAmount(product.GetStoreName(), product.Num);
        // Counts what was taken, not what is left: a limit of 5 with 2 remaining shows 3/5.
        _propRemain.Content = string.Create(CultureInfo.InvariantCulture, $"{product.BuyLimit - product.RemainTimes}/{product.BuyLimit}");
        _propRemain.Color = product.RemainTimes == 0 ? new Color(.85f, .12f, .16f) : _originColor;
        // Without points or stock it is grey, but a tap still tells why.
        long points = (IsPaidWithContribution ? Clan?.Contribution : Clan?.ClanLimitTimeScore) ?? 0;
        // The flag is true only when the product is unlocked, in stock and affordable; points
        // equal to the price are enough.
        Utils.SetGreyStatusRecursively(_btnBuy.Node, !isLocked && product.RemainTimes != 0 && points >= product.Price);
        _btnBuy.Enabled = !isLocked;
    }

    private void OnPointsChange(object? _)
    {
        if (_itemData != null)
            ShowState(_itemData);
    }

    private void OnBuyClanPropsHandler(object? args)
    {
        // Each cell hears of the purchase and acts only on its own Pid. Both keys must be present,
        // as the indexer throws on a missing one, and the count must be an int.
        if (args is not Dictionary<string, object> bought || bought["data"] is not ProductItemData product || bought["num"] is not int count || _itemData?.Pid != product.Pid)
            return;
        // Never below zero: 2 left and 3 taken gives 0, which ShowState paints red.
        _itemData.RemainTimes = Math.Max(0, _itemData.RemainTimes - count);
        ShowState(_itemData);
    }
}
