using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>For some time certain gold cards can be given to friends.</summary>
public sealed class GoldCardExchangeData : ActivityData
{
    private const string EndTimeKey = "GoldCardExchageEndTime";

    protected override void onInitFinish()
    {
        base.onInitFinish();
        CoroutineProxy.Start(GuardCardMgr.Instance.GetGoldCardExchangeData(null));
    }

    /// <summary>Marked in each run of the event until the player has looked at it.</summary>
    public override bool IsShowNotice() =>
        !long.TryParse(UserPrefs.GetString(EndTimeKey, ""), CultureInfo.InvariantCulture, out long seenUntil) || seenUntil <= NewDays.LocalTimeStamp;

    public override void OnActCenterEntranceClick()
    {
        base.OnActCenterEntranceClick();
        UserPrefs.SetString(EndTimeKey, (NewDays.LocalTimeStamp + LeftSecond).ToString(CultureInfo.InvariantCulture));
    }
}

/// <summary>The event's page: the cards that can be given.</summary>
public sealed class ActivityCenter_GoldCardExchange : Component
{
    private List<GoldCardExchangeItem> _items = [];

    protected override void Awake()
    {
        _items = Node.GetAllInChildren<GoldCardExchangeItem>();
        if (GuardCardMgr.Instance.exchangeCardInfos.Count == 0)
            CoroutineProxy.Start(GuardCardMgr.Instance.GetGoldCardExchangeData(RefreshCard));
    }

    protected override void OnEnable() => StartRoutine(Show());

    /// <summary>The cards below it wake after it.</summary>
    private IEnumerator Show()
    {
        yield return null;
        RefreshCard();
    }

    public void RefreshCard()
    {
        if (!this.IsAlive())
            return;
        var cards = GuardCardMgr.Instance.exchangeCardInfos;
        for (int i = 0; i < _items.Count; i++)
        {
            _items[i].Node.SetActive(i < cards.Count);
            if (i < cards.Count)
                _items[i].SetData(GuardCardMgr.Instance.GetGuardCardCardDataById(cards[i].CardID));
        }
    }
}

/// <summary>One of them; a tap shows it large, with the way to friends.</summary>
public sealed class GoldCardExchangeItem : Component
{
    [Child("Tap")] private Button _btn = null!;
    [Child("Card")] private GuardCardItem _cardItem = null!;
    private GuardCardCardData? _data;

    protected override void Awake() => _btn.OnClick += OnBtnClickHandle;

    public void SetData(GuardCardCardData data)
    {
        _data = data;
        _cardItem.SetItem(data);
    }

    private void OnBtnClickHandle()
    {
        if (_data is not { CanSendNum: > 0 } card)
            TopTip.Show(Language.GetText("GoldCard.Exchange.NotEnough"));
        else if (!card.IsUnlock)
            TopTip.Show(Language.GetText("GoldCard.Exchange.CardIsLock"));
        else
            StartRoutine(UIManager.Instance.OpenWin(WinID.UIGuardCardCardView, null, new GuardCardCardViewParams(card, false)));
    }
}
