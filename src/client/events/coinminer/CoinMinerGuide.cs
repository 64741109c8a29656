/*
 * Leads a newcomer through one drag of the shovel onto the ice, and only while NewGuild is set.
 * After a welcome dialog the hand moves from shovel to block until the KnockIce event arrives; a
 * second dialog ends the lesson.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Shows a newcomer how a shovel gets to the ice.</summary>
public sealed class CoinMinerGuide() : ForceGuideBase(GuideID.CoinMiner)
{
    private const int Welcome = 26, WellDone = 27;

    /// <summary>
    /// Added to the block's position so that the hand ends inside the block rather than at its
    /// origin.
    /// </summary>
    private static readonly Vec2 BlockMiddle = (50, 50);

    protected override IEnumerator MainGuide()
    {
        if (CoinMinerMgr.Instance.Data.NewGuild)
            yield return GuideOperation();
    }

    /// <summary>The hand on its way to the ice is what asks the player to act.</summary>
    protected override bool CanPlayerAct() => base.CanPlayerAct() || GuideMgr.Instance.IsTargetAlive(GuideTargetID.CoinMinerBlock);

    private static IEnumerator GuideOperation()
    {
        Debug.Log("[CoinMinerGuide] GuideOperation");
        yield return ShowDialog(Welcome);
        SetBackAreaMaskVisible(false);
        // If either target is not there, the guide ends quietly instead of waiting for a drag that
        // cannot be shown.
        if (PlaceOf(GuideTargetID.CoinMinerShovel) is not { } shovel || PlaceOf(GuideTargetID.CoinMinerBlock) is not { } block)
            yield break;
        UIGuide.Instance?.ShowMask(false, GuideTargetID.CoinMinerShovel, 0);
        UIGuide.Instance?.ShowDrag(shovel, block + BlockMiddle, 0);
        yield return WaitForGuideEventTrue(GuideEvent.KnockIce);
        HideDrag();
        yield return ShowDialog(WellDone);
        HideMask();
        SetBackAreaMaskVisible(false);
    }

    /// <summary>
    /// Both ends of the drag are converted to the popup canvas's local space, so they can be used
    /// together; null means the target is not alive.
    /// </summary>
    private static Vec2? PlaceOf(GuideTargetID id) =>
        GuideMgr.Instance.IsTargetAlive(id) ? Global.Canvas.Popup.Node.WorldToLocal(GuideMgr.Instance.GetTarget(id)!.transform.Position) : null;
}
