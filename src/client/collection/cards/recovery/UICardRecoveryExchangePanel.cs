/*
 * Lets the player pick the cards that pay for one box, and sends the exchange. The window works on
 * the card set held by CardRecoveryMgr: Choose fills or resets the selection, the list rows change
 * it card by card, and each change ends in ShowProgress, which compares stars with the price and
 * locks or unlocks the confirm button. OnConfirm turns the selection into a request; Exchange
 * waits for the answer, shows the rewards and then opens the main panel again.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Which spare cards go for the box?</summary>
public sealed class UICardRecoveryExchangePanel : UIWin
{
    [Child("Panel/Content/List")] private VirtualList _list = null!;
    [Child("Panel/Content/Icon")] private RewardPreviewItem _icon = null!;
    [Child("Panel/Content/Auto")] private UICheckButton _auto = null!;
    [Child("Panel/Content/ProgressBar/Fill")] private UIFillSlicedImage _bar = null!;
    [Child("Panel/Content/ProgressBar/Text")] private Text _rateText = null!;
    [Child("Panel/Content/Tips")] private Text _tips = null!;
    [Child("Panel/Content/Confirm")] private Button _confirmBtn = null!;
    private CardRecoveryBoxInfo _box = null!;
    private CardRecoveryCardSet _cards = null!;
    /// <summary>
    /// True from the tap until the request ends, so that a second tap can't send the same cards
    /// twice.
    /// </summary>
    private bool _isAsking;

    protected override void OnAwake()
    {
        base.OnAwake();
        _icon.DisableClick();
        _confirmBtn.OnClick += OnConfirm;
        _auto.SetValueChangeCallback(_ => Choose());
        _list.OnRequestItem = item => item.gameObject.Get<UIRecoveryCardListItem>()!.InitView(_cards.GetCardsByIndex(item.Index), ShowProgress);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is not CardRecoveryBoxInfo box || !CardRecoveryMgr.Instance.IsValid)
        {
            CloseWithoutParam();
            return;
        }
        (_box, _cards) = (box, CardRecoveryMgr.Instance.Cards!);
        _icon.SetItem(new RewardItemData(PropertyNames.LuckyBox, 1, 1, box.BoxID));
        _auto.SetCheckBtnStatus(CardRecoveryMgr.Instance.Boxs!.IsAuto);
        // Called directly, so a selection left over from an earlier opening is replaced whichever
        // way the check button stands.
        Choose();
    }

    private void Choose()
    {
        if (_auto.IsChecked)
            _cards.AutoSelect(_box.Star);
        else
            _cards.AutoReset();
        // Rounds up, so that a last row that is only partly filled still shows. With 3 cards in a
        // row, 7 cards would give (7 + 2) / 3 = 3 rows.
        _list.Rebuild((_cards.Count + CardRecoveryCardSet.CardsInRow - 1) / CardRecoveryCardSet.CardsInRow);
        ShowProgress();
    }

    private void ShowProgress()
    {
        long chosen = _cards.StarSelect, price = _box.Star;
        // The cast keeps 5 stars of 10 at 0.5, where whole-number division would give 0. Math.Min
        // stops the bar at 1 when 12 of 10 are chosen, and a price of 0 counts as full, so nothing
        // is divided by it.
        _bar.sliceFillAmount = price > 0 ? Math.Min(1, (float)chosen / price) : 1;
        _rateText.Content = StringUtils.FormatLanguage("CardRecovery.Exchange.Progress", chosen, price);
        _tips.Content = chosen > price ? StringUtils.FormatLanguage("CardRecovery.Exchange.Tips", chosen - price) : "";
        // Only too few stars lock the button. A surplus can be confirmed, and the tip tells how
        // large it is.
        Utils.SetButtonLocked(_confirmBtn, chosen < price);
    }

    private void OnConfirm()
    {
        if (_isAsking)
            return;
        _isAsking = true;
        var request = new CardRecoveryExchangeReq { BoxID = _box.BoxID, IsAuto = _auto.IsChecked };
        // AddRange runs the query at once, so the request holds the counts as they are at the tap,
        // whatever happens to the selection later.
        request.CardList.AddRange(_cards.Selected.Select(static card => new CardRecoveryInfo { CardID = card.CardCfg.Id, Count = card.Select }));
        GameStateUtils.ActiveLoadingUntil(UIManager.ActOnce(Exchange(request), ID));
    }

    private IEnumerator Exchange(CardRecoveryExchangeReq request)
    {
        CardRecoveryExchangeRsp? reply = null;
        try
        {
            yield return CardRecoveryFactory.ExchangeReq(request, answer => reply = answer);
        }
        finally
        {
            // In a finally, so that the flag also falls if the coroutine is disposed while it
            // waits. Otherwise OnConfirm would return early from then on.
            _isAsking = false;
        }
        // Without a reply the left side is null, and null != 0 is true, so a missing answer and an
        // error code leave by the same way. Below this check reply is not null.
        if (reply?.Head?.Code != 0)
        {
            NetworkUtils.ReportFailure(reply?.Head);
            yield break;
        }
        // The window may have gone while the request ran. The rewards are shown in either case.
        if (this.IsAlive() && IsOpened)
            CloseWithoutParam();
        new RewardDisplayInfo(reply.Rewards).SetCompleteCallback(static () =>
            UIManager.Open(WinID.UICardRecoveryMainPanel)).Display();
    }
}

/// <summary>Three cards.</summary>
public sealed class UIRecoveryCardListItem : Component
{
    private List<UIRecoveryCardItem>? _items;

    public void InitView(List<CardRecoveryCard> cards, Action onChange)
    {
        _items ??= Node.GetAllInChildren<UIRecoveryCardItem>();
        // The last row can hold fewer cards than it has slots. With 1 card, only slot 0 is shown
        // and filled.
        for (int i = 0; i < _items.Count; i++)
        {
            _items[i].Node.SetActive(i < cards.Count);
            if (i < cards.Count)
                _items[i].InitView(cards[i], onChange);
        }
    }
}

/// <summary>How many copies of this one?</summary>
public sealed class UIRecoveryCardItem : Component
{
    [Child("Card")] private GuardCardItem _cardItem = null!;
    [Child("Num/Text")] private Text _select = null!;
    [Child("Minus")] private Button _minus = null!;
    [Child("Plus")] private Button _plus = null!;
    private CardRecoveryCard _card = null!;
    private Action? _onChange;

    protected override void Awake()
    {
        // The card itself decides whether the step is possible. If it returns false, nothing is
        // drawn again and the panel isn't told.
        _minus.OnClick += () => Refresh(_card.SubSelect(1));
        _plus.OnClick += () => Refresh(_card.AddSelect(1));
    }

    public void InitView(CardRecoveryCard card, Action onChange)
    {
        (_card, _onChange) = (card, null);
        _cardItem.SetItem(card.CardCfg, GuardCardCardData.CardStatus.Own);
        // _onChange is still null here, so filling a row doesn't call ShowProgress once for each
        // card; only the player's own changes do.
        Refresh(true);
        _onChange = onChange;
    }

    private void Refresh(bool isChanged)
    {
        if (!isChanged)
            return;
        _select.Content = StringUtils.Format("{0}", _card.Select);
        Utils.SetButtonLocked(_minus, _card.Select < 1);
        Utils.SetButtonLocked(_plus, _card.IsEmpty);
        _onChange?.Invoke();
    }
}
