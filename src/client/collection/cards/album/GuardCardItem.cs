/*
 * Draws a card in one of three views, locked, missing or owned, and handles taps on it. SetItem
 * and SetItemByReward store the card, hide every part through HideAllView and then switch on what
 * the chosen view needs, so nothing is left over from the card shown before. Data and _isEnable
 * steer all the drawing and must be set before HideAllView. Events for received and sent cards
 * refresh only the new mark and the spare count. A tap opens the card's window or shows a tip.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A card, wherever it is shown: locked, missing or owned.</summary>
public sealed partial class GuardCardItem : Component, IRewardIcon
{
    /// <summary>
    /// The first three index frames, icons and name colours by kind; Missing is used for the frames
    /// only, since NameColors ends at Diamond.
    /// </summary>
    private const int White = 0, Gold = 1, Diamond = 2, Missing = 3;

    [Child("Own")] private Node _ownView = null!;
    [Child("Own/Frame")] private Image _ownBgImg = null!;
    [Child("Own/Picture")] private UICdnImage _cardIcon = null!;
    [Child("Own/Name")] private Text _cardNameText = null!;
    [Child("Own/Stars")] private Node _starRow = null!;
    [Child("Own/Season")] private Node _seasonIcon = null!;
    [Child("Own/Num")] private Node _cardNumBg = null!;
    [Child("Own/Num/Text")] private Text _cardNumText = null!;
    [Child("Unlock")] private Node _unlockView = null!;
    [Child("Unlock/Frame")] private Image _unlockBgImg = null!;
    [Child("Unlock/Icon")] private Image _unlockIcon = null!;
    [Child("Unlock/Name")] private Text _unlockNameText = null!;
    [Child("Unlock/Stars")] private Node _emptyStars = null!;
    [Child("Lock")] private Node _lockView = null!;
    [Child("Lock/Name")] private Text _lockNameText = null!;
    [Child("Lock/Tip")] private Text _unlockTipsText = null!;
    [Child("New")] private Node _newIcon = null!;
    [Child("Friend")] private Node _friendTag = null!;
    [Child("Gold")] private Node _goldExchange = null!;
    [Child("Shine")] private Node _diamondEffect = null!;

    /// <summary>For white, gold and diamond cards, and for missing ones.</summary>
    [FromTemplate] private List<Sprite> _frames = [];

    /// <summary>For white, gold and diamond cards.</summary>
    [FromTemplate] private List<Sprite> _starSprites = [];
    [FromTemplate] private List<Sprite> _unlockIcons = [];

    private static readonly Color[] NameColors = [Color.Parse("#2A3670"), Color.Parse("#8A4A08"), Color.Parse("#1B4FA8")];

    private Button _btn = null!;
    /// <summary>
    /// Goes to false for a forced view or a reward and is never set back here, so such an item
    /// stays untappable even if SetItem is called again.
    /// </summary>
    private bool _isEnable = true;

    public GuardCardCardData? Data { get; private set; }

    private int TypeIndex => Data switch { { IsGoldCard: true } => Gold, { IsDiamondCard: true } => Diamond, _ => White };

    protected override void Awake()
    {
        _btn = Node.GetOrAdd<Button>();
        // Takes over a _isEnable that may have been set before Awake ran.
        _btn.Enabled = _isEnable;
        _btn.OnClick += OnClick;
        this.Hear(EventNames.ReceiveGuardCardEvent, OnReceiveCard);
        this.Hear(EventNames.SendGuardCardEvent, OnSendCard);
    }

    protected override void OnDisable() => StopCarousel();

    private void OnSendCard(object? _) => SetNum();

    private void OnReceiveCard(object? cardId)
    {
        // The argument must be a boxed long; an int with the same value would not match.
        if (cardId is long id && id == Data?.Id)
            SetNewTag(Data.IsShowNewTag);
    }

    /// <param name="forceDisplayStatus">A card that is shown in one certain way cannot be tapped.</param>
    public void SetItem(GuardCardCardData data, GuardCardCardData.CardStatus forceDisplayStatus = GuardCardCardData.CardStatus.None)
    {
        Data = data;
        if (forceDisplayStatus != GuardCardCardData.CardStatus.None)
            _isEnable = false;
        HideAllView();
        // Only a card the player does not own yet shows what its first copy pays.
        SetReward(data.Num < 1);
        switch (forceDisplayStatus)
        {
            case GuardCardCardData.CardStatus.Lock:
                SetLockStatusView(data);
                break;
            case GuardCardCardData.CardStatus.Unlock:
                SetUnlockStatusView(data);
                break;
            case GuardCardCardData.CardStatus.Own:
                SetOwnStatusView(data);
                // SetOwnStatusView has just set both tags from the card, so they are switched off
                // after it, not before.
                SetNewTag(false);
                SetFriendSendTag(false);
                break;
            default:
                ShowAsItIs(data);
                break;
        }
    }

    private void ShowAsItIs(GuardCardCardData data)
    {
        if (data.Num > 0)
        {
            // Has to come before the flag is cleared, because it reads the flag to show the mark.
            SetOwnStatusView(data);
            // The mark is seen once.
            data.IsShowNewTag = false;
        }
        else if (data.IsUnlock)
        {
            SetUnlockStatusView(data);
        }
        else
        {
            SetLockStatusView(data);
        }
    }

    public void SetItemByReward(RewardItemData reward)
    {
        _isEnable = false;
        Data = GuardCardMgr.Instance.GetGuardCardCardDataById(reward.SubKey);
        HideAllView();
        SetOwnStatusView(Data);
        // SetNum inside SetOwnStatusView may have shown the spare count, which does not belong on
        // a reward.
        _cardNumBg.SetActive(false);
        // A card that is not in the album yet counts as new even if the reward does not say so.
        SetNewTag(reward.IsNew || Data.Num == 0);
        SetFriendSendTag(false);
        // Unlike in SetItem, the reward shows whatever the number of copies.
        SetReward(true);
    }

    public void ShowReward(RewardItemData reward)
    {
        if (reward.PropertyName == PropertyNames.GuardCard)
            SetItemByReward(reward);
        else
            SetItem(new GuardCardCardData(GuardCardType.NormalCard), GuardCardCardData.CardStatus.Unlock);
    }

    public void HideAllView()
    {
        foreach (var part in (ReadOnlySpan<Node>)[_lockView, _ownView, _unlockView, _seasonIcon, _newIcon, _friendTag, _goldExchange])
            part.SetActive(false);
        // Only owned cards can be tapped at first; SetGoldExchange, called later by the views, may
        // still enable the button.
        _btn.Enabled = _isEnable && Data is { Num: >= 1 };
        _diamondEffect.SetActive(Data is { IsDiamondCard: true });
    }

    private void SetOwnStatusView(GuardCardCardData card)
    {
        _ownView.SetActive(true);
        // A template with too few sprites gives null here instead of an exception.
        _ownBgImg.Sprite = _frames.ElementAtOrDefault(TypeIndex);
        SetNum();
        SetName(_cardNameText);
        _cardIcon.LoadByRawUrl = true;
        _cardIcon.Url = GameConfig.CdnRoot + card.PictureUrl;
        // Diamond cards use the second star sprite, all others, gold included, the first.
        ShowStars(_starRow, card, _starSprites.ElementAtOrDefault(card.IsDiamondCard ? 1 : 0));
        SetNewTag(card.IsShowNewTag || card.Num == 0);
        // Shown only if every copy came from friends: 2 received of 2 shows it, 2 received of 3
        // does not.
        SetFriendSendTag(card.ReceiveNum > 0 && card.ReceiveNum >= card.Num);
        SetGoldExchange(card.IsGoldCanExchange);
        _seasonIcon.SetActive(SeasonCardMgr.IsSeasonCard(card.GroupId));
    }

    private void SetUnlockStatusView(GuardCardCardData card)
    {
        _unlockView.SetActive(true);
        // Without an id it shows a kind of card, not one that the player lacks.
        _unlockBgImg.Sprite = _frames.ElementAtOrDefault(card.Id == 0 ? TypeIndex : Missing);
        _unlockIcon.Sprite = _unlockIcons.ElementAtOrDefault(TypeIndex);
        SetName(_unlockNameText);
        ShowStars(_emptyStars, card, null);
        SetGoldExchange(card.IsGoldCanExchange);
    }

    private void SetLockStatusView(GuardCardCardData card)
    {
        _lockView.SetActive(true);
        _unlockTipsText.Content = StringUtils.FormatLanguage("GuardCard.Card.Unlock.Tips", card.UnlockOrbelle);
        SetName(_lockNameText);
    }

    /// <summary>
    /// Lights as many stars as the card has, up to the number of nodes in the row. A null sprite
    /// leaves the stars' pictures as they are.
    /// </summary>
    private static void ShowStars(Node row, GuardCardCardData card, Sprite? sprite)
    {
        for (int i = 0; i < row.Children.Count; i++)
        {
            row.Children[i].SetActive(i < card.Star);
            if (sprite != null && row.Children[i].Get<Image>() is { } image)
                image.Sprite = sprite;
        }
    }

    public void SetName(Text text)
    {
        text.Content = Data?.Name ?? "";
        text.Color = NameColors[TypeIndex];
    }

    public void HideUnlockNameText() => _unlockNameText.Content = "";

    /// <summary>How many could be given away.</summary>
    public void SetNum()
    {
        // Without a card the spare count is 0, which hides the badge.
        long spare = Data?.CanSendNum ?? 0;
        _cardNumBg.SetActive(spare > 0);
        _cardNumText.Content = string.Create(CultureInfo.InvariantCulture, $"+{spare}");
    }

    public void SetNewTag(bool isShown) => _newIcon.SetActive(isShown);
    public void SetFriendSendTag(bool isShown) => _friendTag.SetActive(isShown);

    public void SetGoldExchange(bool visible)
    {
        // A forced or reward view never shows the exchange, whatever the caller asks.
        bool isShown = visible && _isEnable;
        _goldExchange.SetActive(isShown);
        // A missing gold card has Num 0, so HideAllView left its button off; this lets the player
        // tap it while it can be exchanged. The button is only switched on here, never off.
        if (isShown)
            _btn.Enabled = true;
    }

    /// <summary>In the world, from left to right.</summary>
    public List<Vec2> GetShowingStarPositionList() => [.. _starRow.Children.Where(static star => star.IsActive).Select(static star => star.Position)];

    private void OnClick()
    {
        AudioPlayer.Play(AudioNames.UIClick);
        // Covers both an item without a card and a card whose island has not been reached.
        if (Data is not { IsUnlock: true })
            TopTip.Show(Language.GetText("GuardCard.notHave"));
        else
            UIManager.Open(WinID.UIGuardCardCardView, new GuardCardCardViewParams(Data, false));
    }
}
