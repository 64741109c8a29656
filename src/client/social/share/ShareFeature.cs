namespace Snoutkin.Client;

public sealed class ShareFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<PlatformSocialMgr>(38);
        on.Manager<InviteMgr>(39);
        on.Jump(JumpType.Invite, JumpInfoHelper.JumpToInvite);
        on.Event(ActivityName.Invite);
    }
}
