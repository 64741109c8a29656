namespace Snoutkin.Client;

/// <summary>How far the player is in the building event, as the server has told last.</summary>
public sealed class BuildMadnessData
{
    public long sId, roomId, score, awardLevel, buildingScore, repairScore;

    /// <summary>Up to here the player has seen the marker climb.</summary>
    public long ShownScore { get; set; }

    public BuildMadnessData(GameBuildingScoreInfoRsp rsp) => Parse(rsp);

    public void Parse(GameBuildingScoreInfoRsp rsp) =>
        (sId, roomId, score, awardLevel, buildingScore, repairScore) = (rsp.SID, rsp.RoomId, rsp.Score, rsp.AwardLevel, rsp.BuildingScore, rsp.RepairScore);
}

/// <summary>A rung of the ladder.</summary>
/// <param name="totalLevelScore">All points from the beginning at which it is reached.</param>
public sealed record BuildMadnessLevelData(long level, long needScore, List<RewardItemData> rewardList, long totalLevelScore);

/// <summary>The building event on the island and in the events' list.</summary>
public sealed class BuildMadnessEntranceData : ActivityData
{
    protected override void onInitFinish()
    {
        base.onInitFinish();
        CoroutineProxy.Start(BuildMadnessMgr.Instance.GetData());
    }

    protected override void SetOwnValues() => (ReportModule1ID, ReportModule2ID, ReportModule3ID, IsStopDetail) = ("2", "30", "0", true);
    public override void HandleEntranceClick() => Jump(JumpType.BuildMadness);
}
