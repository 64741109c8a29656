/*
 * Requests the championship tab's data and spreads the reply over the score texts, the match cards
 * and the best clans of last week. GetData first clears the display, and Show fills it when a
 * reply comes. Each card works out its own state from the server's clock, and a running one sets
 * itself up again when its countdown ends. Last, CheckSettleView decides whether the result is
 * still to be celebrated; if so, the settle view plays its clip, whose events start the sound and
 * the badge's flight, and then hides itself.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The championship of the week: three matches, and the best clans of the last week.</summary>
public sealed class ClanChampionshipView : ClanTabView
{
    /// <summary>
    /// Position of the third match, counted from 0, both in the reply's list and among the cards.
    /// </summary>
    private const int Championship = 2;

    [Child("History")] private Button _historyBtn = null!;
    [Child("Rounds")] private Node _roundItems = null!;
    [Child("TopThree")] private Node _topThreeItems = null!;
    [Child("Score")] private Text _scoreText = null!;
    [Child("Rank")] private Text _rankText = null!;
    [Child("Arrow")] private Node _arrowTrans = null!;
    [Child("Settle")] private ClanChampionshipSettleView _settleView = null!;

    protected override void Awake()
    {
        _historyBtn.OnClick += static () => UIManager.Open(WinID.ClanChampionshipHistoryPanel);
        _settleView.Node.SetActive(false);
    }

    protected override void GetData(Action onDone)
    {
        // Clears what an earlier reply left, so that old numbers and clans do not stand there
        // while the request runs.
        ShowScore(0, 0);
        // Show only turns the arrow on, so it has to be hidden here for the case that no match is
        // running.
        _arrowTrans.SetActive(false);
        foreach (var item in _topThreeItems.Children)
            item.Get<ClanChampionshipTopThreeItem>()!.SetData(null);
        StartRoutine(ClanChampionshipMgr.Instance.RequestTabInfo(Global.UserData.FamilyId, reply =>
        {
            // Called before the null check, so that loading also ends when no reply came; the
            // cleared display then stays.
            onDone();
            if (reply != null)
                Show(reply);
        }));
    }

    private void ShowScore(long ticket, int rank)
    {
        _scoreText.Content = StringUtils.FormatLanguage("Clan.ChampionShip.TabView.GroupScore", ticket);
        _rankText.Content = StringUtils.FormatLanguage("Clan.ChampionShip.TabView.RankLabel", rank);
    }

    private void Show(FamilyCompTapInfoRsp reply)
    {
        ShowScore(reply.Ticket, reply.TicketRank);
        long now = ActivityData.ServerSeconds;
        // Goes through the cards, not the matches: a card without a match is hidden, and matches
        // beyond the last card are left out.
        for (int i = 0; i < _roundItems.Children.Count; i++)
        {
            var card = _roundItems.Children[i];
            card.SetActive(i < reply.Activitys.Count);
            if (i >= reply.Activitys.Count)
                continue;
            var match = reply.Activitys[i];
            card.Get<ClanChampionshipRoundItem>()!.SetData(match);
            // The same bounds as in the card's SetData: the begin belongs to the match, the end
            // does not.
            if (match.BeginTime > now || now >= match.EndTime)
                continue;
            _arrowTrans.SetActive(true);
            _arrowTrans.SetAnchoredPosX(card.AnchoredPosition.X);
        }
        // Places beyond the end of LastSeasons stay as GetData cleared them.
        for (int i = 0; i < Math.Min(reply.LastSeasons.Count, _topThreeItems.Children.Count); i++)
            _topThreeItems.Children[i].Get<ClanChampionshipTopThreeItem>()!.SetData(reply.LastSeasons[i]);
        CheckSettleView(reply);
    }

    /// <summary>The last match's result is celebrated once.</summary>
    private void CheckSettleView(FamilyCompTapInfoRsp reply)
    {
        string match = ClanChampionshipMgr.Instance.actData?.UniqueID ?? "";
        // Leaves unless all of this holds: the manager's status is Close or NotOpen, the third
        // match is in the reply and has ended, the clan has a rank from 1 up, and the stored ID
        // differs from the current one. With nothing stored, the result counts as not yet seen.
        if (ClanChampionshipMgr.Instance.Status is not (ClanChampionshipStatus.Close or ClanChampionshipStatus.NotOpen)
            || reply.Activitys.ElementAtOrDefault(Championship) is not { Rank: >= 1 } last || last.EndTime > ActivityData.ServerSeconds
            || UserPrefs.GetString(PrefsKeys.ClanChampionshipSettleView) is { Length: > 0 } seen && seen == match)
            return;
        _settleView.PlaySettleAnimation(last.Rank, _roundItems.Children[Championship]);
        // Stored under the manager's current ID, so that opening the tab again does not replay the
        // celebration until that ID changes.
        UserPrefs.SetString(PrefsKeys.ClanChampionshipSettleView, match);
    }
}

/// <summary>One match: when it begins, how long it runs, or how it ended.</summary>
public sealed class ClanChampionshipRoundItem : Component
{
    private const long Day = 86400;
    /// <summary>
    /// Compared with a match's SID, unlike the view's Championship, which is a position in a list.
    /// </summary>
    private const int Final = 3;

    [Child] private Button _btn = null!;
    [Child("Tick")] private Node _tickIcon = null!;
    [Child("Light")] private Node _lightGO = null!;
    [Child("Rank")] private Text _rankText = null!;
    [Child("Status")] private Text _statusText = null!;

    private FamilyCompActivityDetail _data = new();
    private ClanChampionshipStatus _status = ClanChampionshipStatus.NotOpen;
    private Routine? _countDown;

    protected override void Awake() => _btn.OnClick += OnRoundBtnClickHandle;

    public void SetData(FamilyCompActivityDetail match)
    {
        _data = match;
        long now = ActivityData.ServerSeconds;
        // With BeginTime 100 and EndTime 200, second 99 is NotOpen, 100 and 199 are Open, and 200
        // is Close.
        _status = now < match.BeginTime ? ClanChampionshipStatus.NotOpen : now >= match.EndTime ? ClanChampionshipStatus.Close : ClanChampionshipStatus.Open;
        _tickIcon.SetActive(_status == ClanChampionshipStatus.Close);
        _lightGO.SetActive(_status == ClanChampionshipStatus.Open);
        _rankText.Content = _status == ClanChampionshipStatus.NotOpen || match.Rank == 0 ? "" : "#" + match.Rank.ToString(CultureInfo.InvariantCulture);
        // An earlier countdown would go on writing to the same text and end by calling SetData
        // with the earlier match.
        StopRoutine(_countDown);
        // A running match counts down to EndTime, and the end action calls SetData again, which
        // then finds it closed. Otherwise the status name picks the text, which gets the whole
        // days until the begin, at least 1: 200000 seconds give 2, and 3600 give 0, raised to 1.
        if (_status == ClanChampionshipStatus.Open)
            _countDown = this.CountDown(_statusText, () => match.EndTime - ActivityData.ServerSeconds, () => SetData(match), "", StringUtils.SecondToHMS);
        else
            _statusText.Content = StringUtils.FormatLanguage("Clan.ChampionShip.Round." + _status, Math.Max(1, (match.BeginTime - now) / Day));
    }

    /// <summary>
    /// The order of the checks matters. A match that has not begun only gives a tip; then the final
    /// asks for having joined while actData has time left; only after that does an ended match open
    /// its info and a running one its ranking. If the manager has no actData or data, the joining
    /// check is passed over.
    /// </summary>
    private void OnRoundBtnClickHandle()
    {
        int match = (int)_data.SID;
        if (_status == ClanChampionshipStatus.NotOpen)
            Tip("NotOpen");
        else if (match == Final && ClanChampionshipMgr.Instance is { actData.LeftSecond: > 0, data.IsJoin: false })
            Tip("Round.NotJoin");
        else if (_status == ClanChampionshipStatus.Close)
            Open(WinID.ClanChampionshipInfoPanel, new ClanChampionshipInfoPanelParams(match, false));
        else
            Open(WinID.ClanChampionshipRankPanel, match);
    }

    private static void Tip(string key) => TopTip.Show(Language.GetText("Clan.ChampionShip." + key, true), 2);
    private static void Open(WinID id, object param) => UIManager.Open(id, param);
}

/// <summary>Celebrates the clan's rank; then the badge flies to the match's card.</summary>
public sealed class ClanChampionshipSettleView : Component
{
    private const string Clip = "ani_paiming_01", SoundEvent = "audio";
    private const float FlySeconds = .5f;

    [Child("Player")] private ClipPlayer _anim = null!;
    [Child("Player/Badge")] private Node _rankRectTrans = null!;
    [Child("Player/Badge/Rank")] private Text _rankTxt = null!;
    [Child("Player/Subtitle")] private Text _subtitleTxt = null!;

    private Node? _target;
    /// <summary>
    /// The badge's place in the layout, read in Awake before a flight can move it.
    /// </summary>
    private Vec2 _place;

    protected override void Awake()
    {
        _place = _rankRectTrans.AnchoredPosition;
        _anim.OnEvent += OnClipEvent;
    }

    /// <summary>
    /// Puts the badge back to its place and full size first, because an earlier flight leaves it at
    /// the card and at a fifth of its size.
    /// </summary>
    public void PlaySettleAnimation(int rank, Node target)
    {
        _target = target;
        _subtitleTxt.Content = StringUtils.FormatLanguage("Clan.ChampionShip.Settle.Subtitle", rank);
        _rankTxt.Content = rank.ToString(CultureInfo.InvariantCulture);
        (_rankRectTrans.AnchoredPosition, _rankRectTrans.Scale) = (_place, Vec2.One);
        Node.SetActive(true);
        _anim.Play(Clip);
    }

    /// <summary>
    /// Only the event named "audio" plays the sound; any other event of the clip starts the flight.
    /// </summary>
    private void OnClipEvent(string name, string _)
    {
        if (name == SoundEvent)
            AudioPlayer.Play(AudioNames.ClanChampionshipSettleLight);
        else
            PalyFlyAnimation();
    }

    private void PalyFlyAnimation()
    {
        _anim.Stop();
        // The card and the badge have different parents, so the card's world position is converted
        // into the space of the badge's parent. Without a target the badge shrinks where it
        // belongs.
        var goal = _target == null ? _place : _rankRectTrans.Parent!.WorldToLocal(_target.Position);
        Tween.Together(_rankRectTrans.MoveTo(goal, FlySeconds), _rankRectTrans.ScaleTo(.2f, FlySeconds)).Of(this).OnEnd(() => Node.SetActive(false));
    }
}
