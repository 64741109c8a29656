namespace Snoutkin.Client;

/// <summary>More cards in the boxes of the shop for a while.</summary>
public sealed class CardsBoomEntranceData : ActivityData
{
    protected override void SetOwnValues() => IsStopDetail = true;

    /// <summary>The boxes on offer are filled anew.</summary>
    protected override void onInitFinish()
    {
        base.onInitFinish();
        if (GuardCardMgr.Instance is { } album)
            CoroutineProxy.Start(album.GetGuardBoxProductList(null));
    }

    public override void HandleEntranceClick() => Jump(JumpType.CardsBoom);
}
