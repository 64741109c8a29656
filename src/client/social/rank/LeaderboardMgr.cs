using System.Collections;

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
    private int _wanted = -1;
    private Action<List<LeaderboardClanData>>? _clanCallback;

    /// <summary>The player's place in the ranking that was asked for last; -1 without one.</summary>
    public int selfRank => _selfRankDict.GetValueOrDefault(_wanted, -1);

    /// <summary>The callback may come before this returns. A newer call for another ranking ends the one before, which then hears nothing.</summary>
    public void GetRankData(int idx, Action<List<LeaderboardRankData>> callback)
    {
        _wanted = idx;
        if (_leaderboardDict.TryGetValue(idx, out var known) && NewDays.LocalTimeStamp - _lastTimeStamp < duration)
        {
            callback(known);
            return;
        }
        _lastTimeStamp = NewDays.LocalTimeStamp;
        StartRoutine(RequestRankData(idx, callback));
    }

    public IEnumerator RequestRankData(int idx, Action<List<LeaderboardRankData>> callback)
    {
        _wanted = idx;
        return HTTP.Ask(URLs.RankGet, new WebForm { { "type", s_starRequestFields[idx] } }, reply =>
        {
            var list = new List<LeaderboardRankData>();
            if (reply != null)
            {
                _selfRankDict[idx] = JsonUtils.GetInt(reply, "self");
                foreach (var row in JsonUtils.GetArray(reply, "list"))
                {
                    list.Add(new LeaderboardRankData());
                    list[^1].Parse(row);
                }
                _leaderboardDict[idx] = list;
            }
            if (_wanted == idx)
                callback(list);
        }, isTold: false);
    }

    /// <summary>Once there, it stays for the session.</summary>
    public void GetClanData(Action<List<LeaderboardClanData>> callback)
    {
        if (_clanData.Count > 0)
        {
            callback(_clanData);
            return;
        }
        _clanCallback = callback;
        StartRoutine(RequestClanData(list =>
        {
            if (_clanCallback == callback)
                callback(list);
        }));
    }

    public IEnumerator RequestClanData(Action<List<LeaderboardClanData>> callback) => HTTP.Ask(URLs.FamilyGet, new WebForm { { "history", "0" } }, reply =>
    {
        _clanData.Clear();
        foreach (var row in JsonUtils.GetArray(JsonUtils.GetJson(reply, "data"), "list"))
        {
            _clanData.Add(new LeaderboardClanData());
            _clanData[^1].Parse(row);
        }
        callback(_clanData);
    }, isTold: false);
}
