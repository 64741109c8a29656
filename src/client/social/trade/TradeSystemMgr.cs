using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

public sealed class TradeSystemMgr : MonoSingleton<TradeSystemMgr>
{
    public void OnReceiveSendPropBroadcast(JObject message) { }
    public void OnReceiveExchangePropBroadcast(JObject message) { }
}
