/*
 * Loads the album's tables in a fixed order and turns their rows into sets, cards and wild card
 * limits, which the rest of the class reads. The set table fills cardGroupDict; the picture table
 * then adds names and files to the records found there, and the album request fills in the
 * player's cards last. A change of config only drops two tables, so the next load refreshes the
 * same set objects. Pictures are fetched by a slow background pass, or on demand for a list of
 * rewards.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

// The album's tables, and its pictures, which are fetched ahead.
public sealed partial class GuardCardMgr
{
    private const string GroupKey = "feature";
    private const int PictureTimeOut = 20, PicturesBeforePause = 20;

    private SnoutkinGuardCardConfigAry? _guardCardConfAry;
    private Pb.GuardCardResConfigAry? _guardCardResConfAry;
    private readonly Dictionary<string, MagicGuardCardTimeConfig> _magicGuardCardTimeConfigDict = [];
    private Routine? _preLoadCoroutine;
    private bool _loadGuardConfig;

    /// <summary>Every set there is, in the table's order.</summary>
    public Dictionary<long, GuardCardGroupData> cardGroupDict { get; } = [];
    public SnoutkinSetBlastAwardRateConfigAry? SetBlastConfig { get; private set; }
    /// <summary>
    /// Only these two of the tables count, so dropping them is enough to make GetGuardCardInfo load
    /// everything again.
    /// </summary>
    public bool IsLoadConfigComplete => _guardCardConfAry != null && _guardCardResConfAry != null;

    private void OnLoadGuardCardConfig(object? _)
    {
        if (_loadGuardConfig)
            return;
        _loadGuardConfig = true;
        // The flag falls when the album request calls back, which it does after a failed answer
        // too, so a later event can try again.
        StartRoutine(LoadConfigAndGuardCardInfo(_ => _loadGuardConfig = false));
    }

    private void OnConfigChangeHandle(object? _) => (_guardCardConfAry, _guardCardResConfAry) = (null, null);

    public IEnumerator LoadConfigAndGuardCardInfo(Action<GuardCardData?>? callback)
    {
        // Tables go first because the answer is parsed into the sets of cardGroupDict.
        yield return LoadConfig();
        yield return RequestGuardCardInfo(callback);
    }

    public IEnumerator LoadConfig()
    {
        var tables = ConfigCenterMgr.Instance;
        yield return tables.RequestConfig<SnoutkinGuardCardConfigAry>(ConfigKeys.SnoutkinGuardCardConfig, OnGuardCardConfigLoadHadler);
        // Must follow the set table: a picture row whose set is not in cardGroupDict yet is
        // skipped.
        yield return tables.RequestConfig<Pb.GuardCardResConfigAry>(ConfigKeys.GuardCardResConfig, OnGuardCardResLoadHandler);
        yield return tables.RequestConfig<SnoutkinGuardCardMagicTimeConfigAry>(ConfigKeys.SnoutkinGuardCardMagicTimeConfig, OnMagicGuardCardTimeLoadHandler);
        yield return tables.RequestConfig<SnoutkinSetBlastAwardRateConfigAry>(ConfigKeys.SnoutkinSetBlastAwardRateConfig, table => SetBlastConfig = table);
        yield return tables.RequestConfig<SnoutkinSeasonConstantConfigAry>(ConfigKeys.SnoutkinSeasonConstant, static _ => { });
        // The field is never cleared, so loading the tables again starts no second pass.
        _preLoadCoroutine ??= StartRoutine(AutoPreLoadTexture());
    }

    private void OnGuardCardConfigLoadHadler(SnoutkinGuardCardConfigAry table)
    {
        // Rows add or refresh sets and remove none; a set that a newer table leaves out stays in
        // cardGroupDict.
        _guardCardConfAry = table;
        foreach (var row in table.Ary)
        {
            // The album's windows hold it, and what it has been told of the player's cards stays true.
            if (!cardGroupDict.TryGetValue(row.GroupId, out var group))
                cardGroupDict[row.GroupId] = group = new GuardCardGroupData();
            group.InitWithConfig(row);
        }
    }

    private void OnGuardCardResLoadHandler(Pb.GuardCardResConfigAry table)
    {
        _guardCardResConfAry = table;
        foreach (var row in table.ary)
            RecordOf(row.cardId)?.InitWithConfig(row);
    }

    /// <summary>The card, or with the word in its key the set, that a row of the picture table is about.</summary>
    private GuardCardResBaseData? RecordOf(string key)
    {
        bool isGroup = key.Contains(GroupKey, StringComparison.Ordinal);
        // Digits only: a sign, a blank or an empty rest gives no record. "feature12" means set 12,
        // while "1203" is a card of set 12, as 1203 / 100 is 12.
        if (!int.TryParse(key.Replace(GroupKey, ""), NumberStyles.None, CultureInfo.InvariantCulture, out int id))
            return null;
        var group = cardGroupDict.GetValueOrDefault(isGroup ? id : id / 100);
        return isGroup ? group : group?.CardDatas.ElementAtOrDefault(id % 10);
    }

    private void OnMagicGuardCardTimeLoadHandler(SnoutkinGuardCardMagicTimeConfigAry table)
    {
        foreach (var row in table.Ary)
        {
            var config = new MagicGuardCardTimeConfig(row);
            _magicGuardCardTimeConfigDict[config.CardName] = config;
        }
    }

    /// <summary>
    /// The queue is a copy, so tables that load while the pass is waiting cannot break its loop.
    /// </summary>
    public Queue<string> GetPreloadURLs() =>
        new(cardGroupDict.Values.SelectMany(static group => group.CardDatas.Select(static card => card.PictureUrl).Prepend(group.IconUrl)));

    /// <summary>The callback gets a picture that has just come, and nothing for one that was there already or cannot be had.</summary>
    public static void PreLoadTexture(string url, Action<Texture?>? callback, int retryTimes)
    {
        string address = GameConfig.CdnRoot + url;
        if (address.EndsWith('/') || DownloadHelper.IsHasCacheUrl(address))
            callback?.Invoke(null);
        else
            DownloadHelper.DownloadTexture(address, texture => callback?.Invoke(texture), PictureTimeOut, retryTimes);
    }

    private IEnumerator AutoPreLoadTexture()
    {
        yield return Yielders.GetWaitForSeconds(2);
        int loaded = 0;
        foreach (string url in GetPreloadURLs())
        {
            bool isDone = false;
            // The callback can run before PreLoadTexture returns, so isDone is set up first.
            PreLoadTexture(url, picture =>
            {
                isDone = true;
                // Pictures that were there already do not count, so they bring the pause no
                // nearer.
                if (picture == null)
                    return;
                loaded++;
                picture.Destroy();
            }, 1);
            // One picture at a time; after 20 that really came, the pass rests for a second.
            yield return Wait.Until(() => isDone);
            if (loaded < PicturesBeforePause)
                continue;
            loaded = 0;
            yield return Yielders.GetWaitForSeconds(1);
        }
    }

    /// <summary>Ends when the pictures of these cards are here, or cannot be had.</summary>
    public IEnumerator DownloadCardPicture(List<RewardItemData> rewardList, int retryTimes)
    {
        // Counts all rewards before the first request, since callbacks may come at once. An empty
        // list ends without waiting.
        int left = rewardList.Count;
        foreach (var reward in rewardList)
            PreLoadTexture(GetGuardCardCardDataById(reward.SubKey).PictureUrl, picture =>
            {
                picture?.Destroy();
                left--;
            }, retryTimes);
        yield return Wait.Until(() => left < 1);
    }
}
