/*
 * Draws the running season as one entry with a title, a countdown and a centred row of set tiles.
 * SetContent can be called again on the same view, as it stops the old countdown and refits the
 * tiles it has. TimeLeft and Short also serve other season windows.
 */
namespace Snoutkin.Client;

/// <summary>The running season's sets, in a frame of their own.</summary>
public sealed class SeasonView : Component
{
    /// <summary>
    /// Tiles shrink beyond three sets: four give .96 * 3 / 4 = .72, which keeps the row as wide as
    /// three.
    /// </summary>
    private const float TileWidth = 184, TileScale = .96f;

    [Child("Title")] private Text _titleText = null!;
    [Child("Time/Text")] private Text _countDownText = null!;
    [Child("Help")] private Button _helpBtn = null!;
    [Child("Rank")] private Button _rankBtn = null!;
    [Child("Sets")] private Node _sets = null!;
    [Child("Tile")] private Template _tile = null!;
    private readonly List<GuardCardGroupItem> _items = [];
    private ActivityData? _actData;
    private Routine? _countDown;

    protected override void Awake()
    {
        _helpBtn.OnClick += static () => UIManager.Open(WinID.SeasonCardStartPopup);
        _rankBtn.OnClick += static () => UIManager.Open(WinID.SeasonCardRankPanel);
    }

    /// <summary>Sets with diamond cards come first.</summary>
    public void SetContent(List<GuardCardGroupData> list)
    {
        _actData = ActivityCenterMgr.Instance.GetActivityData(ActivityName.SeasonCard);
        _titleText.Content = SeasonCardMgr.Instance.TitleOf(SeasonCardMgr.Instance.seasonInfo?.SID);
        // Otherwise two countdowns would write to the same text after a second call.
        _countDown?.Stop();
        _countDown = this.CountDown(_countDownText, TimeLeft, null, "", Short);
        // The sort is stable, so sets of the same kind keep their order, and the caller's list is
        // not changed.
        var groups = list.OrderByDescending(static group => group.IsAnyCardDiamond()).ToList();
        _items.Fit(_tile, _sets, groups, static (tile, group) => tile.SetData(group));
        // Places are counted from the middle of the row: three tiles lie at -184, 0 and 184, two
        // at -92 and 92.
        for (int i = 0; i < groups.Count; i++)
            _items[i].Node.LocalPosition = ((i - (groups.Count - 1) / 2f) * TileWidth, 0);
        // More than three move together.
        _sets.Scale = TileScale * Math.Min(1, 3f / Math.Max(1, groups.Count));
    }

    /// <summary>
    /// An unknown activity gives 0, the same as a season that is over.
    /// </summary>
    internal static long TimeLeft() => ActivityCenterMgr.Instance.GetActivityData(ActivityName.SeasonCard)?.LeftSecond ?? 0;

    /// <summary>Seconds matter on the last day alone.</summary>
    internal static string Short(long left) => left > NewDays.SecondPerDay ? StringUtils.SecondToDH(left) : StringUtils.SecondToHMS(left);
}
