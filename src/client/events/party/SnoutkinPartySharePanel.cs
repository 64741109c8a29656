/*
 * Opens the platform's share dialogue on a tap and closes itself shortly after, without waiting
 * for the outcome.
 */
namespace Snoutkin.Client;

/// <summary>Invites friends to the party.</summary>
public sealed class SnoutkinPartySharePanel : UIWin
{
    private const float CloseDelay = .2f;

    [Child("Panel/Share")] private Button _shareBtn = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        _shareBtn.OnClick += OnShareHandle;
    }

    private void OnShareHandle()
    {
        PlatformSocialMgr.Instance.Share(new ShareParam(ShareType.Common, ShareOpenType.Initiative, ShareWay.Dialogue, null));
        Utils.DelayCall(() =>
        {
            // The player may have closed the window during the delay.
            if (this.IsAlive() && IsOpened)
                CloseWithoutParam();
        }, CloseDelay);
    }
}
