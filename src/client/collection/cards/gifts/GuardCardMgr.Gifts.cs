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
    public List<GoldCardExchangeInfo> exchangeCardInfos { get; } = [];

    public bool IsExchangeGoldCard(long cardId) => exchangeCardInfos.Exists(card => card.CardID == cardId);
    public bool CheckIsExchangeGoldCard(long cardId) => IsExchangeGoldCard(cardId);

    /// <summary>The caller takes the copy out of the album when this succeeds.</summary>
    public void SendCard(long cardId, int fuid, Action<bool>? callback) => StartRoutine(RequestSendCard(cardId, fuid, callback));

    public IEnumerator RequestSendCard(long cardId, int fuid, Action<bool>? callback)
    {
        if (IsExchangeGoldCard(cardId))
        {
            yield return SendGoldCard(cardId, fuid, callback);
            yield break;
        }
        GuardCardSendRsp? reply = null;
        yield return GameSocket.SendProto((int)CMD.GameGuardCardSendReq, new GuardCardSendReq { CardID = cardId, FUid = fuid }, (_, message) => reply = message as GuardCardSendRsp);
        callback?.Invoke(reply?.Head?.Code == 0);
        if (reply?.Head is { Code: not 0 } head)
            NetworkUtils.ResultErrHandle(head.Code);
    }

    public IEnumerator SendGoldCard(long cardId, int fuid, Action<bool>? callback)
    {
        SendGoldCardRsp? reply = null;
        var request = new SendGoldCardReq { CardID = cardId, SendUID = Global.UserData.Uid.ToString(CultureInfo.InvariantCulture), ReceiveUID = fuid.ToString(CultureInfo.InvariantCulture) };
        yield return GameSocket.SendProto((int)CMD.GameSendGoldCardReq, request, (_, message) => reply = message as SendGoldCardRsp);
        if (reply?.Head?.Code != 0)
            NetworkUtils.ReportFailure(reply?.Head);
        callback?.Invoke(reply?.Head?.Code == 0);
    }

    public void GetGuardCardMessage(Action<List<GuardCardMessageItemData>>? callback) => StartRoutine(RequestGuardCardMessage(callback));

    private static IEnumerator RequestGuardCardMessage(Action<List<GuardCardMessageItemData>>? callback)
    {
        GuardCardMessageRsp? reply = null;
        yield return GameSocket.SendProto((int)CMD.GameGuardCardMsgReq, new GuardCardMessageReq(), (_, message) => reply = message as GuardCardMessageRsp);
        callback?.Invoke(reply?.Head?.Code == 0 ? [.. reply.List.Select(static item => new GuardCardMessageItemData(item))] : []);
    }

    /// <summary>Ends at once; the callback comes with the answer, whatever it is.</summary>
    public IEnumerator GetGoldCardExchangeData(Action? callback)
    {
        if (Data == null)
        {
            bool isDone = false;
            GetGuardCardInfo(_ => isDone = true, true);
            yield return Wait.Until(() => isDone);
        }
        GameStateUtils.ActiveLoadingUntil(GetGoldCardExchangeInfo(_ => callback?.Invoke()));
    }

    public IEnumerator GetGoldCardExchangeInfo(Action<GetGoldCardInfoRsp?>? callback)
    {
        GetGoldCardInfoRsp? reply = null;
        yield return GameSocket.SendProto((int)CMD.GameGoldCardInfoReq, new GetGoldCardInfoReq(), (_, message) => reply = message as GetGoldCardInfoRsp);
        if (reply?.Head?.Code == 0)
            exchangeCardInfos.AddRange(reply.Data.Select(static card => new GoldCardExchangeInfo(card)));
        else
            Debug.LogError("GetGoldCardExchangeInfo err");
        callback?.Invoke(reply);
    }
}
