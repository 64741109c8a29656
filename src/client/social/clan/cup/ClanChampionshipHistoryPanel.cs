/*
 * Lists past championships with up to three winning clans to a row. Opening asks the server
 * through ClanChampionshipMgr, stores the reply in _list and rebuilds the virtual list, which
 * hands the entries to ClanChampionshipHistoryItem rows. A row passes its three places on to
 * ClanChampionshipTopThreeItem, where a tap jumps to the clan's member panel.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The winners of past weeks.</summary>
public sealed class ClanChampionshipHistoryPanel : UIWin
{
    [Child("Panel/Content/List")] private VirtualList _vList = null!;
    [Child("Panel/Content/NoDataHint")] private Node _noDataView = null!;

    private List<FamilyCompRankInfo> _list = [];

    protected override void OnAwake()
    {
        base.OnAwake();
        _noDataView.SetActive(false);
        // The list is given as a function, since a reply replaces _list with a new object and the
        // rows must read the current one.
        _vList.Fill(() => _list, static (ClanChampionshipHistoryItem row, FamilyCompRankInfo data) => row.SetData(data));
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        StartRoutine(ClanChampionshipMgr.Instance.RequestHistoryReq(reply =>
        {
            if (reply == null)
                return;
            _list = [.. reply.List];
            _vList.Rebuild(_list.Count);
            // The hint waits for a reply, so a failed request does not pass for an empty history.
            _noDataView.SetActive(_list.Count == 0);
        }));
    }
}

public sealed class ClanChampionshipHistoryItem : Component
{
    [Child("Title")] private Text _titleText = null!;
    [Child("Clans")] private Node _championItemList = null!;

    public void SetData(FamilyCompRankInfo week)
    {
        _titleText.Content = Utils.FormatDateTime(week.Timestamp, "yyyy-MM-dd");
        // The places are matched to child nodes by index, so the Clans node needs at least three
        // children.
        FamilyCompHistoryData?[] clans = [week.First, week.Second, week.Third];
        for (int i = 0; i < clans.Length; i++)
        {
            _championItemList.Children[i].SetActive(clans[i] != null);
            // An empty place is set too: that clears the clan a reused row held before, and the
            // tap handler does nothing on null.
            _championItemList.Children[i].Get<ClanChampionshipTopThreeItem>()!.SetData(clans[i]);
        }
    }
}

/// <summary>One of the three best; a tap shows its members.</summary>
public sealed class ClanChampionshipTopThreeItem : Component
{
    [Child("Icon")] private Image _clanIcon = null!;
    [Child("Name")] private Text _clanNameText = null!;
    [Child("Activeness")] private Text _scoreText = null!;
    [Child] private Button _btn = null!;

    private FamilyCompHistoryData? _data;

    protected override void Awake() => _btn.OnClick += () =>
    {
        if (_data != null)
            CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ClanMemberPanel, JumpFormType.None, _data.FamilyID));
    };

    public void SetData(FamilyCompHistoryData? clan)
    {
        _data = clan;
        _clanIcon.Sprite = UserInfoPanel.ClanIcon((int)(clan?.FamilyIcon ?? 1));
        _clanNameText.Content = clan?.FamilyName ?? "???";
        _scoreText.Content = clan?.Score.ToString(CultureInfo.InvariantCulture) ?? Language.GetText("Clan.ChampionShip.Rank.NoDataTip", true);
    }
}
