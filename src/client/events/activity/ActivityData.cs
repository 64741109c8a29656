using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>
/// Something that runs for the player: an event, an offer, a door to a feature. A feature's own kind derives from this;
/// <see cref="Create{T}"/> reads the server's entry first and lets the kind set its own values afterwards.
/// </summary>
public partial class ActivityData
{
    private long _endTimestamp;
    private bool _permanent;
    private int _noticeNum;

    /// <summary>Which set of tables the run uses.</summary>
    public long SID { get; private set; } = 1;
    public string ID { get; private set; } = "";
    public int OpenIslandId { get; private set; }

    /// <summary>0 for no end.</summary>
    public int CloseIslandId { get; private set; }
    public string IconUrl { get; set; } = "";
    public bool IsDone { get; private set; }
    public bool IsStopDetail { get; protected set; }
    public bool IsShowLeftSecond { get; private set; }

    /// <summary>Above 0 it belongs to the collection of packs; higher stands first there.</summary>
    public int PackCollectPos { get; private set; }
    public ActivityDetailData? DetailData { get; private set; }
    public string SkinName { get; private set; } = "";
    public string ReportModule1ID { get; protected set; } = "2";
    public string ReportModule2ID { get; protected set; } = "0";
    public string ReportModule3ID { get; protected set; } = "0";
    public string SkinBanner { get; private set; } = "";
    public string SkinIcon { get; private set; } = "";

    /// <summary>The best that can be won, for its page in the activity centre.</summary>
    public List<RewardItemData> Prizes { get; private set; } = [];

    /// <summary>Higher stands first.</summary>
    public int Weight { get; protected set; }
    public string UniqueID { get; private set; } = "";
    public bool IsStay { get; protected set; }
    public ActivityPosition Position { get; set; }
    public bool IsActPropsTrigger { get; set; }

    public ActivityCenterConfigData? ConfigData => ActivityDataFactory.ActivityCenterConfigList.GetValueOrDefault(ID);

    /// <summary>Builds a record of a kind from the server's entry.</summary>
    public static T Create<T>(JToken? json) where T : ActivityData, new() => Create(new T(), json);

    /// <summary>A run has one record for the whole session, which newer entries refresh: whoever holds it holds today's.</summary>
    protected static T Create<T>(T record, JToken? json) where T : ActivityData
    {
        record = ActivityCenterMgr.Instance?.RecordOfRun(record, json) ?? record;
        record.Parse(json);
        record.SetOwnValues();
        return record;
    }

    /// <summary>What a kind knows better than the server's entry. Comes last.</summary>
    protected virtual void SetOwnValues() { }

    /// <summary>
    /// A newer entry of the run does not take back what it says nothing about: its picture and its end. Marks are counted anew; what the
    /// client knows of belongs into <see cref="IsShowNotice"/>.
    /// </summary>
    public void Parse(JToken? json)
    {
        (IsDone, IsActPropsTrigger, _noticeNum) = (false, false, 0);
        (SID, ID) = (JsonUtils.GetLong(json, "SID"), JsonUtils.GetString(json, "id"));
        (OpenIslandId, CloseIslandId) = (JsonUtils.GetInt(json, "open"), JsonUtils.GetInt(json, "close"));
        (IsStay, PackCollectPos) = (JsonUtils.GetInt(json, "stay") == 1, JsonUtils.GetInt(json, "packCollect"));
        FindIcon(JsonUtils.GetString(json, "skinIcon"));
        InitEndTimestamp(json);
        _permanent = IsStay;
        CountNotices(json);
        (SkinName, SkinBanner) = (JsonUtils.GetString(json, "skinName"), JsonUtils.GetString(json, "skinBanner"));
        (SkinIcon, UniqueID) = (JsonUtils.GetString(json, "skinIcon"), JsonUtils.GetString(json, "uniqueID"));
        Weight = JsonUtils.GetInt(json, "weight");
        Prizes = PropertyUtils.ParseRewardWithJson(JsonUtils.GetJson(JsonUtils.GetJson(json, "extra"), "newRewards"));
        Debug.LogWarning(StringUtils.Format("----->SID:{0}, ID:{1},SkinName:{2},Weight:{3}", SID, ID, SkinName, Weight));
        onInitFinish();
        PreLoadSkin();
    }

    private void FindIcon(string skinIcon)
    {
        if (skinIcon.Length > 0 && I18NManager.Instance.QueryCdnImageUrl(skinIcon) is { Length: > 0 } name)
            IconUrl = GameConfig.GetCdnImageUrl(name, "img/changeLog/");
    }

    private void CountNotices(JToken? json)
    {
        if (JsonUtils.GetInt(json, "isFirstRp") == 1 && IsFirstToday())
            _noticeNum++;
        if (JsonUtils.GetInt(json, "reward") == 1)
            _noticeNum++;
        if (JsonUtils.GetInt(json, "redStatus") == 1)
            _noticeNum++;
    }

    private bool IsFirstToday()
    {
        string key = PrefsKeys.DialyRedDotNotice + ID, today = Clock.LocalNow.ToString("yyyy-MM-dd", System.Globalization.CultureInfo.InvariantCulture);
        if (UserPrefs.GetString(key) == today)
            return false;
        UserPrefs.SetString(key, today);
        return true;
    }

    /// <summary>All three keys say how long it still runs.</summary>
    public void InitEndTimestamp(JToken? json)
    {
        foreach (string key in (ReadOnlySpan<string>)["countdown", "expireTime", "actEndTime"])
        {
            if (JsonUtils.GetJson(json, key) == null)
                continue;
            _endTimestamp = ServerSeconds + JsonUtils.GetInt(json, key);
            break;
        }
        Debug.Log(StringUtils.Format("ID: {0} _endTimestamp:{1}", ID, _endTimestamp));
        IsShowLeftSecond = _endTimestamp > 0;
    }

    internal static long ServerSeconds => GameManager.Instance is { } manager ? manager.gameSocket.GetServerTimeSeconds() : Clock.UtcSeconds;

    public int LeftSecond => unchecked((int)_endTimestamp - (int)ServerSeconds);

    public long GetEndTimestamp() => _endTimestamp;

    public void SetEndTimestamp(long seconds)
    {
        _endTimestamp = seconds;
        IsShowLeftSecond = seconds > 0;
        if (IsShowLeftSecond)
            EventCenter.Invoke(EventNames.RefreshMainEntranceCDTime, ID);
    }

    /// <summary>The player's island lies where it shows, and it is not over.</summary>
    public virtual bool IsShowAble() => IsOnIsland() && (_endTimestamp == 0 || LeftSecond > 0);

    protected bool IsOnIsland() => Global.UserData?.IslandData is { } island
        && island.IslandId >= OpenIslandId && (CloseIslandId == 0 || island.IslandId <= CloseIslandId);

    public bool IsActive => IsShowAble() && (_permanent || !IsDone);

    public virtual void SetDoneStatus(bool isDone)
    {
        if (isDone == IsDone)
            return;
        IsDone = isDone;
        OnRefreshStatus();
        EventCenter.Invoke(EventNames.RefreshMainEntranceUI);
    }

    public virtual bool IsNotice => _noticeNum >= 1 || IsShowNotice();
    public virtual bool IsShowNotice() => false;

    public void SetNoticeStatus(bool isNotice)
    {
        _noticeNum = isNotice ? _noticeNum + 1 : 0;
        RefreshNoticeStatus();
    }

    public void SubNoticeNum()
    {
        if (_noticeNum > 0)
            _noticeNum--;
        if (_noticeNum == 0)
            RefreshNoticeStatus();
    }

    public void RefreshNoticeStatus()
    {
        OnRefreshStatus();
        EventCenter.Invoke(EventNames.ActivityDataRefresh, ID);
    }

    public virtual void OnRefreshStatus() { }

    /// <summary>The server's entry has been read; the kind's own values are still to come.</summary>
    protected virtual void onInitFinish() { }

    /// <summary>Something was bought that the event counts: it asks the server for its numbers.</summary>
    public void TakeCount() => onInitFinish();

    public void SetDetailData(ActivityDetailData? detail) => DetailData = detail;
}
