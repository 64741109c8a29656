using System.Collections;

namespace Snoutkin.Client;

/// <summary>Some events close the events' window when they open. Whoever leaves them finds it again, with the same page.</summary>
internal static class WayBack
{
    private const float LongestStart = 8;

    private static int _trips;

    private static bool IsOpen => UIManager.Instance.IsWinOpened(WinID.UIActivityCenterPanel);

    /// <summary>Called when the jump to the event has begun.</summary>
    public static void Remember(string id) => CoroutineProxy.Start(Return(id, ++_trips));

    /// <summary>The event has sent the player somewhere else, where no window may follow.</summary>
    public static void Forget() => _trips++;

    private static IEnumerator Return(string id, int trip)
    {
        yield return Wait.While(static () => JumpInfoHelper.IsUnderWay);
        double start = GameTime.Now;
        yield return Wait.Until(() => IsOpen || !FreeScreen.IsFree || GameTime.Now - start > LongestStart);
        // It stands below the event, or there was no event.
        if (IsOpen || FreeScreen.IsFree)
            yield break;
        yield return Wait.Until(() => IsOpen || FreeScreen.IsFree || trip != _trips);
        if (!IsOpen && trip == _trips)
            yield return JumpInfoHelper.Jump(JumpType.ActivityCenter, JumpFormType.ActivityCenter, id);
    }
}
