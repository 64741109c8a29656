using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Another player offered, took or returned pieces of the coin miner.</summary>
internal static class CoinMinerTrades
{
    /// <summary>The player whose things change, and the piece that comes: places in "params".</summary>
    private static readonly Dictionary<string, (int Player, int Item)> s_gains = new()
    {
        [SocketMessageType.CoinMinerTradeSend] = (1, 2),
        // What the player gives has left with the offer.
        [SocketMessageType.CoinMinerTradeAgree] = (0, 3),
        [SocketMessageType.CoinMinerTradeRefuse] = (0, 2),
    };

    public static IEnumerable<string> Messages => [.. s_gains.Keys, SocketMessageType.CoinMinerTradeExchange];

    public static void Receive(JObject json)
    {
        if (s_gains.TryGetValue(JsonUtils.GetString(json, "msgType"), out var gain))
        {
            int[] p = [.. JsonUtils.GetArray(json, "params").Select(JsonUtils.ToInt)];
            if (p.Length <= gain.Item)
            {
                Debug.LogError("[CoinMinerTrades] a trade with", p.Length, "params");
                return;
            }
            if (p[gain.Player] == Global.UserData.Uid)
                CoinMinerMgr.Instance.ModifyPropsNum(PropertyNames.GetPropertyName((PropertyType)p[gain.Item]), 1);
        }
        EventCenter.Invoke(EventNames.CoinMinerTradeEvent, json);
    }
}
