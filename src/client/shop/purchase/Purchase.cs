namespace Snoutkin.Client;

/// <summary>One purchase, from the tap to its goods. News, answers and the next look at open orders may all tell how it ended: the first counts.</summary>
/// <param name="show">Shows the goods in a way of its own. They can be none: then the player has seen them already.</param>
public sealed class Purchase(ProductItemData product, List<string>? reportParams, Action<bool> onPurchaseResult, Action<RewardData>? show = null)
{
    private readonly Action<bool> _onPurchaseResult = onPurchaseResult;

    public ProductItemData Product { get; } = product;

    /// <summary>Three numbers of the place where the player bought, and the package.</summary>
    public List<string>? ReportParams { get; } = reportParams;
    public bool IsOver { get; private set; }
    public bool IsPaid { get; private set; }

    /// <summary>The page that takes the money was left without paying: the player can begin anew.</summary>
    public bool IsAbandoned { get; set; }

    /// <param name="goods">None when nothing was bought, or no answer came: then they can still follow.</param>
    public void End(RewardData? goods)
    {
        if (IsPaid || (IsOver && goods == null))
            return;
        (IsOver, IsPaid) = (true, goods != null);
        if (goods != null)
            (show ?? Show)(goods);
        _onPurchaseResult(goods != null);
    }

    public static void Show(RewardData goods)
    {
        if (goods.RewardCount == 0)
            return;
        var display = new RewardDisplayInfo(goods);
        IslandMgr.AfterCelebration(() => display.Display());
    }
}
