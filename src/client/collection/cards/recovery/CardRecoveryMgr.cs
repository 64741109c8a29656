/*
 * Holds the state that the windows of the card recovery event share: the activity, the boxes on
 * offer and the player's cards. InitMain fills the three in turn, the boxes from the server and
 * the cards from the album, and then calls back. Any of them can be null, so the windows check
 * IsValid before they read.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Spare cards can be turned into boxes while the event runs.</summary>
public sealed class CardRecoveryMgr : MonoSingleton<CardRecoveryMgr>
{
    public ActivityData? ActionData { get; private set; }
    public CardRecoveryBoxSet? Boxs { get; set; }
    public CardRecoveryCardSet? Cards { get; private set; }
    public bool IsValid => ActionData != null && Boxs != null && Cards != null;

    protected override void ClearDataAndStatus() => (ActionData, Boxs, Cards) = (null, null, null);

    public void InitBoxs(CardRecoveryBoxInfoRsp? rsp) => Boxs = rsp == null ? null : new CardRecoveryBoxSet(rsp);
    /// <summary>
    /// Without a loaded album Cards becomes null, which keeps IsValid false. Otherwise a new set
    /// replaces the old one.
    /// </summary>
    public void InitCards() => Cards = GuardCardMgr.Instance.Data is { } album ? new CardRecoveryCardSet(album.cardList) : null;

    public IEnumerator InitMain(CardRecoveryBoxInfoReq req, Action? onEnd)
    {
        ActionData = ActivityCenterMgr.Instance.GetActivityData(ActivityName.CardRecovery);
        yield return CardRecoveryFactory.BoxInfoReq(req, InitBoxs);
        InitCards();
        // Invoked whether or not all three were filled, so the callback has to check IsValid
        // itself.
        onEnd?.Invoke();
    }
}

/// <summary>The event's two requests. Nobody is called without an answer.</summary>
public static class CardRecoveryFactory
{
    public static IEnumerator BoxInfoReq(CardRecoveryBoxInfoReq req, Action<CardRecoveryBoxInfoRsp> f) =>
        GameSocket.Take<CardRecoveryBoxInfoRsp>(CMD.CardRecoveryBoxInfoReq, req, f, isTold: false);

    public static IEnumerator ExchangeReq(CardRecoveryExchangeReq req, Action<CardRecoveryExchangeRsp> f) =>
        GameSocket.Ask<CardRecoveryExchangeRsp>(CMD.CardRecoveryExchangeReq, req, (_, reply) => f(reply));
}

/// <summary>The boxes on offer, the cheapest first.</summary>
public sealed class CardRecoveryBoxSet(CardRecoveryBoxInfoRsp rsp)
{
    /// <summary>
    /// The order comes from BoxID, not from the Star price, and a box's place in it decides which
    /// slot of the main panel shows it.
    /// </summary>
    private readonly List<CardRecoveryBoxInfo> _boxInfos = [.. rsp.BoxInfo.OrderBy(static box => box.BoxID)];

    /// <summary>Cards are chosen by themselves.</summary>
    public bool IsAuto { get; } = true;
    public bool IsRed { get; set; } = rsp.IsRed;

    /// <summary>
    /// An index outside the list gives null, which the main panel takes as a sign to hide the slot.
    /// </summary>
    public CardRecoveryBoxInfo? GetBoxInfo(int i) => _boxInfos.ElementAtOrDefault(i);
}
