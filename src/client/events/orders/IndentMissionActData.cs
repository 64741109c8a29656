namespace Snoutkin.Client;

/// <summary>The order board among the events of the main screen.</summary>
public sealed class IndentMissionActData : ActivityData
{
    protected override void SetOwnValues() => ReportModule2ID = "7";
    public override void HandleEntranceClick() => Jump(JumpType.IndentMission);
    public override bool IsShowNotice() => IndentMissionMgr.Instance.IsShowNotice();
}
