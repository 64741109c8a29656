/*
 * Shows one card set and adds a countdown, a ranking button and a shop button, which lead on only
 * while the set belongs to the running season and time is left. IsCurrent is worked out afresh at
 * opening and at each click, so a panel left open past the season's end answers with a tip.
 * Opening the panel also clears the season's new mark, both on the server and here.
 */
namespace Snoutkin.Client;

/// <summary>A season's set, with the way to more cards and to the others who collect it.</summary>
public sealed class SeasonCardGroupPanel : UIGuardCardGroupPanel
{
    [Child("Panel/Content/Time")] private Text _timeText = null!;
    [Child("Panel/Content/Rank")] private Button _rankBtn = null!;
    [Child("Panel/Content/Get")] private Button _getBtn = null!;

    private bool IsCurrent => _data != null && SeasonCardMgr.Instance.IsCurrentSeasonCard(_data.GroupId) && SeasonView.TimeLeft() > 0;

    protected override void OnAwake()
    {
        base.OnAwake();
        _rankBtn.OnClick += OnRankClickHandle;
        _getBtn.OnClick += OnGetClickHandle;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // The base step can leave the panel unopened; going on would clear the new mark for a set
        // that nobody saw.
        if (!IsOpened)
            return;
        _timeText.Content = "";
        if (IsCurrent)
            this.CountDown(_timeText, SeasonView.TimeLeft);
        Utils.SetGreyStatusRecursively(_getBtn.Node, IsCurrent);
        Utils.SetGreyStatusRecursively(_rankBtn.Node, IsCurrent);
        if (SeasonCardMgr.Instance.seasonInfo is not { NewIcon: true } season)
            return;
        CoroutineProxy.Start(SeasonCardMgr.Instance.RequestSeasonNewIcon());
        // Lowered without waiting for the reply, so that listeners of the event below already read
        // false.
        season.NewIcon = false;
        EventCenter.Invoke(EventNames.RefreshSeasonCardNewIcon);
    }

    /// <summary>The server ranks the collectors of the running season.</summary>
    private void OnRankClickHandle()
    {
        if (!IsCurrent)
        {
            TopTip.Show(Language.GetText("SeasonCard.LastSeason.Groups"));
            return;
        }
        CloseWithoutParam();
        UIManager.Open(WinID.SeasonCardLeaderboard, _data);
    }

    private void OnGetClickHandle()
    {
        if (!IsCurrent)
        {
            TopTip.Show(Language.GetText("SeasonCard.LastSeason.Groups"));
            return;
        }
        CloseWithoutParam();
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.Store, JumpFormType.Recharge, new StorePopupParams(StoreTabType.SeasonBox, true, ["2", "28", "0"])));
    }
}
