using System.Collections;
using Snoutkin.Client;
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Desktop;

/// <summary>Tells the player what has happened to the progress on this disk, once each.</summary>
internal sealed class ProgressNews(GameServer server, bool isPassing) : Component
{
    private const float Seconds = 7, AfterLoading = 4;

    protected override void Start() => StartRoutine(Tell());

    private IEnumerator Tell()
    {
        // The loading screen covers what is said earlier.
        yield return Wait.Until(static () => UIManager.Instance is { } windows && windows.CurrentWinId != WinID.None);
        yield return Yielders.GetWaitForSeconds(AfterLoading);
        if (server.IsRestored || server.IsLost)
            TopTip.Show(Language.GetText(server.IsLost ? "Common.Progress.Lost" : "Common.Progress.Restored"), Seconds);
        yield return Wait.Until(() => isPassing || server.IsForgetting);
        TopTip.Show(Language.GetText("Common.Progress.Forgetting"), Seconds);
    }
}
