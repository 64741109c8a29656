using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>What friends have brought to the order board.</summary>
public sealed class TradeData
{
    public TradeData(JToken? json)
    {
        ValidHour = JsonUtils.GetInt(json, "expired");
        if (JsonUtils.GetJson(json, "tradeList") is not JObject partners)
            return;
        foreach (var (key, value) in partners)
            if (int.TryParse(key, NumberStyles.Integer, CultureInfo.InvariantCulture, out int uid))
                tradeCountDict[uid] = JsonUtils.ToInt(value);
    }

    /// <summary>How often the player has traded with each friend.</summary>
    public Dictionary<int, int> tradeCountDict { get; } = [];

    /// <summary>How many fruits of each kind came from friends. Those are not passed on.</summary>
    public Dictionary<int, int> friendSendDict { get; } = [];

    /// <summary>Hours for which an offer stands.</summary>
    public int ValidHour { get; }

    public int GetFriendSendCount(int subKey) => friendSendDict.GetValueOrDefault(subKey);

    public void Receive(int friend, int subKey)
    {
        tradeCountDict[friend] = tradeCountDict.GetValueOrDefault(friend) + 1;
        friendSendDict[subKey] = GetFriendSendCount(subKey) + 1;
    }
}
