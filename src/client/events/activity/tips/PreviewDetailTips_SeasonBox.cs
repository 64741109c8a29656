/*
 * Fills the tips of a season box in two steps. SetContent shows at once what the configs know:
 * title, number of cards and the diamond cards on the pages. It hides the parts that depend on the
 * player's own count until GetBoxInfo calls back, and then SetInfo fills them in. If the box can
 * hold a diamond card, DisplayDiamondCard starts a routine that slides through the pages and marks
 * the matching dot.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>What a season's box holds, how near it is to a card that is new for sure, and the diamond cards that can be in it.</summary>
public sealed class PreviewDetailTips_SeasonBox : RewardPreviewDetailTipsBase
{
    /// <summary>
    /// TurnPages does not wait for the slide, so the first number has to stay above the second or
    /// slides would overlap. As it is, a page rests for 1 second.
    /// </summary>
    private const float PageSeconds = 1.5f, SlideSeconds = .5f;

    [Child("Container/Content/Title")] private Text _titleText = null!;
    [Child("Container/Content/Cards/Num")] private Text _numText = null!;
    [Child("Container/Content/Must")] private Text _mustText = null!;
    [Child("Container/Content/DiamondCard")] private Node _diamondCardGo = null!;
    [Child("Container/Content/DiamondCard/Must")] private Text _diamondCardMustGainText = null!;
    [Child("Container/Content/Opened")] private Text _diamondCardHasGainText = null!;
    [Child("Container/Content/DiamondCard/Window/Pages")] private Node _diamondCardPageTrans = null!;
    [Child("Container/Content/DiamondCard/Dots")] private Node _dots = null!;
    [FromTemplate] private Sprite? _dotSelectedSprite = null, _dotUnselectedSprite = null;

    private List<Image> _diamondCardDotImageList = [];
    private float _diamondCardPageWidth;
    private Routine? _diamondCardCoroutine;

    public static void Show(RewardPreviewDetailTipsParam param) =>
        Show(PreviewDetailTipsPath.DefaultPatch + nameof(PreviewDetailTips_SeasonBox), param);

    protected override void OnAwake()
    {
        // The width of the window around the pages is the distance of one turn, so a page has to
        // be as wide as that window.
        _diamondCardPageWidth = _diamondCardPageTrans.Parent!.Width;
        _diamondCardDotImageList = _dots.GetAllInChildren<Image>();
    }

    protected override void SetContent()
    {
        int box = Param.Reward.SubKey;
        long extra = SeasonBoxMgr.Instance.GetCardsBoomExtraNum(box);
        var row = SeasonBoxMgr.Instance.GetBoxConfig(box);
        // The same boxes are filled with the cards of each season.
        _titleText.Content = row == null ? PropertyUtils.GetShopProductName(Param.Reward.PropertyName, box)
            : SeasonCardMgr.Instance.TitleOf(SeasonCardMgr.Instance.seasonInfo is { SID: > 0 and var running } ? running : row.SID);
        // 5 cards and 2 extra read "X5+2". Without a row just the extra part is left, and with
        // neither the text is empty.
        _numText.Content = (row == null ? "" : StringUtils.Format("X{0}", row.CardNum)) + (extra > 0 ? StringUtils.Format("+{0}", extra) : "");
        ShowDiamondCards();
        // Hides the texts that need the player's count, so nothing from an earlier box is seen
        // while the request runs.
        SetInfo(null);
        // The callback places the tips again after SetInfo, because the parts it switches on can
        // change how much room they take.
        StartRoutine(SeasonBoxMgr.Instance.GetBoxInfo(box, info =>
        {
            SetInfo(info);
            SetPosition();
        }));
    }

    private void ShowDiamondCards()
    {
        var running = GuardCardMgr.Instance.GetCurSeasonCardGroup();
        // Cards of the running season come first. When none is running, those of all seasons are
        // used.
        var cards = (running.Count > 0 ? running : GuardCardMgr.Instance.GetAllSeasonCardGroup()).SelectMany(static group => group.CardDatas).Where(static card => card.IsDiamondCard).ToList();
        var pages = _diamondCardPageTrans.GetAllInChildren<GuardCardItem>();
        // The template fixes the number of pages, so the cards repeat: 5 pages and 3 cards show
        // cards 0, 1, 2, 0, 1. Without cards the loop is skipped, which also avoids a remainder by
        // 0.
        for (int i = 0; i < pages.Count && cards.Count > 0; i++)
            pages[i].SetItem(cards[i % cards.Count]);
    }

    private void SetInfo(SeasonBoxInfo? info)
    {
        _mustText.Node.SetActive(info is { NewCardMaxTimes: > 0 });
        if (info != null)
            _mustText.Content = StringUtils.FormatLanguage("SeasonBox.RewardTips", info.NewCardCurrentTimes, info.NewCardMaxTimes);
        DisplayDiamondCard(info);
    }

    private void DisplayDiamondCard(SeasonBoxInfo? info)
    {
        // The old routine has to stop before a new one starts, since SetInfo runs twice for each
        // content and two routines would pull the pages to different places.
        _diamondCardCoroutine?.Stop();
        _diamondCardGo.SetActive(info is { HasDiamondCard: true });
        _diamondCardHasGainText.Node.SetActive(info is { HasDiamondCard: true, NeedShowDiamondMaxTimesTips: true });
        if (info is not { HasDiamondCard: true })
            return;
        _diamondCardMustGainText.Content = StringUtils.FormatLanguage("RewardPreview.Box.MustOutput", info.DiamondCardMaxTimes);
        _diamondCardHasGainText.Content = StringUtils.FormatLanguage("RewardPreview.SeasonBox.DiamondCard.Tips.HasOpenTimes", info.DiamondCardCurrentTimes, info.DiamondCardMaxTimes);
        // TurnPages counts from page 0, so the pages and the dot go back there first.
        _diamondCardPageTrans.AnchoredPosition = (0, _diamondCardPageTrans.AnchoredPosition.Y);
        MarkDot(0);
        _diamondCardCoroutine = StartRoutine(TurnPages());
    }

    private void MarkDot(int page)
    {
        for (int i = 0; i < _diamondCardDotImageList.Count; i++)
            _diamondCardDotImageList[i].Sprite = i == page ? _dotSelectedSprite : _dotUnselectedSprite;
    }

    /// <summary>To the last page and back again.</summary>
    private IEnumerator TurnPages()
    {
        // The number of dots sets the range, so it has to match the pages. Four dots give 0, 1, 2,
        // 3, 2, 1, 0, 1: the direction flips on reaching either end, before the next step is
        // taken.
        for (int page = 0, direction = 1, last = _diamondCardDotImageList.Count - 1; ;)
        {
            yield return Yielders.GetWaitForSeconds(PageSeconds);
            page += direction;
            if (page < 1 || page >= last)
                direction = -direction;
            float y = _diamondCardPageTrans.AnchoredPosition.Y;
            // Pages lie side by side and the row moves left: at a width of 300, page 2 stands at
            // -600. The height is read beforehand and kept through the slide.
            Tween.Value(_diamondCardPageTrans.AnchoredPosition.X, -_diamondCardPageWidth * page, SlideSeconds,
                x => _diamondCardPageTrans.AnchoredPosition = (x, y), target: _diamondCardPageTrans);
            MarkDot(page);
        }
    }
}
