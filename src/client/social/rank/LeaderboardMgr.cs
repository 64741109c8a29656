using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Asks for the rankings, and keeps them for a while.</summary>
public sealed class LeaderboardMgr : MonoSingleton<LeaderboardMgr>
{
    private const int duration = 600;

    /// <summary>Everybody, the player's own region, the player's friends.</summary>
    private static readonly string[] s_starRequestFields = ["global", "local", "friend"];

    private readonly Dictionary<int, List<LeaderboardRankData>> _leaderboardDict = [];
    private readonly Dictionary<int, int> _selfRankDict = [];
    private readonly List<LeaderboardClanData> _clanData = [];
    private long _lastTimeStamp;
    private Routine? _rankCor, _clanCor;

    /// <summary>The player's place in the ranking that came last; -1 without one.</summary>
    public int selfRank { get; private set; } = -1;

    /// <summary>The callback may come before this returns. A newer call ends the one before, which then hears nothing.</summary>
    public void GetRankData(int idx, Action<List<LeaderboardRankData>> callback)
    {
        if (_leaderboardDict.TryGetValue(idx, out var known) && NewDays.LocalTimeStamp - _lastTimeStamp < duration)
        {
            selfRank = _selfRankDict[idx];
            callback(known);
            return;
        }
        _rankCor?.Stop();
        _lastTimeStamp = NewDays.LocalTimeStamp;
        _rankCor = StartRoutine(RequestRankData(idx, callback));
    }

    public IEnumerator RequestRankData(int idx, Action<List<LeaderboardRankData>> callback)
    {
        var operation = HTTP.SendRequest(URLs.RankGet, new WebForm { { "type", s_starRequestFields[idx] } }, processErrorCodeByDefault: false);
        yield return operation;
        var reply = operation.GetJsonData();
        var list = new List<LeaderboardRankData>();
        if (JsonUtils.GetRequestRet(reply) == 0)
        {
            selfRank = _selfRankDict[idx] = JsonUtils.GetInt(reply, "self");
            foreach (var row in JsonUtils.GetArray(reply, "list"))
            {
                list.Add(new LeaderboardRankData());
                list[^1].Parse(row);
            }
            _leaderboardDict[idx] = list;
        }
        callback(list);
    }

    /// <summary>Once there, it stays for the session.</summary>
    public void GetClanData(Action<List<LeaderboardClanData>> callback)
    {
        if (_clanData.Count > 0)
        {
            callback(_clanData);
            return;
        }
        _clanCor?.Stop();
        _clanCor = StartRoutine(RequestClanData(callback));
    }

    public IEnumerator RequestClanData(Action<List<LeaderboardClanData>> callback)
    {
        var operation = HTTP.SendRequest(URLs.FamilyGet, new WebForm { { "history", "0" } }, processErrorCodeByDefault: false);
        yield return operation;
        var reply = operation.GetJsonData();
        _clanData.Clear();
        if (JsonUtils.GetRequestRet(reply) == 0)
            foreach (var row in JsonUtils.GetArray(JsonUtils.GetJson(reply, "data"), "list"))
            {
                _clanData.Add(new LeaderboardClanData());
                _clanData[^1].Parse(row);
            }
        callback(_clanData);
    }
}
