/*
 * Holds what the client knows of the card seasons: the tables that map each season to its sets,
 * the server's answer on the running season, and the boxes on sale with their products. GetData
 * loads the tables first and the season second. GetSeasonInfo lets one request run at a time; its
 * routine replaces the season, then the box lists, then waits for the album's data before it calls
 * back. From the request to the answer seasonInfo is null, so readers must allow for that at any
 * moment.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Card seasons: sets that can be collected for some weeks.</summary>
public sealed partial class SeasonCardMgr : MonoSingleton<SeasonCardMgr>
{
    public const string ScoreIcon = "<quadType=image id=RankStarIcon assetId=RankStar assetType=dynamical w=40 h=40/>";
    private const long SeasonCardStartGroup = CardRules.LastAlbumGroup;
    /// <summary>
    /// Longest wait for one product, measured with GameTime.Now; after it the box is listed with a
    /// null product.
    /// </summary>
    private const float ProductPatience = 10;

    private SeasonConstantConfig? _constants;
    private bool _isRequest;

    /// <summary>The running season; none before it is known and while it is asked for.</summary>
    public GameSeasonInfoRsp? seasonInfo { get; private set; }
    public List<long> groupIds { get; private set; } = [];

    /// <summary>Every season's sets.</summary>
    public Dictionary<long, List<long>> seasonCardDict { get; } = [];
    public long DiamondCardStarWorth => _constants?.DiamondCardStarNum ?? 1;

    /// <summary>Boxes that the season sells, and each one's product at the same place.</summary>
    public List<GiftPackageItem> boxItemList { get; private set; } = [];
    public List<ProductItemData?> seasonBoxList { get; private set; } = [];

    /// <summary>
    /// Goes by the number alone: a set counts as seasonal when its id lies above the last album
    /// group, whether or not its season is running.
    /// </summary>
    public static bool IsSeasonCard(long groupId) => groupId > SeasonCardStartGroup;
    public bool IsCurrentSeasonCard(long groupId) => groupIds.Contains(groupId);
    /// <summary>
    /// Before the constants are loaded this falls back to the first id above the album groups.
    /// </summary>
    public long GetMaxOpenSeasonId() => _constants?.OpenSeasonId ?? SeasonCardStartGroup + 1;
    /// <summary>
    /// Gives 0 when no season holds the set, since FirstOrDefault then yields an empty pair;
    /// TitleOf turns that 0 into an empty title.
    /// </summary>
    public long GetSidByGroupId(long groupId) => seasonCardDict.FirstOrDefault(season => season.Value.Contains(groupId)).Key;

    /// <summary>Its title in words; empty before the season is known.</summary>
    public string TitleOf(long? season) => season is > 0 ? Language.GetText(StringUtils.Format("SeasonCard.Title.{0}", season), true) : "";

    public IEnumerator GetData(Action? callback = null)
    {
        yield return GetConfig();
        yield return GetSeasonInfo(callback);
    }

    public IEnumerator GetConfig()
    {
        yield return ConfigCenterMgr.Instance.RequestConfig<SnoutkinSeasonWeightConfigAry>(ConfigKeys.SnoutkinSeasonWeight, table =>
        {
            // Emptied first, so that a season missing from a newer table does not stay behind.
            seasonCardDict.Clear();
            foreach (var season in table.Ary.GroupBy(static row => row.SID))
                seasonCardDict[season.Key] = [.. season.Select(static row => row.GroupId)];
        });
        yield return ConfigCenterMgr.Instance.RequestConfig<SnoutkinSeasonConstantConfigAry>(ConfigKeys.SnoutkinSeasonConstant,
            table => _constants = table.Ary.FirstOrDefault());
    }

    /// <summary>On the manager: a window that asks may close before the answer.</summary>
    public IEnumerator GetSeasonInfo(Action? callback)
    {
        // A second caller waits for the request in flight instead of sending another. The flag
        // falls with the reply, so that caller may go on while the box lists are still the old
        // ones.
        if (_isRequest)
        {
            yield return Wait.While(() => _isRequest);
            yield break;
        }
        yield return StartRoutine(RequestSeasonInfo(callback));
    }

    private IEnumerator RequestSeasonInfo(Action? callback)
    {
        GameSeasonInfoRsp? reply = null;
        (_isRequest, seasonInfo) = (true, null);
        try
        {
            yield return GameSocket.Ask<GameSeasonInfoRsp>(CMD.GameSeasonInfoReq, new GameSeasonInfoReq(), answer => reply = answer);
            if (reply == null)
                yield break;
            (seasonInfo, _popupInfo, groupIds) = (reply, reply.PopInfo, [.. reply.GuardGroupIds]);
        }
        finally
        {
            // The early exit without a reply passes here too. If the flag stayed up, later callers
            // of GetSeasonInfo would wait without end.
            _isRequest = false;
        }
        yield return InitSeasonBoxList(reply.Items);
        // This wait has no time limit: the callback stays pending until the album's data is there.
        yield return Wait.Until(static () => GuardCardMgr.Instance.Data != null);
        callback?.Invoke();
    }

    /// <summary>Readers of the old lists keep them until both new ones are whole.</summary>
    private IEnumerator InitSeasonBoxList(IEnumerable<GiftPackageItem> items)
    {
        List<GiftPackageItem> offers = [.. items];
        List<ProductItemData?> products = [];
        foreach (var offer in offers)
        {
            ProductItemData? product = null;
            bool isDone = false;
            StartRoutine(PurchaseMgr.Instance.GetProductItemByProductId(offer.ProductId, found => (product, isDone) = (found, true)));
            double start = GameTime.Now;
            // The limit holds for each offer singly, and the offers are asked for one after
            // another: three products that never answer delay the new lists by about 3 * 10 = 30.
            yield return Wait.Until(() => isDone || GameTime.Now - start > ProductPatience);
            // A null is added as well, because both lists must keep the same length: index i has
            // to mean the same box in each. An answer that comes after the limit only sets this
            // round's own variable and no longer reaches the list.
            products.Add(product);
        }
        (boxItemList, seasonBoxList) = (offers, products);
    }

    public IEnumerator GetSeasonBoxProductList(Action<List<ProductItemData?>>? callback)
    {
        if (seasonBoxList.Count > 0)
            yield return GetSeasonInfo(null);
        callback?.Invoke(seasonBoxList);
    }

    public IEnumerator RequestRanking(ActivityType actType, long groupId, Action<GameRankRsp?>? callback) =>
        GameSocket.Ask<GameRankRsp>(CMD.GameRankReq, new GameRankReq { ActType = actType, GroupId = groupId }, reply => callback?.Invoke(reply));

    public IEnumerator RequestSeasonPop(bool isInner, Action<GameSeasonPopRsp?>? callback = null) =>
        GameSocket.Ask<GameSeasonPopRsp>(CMD.GameSeasonPopReq, new GameSeasonPopReq { Inner = isInner }, reply => callback?.Invoke(reply));

    public IEnumerator RequestSeasonNewIcon(Action<GameSeasonNewIconRsp?>? callback = null) =>
        GameSocket.Ask<GameSeasonNewIconRsp>(CMD.GameSeasonNewIconReq, new GameSeasonNewIconReq(), reply => callback?.Invoke(reply));
    public IEnumerator RequestSeasonDownPop(Action<GameSeasonDownSIDRsp?>? callback = null) =>
        GameSocket.Ask<GameSeasonDownSIDRsp>(CMD.GameSeasonDownPopReq, new GameSeasonDownSIDReq(), reply => callback?.Invoke(reply));
}
