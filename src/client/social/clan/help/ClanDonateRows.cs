/*
 * Builds the rows of the window for asking: sets of guard cards and events with their pieces, each
 * row filling a fixed number of slots from its template. A tap on a slot stores the pick in
 * ClanDonateMgr and then sends an event. The slots listen to the event of their kind and light up
 * only if the pick is theirs; a slot filled later reads the stored pick instead. The popup uses
 * the static HeightOf methods to size the rows.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A set of cards of which one can be picked.</summary>
public sealed class ClanDonateCardListItem : Component
{
    /// <summary>
    /// Together they cap the height at nine cards.
    /// </summary>
    private const int CardsInRow = 3, MostRows = 3;

    [Child("Title/Text")] private Text _titleText = null!;
    [Child("Title/Icon")] private UICdnImage _groupIcon = null!;
    [Child("Title/RewardRow")] private RewardTipsView _rewards = null!;
    [Child("Cards")] private Node _cards = null!;

    private static int Count(GuardCardGroupData group) => Math.Min(CardsInRow * MostRows, group.CardDatas.Count);

    /// <summary>
    /// Rounds up to full rows of 248 and adds 49: 4 cards make (4 + 2) / 3 = 2 rows and 545, while
    /// 12 cards count as 9 and make 3 rows and 793.
    /// </summary>
    public static float HeightOf(GuardCardGroupData group) => 248 * ((Count(group) + CardsInRow - 1) / CardsInRow) + 49;

    public void SetData(GuardCardGroupData group)
    {
        _titleText.Content = group.Name;
        _groupIcon.LoadByRawUrl = true;
        _groupIcon.Url = group.GroupIconFullUrl;
        _rewards.SetData(GuardCardMgr.Instance.RewardsOf(group));
        // Must agree with the height the popup reports to the list for this set, so both take it
        // from HeightOf.
        Node.SetSize((Node.Width, HeightOf(group)));
        for (int i = 0; i < _cards.Children.Count; i++)
        {
            // Goes through all the slots, so that cards left from a longer set are hidden when the
            // row is filled again.
            _cards.Children[i].SetActive(i < group.CardDatas.Count);
            if (i < group.CardDatas.Count)
                _cards.Children[i].Get<ClanDonateCardItem>()!.SetData(group.CardDatas[i]);
        }
    }
}

public sealed class ClanDonateCardItem : Component
{
    [Child("Pick")] private Button _btn = null!;
    [Child("Light")] private Node _light = null!;
    [Child("Card")] private GuardCardItem _cardItem = null!;

    private GuardCardCardData? _data;

    protected override void Awake()
    {
        _btn.OnClick += () =>
        {
            // Stored before the event goes out, so that whatever reacts to the event already finds
            // the new pick here.
            ClanDonateMgr.Instance.selectedGuardCardData = _data;
            EventCenter.Invoke(EventNames.ClanDonateCardItemClick, _data);
        };
        this.Hear(EventNames.ClanDonateCardItemClick, OnPicked);
    }
    /// <summary>
    /// Runs in every listening slot for each pick, which puts out the light of the card picked
    /// before. Cards are compared by Id, so a reloaded card still matches.
    /// </summary>
    private void OnPicked(object? card) => _light.SetActive(card is GuardCardCardData picked && picked.Id == _data?.Id);

    public void SetData(GuardCardCardData card)
    {
        _data = card;
        _cardItem.SetItem(card, GuardCardCardData.CardStatus.Own);
        // The slot may have shown another card, so its light is set anew from the stored pick.
        OnPicked(ClanDonateMgr.Instance.selectedGuardCardData);
    }
}

/// <summary>The pieces of an event, of which one can be picked.</summary>
public sealed class ClanDonatePieceListItem : Component
{
    private const int PiecesInRow = 4;

    [Child("Title")] private Image _titleBg = null!;
    [Child("Title/Text")] private Text _titleText = null!;
    [Child("Title/Icon")] private Image _icon = null!;
    [Child("Title/Count")] private Text _countText = null!;
    [Child("Pieces")] private Node _pieces = null!;

    /// <summary>One for each event.</summary>
    [FromTemplate] private Sprite[] _titleBgSprite = [];

    /// <summary>
    /// Rounds up to rows of four, three at most: 6 pieces make (6 + 3) / 4 = 2 rows and 349, 9
    /// pieces make 3 rows and 489.
    /// </summary>
    public static float HeightOf(ClanDonatePieceData row) => 140 * Math.Min(3, (row.pieceList.Count + PiecesInRow - 1) / PiecesInRow) + 69;

    public void SetData(ClanDonatePieceData row)
    {
        // The titles in ClanPieces run from 0 to 3, so the template has to bring at least four
        // sprites in that order.
        _titleBg.Sprite = _titleBgSprite[row.titleIdx];
        _titleText.Content = row.titleName;
        _icon.Sprite = Global.Assets.GetActivityIsonSprite("ActivityIcon_" + row.activityName);
        _countText.Content = StringUtils.FormatLanguage("Clan.Donate.RequestTimes", StringUtils.Format("{0}/{1}", row.curTimes, row.totalTimes));
        Node.SetSize((Node.Width, HeightOf(row)));
        for (int i = 0; i < _pieces.Children.Count; i++)
        {
            _pieces.Children[i].SetActive(i < row.pieceList.Count);
            if (i < row.pieceList.Count)
                _pieces.Children[i].Get<ClanDonatePieceItem>()!.SetData(row.pieceList[i]);
        }
    }
}

public sealed class ClanDonatePieceItem : Component
{
    [Child] private Button _btn = null!;
    [Child("Light")] private Node _light = null!;
    [Child("Prize")] private RewardPreviewItem _previewItem = null!;
    [Child("Number")] private Text _numText = null!;

    private RewardItemData? _data;

    protected override void Awake()
    {
        // The preview's own click is turned off, as a tap here is meant to pick the piece.
        _previewItem.DisableClick();
        _btn.OnClick += () =>
        {
            ClanDonateMgr.Instance.selectedPieceItemData = _data;
            EventCenter.Invoke(EventNames.ClanDonatePieceItemClick, _data);
        };
        this.Hear(EventNames.ClanDonatePieceItemClick, OnPicked);
    }
    /// <summary>
    /// The sub key tells fruit and magic tree pieces apart, the name mining and puzzle pieces, so
    /// both must match. An empty slot stays dark.
    /// </summary>
    private void OnPicked(object? piece) =>
        _light.SetActive(piece is RewardItemData picked && picked.PropertyName == _data?.PropertyName && picked.SubKey == _data.SubKey);

    public void SetData(RewardItemData piece)
    {
        _data = piece;
        // The number comes from the sub key or, if that is 0, from the digits in the name.
        _numText.Content = ClanPieces.NumberOf(piece).ToString(CultureInfo.InvariantCulture);
        _previewItem.SetItem(piece);
        OnPicked(ClanDonateMgr.Instance.selectedPieceItemData);
    }
}
