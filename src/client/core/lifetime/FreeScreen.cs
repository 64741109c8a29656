using System.Collections;

namespace Snoutkin.Client;

public static class FreeScreen
{
    /// <summary>Whoever has tapped or spun just now is about to go on, and a window would take the next tap.</summary>
    private const double CalmSeconds = 3;

    private static double s_lastWindow;

    /// <summary>Shows something as soon as the screen is free; the next one comes when this has ended, however it ends.</summary>
    /// <param name="overPopups">May begin while a popup is open.</param>
    public static void WhenFree(int priority, Func<bool>? predicate, Func<IEnumerator?> show, bool overPopups = false)
    {
        GameTask task = null!;
        task = new GameTask(() => CoroutineProxy.Start(Show()), priority, predicate) { enableOnPopupActive = overPopups };
        task.Invoke();

        IEnumerator Show()
        {
            try
            {
                yield return show();
            }
            finally
            {
                task.Complete();
            }
        }
    }

    /// <summary>For windows that open by themselves: they come one by one, when the player pauses, and never over what a guide points at.</summary>
    public static void WhenCalm(int priority, Func<bool>? predicate, Func<IEnumerator?> show)
    {
        CoroutineProxy.Start(Wait());

        IEnumerator Wait()
        {
            double since = GameTime.Now;
            while (GameTime.Now - since < CalmSeconds || !IsPlayerResting || HasJust(s_lastWindow) || predicate?.Invoke() == false)
            {
                if (!IsFree)
                    since = GameTime.Now;
                yield return null;
            }
            s_lastWindow = GameTime.Now;
            // Others may come first, and the player can be on his way by then.
            WhenFree(priority, () => IsFree && IsPlayerResting && !JumpInfoHelper.IsUnderWay && predicate?.Invoke() != false, show);
        }
    }

    /// <summary>Nobody has just tapped something or waits for the wheel.</summary>
    public static bool IsPlayerResting => !WheelMgr.Instance.IsInSpin && !WheelMgr.Instance.IsWheelModeAuto() && !HasJust(PlayerInput.LastPress);

    /// <summary>The player stands at the wheel, with nothing over it and nothing on its way.</summary>
    internal static bool IsFree => Global.GameStatus == GameStatus.Playing && !PopupMgr.Instance.PopupActive && !GuideMgr.Instance.IsGuiding()
        && !RewardMgr.Instance.IsPlayingReward && !RewardMgr.Instance.IsDisplayingReward
        && GameStateMgr.Instance is var states && states.InputEnabled && states.ContentEnabled && states.UIMainEntranceVisible;

    /// <summary>Game time begins anew with the scene: what lies ahead is of an earlier one.</summary>
    private static bool HasJust(double moment) => moment > 0 && GameTime.Now - moment is >= 0 and < CalmSeconds;
}
