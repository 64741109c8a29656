/*
 * Registers the scratch-card event with the client: manager, windows, jump, push messages, event
 * record, property and guide.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class ScratchCardFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<ScratchCardMgr>(89);
        on.Windows("ScratchCard/Main", WinID.UIScratchCard);
        on.Windows("ScratchCard/QuickBuy", WinID.UIScratchCardQuickBuy);
        // ScratchCardData jumps by this same type when its entrance is tapped, so both must agree.
        on.Jump(JumpType.ScratchCard, JumpToScratchCard);
        on.Push(SocketMessageType.ScratchCard, PushEventMgr.OnScratchCardMsgHandle);
        on.Event(ActivityName.ScratchCard, ActivityData.Create<ScratchCardData>, center: new(JumpType.ScratchCard), entrance: "ScratchCard",
            collects: [PropertyNames.ScratchCard], windows: [WinID.UIScratchCard]);
        on.Property(PropertyNames.ScratchCard, EventNames.ScratchCardCountChanged);
        on.Guide(GuideID.ScratchCard, static () => new ScratchCardGuide());
    }

    /// <summary>
    /// The method group makes ScratchCardMgr open the window, which loads the detail first if it is
    /// missing.
    /// </summary>
    private static IEnumerator JumpToScratchCard() => JumpInfoHelper.WhileRunning(ActivityName.ScratchCard, ScratchCardMgr.Instance.OpenWin);
}
