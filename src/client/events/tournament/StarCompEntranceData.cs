namespace Snoutkin.Client;

/// <summary>The star competition on the main screen. It stays after its end, until the prize is taken.</summary>
public sealed class StarCompEntranceData : ActivityData
{
    protected override void onInitFinish()
    {
        base.onInitFinish();
        if (IsShowAble())
            CoroutineProxy.Start(TournamentMgr.Instance.StarCompCheck(_ => SetEndTimestamp(ServerSeconds + TournamentMgr.Instance.TData.ExpireTime)));
    }

    public override bool IsShowAble() => IsOnIsland() && !IsDone;

    public override void HandleEntranceClick()
    {
        if (!TournamentMgr.Instance.isAddScore)
            Jump(JumpType.Tournament);
    }
}
