/*
 * Fills three kinds of championship rows from server records: a clan with the rewards of its rank,
 * a member, and a score stage with a box to open. The first two only display what SetData is
 * given. The stage row keeps its record, so that a tap can show the rewards while the score is
 * short and claim them once it is reached. The record's Status carries the claim: it is set ahead
 * of the request and overwritten by the answer.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A clan's row, with what its rank brings.</summary>
public sealed class ClanChampionshipTeamRankItem : ClanRankRow
{
    public void SetData(FamilyCompFamilyDetail clan, int sId)
    {
        ShowClan(clan.Rank, clan.FamilyID, (int)clan.FamilyIcon, clan.Name);
        ShowScore(clan.Score);
        // A rank without an entry in the config passes null to ShowRewards.
        ShowRewards(ClanChampionshipMgr.Instance.GetRankConfig(sId).Find(config => config.Rank == clan.Rank)?.Rewards);
    }
}

/// <summary>A member's row.</summary>
public sealed class ClanChampionshipRankItem : RankRow
{
    [Child("PlayerInfo")] private PlayerInfoNode _playerInfo = null!;

    public void SetData(FamilyCompMemberDetail member)
    {
        // A UID that is no valid int gives 0, and the row is still filled.
        _ = int.TryParse(member.UID, NumberStyles.Integer, CultureInfo.InvariantCulture, out int uid);
        ShowPlace(member.Rank, uid == Global.UserData.Uid);
        ShowScore(member.Score);
        _playerInfo.SetPlayerData(new PlayerBaseData(uid, member.Name, member.FBPicture, member.IsWomen ? SexClassify.Sex.female : SexClassify.Sex.male)
        {
            HeadDefaultId = member.CurPicture, PicFrameId = (int)member.AvatarFrame, IsVip = member.IsVip, IsSVIP = member.IsSvip, StarNum = member.Star,
        }, hideIconWhenNotVip: true, 8);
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
        // Set before the request starts, so that a second tap stops at the check above while the
        // answer is pending. The callback compares _data because the row may show another stage by
        // then.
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
