using System.Collections;

namespace Snoutkin.Client;

// What of the main scene can be seen while the guide runs, and how it opens at the end.
public sealed partial class NoviceGuide
{
    private (long, long, long, int) _kept;

    private static WheelMgr Wheel => WheelMgr.Instance;

    /// <summary>Before the first step of a session: the game has just loaded and shows everything.</summary>
    private static IEnumerator OnNoviceGuide()
    {
        if (Progress.isStart || !Global.IsNoviceGuide())
            yield break;
        var step = Progress.GetCurrentStepData();
        var parameters = NoviceGuideMgr.ParametersOf(step);
        ShowMenus(false);
        if (JsonUtils.GetString(step, "scene") == "island")
        {
            yield return GameSceneController.Instance.SwitchWheelToIslandImmediately();
            IslandMgr.Instance.GetCurrentIsland()?.ShowRepairButtons();
        }
        if (!JsonUtils.GetBool(parameters, "isHideUI"))
            yield break;
        UIMainMgr.Instance.StartRoutine(UIMainMgr.Instance.MoveOutView(UIMainMoveAnimatType.Vertical));
        IslandMgr.Instance.GetBuildButton()?.Node.SetActive(false);
        if (IslandMgr.Instance.GetCurrentIsland() is { } island)
            island.Node.Scale = 0;
        HideWheel();
    }

    private static void ShowMenus(bool isVisible)
    {
        GameStateMgr.Instance.UIMainEntranceVisible.SetValue(isVisible, GameStateChannel.Menu);
        UIMainMenuPanel.Instance?.Node.SetActive(isVisible);
    }

    /// <summary>Switched off and not just faded: a change of views would fade it in again.</summary>
    private static void HideWheel()
    {
        Wheel.SetPlayButtonOpacity(0);
        Wheel.UiPlayButton?.PlayOutViewAnimatImmediately(null);
        Wheel.SetWheelOpacity(0);
        Wheel.WheelView?.Node.SetActive(false);
    }

    /// <summary>Its gauge heard nothing while it was hidden.</summary>
    internal static void RefreshWheel() => Wheel.WheelView?.SetWheelInfo(Global.UserData.WheelInfoData);

    /// <summary>From here on the game is like everybody's, whatever the last step had hidden.</summary>
    private void OpenGame()
    {
        IsCompleted = true;
        Progress.isFreezeGuideStep = Progress.IsLockGesture = false;
        Progress.SaveGuideProgress(true);
        Global.UserData.Guide = 1;
        // Who has signed in is signed in by himself from the next start on.
        LoginMgr.Instance.UpdateGlobalLoginType(Global.loginType);
        SetBackAreaMaskVisible(false);
        ShowMenus(true);
        Wheel.SetPlayButtonOpacity(1);
        Wheel.WheelView?.Node.SetActive(true);
        RefreshWheel();
        UIMainMgr.Instance.StartRoutine(UIMainMgr.Instance.MoveBackView());
        if (GameSceneController.Instance.CurrentSceneType == GameSceneType.Wheel)
            Wheel.SetWheelOpacity(1);
        else if (GameSceneController.Instance.CurrentSceneType == GameSceneType.Island)
            ShowIsland();
        Wheel.RefreshEnergyInFuture();
    }

    private static void ShowIsland()
    {
        if (IslandMgr.Instance.GetCurrentIsland() is { Node: { Scale.X: 0 } island })
            island.Scale = 1;
        IslandMgr.Instance.GetBuildButton()?.PlayAppearAnimat();
    }

    /// <summary>Nothing that the player wins while playing freely may be lost with the program.</summary>
    private void KeepFreePlay()
    {
        var player = Global.UserData;
        var now = (player.Money.realValue, player.Energy.realValue, player.Star.realValue, player.IslandData.IslandId);
        if (now == _kept)
            return;
        _kept = now;
        Progress.KeepProgress();
    }

    /// <summary>There is energy for a spin or coins for a building, or something is still under way.</summary>
    private static bool CanGoOn() => Global.UserData.Energy.Value > 0 || Wheel.IsInSpin || CanBuild();

    private static bool CanBuild()
    {
        var (player, islands) = (Global.UserData, IslandMgr.Instance);
        return islands.buildRequestCount > 0 || islands.IsAcrossIsland
            || player.IslandData.IsComplete || player.IslandData.PartDataList.Exists(part => CanPay(part, player.Money.Value));
    }

    private static bool IsStranded() => GameSceneController.Instance.CurrentSceneType == GameSceneType.Island && GameStateMgr.Instance.InputEnabled
        && !PopupMgr.Instance.PopupActive && !CanBuild();

    private static bool CanPay(IslandPartData part, long money) =>
        !part.IsComplete && money >= (part.IsBroken ? part.GetLevelRepairPrice(part.Lv) : part.GetLevelBuyPrice(part.Lv + 1));
}
