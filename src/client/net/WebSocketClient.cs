/*
 * Keeps the push connection and sorts its JSON messages by msgType: trades and wheel rewards go
 * straight to their managers, unlisted types go out as OnServerPushMessage. The constructor
 * connects, the link calls back through ISocketListener, and OnOpen logs the player in. Heartbeat,
 * run as a routine, pings an open link and replaces one that is not. The link is static, so
 * instances share it.
 */
using System.Collections;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The light connection on which the servers tell what happens to the player while nobody asked.</summary>
public sealed class WebSocketClient : ISocketListener
{
    private const float HeartbeatSeconds = 15, PauseBeforeReconnect = 5;

    private static ISocketLink? mSocket;

    public WebSocketClient()
    {
        if (NetworkParam.GetSocketUrl().Length == 0)
            DebugLog("socket url is empty!!");
        Connect();
    }

    public void Connect()
    {
        // An empty or malformed address, or a scheme other than ws and wss, ends here before
        // Disconnect, so the present link stays as it was.
        if (!Uri.TryCreate(NetworkParam.GetSocketUrl(), UriKind.Absolute, out var address) || address.Scheme is not ("ws" or "wss"))
            return;
        Disconnect();
        // The field is set before Open because OnOpen sends the login through it.
        mSocket = WebSocketLink.Make(address, this);
        mSocket.Open();
    }

    public void Disconnect()
    {
        mSocket?.Close();
        mSocket = null;
    }

    /// <summary>Runs until the logout, and brings a lost connection back.</summary>
    public IEnumerator Heartbeat()
    {
        while (true)
        {
            yield return Yielders.GetWaitForSeconds(HeartbeatSeconds);
            if (mSocket is { IsOpen: true } socket)
            {
                string message = StringUtils.Format("{{\"msgType\":\"hb\", \"time\":{0}}}", Utils.ConvertUTCDateTimeInt(Clock.UtcNow));
                socket.Send(message);
                DebugLog("hearbeat sended:" + message);
                continue;
            }
            // A link still connecting also counts as lost. The state is only looked at every 15
            // seconds, so a new attempt starts 5 to 20 seconds after a loss.
            Disconnect();
            yield return Yielders.GetWaitForSeconds(PauseBeforeReconnect);
            Connect();
        }
    }

    /// <summary>
    /// JsonConvert.ToString adds the quotes and escapes the key, so its placeholder has none.
    /// </summary>
    public void OnOpen() => mSocket?.Send(StringUtils.Format("{{\"msgType\":\"login\", \"uid\":{0}, \"mtkey\":{1}}}",
        NetworkParam.Uid, JsonConvert.ToString(NetworkParam.MtKey)));

    public void OnMessage(string text)
    {
        // Anything but a JSON object becomes null and is dropped after the log line.
        var message = JsonUtils.Parse(text) as JObject;
        if (Debug.enabled)
            DebugLog("OnMessage:" + JsonLog.Describe(message));
        if (message == null)
            return;
        switch (JsonUtils.GetString(message, "msgType"))
        {
            case "LoginSucc" or "hb":
                break;
            case "trade_send":
                TradeSystemMgr.Instance.OnReceiveSendPropBroadcast(message);
                break;
            case "trade_agree" or "trade_refuse" or "trade_exchange":
                TradeSystemMgr.Instance.OnReceiveExchangePropBroadcast(message);
                break;
            case "WheelReward":
                OnWheelReward(message);
                break;
            default:
                // PushEventMgr listens for this and ignores types without a registered handler.
                EventCenter.Invoke(EventNames.OnServerPushMessage, message);
                break;
        }
    }

    public void OnBinary(byte[] bytes) { }

    public void OnError(string reason)
    {
        if (Debug.enabled)
            Debug.LogError("[WebSocketClient]" + reason);
        // Without a link the next heartbeat reconnects. WebSocketLink tells nothing after Close,
        // so a late error of a replaced link does not clear its successor.
        mSocket = null;
    }

    public void OnClosed(string message)
    {
        DebugLog("OnClose:" + message);
        mSocket = null;
    }

    private static void OnWheelReward(JObject message)
    {
        int count = JsonUtils.GetInt(message, "add");
        var item = new RewardItemData(JsonUtils.GetString(message, "type"), count, count);
        if (item.PropertyName is PropertyNames.IndentProp1 or PropertyNames.IndentProp2 or PropertyNames.IndentProp3 or PropertyNames.IndentProp4)
            IndentMissionMgr.Instance.GainReward([item]);
        Recount.Amounts();
        AutoDropRewardMgr.Instance.OnDropReward(item);
    }

    private static void DebugLog(string text) => Debug.Log("[WebSocketClient]" + text);
}
