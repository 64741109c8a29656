/*
 * Keeps the tables for season boxes and a cache of each box's progress towards a guaranteed card.
 * The tables are requested after login, while progress is requested when a box turns up as a
 * reward or when GetBoxInfo finds nothing cached. RequestBoxInfo gathers ids into one request, and
 * RequestBoxInfoImmediately does the asking and fills the cache. Gaining a box drops its entry,
 * because the numbers no longer hold.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>How near a season box is to a card that is new for sure.</summary>
public sealed class SeasonBoxInfo
{
    public SeasonBoxInfo(GameSeasonBoxItem item)
    {
        (Id, NewCardMaxTimes, NewCardCurrentTimes, HasDiamondCard) = (item.BoxId, item.MaxNum, item.CurNum, item.HasDiamondCard);
        // Without a diamond card both numbers stay 0, which also keeps the tip below off.
        if (HasDiamondCard)
            (DiamondCardMaxTimes, DiamondCardCurrentTimes) = (item.DiamondCardMaxNum, item.DiamondCardCurNum);
    }

    public long Id { get; }
    public long NewCardMaxTimes { get; }
    public long NewCardCurrentTimes { get; }
    public bool HasDiamondCard { get; }
    public long DiamondCardMaxTimes { get; }
    public long DiamondCardCurrentTimes { get; }
    /// <summary>
    /// With a maximum of 10, the tip shows at 7 and no longer at 10; a maximum of 0 never shows it.
    /// </summary>
    public bool NeedShowDiamondMaxTimesTips => DiamondCardMaxTimes >= 1 && DiamondCardCurrentTimes < DiamondCardMaxTimes;
}

/// <summary>The boxes of card seasons: what the tables say, and how near each is to a new card.</summary>
public sealed class SeasonBoxMgr : MonoSingleton<SeasonBoxMgr>
{
    private const float BatchSeconds = 5;

    private readonly Dictionary<long, SnoutkinSeasonBoxConfig> _boxConfigDict = [];
    private readonly Dictionary<long, SnoutkinCardsBoomConfig> _cardsBoomConfigDict = [];
    private readonly Dictionary<long, SeasonBoxInfo> _boxInfoDict = [];
    /// <summary>
    /// Ids gathered for the next request. A non-empty list means that a routine is already waiting
    /// to send them.
    /// </summary>
    private readonly List<long> _waitingRequestIdList = [];

    protected override (string Name, Action<object?> Handler)[] Listeners => [(EventNames.LoginSuccess, OnLoginSuccess)];

    protected override void OnAwake()
    {
        base.OnAwake();
        // Each season box built as a reward announces its id here, so its progress is usually
        // known before it is looked at.
        RewardDataStageEventHandler.Instance.RegisterRewardConstructActionDict(PropertyNames.SeasonBox, box => StartRoutine(RequestBoxInfo(box.SubKey)));
    }

    private void OnLoginSuccess(object? _)
    {
        StartRoutine(ConfigCenterMgr.Instance.RequestConfig<SnoutkinSeasonBoxConfigAry>(ConfigKeys.SnoutkinSeasonBoxConfig, table =>
        {
            // Rows are written over by id, so a repeated login refreshes them; of two rows with
            // one id the later wins.
            foreach (var row in table.Ary)
                _boxConfigDict[row.BoxID] = row;
        }));
        StartRoutine(ConfigCenterMgr.Instance.RequestConfig<SnoutkinCardsBoomConfigAry>(ConfigKeys.SnoutkinCardsBoomConfig, table =>
        {
            foreach (var row in table.Ary)
                _cardsBoomConfigDict[row.BoxId] = row;
        }));
    }

    public SnoutkinSeasonBoxConfig? GetBoxConfig(long boxId) => _boxConfigDict.GetValueOrDefault(boxId);

    /// <summary>It becomes part of a file's name.</summary>
    public string GetBoxSkinId(long boxId) => GetBoxConfig(boxId)?.SkinID is { } skin && FileNames.IsPlain(skin) ? skin : "1";

    /// <summary>
    /// Extra boxes count only while the event is active and the box has a row; otherwise the result
    /// is 0. Parts of 2 and 3 give 5.
    /// </summary>
    public long GetCardsBoomExtraNum(long boxId) => ActivityCenterMgr.Instance.GetActivityData(ActivityName.CardsBoom) is { IsActive: true }
        && _cardsBoomConfigDict.TryGetValue(boxId, out var row) ? row.RandBoxList.Sum(static part => part.RandBoxNum) : 0;

    /// <summary>Boxes come in bursts: those of some seconds are asked about together.</summary>
    public IEnumerator RequestBoxInfo(long boxId)
    {
        if (_boxInfoDict.ContainsKey(boxId) || _waitingRequestIdList.Contains(boxId))
            yield break;
        _waitingRequestIdList.Add(boxId);
        // Only the first id's routine waits and sends. If 7, 8 and 9 come within the five seconds,
        // 8 and 9 just join the list and one request carries all three.
        if (_waitingRequestIdList.Count > 1)
            yield break;
        yield return Yielders.GetWaitForSeconds(BatchSeconds);
        // Copied and cleared before the request, so that an id arriving during it starts a new
        // batch instead of being lost.
        long[] ids = [.. _waitingRequestIdList];
        _waitingRequestIdList.Clear();
        yield return RequestBoxInfoImmediately(ids, null);
    }

    /// <summary>
    /// Without a reply the cache stays unchanged and the callback gets false, so the same ids can
    /// be asked for again.
    /// </summary>
    public IEnumerator RequestBoxInfoImmediately(IReadOnlyList<long> idList, Action<bool>? callback) =>
        GameSocket.Ask<GameSeasonBoxRsp>(CMD.GameSeasonBoxReq, new GameSeasonBoxReq { BoxIds = { idList } }, reply =>
        {
            foreach (var item in reply?.BoxItems ?? [])
                _boxInfoDict[item.BoxId] = new SeasonBoxInfo(item);
            callback?.Invoke(reply != null);
        });

    public IEnumerator GetBoxInfo(long boxId, Action<SeasonBoxInfo?> callback)
    {
        // A cached entry is handed over without a request. If the server sends nothing for the
        // box, the callback still runs, with null.
        if (!_boxInfoDict.ContainsKey(boxId))
            yield return RequestBoxInfoImmediately([boxId], null);
        callback(_boxInfoDict.GetValueOrDefault(boxId));
    }

    /// <summary>How near the next new card is now, the server says when somebody looks again.</summary>
    public void OnGainSeasonBox(RewardData reward)
    {
        // Only removes entries and asks for nothing; the next GetBoxInfo finds the gap and fetches
        // new numbers.
        foreach (var box in reward.GetRewardItemList())
            if (box.PropertyName == PropertyNames.SeasonBox)
                _boxInfoDict.Remove(box.SubKey);
    }
}
