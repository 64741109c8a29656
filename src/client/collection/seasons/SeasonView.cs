using System.Collections;

namespace Snoutkin.Client;

/// <summary>The running season's sets, in a frame of their own.</summary>
public sealed class SeasonView : Component
{
    [Child("Title")] private Text _titleText = null!;
    [Child("Time/Text")] private Text _countDownText = null!;
    [Child("Help")] private Button _helpBtn = null!;
    [Child("Rank")] private Button _rankBtn = null!;
    private List<GuardCardGroupItem> _items = [];
    private ActivityData? _actData;
    private Routine? _countDown;

    protected override void Awake()
    {
        _items = Node.GetAllInChildren<GuardCardGroupItem>();
        _helpBtn.OnClick += static () => CoroutineProxy.Start(UIManager.Instance.OpenWin(WinID.SeasonCardStartPopup));
        _rankBtn.OnClick += static () => CoroutineProxy.Start(UIManager.Instance.OpenWin(WinID.SeasonCardRankPanel));
    }

    /// <summary>Sets with diamond cards come first.</summary>
    public void SetContent(List<GuardCardGroupData> list)
    {
        _actData = ActivityCenterMgr.Instance.GetActivityData(ActivityName.SeasonCard);
        _titleText.Content = SeasonCardMgr.Instance.TitleOf(SeasonCardMgr.Instance.seasonInfo?.SID);
        _countDown?.Stop();
        _countDown = this.CountDown(_countDownText, TimeLeft, null, "", Short);
        var groups = list.OrderByDescending(static group => group.IsAnyCardDiamond()).ToList();
        for (int i = 0; i < _items.Count; i++)
        {
            _items[i].Node.SetActive(i < groups.Count);
            _items[i].SetData(groups.ElementAtOrDefault(i));
        }
    }

    internal static long TimeLeft() => ActivityCenterMgr.Instance.GetActivityData(ActivityName.SeasonCard)?.LeftSecond ?? 0;

    /// <summary>Seconds matter on the last day alone.</summary>
    internal static string Short(long left) => left > NewDays.SecondPerDay ? StringUtils.SecondToDH(left) : StringUtils.SecondToHMS(left);
}
