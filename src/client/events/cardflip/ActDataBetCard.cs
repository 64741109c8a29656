namespace Snoutkin.Client;

/// <summary>The card-flip game among the events of the main screen.</summary>
public sealed class ActDataBetCard : ActivityData
{
    protected override void SetOwnValues()
    {
        ReportModule2ID = "8";
        BetCardMgr.Instance.InitMgr(this);
    }

    public override void HandleEntranceClick() => Jump(JumpType.BetCard);

    /// <summary>Beyond its last island it stays for those who have tickets or a game.</summary>
    public override bool IsShowAble() => !(IsShowLeftSecond && LeftSecond < 1) && Global.UserData?.IslandData is { } island
        && island.IslandId >= OpenIslandId && (CloseIslandId == 0 || island.IslandId <= CloseIslandId || BetCardMgr.Instance.hasData());
}
