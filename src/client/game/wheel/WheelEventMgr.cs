/*
 * Plays the outcome of a spin according to the kind of slot it hit. PreprocessingWheelEvent can
 * load the window's template ahead of time; OnPlayResult then starts the matching show. Shows that
 * stay on the wheel are routines passed through Run, which resumes the money and shield counters
 * and calls the end action afterwards. Steal and attack go to their own managers instead, with
 * auto spin paused.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Turns the slot on which a spin landed into what the player sees, and hands back to the spin loop once.</summary>
public sealed partial class WheelEventMgr : MonoSingleton<WheelEventMgr>
{
    /// <summary>
    /// Holds one preload at a time; whoever replaces it has to unload the old one first, or its
    /// handle is lost.
    /// </summary>
    private GameAssetRequest? _preloadRequest;

    /// <summary>Loads the window of the result while the disc slows down.</summary>
    public void PreprocessingWheelEvent(PlayResultData? playResultData)
    {
        // Results without a window, or with one that has no known path, load nothing and leave an
        // earlier preload as it is.
        if (playResultData == null || WindowOf(playResultData) is not { } id || !WinConfig.WinPrefabPathDict.TryGetValue(id, out var path))
            return;
        UnloadPreloadAsset();
        _preloadRequest = GameAssetsManager.LoadAsset<Template>(path);
    }

    /// <summary>
    /// Has to agree with the windows that the OnResult methods open, or the wrong template is
    /// loaded ahead. Coins with a multiple of 1 are absent because OnResultMoney opens no window
    /// for them.
    /// </summary>
    private static WinID? WindowOf(PlayResultData result) => result.ItemData.EventType switch
    {
        WheelEventType.Steal => WinID.StealView,
        WheelEventType.Attack => WinID.UIAttackView,
        WheelEventType.Shield => WinID.UIRotateShield,
        WheelEventType.Energy => WinID.UIRotateEnergy,
        WheelEventType.StarMutiple => WinID.UIRotateStarMutiple,
        WheelEventType.Money when result.Multiple > 1 => WinID.RotateMutileMoney,
        WheelEventType.WheelScore1 or WheelEventType.WheelScore2 or WheelEventType.WheelScore3 => WinID.RotateMutileMoney,
        _ => null,
    };

    public void UnloadPreloadAsset()
    {
        _preloadRequest?.Unload();
        // Clearing the field makes a second call harmless.
        _preloadRequest = null;
    }

    /// <summary>
    /// The callback is called at once for a null result or an unknown kind, and after the show for
    /// shield, star multiple and money. Energy and wheel score end in WheelMgr's own completion
    /// methods instead, and steal and attack do not call it here.
    /// </summary>
    public void OnPlayResult(PlayResultData? playResultData, Action? callback)
    {
        if (playResultData == null)
        {
            callback?.Invoke();
            return;
        }
        var wheel = WheelMgr.Instance;
        wheel.WheelView?.ShowWin();
        switch (playResultData.ItemData.EventType)
        {
            case WheelEventType.Steal:
                PauseForBattle();
                // The target is cut out of the server's reply; attack does the same under another
                // key.
                StealMgr.Instance.StartSteal(JsonUtils.GetJson(playResultData.RspDataJson, "stealTarget"), -1, playResultData.Multiple);
                break;
            case WheelEventType.Attack:
                PauseForBattle();
                AttackMgr.Instance.StartAttack(JsonUtils.GetJson(playResultData.RspDataJson, "fireTarget"), 1);
                break;
            case WheelEventType.Shield:
                Run(OnResultShield(playResultData), callback);
                break;
            case WheelEventType.Energy:
                Run(OnResultEnergy(playResultData), wheel.OnRotateEnergyComplete);
                break;
            case WheelEventType.StarMutiple:
                Run(OnResultStarMutiple(playResultData), callback);
                break;
            case WheelEventType.Money:
                Run(OnResultMoney(playResultData), callback);
                break;
            case WheelEventType.WheelScore1 or WheelEventType.WheelScore2 or WheelEventType.WheelScore3:
                Run(OnResultWheelScore(playResultData), wheel.OnRotateWheelScoreComplete);
                break;
            default:
                Debug.LogError($"[WheelEventMgr] nothing is known about a slot of the kind \"{playResultData.ItemData.EventType}\"");
                callback?.Invoke();
                break;
        }
    }

    private static void PauseForBattle()
    {
        // Set before the battle begins, so that bet cards do not show up during it.
        BetCardMgr.Instance.CanShow = false;
        Debug.Log("[AutoSpin] WheelEventMgr PauseAutoSpin");
        WheelMgr.Instance.PauseAutoSpin();
    }

    /// <summary>Whether the show succeeds, fails or cannot even begin: the spin ends, once.</summary>
    private void Run(IEnumerator show, Action? onEnd) => StartRoutine(RunToEnd(show, onEnd));

    private IEnumerator RunToEnd(IEnumerator show, Action? onEnd)
    {
        // The show runs as a routine of its own, and the clean-up below waits for its end.
        yield return StartRoutine(show);
        // Counters that a broken show left behind.
        Global.UserData.Money.ResumeValue();
        Global.UserData.Shield.ResumeValue();
        // Comes last, because the end action may start the next spin, which should find the
        // counters resumed.
        onEnd?.Invoke();
    }

    /// <summary>Opens a window and hands it over, if it opens.</summary>
    private static IEnumerator OpenWin<T>(WinID id, Action<T> take) where T : UIWin
    {
        yield return UIManager.Instance.OpenWin(id);
        // The type test also fails on null, so take is not called when the window is missing or of
        // another class. Callers therefore begin with a null variable and test it afterwards.
        if (UIManager.Instance.GetWinInstance(id) is T win)
            take(win);
        else
            Debug.LogError($"[WheelEventMgr] window {id} does not open");
    }

    private IEnumerator OnResultEnergy(PlayResultData result)
    {
        UIRotateEnergy? win = null;
        yield return OpenWin<UIRotateEnergy>(WinID.UIRotateEnergy, opened => win = opened);
        if (win != null)
            yield return win.StartRoutine(win.PlayEnergyAnimat());
        // Runs even if the window did not open, so the gain is still shown. The cast to long comes
        // before the multiplication, which could otherwise overflow an int.
        EnergyChangeAnimat.Show((long)result.ItemData.Value * result.Multiple, 0);
        EventCenter.Invoke(EventNames.WheelEventRotateEnergy, result.Multiple);
    }

    private IEnumerator OnResultShield(PlayResultData result)
    {
        UIRotateShield? win = null;
        yield return OpenWin<UIRotateShield>(WinID.UIRotateShield, opened => win = opened);
        // Only this show is left early; RunToEnd still ends the spin.
        if (win == null)
            yield break;
        // Gives the opened window one frame before its animation starts.
        yield return null;
        bool hasLanded = false;
        win.PlayAnimat(result.Multiple, () =>
        {
            hasLanded = true;
            EventCenter.Invoke(EventNames.WheelEventRotateShield, result.Multiple);
        });
        // The landing callback may never come if the window is closed or destroyed first. The
        // other two conditions keep the spin from waiting forever.
        yield return Wait.Until(() => hasLanded || !win.IsAlive() || !win.IsOpened);
    }

    private IEnumerator OnResultStarMutiple(PlayResultData result)
    {
        UIRotateStarMutiple? win = null;
        yield return OpenWin<UIRotateStarMutiple>(WinID.UIRotateStarMutiple, opened => win = opened);
        if (win != null)
            yield return win.StartRoutine(win.PlayStarMutipleAnimat(result.ItemData.Value, Global.UserData.Star.ValueInt, result.Multiple));
        // Sent after the animation, and also when there was no window to play it.
        EventCenter.Invoke(EventNames.WheelEventStarMultiple);
    }

    private IEnumerator OnResultWheelScore(PlayResultData result)
    {
        AudioPlayer.Play(AudioNames.WheelScore);
        RotateMutileMoney? win = null;
        yield return OpenWin<RotateMutileMoney>(WinID.RotateMutileMoney, opened => win = opened);
        if (win != null)
            yield return win.StartRoutine(win.PlayItemMultipleAnimat(result));
        // Listeners get the whole result here, unlike the energy and shield events, which carry
        // only the multiple.
        EventCenter.Invoke(EventNames.WheelEventRotateWheelScore, result);
    }
}
