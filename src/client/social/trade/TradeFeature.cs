/*
 * Registers the trade manager, its windows and its socket messages.
 */
namespace Snoutkin.Client;

public sealed class TradeFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<TradeSystemMgr>(59);
        on.Windows("TradeSystem", WinID.UITradePanel, WinID.UIDonatePanel, WinID.UITradeFriendList);
        on.Window(WinID.UITradeMsg, "TradeSystem/UI_TradeMsg");
        // All these messages raise the same event, so a listener must tell them apart by the json
        // it is given.
        foreach (string message in (ReadOnlySpan<string>)[SocketMessageType.GameTradeSend, SocketMessageType.GameTradeExchange,
            SocketMessageType.GameTradeAgree, SocketMessageType.GameTradeRefuse])
            on.Push(message, static json => EventCenter.Invoke(EventNames.GameTradeEvent, json));
    }
}
