/*
 * Draws one set in the exchange panel's list, with a bar that folds its cards away, and lets the
 * player choose a card. SetData fills the row, and a tap on the bar resizes it and reports the new
 * state through onFold. The choice travels by events: a tapped card sends
 * SelectedExchangeCardItem, the card items that hear it renew their marks, and the tapped one
 * reports to the panel with UpdateExchangeCardBtn.
 */
namespace Snoutkin.Client;

/// <summary>A set with the cards that a wild card can become; it folds away.</summary>
public sealed class MagicCardExchangeItem : Component
{
    private const int SepCount = 3;
    private const float TopHeight = 74, CardHeight = 222;

    [Child("Bar")] private Button _titleBtn = null!;
    [Child("Bar/Name")] private Text _nameText = null!;
    [Child("Bar/Num")] private Text _progressText = null!;
    [Child("Bar/Icon")] private UICdnImage _groupIcon = null!;
    [Child("Bar/RewardRow")] private RewardTipsView _rewards = null!;
    [Child("Bar/Arrow")] private Node _arrow = null!;
    [Child("Cards")] private Node _cards = null!;
    private List<MagicCardExchangeCardItem> _items = [];
    private Action<bool>? _onFold;
    private int _count;
    private bool _isOpen;

    /// <summary>
    /// Static, because the panel needs heights by index, without a row at hand. Cards fill rows of
    /// 3, rounded up: 4 cards take 2 rows, so 74 + 2 * 222 = 518. An open set without cards still
    /// gets one row, 296 in all, and a folded set is 74 high.
    /// </summary>
    public static float HeightOf(int cards, bool isOpen) => TopHeight + (isOpen ? Math.Max(1, (cards + SepCount - 1) / SepCount) * CardHeight : 0);

    protected override void Awake()
    {
        _items = _cards.GetAllInChildren<MagicCardExchangeCardItem>();
        _titleBtn.OnClick += () =>
        {
            // Resized before the callback runs, since the panel then tells the list that the row's
            // size has changed.
            Fold(!_isOpen);
            _onFold?.Invoke(_isOpen);
        };
    }

    private void Fold(bool isOpen)
    {
        _isOpen = isOpen;
        _cards.SetActive(isOpen);
        _arrow.Rotation = isOpen ? 0 : 180;
        Node.SizeDelta = (Node.SizeDelta.X, HeightOf(_count, isOpen));
    }

    public void SetData(GuardCardGroupData group, List<GuardCardCardData> cards, GuardCardCardData? selected, bool isOpen, Action<bool> onFold)
    {
        (_count, _onFold) = (cards.Count, onFold);
        _nameText.Content = group.Name;
        _progressText.Content = StringUtils.Format("{0}/{1}", group.GetCollectedCardNum(), group.CardDatas.Count);
        _rewards.SetData(GuardCardMgr.Instance.RewardsOf(group));
        _groupIcon.LoadByRawUrl = true;
        _groupIcon.Url = group.GroupIconFullUrl;
        for (int i = 0; i < _items.Count; i++)
        {
            _items[i].Node.SetActive(i < cards.Count);
            if (i < cards.Count)
                _items[i].SetData(cards[i], selected);
        }
        // Needs _count, set at the top, for the height. It doesn't call _onFold, so filling a row
        // leaves the panel's record of folded sets alone.
        Fold(isOpen);
    }
}

/// <summary>One card to choose.</summary>
public sealed class MagicCardExchangeCardItem : Component
{
    [Child("Card")] private GuardCardItem _cardItem = null!;
    [Child("Tap")] private Button _button = null!;
    [Child("Selected")] private Node _selectedIcon = null!;
    private GuardCardCardData? _cardData;

    protected override void Awake()
    {
        _button.OnClick += () =>
        {
            AudioPlayer.Play(AudioNames.UIClick);
            EventCenter.Invoke(EventNames.SelectedExchangeCardItem, _cardData);
        };
        this.Hear(EventNames.SelectedExchangeCardItem, OnSelected);
    }
    public void SetData(GuardCardCardData card, GuardCardCardData? selected)
    {
        _cardData = card;
        _cardItem.SetItem(card, GuardCardCardData.CardStatus.Own);
        // A row can be filled anew for another set, so the mark follows the panel's choice and not
        // what the row showed before.
        _selectedIcon.SetActive(card == selected);
    }

    /// <summary>A second tap takes the choice back.</summary>
    private void OnSelected(object? card)
    {
        // The old mark must be read before it is changed below. If A is marked and B is tapped, A
        // clears its mark silently and only B reports; if A is tapped again, it reports null,
        // which locks the confirm button.
        bool isMine = ReferenceEquals(card, _cardData), isChosen = isMine && !_selectedIcon.IsActive;
        _selectedIcon.SetActive(isChosen);
        if (isMine)
            EventCenter.Invoke(EventNames.UpdateExchangeCardBtn, isChosen ? _cardData : null);
    }
}
