/*
 * Holds one record for each kind of card and refills them from the server after login, after a
 * card prize has been shown, and when the panel opens. UsingCardData is the card in play; setting
 * it starts a countdown that takes the card off again when its time is over. The records live as
 * long as the manager and are only cleared and refilled, so card faces and UsingCardData can hold
 * on to them across an update.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Knows the player's function cards and which one is in use. A card changes the wheel for one spin.</summary>
public sealed partial class FunctionCardMgr : MonoSingleton<FunctionCardMgr>
{
    public readonly Dictionary<string, string> CardIconDict = new()
    {
        [PropertyNames.TwoTimesGoldCard] = "FunctionCardIconCoinX2",
        [PropertyNames.FiveTimesGoldCard] = "FunctionCardIconCoinX5",
        [PropertyNames.TenTimesGoldCard] = "FunctionCardIconCoinX10",
        [PropertyNames.FireCard] = "FunctionCardIconFire",
        [PropertyNames.ShieldCard] = "FunctionCardIconShield",
        [PropertyNames.StealCard] = "FunctionCardIconSteal",
    };

    private FunctionCardData? _usingCardData;

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.LoginSuccess, OnLoginSuccess),
        (EventNames.OpenNextOrbelleEvent, OnOpenNextOrbelleHandle),
    ];

    /// <summary>
    /// Each kind starts empty. The 1 is only a fallback: the record reads the factor of a coin card
    /// from its icon name, so X5 gives 5.
    /// </summary>
    public FunctionCardMgr() => functionCardList = [.. CardIconDict.Select(static kind => new FunctionCardData(kind.Key, kind.Value, 0, 1))];

    /// <summary>One record for each kind.</summary>
    public List<FunctionCardData> functionCardList { get; }

    public FunctionCardData? UsingCardData
    {
        get => _usingCardData;
        set
        {
            _usingCardData = value;
            // A countdown that runs for another card needs no stopping, for it ends by itself at
            // its next look at the field.
            if (value != null)
                StartRoutine(FunctionCardCountDown(value));
        }
    }

    protected override void OnAwake()
    {
        base.OnAwake();
        foreach (string kind in CardIconDict.Keys)
            RewardDataStageEventHandler.Instance.RegisterRewardDisplayDoneActionDict(kind, _ => StartRoutine(GetFunctionCardInfo(null)));
    }

    private void OnLoginSuccess(object? _) => StartRoutine(GetFunctionCardInfo(null));

    /// <summary>The new island has a new wheel.</summary>
    private void OnOpenNextOrbelleHandle(object? _)
    {
        if (_usingCardData != null)
            ReplaceWheelItems();
    }

    /// <summary>Asks for the cards. Without an answer the last ones stay.</summary>
    public IEnumerator GetFunctionCardInfo(Action<bool>? callback) => GameSocket.Ask<FunctionCardInfoRsp>(CMD.FunctionCardInfoReq, new FunctionCardInfoReq(), reply =>
    {
        // The callback hears false when there is no reply, and the records are then left
        // untouched.
        if (reply != null)
            TakeCards(reply.Data);
        callback?.Invoke(reply != null);
    });

    private void TakeCards(Tarnwick.Com.Orbelle.Proto.FunctionCardData? data)
    {
        // An answer without data therefore means that the player has no cards at all.
        functionCardList.ForEach(static kind => kind.Clear());
        if (data == null)
            return;
        foreach (var cards in (IList<FunctionCard>[])[data.Twos, data.Fives, data.Tens, data.Fires, data.Steals, data.Shields])
            InitFunctionCard(cards);
    }

    private void InitFunctionCard(IList<FunctionCard> cards)
    {
        if (cards.Count == 0)
            return;
        // The first card's id decides the record for the whole list, so a list must hold a single
        // kind. Cards of a kind without a record are passed over.
        var record = functionCardList.Find(kind => (int)PropertyNames.GetPropertyType(kind.key) == (int)cards[0].PropID);
        // The end is the sum of both fields: 600 and 1000 give 1600.
        foreach (var card in cards)
            record?.AddFunctionCard(card.Expire + card.Timestamp);
    }

    /// <summary>
    /// Does nothing while no card is in use, as no record has a null key.
    /// </summary>
    public void SubFunctionCard() => functionCardList.Find(kind => kind.key == _usingCardData?.key)?.SubFunctionCard();

    /// <summary>A card that ends before the player spins gives the wheel back its slots.</summary>
    private IEnumerator FunctionCardCountDown(FunctionCardData card)
    {
        // A spin that has begun keeps its card, even if the time runs out before the wheel stops.
        while (_usingCardData == card && (card.LeftTime > 0 || WheelMgr.Instance.IsInSpin))
            yield return Yielders.GetWaitForSeconds(1);
        // The card was cancelled or replaced meanwhile, and resetting now would spoil the wheel of
        // its successor.
        if (_usingCardData != card)
            yield break;
        _usingCardData = null;
        EventCenter.Invoke(EventNames.ResetWheelItemsEvent);
    }
}
