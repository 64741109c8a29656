/*
 * Registers the settings windows under the name "Settings" and ties JumpType.Setting to a routine
 * that opens the main panel, SettingPanelPopup.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class SettingsFeature : IFeature
{
    public void Register(Features on)
    {
        on.Windows("Settings", WinID.SettingPanelPopup, WinID.SettingAboutPopup, WinID.SettingGiftCodePopup, WinID.SettingFeedbackPopup,
            WinID.FeedbackDetailPopup, WinID.SettingSupportDialog);
        on.Jump(JumpType.Setting, JumpToSettings);
    }

    private static IEnumerator JumpToSettings() => JumpInfoHelper.Open(WinID.SettingPanelPopup);
}
