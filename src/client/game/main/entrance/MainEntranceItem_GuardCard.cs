/*
 * Picks what the album icon shows: a wild card in force, the season, or the plain album. Each
 * countdown call works out status, time and name afresh in GetEffectiveStauts. The time is written
 * on every call, but name and picture are changed only when the status differs from the stored
 * one. A redraw or a finished skin download sets the picture again for the stored status.
 */
namespace Snoutkin.Client;

/// <summary>The card album. It shows the strongest wild card in force, or else the season.</summary>
public sealed class MainEntranceItem_GuardCard : MainEntrancePanelItem
{
    /// <summary>
    /// SetIcon turns the member names into picture names, so renaming one changes which icon is
    /// looked up.
    /// </summary>
    public enum EntranceStatus { None = 0, Normal = 1, SeasonCard = 2, MagicCard = 3, MagicCardPurple = 4, MagicCardDiamond = 5 }

    private const string SeasonIcon = "season_card_icon";

    private EntranceStatus _currentStatus;

    protected override void OnItemAwake()
    {
        base.OnItemAwake();
        GuideMgr.Instance.SetTarget(GuideTargetID.MainEntranceGuardCard, Trans, GuideTargetType.UI);
        EventCenter.AddListener(EventNames.SkinUIDownloadComplete, OnSkinDownloaded);
    }

    protected override void OnItemDestory()
    {
        base.OnItemDestory();
        EventCenter.RemoveListener(EventNames.SkinUIDownloadComplete, OnSkinDownloaded);
    }

    private void OnSkinDownloaded(object? image)
    {
        if (image is string name && name.Contains(SeasonIcon, StringComparison.Ordinal))
            SetIcon();
    }

    /// <summary>
    /// Replaces the base click, so there is no click pulse and no click handler, just the
    /// activity's own reaction.
    /// </summary>
    protected override void OnItemClick() => Data?.OnEntranceClick();

    /// <summary>Picture and name follow the status, not the record alone.</summary>
    protected override void SetContent()
    {
        StartCoundDown();
        if (_currentStatus != EntranceStatus.None)
            SetIcon();
    }

    protected override void OnCountDown()
    {
        if (Data != null)
            SetEntranceStatus();
    }

    public void SetEntranceStatus()
    {
        GetEffectiveStauts(out var status, out long leftSecond, out string activityName);
        // The capsule is shown from 1 second up to just under 100 hours. The text is written even
        // while it is hidden.
        ShowTime(leftSecond >= 1 && IsClockReadable(leftSecond));
        SetTime(leftSecond < 1 ? "" : StringUtils.SecondToHMS(leftSecond));
        if (status == _currentStatus)
            return;
        _currentStatus = status;
        SetName(activityName);
        SetIcon();
    }

    /// <summary>
    /// Needs a record, which OnCountDown checks before. The album's own name stays in place except
    /// for the season, which brings its own.
    /// </summary>
    public void GetEffectiveStauts(out EntranceStatus status, out long leftSecond, out string activityName)
    {
        activityName = Data!.GetName();
        var album = GuardCardMgr.Instance.Data;
        var diamond = album?.GetEffectiveDiamondCard();
        var magic = album?.MagicCardInfo is { IsEffective: true } card ? card : null;
        if (diamond != null || magic != null)
        {
            // A missing card counts as int.MaxValue, so the minimum falls to the other one. The
            // card that ends first decides: with 7200 seconds of diamond and 3600 of magic, the
            // magic card is shown with 3600. On a tie the diamond card wins.
            long diamondLeft = diamond?.LeftSecond ?? int.MaxValue, magicLeft = magic?.LeftSecond ?? int.MaxValue;
            leftSecond = Math.Min(diamondLeft, magicLeft);
            status = diamondLeft <= magicLeft ? EntranceStatus.MagicCardDiamond
                : magic!.CardType == PropertyNames.PurpleMagicCard ? EntranceStatus.MagicCardPurple : EntranceStatus.MagicCard;
        }
        else if (ActivityCenterMgr.Instance.GetActivityData(ActivityName.SeasonCard) is { IsActive: true } season)
        {
            (status, leftSecond, activityName) = (EntranceStatus.SeasonCard, season.LeftSecond, season.GetName());
        }
        else
        {
            (status, leftSecond) = (EntranceStatus.Normal, 0);
        }
    }

    private void SetIcon()
    {
        switch (_currentStatus)
        {
            case EntranceStatus.None:
                break;
            case EntranceStatus.Normal:
                ShowIcon();
                break;
            // While the season picture is not there the guard fails and the default branch takes
            // the icon named after the status. OnSkinDownloaded calls this again once it has come.
            case EntranceStatus.SeasonCard when SkinUIMgr.Instance.GetSpriteFromImages("seasonCard", SeasonIcon) is { } picture && _iconImage != null:
                _iconImage.Sprite = picture;
                break;
            default:
                SetIcon(ActivityData.DefaultIcon(_currentStatus.ToString()));
                break;
        }
    }
}
