using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Who has the most points in the wheel-score event.</summary>
public sealed class NewWheelEventLeaderboardPanel : UIWin
{
    private static readonly string[] Badges = ["RankFirst", "RankSecond", "RankThird"];

    [Child("Panel/CloseButton")] private Button _closeBtn = null!;
    [Child("Panel/Content/Podium")] private Node _podium = null!;
    [Child("Panel/Content/List")] private VirtualList _vList = null!;
    [Child("Panel/Content/Own")] private NewWheelEventLeaderboardListItem _selfRankItem = null!;
    [Child("Panel/Content/NoDataHint")] private Node _noDataGo = null!;

    private readonly List<RankItemData> _rankList = [];
    private List<RankTopThreeItem> _topThreeItems = [];

    protected override void OnAwake()
    {
        base.OnAwake();
        _topThreeItems = _podium.GetAllInChildren<RankTopThreeItem>();
        _noDataGo.SetActive(false);
        _closeBtn.OnClick += CloseWithoutParam;
        _vList.OnRequestItem = item =>
        {
            if (item.Index < _rankList.Count)
                item.gameObject.Get<NewWheelEventLeaderboardListItem>()!.SetData(_rankList[item.Index]);
        };
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        InitTopThreeItem();
        _selfRankItem.Node.SetActive(_rankList.Count > 0);
        StartRoutine(GetData());
    }

    private IEnumerator GetData()
    {
        var events = NewWheelEventMgr.Instance;
        if (events.WheelEventScoreConfigAry == null)
            yield return events.RequestConfig();
        yield return events.GetWheelScoreRank(rsp =>
        {
            if (rsp is { Head: null or { Code: 0 } })
                Take(rsp);
            if (this.IsAlive())
                InitView();
        });
    }

    private void Take(WheelScoreRankRsp rsp)
    {
        var prizes = NewWheelEventMgr.Instance.GetRankRewardList();
        _rankList.Clear();
        foreach (var row in rsp.List)
            if (int.TryParse(row.UID, NumberStyles.None, CultureInfo.InvariantCulture, out int uid))
                _rankList.Add(new RankItemData(row.Rank, PlayerOf(uid, row), row.Score) { rewards = prizes.Find(prize => prize.rank == row.Rank)?.rewards ?? [] });
    }

    private static PlayerBaseData PlayerOf(int uid, WheelScoreRankInfo row) => new()
    {
        Uid = uid, Name = row.Name, StarNum = row.Star, Sex = row.IsWomen ? SexClassify.Sex.female : SexClassify.Sex.male, IsSVIP = row.IsSvip,
        IsVip = row.IsVip, HeadDefaultId = row.CurPicture, HeadUrl = row.FBPicture, PicFrameId = (int)row.AvatarFrame,
    };

    private void InitView()
    {
        _noDataGo.SetActive(_rankList.Count == 0);
        _vList.Rebuild(_rankList.Count);
        InitTopThreeItem();
        InitSelfRank();
    }

    private void InitTopThreeItem()
    {
        for (int i = 0; i < _topThreeItems.Count; i++)
        {
            _topThreeItems[i].Node.SetActive(i < _rankList.Count);
            _topThreeItems[i].SetBG(Badges[i]);
            if (i < _rankList.Count)
                _topThreeItems[i].SetData(_rankList[i]);
            else
                _topThreeItems[i].CleanView();
        }
    }

    private void InitSelfRank()
    {
        var self = _rankList.Find(static row => row.playerData.Uid == Global.UserData.Uid);
        _selfRankItem.Node.SetActive(_rankList.Count > 0);
        _selfRankItem.SetOutOfRanking(self == null);
        if (self != null)
            _selfRankItem.SetData(self);
    }
}

/// <summary>A player in the event's ranking; a tap opens the card.</summary>
public sealed class NewWheelEventLeaderboardListItem : Component
{
    private const int Medals = 3;

    [Child] private Button _itemBtn = null!;
    [Child("Medal")] private Image _rankIcon = null!;
    [Child("Rank")] private Text _rankText = null!;
    [Child("Avatar")] private PlayerAvatar _avatar = null!;
    [Child("Name")] private Text _nameText = null!;
    [Child("Score/Text")] private Text _scoreText = null!;
    [Child("Rewards")] private Node _rewardContainer = null!;
    [Child("Out")] private Node _outOfRankingGo = null!;

    private List<RewardPreviewItem> _rewardList = [];
    private RankItemData? _data;

    protected override void Awake()
    {
        _rewardList = _rewardContainer.GetAllInChildren<RewardPreviewItem>();
        _itemBtn.OnClick += OnItemClickHandler;
    }

    public void SetOutOfRanking(bool isOut) => _outOfRankingGo.SetActive(isOut);

    public void SetData(RankItemData entry)
    {
        _data = entry;
        LeaderboardRankItem.ShowMedal(_rankIcon, entry.Rank);
        _rankText.Node.SetActive(entry.Rank > Medals);
        _rankText.Content = entry.Rank.ToString(CultureInfo.InvariantCulture);
        _nameText.Content = entry.playerData.Name;
        _scoreText.Content = entry.Score.ToString(CultureInfo.InvariantCulture);
        _avatar.SetPlayerData(entry.playerData);
        for (int i = 0; i < _rewardList.Count; i++)
            _rewardList[i].SetItem(entry.rewards.ElementAtOrDefault(i));
    }

    private void OnItemClickHandler()
    {
        if (_data is not { playerData: { } player })
            return;
        CoroutineProxy.Start(player.Uid == Global.UserData.Uid
            ? UIManager.Instance.OpenWin(WinID.UserProfilePanel)
            : UIManager.Instance.OpenWin(WinID.OtherUserProfilePanel, null, player));
    }
}
