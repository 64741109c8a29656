/*
 * Holds one product for the shop: its price, limits, store ids and rewards, taken from a catalogue
 * item. Most of it is plain data, but the discount, the amount and the property name are worked
 * out from the prices and rewards at each read. The rewards are kept twice: _oriReward holds the
 * catalogue's amounts, and setting IslandRatio writes scaled ones into Reward. The purchase
 * service sets that ratio after each load and when the player changes islands.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>What a product is. Others that the catalogue knows pass through as numbers.</summary>
public enum ProductItemType
{
    Money = 1, Energy = 2, Wanted = 3, FirstPay = 4, Props = 5, Spree = 6, Diamond = 7, GiftPack = 9, IndentProp = 20, MultiPay = 21, WishTreeBall = 22,
    FestiveGift = 200, PassMedal = 201, ChooseOne = 203, ClanExchangeProps = 1001, PassMedalBoost = 1002, MultiStagePack = 1003, QuickGiftPack = 1004,
    SnoutkinPartyPackage = 1005, SnoutkinPartyCoin = 1006, HolidayPackage = 11000, DiamondTrade = 20000, ClanLimitTimeExchange = 20003,
}

/// <summary>How a product is paid.</summary>
public enum ProductPurchaseType { Init = 0, Cash = 1, Diamond = 2, Money = 3, Contribution = 4, Free = 5, Ad = 6, ClanLimitTimeScore = 7 }

/// <summary>Something that can be bought: what it gives, what it costs, how the shop shows it.</summary>
public sealed partial class ProductItemData
{
    /// <summary>
    /// The base for each scaling. It is null for products made without a catalogue item, whose
    /// rewards IslandRatio therefore leaves alone.
    /// </summary>
    private readonly RewardData? _oriReward;
    private float _islandRatio = 1;

    /// <summary>For what is sold outside the catalogue.</summary>
    public ProductItemData() { }

    public ProductItemData(SnoutkinPayItem item, PayType payType)
    {
        Pid = item.Pid;
        ProductItemType = (ProductItemType)item.BuyType;
        ImageId = item.Image;
        PurchaseType = TakeType = (ProductPurchaseType)item.TakeType;
        IsShowInStore = item.ShowType == 1;
        ReportProductId = item.ReportProductId.ToString(CultureInfo.InvariantCulture);
        (_oriReward, Reward) = (new RewardData(item.Rewards), new RewardData(item.Rewards));
        (IsBestCostEffective, IsBestSelling) = (item.Flag == 1, item.Flag == 2);
        Price = item.Price;
        PriceLabel = GetPriceLabel(item, payType);
        OriginalPrice = item.OriginPrice;
        // Left empty for cash, which makes OriginalPriceLabel work it out from PriceLabel on first
        // reading. Other goods get the plain number at once.
        _originalPriceLabel = PurchaseType == ProductPurchaseType.Cash ? "" : item.OriginPrice.ToString(CultureInfo.InvariantCulture);
        (BuyLimit, LimitExtra, RemainTimes) = (item.BuyLimit, item.LimitExtra, item.RemainTimes);
        (IosProductId, GoogleProductId) = (item.IosProductId, item.GoogleProductId);
        ProcustIds.AddRange([IosProductId, GoogleProductId]);
    }

    public string Pid { get; set; } = "";
    public ProductItemType ProductItemType { get; set; }

    /// <summary>In the channel's money, or in the property that pays.</summary>
    public long Price { get; set; }
    public long OriginalPrice { get; set; }
    public string PriceLabel { get; set; } = "";
    public long ImageId { get; set; }
    public ProductPurchaseType PurchaseType { get; set; }
    /// <summary>
    /// Starts equal to PurchaseType, but the two are used apart: PurchaseMgr picks cash or exchange
    /// by PurchaseType, and tells the exchange by TakeType which property pays.
    /// </summary>
    public ProductPurchaseType TakeType { get; set; }
    public bool IsShowInStore { get; set; }
    public bool IsBestSelling { get; set; }
    public bool IsBestCostEffective { get; set; }

    /// <summary>The amount before a bonus; the catalogue knows none.</summary>
    public long NumBefore { get; } = -1;
    public RewardData? Reward { get; set; }
    public long BuyLimit { get; set; }
    public long LimitExtra { get; set; }
    public long RemainTimes { get; set; }
    public string ReportProductId { get; set; } = "";
    public string IosProductId { get; set; } = "";
    public string GoogleProductId { get; set; } = "";
    public List<string> ProcustIds { get; } = [];

    /// <summary>
    /// Null for a pack of several things or none, which makes Num 0 and PropertyType empty.
    /// </summary>
    private RewardItemData? OnlyReward => Reward is { RewardCount: 1 } ? Reward.GetRewardByIndex(0) : null;

    /// <summary>0 for a pack of several things.</summary>
    public long Num => OnlyReward?.Num ?? 0;
    public string PropertyType => OnlyReward?.PropertyName ?? "";
    /// <summary>
    /// A share from 0 to 1: 300 instead of 400 gives 0.25. It is 0 without an original price or
    /// when the present one is not lower. The cast keeps the division from being done in whole
    /// numbers.
    /// </summary>
    public float DiscountRate => OriginalPrice >= 1 && Price < OriginalPrice ? ((float)OriginalPrice - Price) / OriginalPrice : 0;

    /// <summary>How much more the coins in it are on the player's island. Always counted from what the catalogue says.</summary>
    public float IslandRatio
    {
        get => _islandRatio;
        set
        {
            _islandRatio = value;
            // The ratio is rounded to whole hundredths, so the amounts are then counted in
            // integers: 1.25 becomes 125, and 333 coins become 416, the rest being dropped. Int128
            // keeps the product from overflowing before it is divided.
            long hundredths = (long)Math.Round((double)value * 100, MidpointRounding.ToEven);
            // Amounts are read from _oriReward, so setting a ratio twice does not multiply twice.
            // Items are matched by PropertyName and the first match counts; one without a match
            // keeps its amount.
            foreach (var item in Reward?.GetRewardItemList() ?? [])
                if (_oriReward?.GetRewardItemList().Find(original => original.PropertyName == item.PropertyName) is { } original)
                    item.SetNum((long)((Int128)original.Num * hundredths / 100));
        }
    }

    public string GetStoreName()
    {
        // A single reward is named after its property. Packs, and properties without a shop name,
        // fall back to the name of the product type.
        string name = OnlyReward == null ? "" : PropertyUtils.GetShopProductName(PropertyType, -1);
        return name.Length > 0 ? name : PropertyUtils.GetShopProductName((int)ProductItemType);
    }

    public override string ToString() => StringUtils.Format("Pid:{0}  PriceLabel:{1} ReportProductId:{2}  name:{3}, ProcustIds:{4} IsShowInStore:{5}\nRewards:\n{6}",
        Pid, PriceLabel, ReportProductId, GetStoreName(), string.Join(",", ProcustIds), IsShowInStore,
        string.Concat((Reward?.GetRewardItemList() ?? []).Select(static item => StringUtils.Format("Name:{0}, SubKey:{1}, Num:{2}\n", item.PropertyName, item.SubKey, item.Num))));
}
