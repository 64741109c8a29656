using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Client;

// Other players sent, took or returned things.
public sealed partial class PushEventMgr
{
    /// <summary>The player whose things change, and by what: places in "params".</summary>
    private static readonly Dictionary<string, (int Player, (int Item, int Change)[] Changes)> CoinMinerTrades = new()
    {
        [SocketMessageType.CoinMinerTradeSend] = (1, [(2, 1)]),
        // What the player gives has left with the offer.
        [SocketMessageType.CoinMinerTradeAgree] = (0, [(3, 1)]),
        [SocketMessageType.CoinMinerTradeRefuse] = (0, [(2, 1)]),
    };

    /// <returns>False for a message that says too little.</returns>
    private static bool OnCoinMinerTrade(string type, JObject json)
    {
        int[] p = [.. JsonUtils.GetArray(json, "params").Select(JsonUtils.ToInt)];
        var (player, changes) = CoinMinerTrades[type];
        if (p.Length <= changes.Max(static c => c.Item))
        {
            Debug.LogError(logTag, type, "with", p.Length, "params");
            return false;
        }
        if (p[player] == Global.UserData.Uid)
            foreach (var (item, change) in changes)
                CoinMinerMgr.Instance.ModifyPropsNum(PropertyNames.GetPropertyName((PropertyType)p[item]), change);
        return true;
    }

    private static void OnClanDonateSendHandle(JObject json)
    {
        Debug.Log(logTag, "OnClanDonateSendHandle");
        if (ClanDonateMgr.Instance.clanDonateData == null)
        {
            Debug.Log(logTag, "clanDonateData is null");
            return;
        }
        int module = JsonUtils.GetInt(json, "module");
        var item = JsonUtils.GetJson(json, "item");
        int prop = JsonUtils.GetInt(item, "propID"), id = JsonUtils.GetInt(item, "id"), incr = JsonUtils.GetInt(item, "incr");
        if (module == (int)ModuleType.UserData)
        {
            Global.UserData.Energy.Value += incr;
            return;
        }
        string propertyName = prop switch { 97 => "minePiece", 95 => "magicTreePiece", 16 => "fruit", 96 => "Piece", _ => "" };
        Debug.Log($"{logTag} UpdatePropertyNum propertyName:{propertyName}, id: {id}, num:{incr}");
        ClanDonateMgr.Instance.GetDonateInfo(module)?.UpdatePropertyNum(propertyName, id, incr);
    }
}
