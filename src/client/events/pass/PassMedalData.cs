namespace Snoutkin.Client;

/// <summary>The season pass among the events of the main screen.</summary>
public sealed class PassMedalData : ActivityData
{
    protected override void SetOwnValues()
    {
        ReportModule2ID = "13";
        if (!IsActive)
            return;
        Debug.LogWarning("PassMgr.Instance.InitMgr");
        PassMgr.Instance.InitMgr(this);
    }

    public override void HandleEntranceClick() => Jump(JumpType.Pass);
    public override bool IsShowNotice() => base.IsShowNotice() || PassMgr.Instance.Data.HaveRewardToCliam();

    /// <summary>The entrance stays when the season is over.</summary>
    public override bool IsShowAble() => IsOnIsland();
}
