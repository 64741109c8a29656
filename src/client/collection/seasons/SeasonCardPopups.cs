/*
 * Two small windows announce the start and the end of a season. The start popup takes its title,
 * sets and time left from the managers at the moment it opens. The end popup is handed the number
 * of the finished season, because seasonInfo may by then describe the next one.
 */
namespace Snoutkin.Client;

/// <summary>Greets a new season.</summary>
public sealed class SeasonCardStartPopup : UIWin
{
    [Child("Panel/Content/Confirm")] private Button _confirmBtn = null!;
    [Child("Panel/Content/Name")] private Text _titleText = null!;
    [Child("Panel/Content/Time")] private Text _timeText = null!;
    [Child("Panel/Content/Diamond")] private Node _diamondCardTipsGo = null!;
    [Child("Panel/Content/Sets")] private Node _sets = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        _confirmBtn.OnClick += CloseWithoutParam;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _titleText.Content = SeasonCardMgr.Instance.TitleOf(SeasonCardMgr.Instance.seasonInfo?.SID);
        var groups = GuardCardMgr.Instance.GetCurSeasonCardGroup();
        _diamondCardTipsGo.SetActive(groups.Exists(static group => group.IsAnyCardDiamond()));
        var pictures = _sets.GetAllInChildren<UICdnImage>();
        for (int i = 0; i < pictures.Count; i++)
        {
            pictures[i].LoadByRawUrl = true;
            // Pictures and sets need not be equal in number: with 2 sets and 3 pictures, the third
            // picture keeps the address it had.
            if (i < groups.Count)
                pictures[i].Url = groups[i].GroupIconFullUrl;
        }
        this.CountDown(_timeText, SeasonView.TimeLeft, () => _timeText.Content = "", "", SeasonView.Short);
    }
}

/// <summary>Says that a season is over: the one whose number it is opened with.</summary>
public sealed class SeasonCardEndPopup : UIWin
{
    [Child("Panel/Content/Confirm")] private Button _confirmBtn = null!;
    [Child("Panel/Content/Name")] private Text _titleText = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        _confirmBtn.OnClick += CloseWithoutParam;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Anything but a boxed long becomes null here, even an int, and a null gives an empty
        // title. Whoever opens this window must therefore pass a long.
        _titleText.Content = SeasonCardMgr.Instance.TitleOf(openParams as long?);
    }
}
