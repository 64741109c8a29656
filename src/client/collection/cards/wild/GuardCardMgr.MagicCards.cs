using System.Collections;
using Google.Protobuf;

namespace Snoutkin.Client;

// Wild cards: what is held, when it runs out, and turning one into a missing card.
public sealed partial class GuardCardMgr
{
    public void OnGainMagicCardReward(RewardItemData reward) => Data?.AddMagicCard(reward);

    public IEnumerator RequestMagicCardInfo(Action<bool>? callback)
    {
        GuardCardMagicTriggerRsp? reply = null;
        yield return GameSocket.SendProto((int)CMD.GameGuardCardMagicTriggerReq, new GuardCardMagicTriggerReq(), (_, message) => reply = message as GuardCardMagicTriggerRsp);
        if (reply?.Head?.Code == 0)
            Data?.ParseMagicCard(reply.MagicCard);
        callback?.Invoke(reply?.Head?.Code == 0);
    }

    /// <summary>After a success full sets wait until the new card has been shown.</summary>
    public IEnumerator RequestMagicCardExchange(long cardId, Action<bool>? callback)
    {
        GuardCardMagicExchangeRsp? reply = null;
        isGetCardRewardDelay = true;
        try
        {
            yield return SendUnderLoading(CMD.GameGuardCardMagicExchangeReq, new GuardCardMagicExchangeReq { CardId = cardId }, message => reply = message as GuardCardMagicExchangeRsp);
        }
        finally
        {
            isGetCardRewardDelay = reply?.Head?.Code == 0;
        }
        if (reply?.Head is { Code: not 0 } head)
            NetworkUtils.ResultErrHandle(head.Code);
        if (reply?.Head?.Code == 0)
            Data?.ParseMagicCard(reply.MagicCard);
        callback?.Invoke(reply?.Head?.Code == 0);
    }

    public IEnumerator RequestDiamondMagicCardInfo()
    {
        DiamondMagicCardInfoRsp? reply = null;
        yield return GameSocket.SendProto((int)CMD.DiamondMagicCardInfoReq, new DiamondMagicCardInfoReq(), (_, message) => reply = message as DiamondMagicCardInfoRsp);
        if (reply?.Head?.Code != 0)
            yield break;
        yield return Wait.Until(() => Data != null);
        Data!.ParseDiamondMagicCard(reply);
    }

    public IEnumerator RequestDiamondMagicCardExchange(int magicCardId, long cardId, Action<bool>? callback)
    {
        DiamondMagicCardExchangeRsp? reply = null;
        yield return SendUnderLoading(CMD.DiamondMagicCardExchangeReq,
            new DiamondMagicCardExchangeReq { DiamondMagicCardID = magicCardId, DiamondCardID = (int)cardId }, message => reply = message as DiamondMagicCardExchangeRsp);
        bool isDone = reply is { Head.Code: 0, ExchangedCard: not null };
        if (isDone)
            Data?.RemoveDiamondMagicCard(magicCardId);
        callback?.Invoke(isDone);
    }

    private static IEnumerator SendUnderLoading(CMD command, IMessage request, Action<IMessage?> onReply)
    {
        var loading = GameStateMgr.Instance.LoadingActive;
        loading.SetValue(true, GameStateChannel.GuardCard);
        try
        {
            yield return GameSocket.SendProto((int)command, request, (_, message) => onReply(message));
        }
        finally
        {
            loading.SetValue(false, GameStateChannel.GuardCard);
        }
    }

    private IEnumerator CheckMagicCardExpire()
    {
        yield return Wait.Until(() => Data != null);
        while (true)
        {
            yield return Yielders.GetWaitForSeconds(1);
            hasNewMsg |= Data!.CheckMagicCardExpire();
        }
    }
}
