/*
 * Draws the championship's state in the clan's talk and leads on from there when tapped. OnEnable
 * shows what is already known and then asks the server, whose answer draws it again; the two
 * championship events do the same. InitView takes everything from ClanChampionshipMgr, and the
 * banner keeps no state of its own.
 */
namespace Snoutkin.Client;

/// <summary>The championship in the clan's talk: what goes on, or how far the next box is.</summary>
public sealed class ClanChampionshipBanner : Component
{
    [Child] private Button _btn = null!;
    [Child("Status")] private Text _descText = null!;
    [Child("Underway")] private Node _underwayGO = null!;
    [Child("Underway/Bar/Fill")] private UIFillSlicedImage _progressImg = null!;
    [Child("Underway/Bar/Text")] private Text _progressText = null!;
    [Child("Box")] private ClanChampionshipBox _box = null!;

    private static ClanChampionshipMgr Championship => ClanChampionshipMgr.Instance;

    protected override void Awake()
    {
        _btn.OnClick += OnBtnClickHandle;
        this.Hear(EventNames.ClanChamiponshipStatusUpdate, InitView);
        this.Hear(EventNames.ClanChamiponshipGotRewardBox, InitView);
    }

    protected override void OnEnable()
    {
        InitView(null);
        if (Championship.actData is { } match)
            StartRoutine(Championship.RequestActivityInfoReq(match.SID, _ => InitView(null)));
    }

    private void InitView(object? _)
    {
        var data = Championship.data;
        int index = GetRewardStage(data);
        var stage = data.Stages.ElementAtOrDefault(index);
        // Without stages there is no goal to show, so even a joined match falls back to the status
        // text.
        bool isUnderway = Championship.Status == ClanChampionshipStatus.Join && stage != null;
        _descText.Node.SetActive(!isUnderway);
        _underwayGO.SetActive(isUnderway);
        // The switch binds tighter than the plus, so it chooses just the ending of the text's key.
        _descText.Content = Language.GetText("Clan.ChampionShip.Banner." + Championship.Status switch
        {
            ClanChampionshipStatus.Open or ClanChampionshipStatus.Join => "Opened",
            ClanChampionshipStatus.Close => "Close",
            _ => "NotOpen",
        }, true);
        if (stage != null)
        {
            _progressImg.sliceFillAmount = Math.Min(1, data.Score / (float)Math.Max(1, stage.Score));
            _progressText.Content = StringUtils.Format("{0}/{1}", Math.Min(data.Score, stage.Score), stage.Score);
        }
        _box.SetStage(index);
        // Once the match is closed a reached box no longer shakes, but one already taken still
        // shows open.
        _box.Show(Championship.Status != ClanChampionshipStatus.Close && stage != null && data.Score >= stage.Score, stage?.Status ?? false);
    }

    /// <summary>The first box that is not open yet; the last when all are.</summary>
    private static int GetRewardStage(ClanChampionshipData data)
    {
        // With stages at 100, 200 and 300 and a score of 150, the result is 0 while the first box
        // is untaken, and 1 (a bar at 0.75) once it is taken. An empty list gives 0, for which
        // InitView finds no stage.
        int index = data.Stages.FindIndex(stage => stage.Score > data.Score || !stage.Status);
        return index >= 0 ? index : Math.Max(0, data.Stages.Count - 1);
    }

    private static void OnBtnClickHandle()
    {
        if (Championship.actData is not { } match)
            return;
        // A waiting rank reward goes first, whatever the status; the other ways open only when
        // there is none.
        if (Championship.HasRankReward)
            CoroutineProxy.Start(Championship.RequestRankRewardReq(match.SID, Global.UserData.FamilyId, null));
        else if (Championship.Status == ClanChampionshipStatus.Join)
            UIManager.Open(WinID.ClanChampionshipInfoPanel, new ClanChampionshipInfoPanelParams((int)match.SID, true));
        else
            // After the rules the wheel is wanted: there the points are.
            CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ClanChampionship, JumpFormType.MainEntrance,
                new JumpHelperParams(null, static _ => UIManager.Instance.CloseWin(WinID.UIClanMainPanel))));
    }
}
