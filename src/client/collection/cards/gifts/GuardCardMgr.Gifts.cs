/*
 * Carries the album's traffic with the server about gifts: sending a card, reading the news and
 * learning which gold cards may be given. Sending goes through RequestSendCard, which picks the
 * gold or the ordinary request by means of exchangeCardInfos. That list is filled by
 * GetGoldCardExchangeInfo, so until it has been fetched every card is sent the ordinary way. A
 * null reply stands for failure throughout.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A gold card that may be given away while its event runs.</summary>
public sealed class GoldCardExchangeInfo(CardInfo info)
{
    public long CardID { get; } = info.CardID;
    public bool GroupLock { get; } = info.GroupUnlock;
    public bool CardLock { get; } = info.CardUnlock;
    public long SendLimit { get; } = info.SendLimit;
    public long SendTimes { get; } = info.SendTimes;
    public long Total { get; } = info.Total;
    public long Receive { get; } = info.Receive;
}

// Cards that friends give each other.
public sealed partial class GuardCardMgr
{
    /// <summary>What the last run of the event named.</summary>
    public List<GoldCardExchangeInfo> exchangeCardInfos { get; } = [];

    /// <summary>
    /// Being listed isn't enough: the list keeps its cards after the event is over, so the event
    /// must also have at least one second left.
    /// </summary>
    public bool IsExchangeGoldCard(long cardId) =>
        exchangeCardInfos.Exists(card => card.CardID == cardId) && ActivityCenterMgr.Instance.GetActivityData(ActivityName.GoldCardExchange) is { LeftSecond: >= 1 };
    public bool CheckIsExchangeGoldCard(long cardId) => IsExchangeGoldCard(cardId);

    /// <summary>The caller takes the copy out of the album when this succeeds.</summary>
    public void SendCard(long cardId, int fuid, Action<bool>? callback) => StartRoutine(UIManager.ActOnce(RequestSendCard(cardId, fuid, callback), WinID.UIGuardCardExchangePanel));

    /// <summary>
    /// The way is chosen when this is called, not when the returned routine runs. Either way the
    /// callback gets true only if a reply came.
    /// </summary>
    public IEnumerator RequestSendCard(long cardId, int fuid, Action<bool>? callback) => IsExchangeGoldCard(cardId)
        ? SendGoldCard(cardId, fuid, callback)
        : GameSocket.Ask<GuardCardSendRsp>(CMD.GameGuardCardSendReq, new GuardCardSendReq { CardID = cardId, FUid = fuid }, reply => callback?.Invoke(reply != null));

    public IEnumerator SendGoldCard(long cardId, int fuid, Action<bool>? callback)
    {
        var request = new SendGoldCardReq { CardID = cardId, SendUID = Global.UserData.Uid.ToString(CultureInfo.InvariantCulture), ReceiveUID = fuid.ToString(CultureInfo.InvariantCulture) };
        return GameSocket.Ask<SendGoldCardRsp>(CMD.GameSendGoldCardReq, request, reply => callback?.Invoke(reply != null));
    }

    public void GetGuardCardMessage(Action<List<GuardCardMessageItemData>>? callback) => StartRoutine(RequestGuardCardMessage(callback));

    /// <summary>
    /// A failed request reaches the callback as an empty list, so callers can't tell it from having
    /// no news.
    /// </summary>
    private static IEnumerator RequestGuardCardMessage(Action<List<GuardCardMessageItemData>>? callback) =>
        GameSocket.Ask<GuardCardMessageRsp>(CMD.GameGuardCardMsgReq, new GuardCardMessageReq(),
            reply => callback?.Invoke([.. (reply?.List ?? []).Select(static item => new GuardCardMessageItemData(item))]), isTold: false);

    /// <summary>Ends at once; the callback comes with the answer, whatever it is. Without one nobody waits, and nothing covers the screen.</summary>
    public IEnumerator GetGoldCardExchangeData(Action? callback)
    {
        // The album has to be there before the gold cards are asked for, so the routine waits for
        // it when Data is still null.
        if (Data == null)
        {
            bool isDone = false;
            GetGuardCardInfo(_ => isDone = true, callback != null);
            yield return Wait.Until(() => isDone);
        }
        if (callback == null)
            StartRoutine(GetGoldCardExchangeInfo(null));
        else
            GameStateUtils.ActiveLoadingUntil(GetGoldCardExchangeInfo(_ => callback()));
    }

    public IEnumerator GetGoldCardExchangeInfo(Action<GetGoldCardInfoRsp?>? callback) =>
        GameSocket.Ask<GetGoldCardInfoRsp>(CMD.GameGoldCardInfoReq, new GetGoldCardInfoReq(), reply =>
        {
            // On failure the cards of the last answer stay, and the callback below still runs,
            // with null.
            if (reply == null)
                Debug.LogError("GetGoldCardExchangeInfo err");
            else
            {
                // The same list is refilled rather than replaced, so whoever holds it sees the new
                // cards.
                exchangeCardInfos.Clear();
                exchangeCardInfos.AddRange(reply.Data.Select(static card => new GoldCardExchangeInfo(card)));
            }
            callback?.Invoke(reply);
        }, isTold: false);
}
