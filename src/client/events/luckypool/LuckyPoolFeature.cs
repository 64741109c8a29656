/*
 * Registers the lucky pool's manager, windows, event and jump, and opens its popup when a jump
 * leads there while the event is running.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class LuckyPoolFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<LuckyPoolMgr>(49);
        on.Windows("LuckyPool", WinID.LuckyPoolGameView, WinID.LuckyPoolPopup);
        on.Event(ActivityName.LuckPool, center: new(JumpType.LuckyPool, HelpContentKey: "LuckyPool.HelpContent"), supplies: [PropertyNames.Dart],
            windows: [WinID.LuckyPoolPopup, WinID.LuckyPoolGameView]);
        on.Jump(JumpType.LuckyPool, JumpToLuckyPool);
    }

    private static IEnumerator JumpToLuckyPool() => JumpInfoHelper.WhileRunning(ActivityName.LuckPool, OpenLuckyPool);

    private static IEnumerator OpenLuckyPool()
    {
        yield return JumpInfoHelper.Open(WinID.LuckyPoolPopup);
        // Closed only after the popup's opening has been waited for, so the popup comes first.
        UIManager.Instance.CloseWin(WinID.UIActivityCenterPanel);
    }
}
