namespace Snoutkin.Client;

/// <summary>The clan's door on the main screen. It never closes.</summary>
public sealed class ClanEntranceData : ActivityData
{
    protected override void SetOwnValues() => Weight = 997;

    public override bool IsShowAble() => IsOnIsland();

    public override void HandleEntranceClick()
    {
        base.HandleEntranceClick();
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.Clan, JumpFormType.MainEntrance, null));
    }
}
