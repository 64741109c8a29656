/*
 * Registers the interface's managers and ties four window ids to the template paths of the shared
 * help panel and the three common dialogs.
 */
namespace Snoutkin.Client;

public sealed class UiFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<RichTextAssetsMgr>(1);
        on.Manager<PopupMgr>(4);
        on.Manager<OpenWindows>();
        on.Manager<SkinUIMgr>(57);
        on.Window(WinID.UICommonHelpPanel, "Common/CommonHelpPanel");
        on.Window(WinID.UICommonDialog, "Common/CommonDialog");
        on.Window(WinID.UICommonDialogSnout, "Common/CommonDialogSnout");
        on.Window(WinID.UICommonDialogDiamond, "Common/CommonDialogDiamond");
    }
}
