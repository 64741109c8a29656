/*
 * Registers the managers for sharing and inviting and the jump to the invite page, which leads a
 * guest to the login guide instead of the mission center.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class ShareFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<PlatformSocialMgr>(38);
        on.Manager<InviteMgr>(39);
        on.Jump(JumpType.Invite, JumpToInvite);
        on.Event(ActivityName.Invite);
    }

    /// <summary>A guest has nobody to invite yet: first comes the account.</summary>
    internal static IEnumerator JumpToInvite()
    {
        if (!Global.IsGuest)
        {
            yield return JumpInfoHelper.Jump(JumpType.MissionCenter, JumpFormType.None, "InviteFriend");
            // Without this a logged-in player would get the login guide too.
            yield break;
        }
        CoroutineProxy.Start(UIGuideFacebookLogin.Show(new UIGuideFacebookLogin.OpenParam(0, true, "16", "2", "1"), null));
    }
}
