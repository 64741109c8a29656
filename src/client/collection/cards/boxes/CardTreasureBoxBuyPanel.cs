/*
 * Lets the player choose a number of boxes and buy them. OnOpen takes the offer from its
 * parameter, shows the box with sample cards and sets up the number picker, whose callback
 * recalculates and shows the price. The buy button compares that price with the player's balance,
 * then either sends the purchase or leads to the shop for the missing amount.
 */
using System.Globalization;

namespace Snoutkin.Client;

public sealed record CardTreasureBoxBuyParam(GuardBoxProductItemData productItemData);

/// <summary>A box and the number of its cards.</summary>
public sealed class CardBox : Component
{
    [Child("Icon")] private Image _boxImage = null!;
    [Child("Cards/Text")] private Text _cardNumText = null!;
    [FromTemplate] private List<Sprite> _boxes = [];

    public void SetData(GuardBoxProductItemData data)
    {
        // The types count from 1 and the pictures from 0, so type 1 takes picture 0. A type
        // without a picture keeps the one already there.
        if (_boxes.ElementAtOrDefault((int)data.Type - 1) is { } picture)
            _boxImage.Sprite = picture;
        _cardNumText.Content = StringUtils.FormatLanguage("Store.GuardBox.CardNum", data.CardNum);
    }
}

/// <summary>How many boxes? Two cards show what may be in them.</summary>
public sealed class CardTreasureBoxBuyPanel : UIWin
{
    [Child("Panel/Ribbon/Title")] private Text _titleText = null!;
    [Child("Panel/Content/Box")] private CardBox _cardBox = null!;
    [Child("Panel/Content/Samples")] private Node _samples = null!;
    [Child("Panel/Content/NumberPicker")] private UIEditorNumView _editorNumView = null!;
    [Child("Panel/Content/Buy")] private Button _buyBtn = null!;
    [Child("Panel/Content/Buy/Price")] private RewardPreviewItem _previewItem = null!;
    [Child("Panel/Content/Addition")] private Node _addition = null!;
    [Child("Panel/Content/Addition/Text")] private Text _addText = null!;
    private List<GuardCardItem> _cardItems = [];
    private GuardBoxProductItemData? _offer;

    protected override void OnAwake()
    {
        base.OnAwake();
        _cardItems = _samples.GetAllInChildren<GuardCardItem>();
        _buyBtn.OnClick += OnBuyHandler;
        _editorNumView.SetChangeCallback(OnChangeHandle);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _offer = (openParams as CardTreasureBoxBuyParam)?.productItemData;
        if (_offer == null)
        {
            CloseWithoutParam();
            return;
        }
        _titleText.Content = _offer.Name;
        _cardBox.SetData(_offer);
        // Bounded by both lists: with two slots and one sample, the second slot is left as it was.
        for (int i = 0; i < _cardItems.Count && i < _offer.MaybeGetCardList.Count; i++)
            _cardItems[i].SetItem(_offer.MaybeGetCardList[i], GuardCardCardData.CardStatus.Unlock);
        _addition.SetActive(_offer.HasBonus);
        _addText.Content = string.Create(CultureInfo.InvariantCulture, $"+{_offer.BonusCardNum}");
        (_editorNumView.MaxNum, _editorNumView.BuyNum) = ((int)_offer.MaxBuyNum, 1);
        // Comes after the limit and the starting number of 1 have been set, so the picker draws
        // the values of this offer.
        _editorNumView.RefreshViewInfo();
    }

    private void OnChangeHandle(int num)
    {
        // The picker may report a number while no valid offer is set; there is no price to work
        // out then.
        if (_offer == null)
            return;
        // Changes the offer itself, which is the same object the shop row holds. Price must be
        // read after this call, here and in OnBuyHandler.
        _offer.UpdateTotalPrice(num);
        _previewItem.SetItem(_offer.Price);
    }

    private void OnBuyHandler()
    {
        if (_offer is not { Price: { } price } offer)
            return;
        // With a price of 500 and a balance of 300, 200 are missing. An exact balance gives 0 and
        // goes through to the purchase.
        long missing = price.Num - Global.UserData.GetUserPropertyData(price.PropertyName).Value;
        if (missing <= 0)
        {
            GameStateUtils.ActiveLoadingUntil(GuardCardMgr.Instance.BuyGuardBox((int)offer.Type, _editorNumView.BuyNum, null));
            return;
        }
        TopTip.Show(Language.GetText("Store.MoneyNotEnoughtTip"));
        // Passes on the shortfall and not the full price.
        QuickStoreMgr.Instance.OnMoneyNotEnoughtOnlyStore(missing, ["3", "17", "0"]);
    }
}
