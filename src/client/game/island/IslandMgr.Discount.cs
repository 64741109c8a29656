/*
 * Keeps the discount row that fits the player's island and prices builds and repairs with it.
 * Events lead to InitIslandDiscountConfig, which loads the rows of the running activity, picks one
 * by island number and has the build button and the island refresh. PriceOf and CalcDiscountPrice
 * then only read the stored row and the activity's remaining time, so they can be asked at any
 * moment without a wait.
 */
using System.Collections;

namespace Snoutkin.Client;

// Building is cheaper for a while, by a percentage that depends on the island.
public sealed partial class IslandMgr
{
    public const string DiscountId = "islandDiscount";

    private readonly List<IslandDiscountConfig> _islandDiscountConfigList = [];
    private IslandDiscountConfig? _curIslandDiscountConfig;

    /// <summary>
    /// Expiry needs no new table: IsIslandDiscount turns false by itself once less than a second is
    /// left, so refreshing the prices is enough.
    /// </summary>
    private (string Name, Action<object?> Handler)[] DiscountListeners =>
    [
        (EventNames.ActivityCenterInitComplete, IslandDiscountConfigLoadedHandler),
        (EventNames.ActivityOnline, OnDiscountNamed),
        (EventNames.ActPropsChangeEvent, OnDiscountNamed),
        (EventNames.ActPropsTriggerEvent, OnDiscountTriggered),
        (EventNames.IslandDiscountExpire, _ => GetCurrentIsland()?.RefreshPrices()),
    ];

    private void OnDiscountNamed(object? id)
    {
        if (id is DiscountId)
            StartRoutine(InitIslandDiscountConfig());
    }

    private void OnDiscountTriggered(object? activity)
    {
        if (activity is ActivityData { ID: DiscountId })
            StartRoutine(InitIslandDiscountConfig());
    }

    /// <summary>
    /// The argument is ignored, so this serves both as an event handler and as the callback of a
    /// config request; the routine asks for the rows itself.
    /// </summary>
    private void IslandDiscountConfigLoadedHandler(object? table) => StartRoutine(InitIslandDiscountConfig());

    public IEnumerator InitIslandDiscountConfig()
    {
        if (ActivityCenterMgr.Instance.GetActivityData(DiscountId) is { } activity)
        {
            // This wait must end before the next line, which searches the list that is filled
            // here.
            yield return GetIslandDiscountConfigBySID(activity.SID);
            _curIslandDiscountConfig = GetIslandDiscountConfig();
        }
        else
        {
            _curIslandDiscountConfig = null;
        }
        GetBuildButton()?.DiscountCheck();
        GetCurrentIsland()?.RefreshPrices();
    }

    public IEnumerator GetIslandDiscountConfigBySID(long sId)
    {
        _islandDiscountConfigList.Clear();
        SnoutkinIslandDiscountConfigAry? table = null;
        yield return ConfigCenterMgr.Instance.RequestConfig(ConfigKeys.SnoutkinIslandDiscount, loaded => table = loaded as SnoutkinIslandDiscountConfigAry);
        // Another run may have filled the list during the wait; without this second clearing its
        // rows would stand in it twice.
        _islandDiscountConfigList.Clear();
        _islandDiscountConfigList.AddRange(table?.Ary.Where(row => row.SID == sId) ?? []);
    }

    /// <summary>The first row of the running event that covers the player's island.</summary>
    public IslandDiscountConfig? GetIslandDiscountConfig()
    {
        int island = Global.UserData.IslandData.IslandId;
        // Both ends count: a row from 6 to 10 fits islands 6 and 10 but not 11. Where rows overlap
        // the earlier one wins, and with no match the result is null, which leaves prices full.
        return _islandDiscountConfigList.Find(row => row.Min <= island && island <= row.Max);
    }

    public bool IsIslandDiscount() =>
        _curIslandDiscountConfig != null && ActivityCenterMgr.Instance.GetActivityData(DiscountId) is { LeftSecond: >= 1 };

    /// <summary>Percent off.</summary>
    public int GetIslandDiscount() => (int)(_curIslandDiscountConfig?.Discount ?? 0);

    public (long Min, long Max) GetIslandDiscountRange() => (_curIslandDiscountConfig?.Min ?? 0, _curIslandDiscountConfig?.Max ?? 0);

    public long CalcDiscountPrice(long buyPrice) => IsIslandDiscount() ? IslandPrices.Discounted(buyPrice, GetIslandDiscount()) : buyPrice;

    /// <summary>What the next step of a part costs now.</summary>
    public long PriceOf(IslandPartData part) => CalcDiscountPrice(part.IsBroken ? part.GetLevelRepairPrice(part.Lv) : part.GetLevelBuyPrice(part.Lv + 1));

    /// <summary>Offers the missing coins. The tutorial sells none, so it only says what is missing.</summary>
    public static void OfferCoins(long missing)
    {
        if (Global.IsNoviceGuide())
            TopTip.Show(Language.GetText("Store.MoneyNotEnoughtTip"), 2);
        QuickStoreMgr.Instance.OnMoneyNotEnought(missing, ["3", "2", "0"]);
    }

    /// <summary>Whether so many coins are enough for anything that is still to be built or repaired.</summary>
    public bool CanPayNext(long money)
    {
        // Finished parts are skipped, as they have no next step to pay for. Money equal to the
        // price is enough.
        foreach (var part in Global.UserData.IslandData.PartDataList)
            if (!part.IsComplete && PriceOf(part) <= money)
                return true;
        return false;
    }
}
