/*
 * Runs the checks that stand between the account service's answer and the login. ParseUpdateInfo
 * has to fill UpdateData first; CheckUpdateInfo then goes through maintenance notice, update
 * dialog and patch in that order, each as a nested coroutine. A step holds the login back by not
 * finishing.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Tells the player about a newer version and about maintenance, and gets the patch for this one.</summary>
public sealed class GameUpdateMgr : MonoSingleton<GameUpdateMgr>
{
    private const string InBackground = "N";

    public GameUpdateData UpdateData { get; } = new();

    public void ParseUpdateInfo(AccAppUpdateRsp reply) => UpdateData.ParseData(reply);

    /// <summary>Ends when the login may go on: never during maintenance or while the player has to update.</summary>
    public IEnumerator CheckUpdateInfo()
    {
        yield return ShowNoticePanel();
        // Both are asked because a forced update needs no prompt version: with version 4.7.0,
        // ForceVersion 4.8.0 and an empty PromptVersion, only IsForceUpdate is true (4070000 <
        // 4080000).
        if (UpdateData.IsUpdate || UpdateData.IsForceUpdate)
            yield return ShowUpdatePanel();
        yield return ProcessPatch();
    }

    public IEnumerator ShowNoticePanel()
    {
        if (!UpdateData.IsPause)
            yield break;
        yield return UIManager.Instance.OpenWin(WinID.GameUpdatePanel, static _ => Utils.QuitGame(), new GameUpdatePanelParams
        {
            Content = UpdateData.Content,
            ConfirmStr = Language.GetText("Common.ButtonText.Confirm"),
            ConfirmCallback = static () =>
            {
                Debug.Log("ConfirmCallback");
                Utils.QuitGame();
            },
        });
        // Never ends, so the login cannot go on even once the dialog has opened and OpenWin has
        // returned.
        yield return Wait.While(static () => true);
    }

    private IEnumerator ShowUpdatePanel()
    {
        bool isForced = UpdateData.IsForceUpdate, isReleased = false;
        // Under a forced update this leaves isReleased false, so the wait below goes on even after
        // the player has been sent to the store. Otherwise confirming, cancelling or closing lets
        // the login continue, and a second call changes nothing.
        void Release() => isReleased = !isForced;

        yield return UIManager.Instance.OpenWin(WinID.GameUpdatePanel, _ => Release(), new GameUpdatePanelParams(
            Language.GetText("GameUpdate.Title"), UpdateData.UpdateMsg,
            Language.GetText("GameUpdate.Yes.Btn"), () =>
            {
                ToAppStore();
                Release();
            },
            Language.GetText("GameUpdate.No.Btn"), Release, isForced, isAutoClose: true));
        yield return Wait.Until(() => isReleased);
    }

    private IEnumerator ProcessPatch()
    {
        if (UpdateData.HotFix is not { } patch)
        {
            // An answer without a patch also drops the one known from before.
            HotPatchLoader.ForgetPatch();
            yield break;
        }
        var loader = new HotPatchLoader();
        // With this value the download runs beside the login; with others the login waits for it.
        if (patch.ForceUpdate == InBackground)
            StartRoutine(loader.CheckAndDownLoad(patch));
        else
            yield return loader.CheckAndDownLoad(patch);
        yield return loader.ApplyPatch();
    }

    public void ToAppStore() => Host.Current.OpenAddress(UpdateData.DownloadUrl is { Length: > 0 } address ? address : GameConfig.StoreUrl);
}
