using System.Collections;

namespace Snoutkin.Client;

/// <summary>Takes the player from anywhere to a feature. Input is off until the feature stands on the screen.</summary>
public static class JumpInfoHelper
{
    private static JumpFormType _fromType;
    private static int _underWay;

    /// <summary>Only the origin of the latest jump is kept.</summary>
    internal static JumpFormType LastOrigin => _fromType;

    /// <summary>Something is about to open, and would hide whatever came before it.</summary>
    internal static bool IsUnderWay => _underWay > 0;

    public static IEnumerator Jump(JumpType type, JumpFormType fromType, object? param)
    {
        _fromType = fromType;
        yield return GameStateUtils.DisableInputUntil(Jump(type, param));
    }

    public static IEnumerator Jump(JumpType type, object? param)
    {
        if (Features.All.Jumps.TryGetValue(type, out var way))
            yield return Lead(() => way(param));
    }

    /// <summary>A way to something that only one door leads to.</summary>
    internal static IEnumerator Lead(Func<IEnumerator> way)
    {
        _underWay++;
        try
        {
            yield return way();
        }
        finally
        {
            _underWay--;
        }
    }

    internal static IEnumerator Nothing()
    {
        yield break;
    }

    /// <summary>For a way that a manager goes by itself: it is over when its window stands there.</summary>
    internal static IEnumerator Follow(Routine? way)
    {
        yield return way;
    }

    internal static IEnumerator Open(WinID id, object? openParams = null, Action<object?>? onWinClose = null)
    {
        yield return UIManager.Instance.OpenWin(id, onWinClose, openParams);
        // Its template may have to be downloaded first.
        if (UIManager.Instance.GetWinInstance(id) == null)
            TopTip.Show(Language.GetText("Common.LoadConfigFail", true));
    }

    private static bool IsRunning(string activity) => ActivityCenterMgr.Instance.GetActivityData(activity) is { } run && (!run.IsShowLeftSecond || run.LeftSecond > 0);

    /// <summary>Leads on while the event runs; otherwise the player hears that it does not.</summary>
    internal static IEnumerator WhileRunning(string activity, Func<IEnumerator> jump)
    {
        if (IsRunning(activity))
            return jump();
        TopTip.Show(Language.GetText("ERROR.8000", true));
        return Nothing();
    }

    public static IEnumerator JumpToShare()
    {
        yield return null;
        PlatformSocialMgr.Instance.Share(new ShareParam(ShareType.FindIsland, ShareOpenType.Default, ShareWay.Either));
    }

    public static void CloseActivityCenterPanel()
    {
        if (UIManager.Instance.IsWinOpened(WinID.UIActivityCenterPanel))
            UIManager.Instance.CloseWin(WinID.UIActivityCenterPanel);
    }
}
