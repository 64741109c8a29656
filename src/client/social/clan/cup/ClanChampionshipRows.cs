using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A clan's row, with what its rank brings.</summary>
public sealed class ClanChampionshipTeamRankItem : Component
{
    private const int Medals = 3;

    [Child] private Button _itemBtn = null!;
    [Child("Medal")] private Image rankIcon = null!;
    [Child("Rank")] private Text _rankText = null!;
    [Child("Icon")] private Image _clanIcon = null!;
    [Child("Name")] private Text _nameText = null!;
    [Child("Score/Text")] private Text _addScoreText = null!;
    [Child("Rewards")] private Node _rewards = null!;

    private FamilyCompFamilyDetail? _data;

    protected override void Awake() => _itemBtn.OnClick += () =>
    {
        if (_data != null)
            CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ClanMemberPanel, JumpFormType.None, _data.FamilyID));
    };

    public void SetData(FamilyCompFamilyDetail clan, int sId)
    {
        _data = clan;
        ShowRank(rankIcon, _rankText, clan.Rank);
        _nameText.Content = clan.Name;
        _clanIcon.Sprite = UserInfoPanel.ClanIcon((int)clan.FamilyIcon);
        _addScoreText.Content = clan.Score.ToString(CultureInfo.InvariantCulture);
        var rewards = ClanChampionshipMgr.Instance.GetRankConfig(sId).Find(config => config.Rank == clan.Rank)?.Rewards ?? [];
        for (int i = 0; i < _rewards.Children.Count; i++)
        {
            _rewards.Children[i].SetActive(i < rewards.Count);
            if (i < rewards.Count)
                _rewards.Children[i].Get<RewardPreviewItem>()!.SetItem(rewards[i]);
        }
    }

    internal static void ShowRank(Image medal, Text number, int rank)
    {
        medal.Node.SetActive(rank is >= 1 and <= Medals);
        if (rank is >= 1 and <= Medals)
            LeaderboardRankItem.ShowMedal(medal, rank);
        number.Content = rank.ToString(CultureInfo.InvariantCulture);
        number.Node.SetActive(rank > Medals);
    }
}

/// <summary>A member's row.</summary>
public sealed class ClanChampionshipRankItem : Component
{
    [Child("Medal")] private Image rankIcon = null!;
    [Child("Rank")] private Text _rankText = null!;
    [Child("PlayerInfo")] private PlayerInfoNode _playerInfo = null!;
    [Child("Score/Text")] private Text _addScoreText = null!;

    public void SetData(FamilyCompMemberDetail member)
    {
        ClanChampionshipTeamRankItem.ShowRank(rankIcon, _rankText, member.Rank);
        _ = int.TryParse(member.UID, NumberStyles.Integer, CultureInfo.InvariantCulture, out int uid);
        _playerInfo.SetPlayerData(new PlayerBaseData(uid, member.Name, member.FBPicture, member.IsWomen ? SexClassify.Sex.female : SexClassify.Sex.male)
        {
            HeadDefaultId = member.CurPicture, PicFrameId = (int)member.AvatarFrame, IsVip = member.IsVip, IsSVIP = member.IsSvip, StarNum = member.Star,
        }, hideIconWhenNotVip: true, 8);
        _addScoreText.Content = member.Score.ToString(CultureInfo.InvariantCulture);
    }
}

/// <summary>One stage: its box opens when the clan has the points.</summary>
public sealed class ClanChampionshipRewardItem : Component
{
    [Child("Value")] private Text _scoreText = null!;
    [Child] private Button _btn = null!;
    [Child("Box")] private ClanChampionshipBox _box = null!;

    private FamilyCompStageDetail? _data;
    private bool _isReached;

    protected override void Awake() => _btn.OnClick += OnBtnClickHandle;

    public void SetData(long curScore, FamilyCompStageDetail stage)
    {
        (_data, _isReached) = (stage, curScore >= stage.Score);
        _scoreText.Content = stage.Score.ToString(CultureInfo.InvariantCulture);
        _box.SetStage(stage.Stage - 1);
        _box.Show(_isReached, stage.Status);
    }

    private void OnBtnClickHandle()
    {
        if (_data is not { Status: false } stage || ClanChampionshipMgr.Instance.actData is not { } match)
            return;
        if (!_isReached)
        {
            EventCenter.Invoke(EventNames.ShowRewardTipsEvent, new CommonRewardTipsData(Screens.WorldToScreen(Node.Position), Node,
                ClanChampionshipMgr.CreateRewardList(new RewardData(stage.Rewards))));
            return;
        }
        stage.Status = true;
        _box.PlayOpening();
        CoroutineProxy.Start(ClanChampionshipMgr.Instance.RequestStageRewardReq(match.SID, stage.Stage, isTaken =>
        {
            stage.Status = isTaken;
            // A box that could not be opened shakes again.
            if (!isTaken && this.IsAlive() && _data == stage)
                _box.Show(_isReached, isTaken: false);
        }));
    }
}
