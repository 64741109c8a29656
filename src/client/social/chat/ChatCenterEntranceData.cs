namespace Snoutkin.Client;

/// <summary>The door to the chat; its mark tells of words from friends.</summary>
public sealed class ChatCenterEntranceData : ActivityData
{
    protected override void SetOwnValues() => Weight = 886;
    public override bool IsShowAble() => IsOnIsland();
    public override bool IsShowNotice() => MyChatMgr.Instance is { HasNewChat: true };
    public override void HandleEntranceClick() => Jump(JumpType.ChatCenter);
}
