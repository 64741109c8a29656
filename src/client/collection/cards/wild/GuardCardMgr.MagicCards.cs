/*
 * Looks after wild cards for the album manager: it books gains, asks the server what is held,
 * exchanges a wild card for a chosen card and watches for expiry. Answers are written into Data,
 * which is null until the album is there, and callbacks get true only on success. Both exchanges
 * run inside UnderLoading. The ordinary one also raises isGetCardRewardDelay, which the use dialog
 * lowers through the callback it gives the success window.
 */
using System.Collections;

namespace Snoutkin.Client;

// Wild cards: what is held, when it runs out, and turning one into a missing card.
public sealed partial class GuardCardMgr
{
    /// <summary>What is in force now, and until when, the server knows: a gain can change both.</summary>
    public void OnGainMagicCardReward(RewardItemData reward)
    {
        Data?.AddMagicCard(reward);
        // Diamond wild cards have a request of their own, so only the other kinds are asked for
        // again here.
        if (reward.PropertyName != PropertyNames.MagicCardDiamond)
            StartRoutine(RequestMagicCardInfo(null));
    }

    public IEnumerator RequestMagicCardInfo(Action<bool>? callback) =>
        GameSocket.Ask<GuardCardMagicTriggerRsp>(CMD.GameGuardCardMagicTriggerReq, new GuardCardMagicTriggerReq(), reply =>
        {
            if (reply != null)
                Data?.ParseMagicCard(reply.MagicCard);
            callback?.Invoke(reply != null);
        }, isTold: false);

    /// <summary>After a success full sets wait until the new card has been shown.</summary>
    public IEnumerator RequestMagicCardExchange(long cardId, Action<bool>? callback)
    {
        // This method has no yield of its own, so the flag is set as soon as it is called, before
        // the returned coroutine takes its first step and long before an answer.
        isGetCardRewardDelay = true;
        return UnderLoading(UIManager.ActOnce(GameSocket.Ask<GuardCardMagicExchangeRsp>(CMD.GameGuardCardMagicExchangeReq, new GuardCardMagicExchangeReq { CardId = cardId }, reply =>
        {
            // A failure lifts the delay at once, because no success window will follow to lift it.
            isGetCardRewardDelay = reply != null;
            if (reply != null)
                Data?.ParseMagicCard(reply.MagicCard);
            callback?.Invoke(reply != null);
        }), WinID.MagicCardExchangePanel, WinID.GuardMagicCardUseDialog));
    }

    private bool _hasDiamondMagicCards;

    /// <summary>Asked for with the album, until an answer has come.</summary>
    public IEnumerator RequestDiamondMagicCardInfo()
    {
        DiamondMagicCardInfoRsp? cards = null;
        yield return GameSocket.Ask<DiamondMagicCardInfoRsp>(CMD.DiamondMagicCardInfoReq, new DiamondMagicCardInfoReq(), reply => cards = reply, isTold: false);
        if (cards == null)
            yield break;
        _hasDiamondMagicCards = true;
        // The answer can come before the album. It waits in cards until Data exists and is booked
        // then, instead of being lost.
        yield return Wait.Until(() => Data != null);
        Data!.ParseDiamondMagicCard(cards);
    }

    public IEnumerator RequestDiamondMagicCardExchange(int magicCardId, long cardId, Action<bool>? callback) =>
        UnderLoading(GameSocket.Ask<DiamondMagicCardExchangeRsp>(CMD.DiamondMagicCardExchangeReq,
            new DiamondMagicCardExchangeReq { DiamondMagicCardID = magicCardId, DiamondCardID = (int)cardId }, reply =>
            {
                // A reply without a card counts as a failure too, and the wild card then stays in
                // Data.
                bool isDone = reply?.ExchangedCard != null;
                if (isDone)
                    Data?.RemoveDiamondMagicCard(magicCardId);
                callback?.Invoke(isDone);
            }));

    private static IEnumerator UnderLoading(IEnumerator request)
    {
        var loading = GameStateMgr.Instance.LoadingActive;
        loading.SetValue(true, GameStateChannel.GuardCard);
        try
        {
            yield return request;
        }
        finally
        {
            // In a finally, so that this channel's loading state is also switched off if the
            // coroutine is disposed midway.
            loading.SetValue(false, GameStateChannel.GuardCard);
        }
    }

    private IEnumerator CheckMagicCardExpire()
    {
        yield return Wait.Until(() => Data != null);
        while (true)
        {
            yield return Yielders.GetWaitForSeconds(1);
            // With |= a second without expiry leaves an earlier true standing. The right side is
            // evaluated even when the flag is already true, so the check isn't skipped.
            hasNewMsg |= Data!.CheckMagicCardExpire();
        }
    }
}
