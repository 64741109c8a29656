namespace Snoutkin.Client;

/// <summary>What follows when the player has become a member, by joining or founding.</summary>
internal static class ClanJump
{
    public static void EnterOwnClan()
    {
        EventCenter.Invoke(EventNames.ClanInfoChangeEvent);
        EventCenter.Invoke(EventNames.JoinClanEvent);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.Clan, JumpFormType.MainEntrance, null));
    }
}
