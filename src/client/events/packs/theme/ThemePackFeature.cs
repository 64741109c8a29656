/*
 * Wires the theme packs into the client; a jump runs ThemePackMgr.OpenWin, which asks for the
 * details before it shows the window.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class ThemePackFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<ThemePackMgr>(90);
        on.Windows("ThemePack", WinID.UIThemePack);
        on.Jump(JumpType.ThemePack, JumpToThemePack);
        on.Event(ActivityName.ThemePack, ActivityData.Create<ThemePackActData>, windows: [WinID.UIThemePack]);
    }

    private static IEnumerator JumpToThemePack() => ThemePackMgr.Instance.OpenWin(0);
}
