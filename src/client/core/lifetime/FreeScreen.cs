using System.Collections;

namespace Snoutkin.Client;

public static class FreeScreen
{
    /// <summary>Whoever has tapped or spun just now is about to go on, and a window would take the next tap.</summary>
    private const double CalmSeconds = 3;

    /// <summary>Whoever closes a window of his own wants something else than an offer.</summary>
    private const double FreeSeconds = 12;

    /// <summary>After one window that nobody has asked for, the player has so long for himself.</summary>
    private const double PauseSeconds = 120;

    private static (GameStateMgr? Session, double Time) s_lastWindow;
    private static bool s_isWindowDue;

    /// <summary>What waits for a calm moment: the highest priority goes first.</summary>
    private static readonly List<int> s_waiting = [];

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

    /// <summary>
    /// For windows that open by themselves: they come one by one with a long pause between them, when the player rests, and never over
    /// what a guide points at.
    /// </summary>
    /// <param name="isNews">What the player would miss needs no pause, and comes before all offers.</param>
    /// <param name="window">Is loaded beforehand: while a window is being loaded, the door that the player taps does not open.</param>
    public static void WhenCalm(int priority, Func<bool>? predicate, Func<IEnumerator?> show, bool isNews = false, WinID window = WinID.None)
    {
        int rank = isNews ? int.MaxValue : priority;
        CoroutineProxy.Start(Queue());

        IEnumerator Queue()
        {
            s_waiting.Add(rank);
            try
            {
                yield return Steps();
            }
            finally
            {
                s_waiting.Remove(rank);
            }
        }

        IEnumerator Steps()
        {
            if (window != WinID.None)
                yield return UIManager.Instance.LoadWinResource(window);
            double since = GameTime.Now;
            while (GameTime.Now - since < (isNews ? CalmSeconds : FreeSeconds) || !IsPlayerResting || IsOthersTurn() || predicate?.Invoke() == false)
            {
                if (!IsFree)
                    since = GameTime.Now;
                yield return null;
            }
            s_isWindowDue = true;
            try
            {
                yield return Open();
            }
            finally
            {
                s_isWindowDue = false;
            }
        }

        bool IsOthersTurn() => s_isWindowDue || s_waiting.Exists(other => other > rank) || IsInPause();

        bool IsInPause() => !isNews && s_lastWindow.Session == GameStateMgr.Instance && GameTime.Now - s_lastWindow.Time < PauseSeconds;

        IEnumerator Open()
        {
            bool isOpen = false;
            // Others may come first, and the player can be on his way by then.
            WhenFree(priority, () => IsCalm && !IsInPause() && predicate?.Invoke() != false, Show);
            yield return Wait.Until(() => isOpen);
            if (!PopupMgr.Instance.PopupActive)
                yield break;
            yield return Wait.While(static () => PopupMgr.Instance.PopupActive);
            BeginPause();

            IEnumerator Show()
            {
                try
                {
                    yield return show();
                }
                finally
                {
                    isOpen = true;
                }
            }
        }
    }

    /// <summary>Also behind an offer that answers what the player has just done, and so came at once.</summary>
    public static void BeginPause() => s_lastWindow = (GameStateMgr.Instance, GameTime.Now);

    /// <summary>No finger is on the screen or has just been, and nobody waits for the wheel.</summary>
    public static bool IsPlayerResting => !WheelMgr.Instance.IsInSpin && !WheelMgr.Instance.IsWheelModeAuto()
        && !PlayerInput.IsPrimaryHeld && GameTime.Now - PlayerInput.LastPress >= CalmSeconds;

    /// <summary>Nobody has anything else in mind.</summary>
    internal static bool IsCalm => IsFree && IsPlayerResting && !JumpInfoHelper.IsUnderWay;

    /// <summary>The player stands at the wheel, with nothing over it and nothing on its way.</summary>
    internal static bool IsFree => Global.GameStatus == GameStatus.Playing && !PopupMgr.Instance.PopupActive && !GuideMgr.Instance.IsGuiding()
        && IsQuiet && GameStateMgr.Instance is var states && states.ContentEnabled && states.UIMainEntranceVisible;

    /// <summary>No reward is on its way, nothing moves by itself, and nobody waits for an answer, whatever window is open.</summary>
    internal static bool IsQuiet => !RewardMgr.Instance.IsPlayingReward && !RewardMgr.Instance.IsDisplayingReward
        && GameStateMgr.Instance.InputEnabled && !UILoading.IsActive;
}
