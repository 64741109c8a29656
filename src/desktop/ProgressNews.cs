using Snoutkin.Client;
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Desktop;

/// <summary>Tells the player what has happened to the progress on this disk, once each.</summary>
internal sealed class ProgressNews(GameServer server, bool isPassing) : Component
{
    private const float Seconds = 6;
    private bool _hasToldRestored, _hasToldForgetting;

    protected override void Update()
    {
        if (UIManager.Instance is not { } windows || windows.CurrentWinId == WinID.None)
            return;
        if (server.IsRestored && !_hasToldRestored)
        {
            _hasToldRestored = true;
            TopTip.Show(Language.GetText("Common.Progress.Restored"), Seconds);
        }
        else if ((isPassing || server.IsForgetting) && !_hasToldForgetting)
        {
            _hasToldForgetting = true;
            TopTip.Show(Language.GetText("Common.Progress.Forgetting"), Seconds);
        }
    }
}
