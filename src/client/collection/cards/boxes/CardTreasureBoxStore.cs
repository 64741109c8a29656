/*
 * Lists the card boxes on sale and opens the buying panel for a chosen one. On opening, the store
 * requests the offers behind a loading display, and InitView hands them to the fixed rows found in
 * OnAwake. A row keeps its offer in _itemData, draws itself from it and passes it on when its
 * button is clicked.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The album's own shop: boxes of three kinds.</summary>
public sealed class CardTreasureBoxStore : UIWin
{
    [Child("Panel/Content")] private Node _content = null!;
    private List<CardTreasureBoxItem> _boxItems = [];

    protected override void OnAwake()
    {
        base.OnAwake();
        _boxItems = _content.GetAllInChildren<CardTreasureBoxItem>();
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        UILoading.ShowLoading(this, GuardCardMgr.Instance.GetGuardBoxProductList(InitView));
    }

    private void InitView(List<GuardBoxProductItemData> offers)
    {
        // Offers of unknown type are dropped before rows are assigned, so they leave no gap
        // between the boxes.
        var boxes = offers.FindAll(static offer => offer.Type != GuardBoxType.Unknown);
        for (int i = 0; i < _boxItems.Count; i++)
        {
            // With three rows and two boxes, the third row is hidden; boxes beyond the last row
            // are not shown.
            _boxItems[i].Node.SetActive(i < boxes.Count);
            if (i < boxes.Count)
                _boxItems[i].SetData(boxes[i]);
        }
    }
}

/// <summary>One kind of box: how many cards, for how much, from which island on.</summary>
public sealed class CardTreasureBoxItem : Component
{
    [Child("Name")] private Text _nameText = null!;
    [Child("Cards/Text")] private Text _cardNumText = null!;
    [Child("Icon")] private Image _boxIcon = null!;
    [Child("Lock")] private Node _lockMask = null!;
    [Child("Unlock")] private Text _unlockText = null!;
    [Child("Buy")] private Button _buyBtn = null!;
    [Child("Buy/Price")] private RewardPreviewItem _previewItem = null!;
    [Child("Addition")] private Node _addition = null!;
    [Child("Addition/Text")] private Text _addNumText = null!;
    [FromTemplate] private List<Sprite> _boxList = [];
    private GuardBoxProductItemData? _itemData;

    protected override void Awake() => _buyBtn.OnClick += OnBuyHandle;

    public void SetData(GuardBoxProductItemData itemData)
    {
        // Set first, because IsShow below and the later click both read it.
        _itemData = itemData;
        _nameText.Content = itemData.Name;
        _cardNumText.Content = StringUtils.FormatLanguage("Store.GuardBox.CardNum", itemData.CardNum);
        // Type 1 takes sprite 0. Unlike CardBox, a type without a sprite clears the icon, so a
        // reused row does not keep the picture of another box.
        _boxIcon.Sprite = _boxList.ElementAtOrDefault((int)itemData.Type - 1);
        _previewItem.SetItem(itemData.Price);
        _addition.SetActive(IsShow());
        _addNumText.Content = string.Create(CultureInfo.InvariantCulture, $"+{itemData.BonusCardNum}");
        _lockMask.SetActive(itemData.IsLocked);
        _unlockText.Node.SetActive(itemData.IsLocked);
        _unlockText.Content = StringUtils.FormatLanguage("GuardCard.MainPanel.Unlock.Tips", itemData.OpenOrbelle);
        // A locked box swaps its buy button for the mask and the text saying what opens it, so it
        // cannot be bought from this row.
        _buyBtn.Node.SetActive(!itemData.IsLocked);
    }

    /// <summary>
    /// False as well before SetData has run, when there is no offer yet.
    /// </summary>
    public bool IsShow() => _itemData is { HasBonus: true };

    private void OnBuyHandle()
    {
        // While a completion reward is being fetched the click is only logged, and the buying
        // panel stays closed.
        if (GuardCardMgr.Instance.IsGetCompleteReward)
            Debug.Log("GuardCardMgr.Instance.IsGetCompleteReward true");
        else if (_itemData != null)
            UIManager.Open(WinID.CardTreasureBoxBuyPanel, new CardTreasureBoxBuyParam(_itemData));
    }
}
