/*
 * Keeps the state of the card-flip game as parsed from the server's JSON. UpdateWithJsonData takes
 * over a whole answer, including the table of tickets per slot kind, while AddTickets counts gains
 * in between. The queries below work on that state, and ActionReport sends the played level with a
 * code for the status.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>
/// UpdateWithJsonData casts the server's number straight to this type, so the values must stay as
/// they are; an unknown number passes without an exception.
/// </summary>
public enum BetCardStatus { InCollectingTicket = 0, WaitStart = 1, WaitRevive = 2, ReviveSuccess = 3, RemainReward = 4 }

public enum BetCardReviveType { ReviveByAd = 0, ReviveByDiamond = 1 }

/// <summary>How many tickets one kind of slot gives for a single bet.</summary>
public sealed class BetCardConfigData(string kind, JToken? json)
{
    /// <summary>
    /// A kind that is not listed gets an empty name, and with it an empty text key; Attack gives
    /// "BetCard.Act.Attack".
    /// </summary>
    private readonly string _name = kind switch
    {
        WheelEventType.Attack => "Attack",
        WheelEventType.Steal => "Steal",
        WheelEventType.Energy => "Energy",
        _ => "",
    };

    public string EventType => _name;
    public string EventTextKey => _name.Length == 0 ? "" : "BetCard.Act." + _name;
    public int PropNum { get; } = JsonUtils.GetInt(json, "tickets");
}

/// <summary>How far the player is in the card-flip game, as the server tells; only tickets are counted ahead of it.</summary>
public sealed class BetCardData
{
    private readonly List<BetCardConfigData> _configDataList = [];
    private readonly Dictionary<string, BetCardConfigData> _configDict = [];
    private int _reviveDiamondConsume;
    private LastWord _told;

    public BetCardStatus CurStatus { get; set; }
    public int CurRound { get; private set; }
    public int CurTicketNum { get; set; }
    public int PlayActNeedTicketNum { get; set; }

    /// <summary>From 1.</summary>
    public int CurLevel { get; private set; }
    public int MaxLevel { get; private set; }

    /// <summary>A level without a joker.</summary>
    public bool CurIsLuckyLevel { get; private set; }

    /// <summary>0 when none is left.</summary>
    public int NextLuckyLevel { get; private set; }
    public RewardItemData? CurLevelMaxReward { get; private set; }
    public RewardData? TotalReward { get; private set; }

    /// <summary>The card turned last, from 0.</summary>
    public int LastCardPos { get; private set; }

    /// <summary>The tickets that the entrance shows already.</summary>
    public int LastDispayTicketNum { get; set; }

    /// <param name="word">Of the answer that brought them.</param>
    public void AddTickets(int gained, long word)
    {
        // UpdateWithJsonData marks _told when the server's count arrives. A gain whose word it
        // already holds is skipped, or its tickets would count twice.
        if (!_told.Holds(word))
            CurTicketNum = SpinPoints.Tickets(CurTicketNum, PlayActNeedTicketNum, gained);
    }

    /// <summary>
    /// Also true while both counts are still 0, before the first answer.
    /// </summary>
    public bool HasAllTickets => CurTicketNum >= PlayActNeedTicketNum;

    public void InitWithRspData(JToken? data) => UpdateWithJsonData(data);

    public void UpdateWithJsonData(JToken? data)
    {
        // TotalReward is set below only if the answer has an array for it; without this step the
        // sum of an earlier round would stay. CurLevelMaxReward is not cleared and keeps its last
        // value when the answer has none.
        Reset();
        _told.Hear();
        (CurStatus, CurRound) = ((BetCardStatus)JsonUtils.GetInt(data, "status"), JsonUtils.GetInt(data, "round"));
        // Both counts are set together, so the entrance starts level with the server and only
        // later gains make a difference between them.
        CurTicketNum = LastDispayTicketNum = JsonUtils.GetInt(data, "tickets");
        (PlayActNeedTicketNum, CurLevel, MaxLevel) = (JsonUtils.GetInt(data, "openTickets"), JsonUtils.GetInt(data, "levels"), JsonUtils.GetInt(data, "maxLevels"));
        (CurIsLuckyLevel, NextLuckyLevel) = (JsonUtils.GetInt(data, "curIsSpecial") == 1, JsonUtils.GetInt(data, "nextSpeicalLevel"));
        (_reviveDiamondConsume, LastCardPos) = (JsonUtils.GetInt(data, "reviveDiamond"), JsonUtils.GetInt(data, "openPos"));
        if (JsonUtils.GetJson(data, "maxReward") is { } best)
            CurLevelMaxReward = BetCardMgr.GetRewardItemData(best);
        if (JsonUtils.GetJson(data, "totalReward") is JArray total)
            TotalReward = new RewardData([.. total.Select(BetCardMgr.GetRewardItemData)]);
        SetConfigDataList(JsonUtils.GetJson(data, "eventCfg") as JObject);
    }

    public void Reset() => TotalReward = null;

    public void SetConfigDataList(JObject? eventCfg)
    {
        // An answer without the table keeps the one from before.
        if (eventCfg == null)
            return;
        // List and dictionary hold the same objects, the list in the order of the JSON and the
        // dictionary for lookup by kind, so they are cleared and filled together.
        _configDataList.Clear();
        _configDict.Clear();
        foreach (var (kind, row) in eventCfg)
        {
            var config = new BetCardConfigData(kind, row);
            _configDataList.Add(config);
            _configDict[kind] = config;
        }
    }

    public List<BetCardConfigData> GetConfigDataList() => _configDataList;
    /// <summary>
    /// Gives null for a kind the server did not send.
    /// </summary>
    public BetCardConfigData? GetConfigDataByType(string kind) => _configDict.GetValueOrDefault(kind);

    public int GetReviveDiamondNum() => _reviveDiamondConsume;
    public RewardItemData GetReviveConsume() => new(PropertyNames.Diamond, _reviveDiamondConsume, _reviveDiamondConsume);
    public bool IsReviveDiamondEnough() => Global.UserData.Diamond.Value >= _reviveDiamondConsume;
    public bool IsFinalLevel() => CurStatus == BetCardStatus.RemainReward;
    /// <summary>
    /// True at level 4 when the next lucky level is 5. With none left, 0 - 4 is negative and the
    /// answer is false.
    /// </summary>
    public bool IsNextWelfare() => NextLuckyLevel - CurLevel == 1;
    public static bool IsAdEnable() => SceneSubsidyMgr.Instance.IsTriggerEnable(SceneSubsidyNames.GuessRevive);

    /// <summary>Before the answer is taken over: the report names the level that was played.</summary>
    public void ActionReport(BetCardStatus status)
    {
        // WaitStart and RemainReward share one code; a status without a code is still reported,
        // with an empty one.
        var data = new ReportData_UserAction("2", "8", "0", status switch
        {
            BetCardStatus.WaitStart or BetCardStatus.RemainReward => "26",
            BetCardStatus.WaitRevive => "27",
            BetCardStatus.ReviveSuccess => "28",
            _ => "",
        });
        data.SetModelId(CurLevel.ToString(System.Globalization.CultureInfo.InvariantCulture));
        ReportHelper.ReportUserAction(data);
    }
}
