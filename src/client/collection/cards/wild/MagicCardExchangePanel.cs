/*
 * Offers the cards that a wild card can become. OnOpen fetches the sets that suit its kind,
 * Rebuild drops the choice and sizes the list, and OnRequestItem fills the rows on demand. The
 * chosen card arrives through UpdateExchangeCardBtn and unlocks the confirm button, which opens
 * the use dialog. Row heights, row contents and the empty hint all take their cards from CardsOf,
 * and so agree with each other.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Which card shall the wild card become? Sets that lack few cards come first.</summary>
public sealed class MagicCardExchangePanel : UIWin
{
    [Child("Panel/Content/List")] private VirtualList _list = null!;
    [Child("Panel/Content/NoDataHint")] private Node _noDataHint = null!;
    [Child("Panel/Content/Card")] private MagicGuardCardItem _card = null!;
    [Child("Panel/Content/Missing")] private UICheckButton _checkBtn = null!;
    [Child("Panel/Content/StarWorth")] private DiamondCardStarWorthTips _starWorth = null!;
    [Child("Panel/Content/Confirm")] private Button _confirmBtn = null!;
    /// <summary>
    /// Ids of the sets that the player has folded. A set that isn't in here is open, so after Clear
    /// they all are. Kept in the panel, because a row can be filled with another set.
    /// </summary>
    private readonly HashSet<long> _closed = [];
    private List<GuardCardGroupData> _unCompleteList = [];
    private RewardItemData? _cardRewardData;
    private GuardCardCardData? _selectedCard;

    public static IEnumerator Show(RewardItemData cardRewardData) => UIManager.Instance.OpenWin(WinID.MagicCardExchangePanel, null, cardRewardData);

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.UpdateExchangeCardBtn, OnSelected);
        // Relies on the lock set in OnSelected for a chosen card, and on OnOpen for the wild card,
        // since it closes the window when there is none.
        _confirmBtn.OnClick += () => CoroutineProxy.Start(GuardMagicCardUseDialog.Show(new GuardMagicCardUseDialog.OpenParam(_selectedCard!, _cardRewardData!)));
        _checkBtn.SetCheckBtnStatus(true);
        _checkBtn.SetValueChangeCallback(_ => Rebuild());
        _list.GetItemSize = i => MagicCardExchangeItem.HeightOf(CardsOf(_unCompleteList[i]).Count, IsUnfolded(_unCompleteList[i]));
        _list.OnRequestItem = OnRequestItem;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _cardRewardData = openParams as RewardItemData;
        if (_cardRewardData == null)
        {
            CloseWithoutParam();
            return;
        }
        _card.SetData(_cardRewardData);
        _starWorth.Node.SetActive(_cardRewardData.PropertyName == PropertyNames.MagicCardDiamond);
        _unCompleteList = GuardCardMgr.Instance.GetGroupsCanUseMagicCard(_cardRewardData.PropertyName);
        _closed.Clear();
        // The filter starts on only if it leaves at least one set with a card. Otherwise it starts
        // off, so that the list doesn't open empty while there are cards to offer without it.
        _checkBtn.SetCheckBtnStatus(_unCompleteList.Exists(group => group.GetCardsCanUseMagicCard(_cardRewardData.PropertyName, true).Count > 0));
        Rebuild();
    }

    private List<GuardCardCardData> CardsOf(GuardCardGroupData group) =>
        group.GetCardsCanUseMagicCard(_cardRewardData?.PropertyName ?? "", _checkBtn.IsChecked);

    private bool IsUnfolded(GuardCardGroupData group) => !_closed.Contains(group.GroupId);

    private void Rebuild()
    {
        // The choice is dropped first, because the chosen card may not be in the list under the
        // new filter, and could still be confirmed unseen.
        OnSelected(null);
        bool isNoneMissing = _unCompleteList.TrueForAll(group => CardsOf(group).Count == 0);
        _noDataHint.SetActive(isNoneMissing);
        // A set without cards keeps its row as long as another set has some. Only when all are
        // empty does the list get 0 rows and the hint appear.
        _list.Rebuild(isNoneMissing ? 0 : _unCompleteList.Count);
    }

    private void OnRequestItem(VirtualListItem item)
    {
        var group = _unCompleteList[item.Index];
        item.gameObject.Get<MagicCardExchangeItem>()!.SetData(group, CardsOf(group), _selectedCard, IsUnfolded(group), isOpen =>
        {
            if (isOpen)
                _closed.Remove(group.GroupId);
            else
                _closed.Add(group.GroupId);
            // Comes after the change to _closed, which GetItemSize reads to work out the new
            // height.
            _list.NotifyItemSizeChanged(item.gameObject);
        });
    }

    private void OnSelected(object? card)
    {
        _selectedCard = card as GuardCardCardData;
        Utils.SetButtonLocked(_confirmBtn, _selectedCard == null);
    }
}

/// <summary>How many stars a diamond star counts for.</summary>
public sealed class DiamondCardStarWorthTips : Component
{
    [Child("Text")] private Text _starWorthText = null!;

    /// <summary>
    /// Read afresh whenever the tip is enabled. A worth of 5 shows as =5.
    /// </summary>
    protected override void OnEnable() => _starWorthText.Content = StringUtils.Format("={0}", SeasonCardMgr.Instance.DiamondCardStarWorth);
}
