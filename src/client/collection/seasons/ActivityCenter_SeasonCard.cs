/*
 * Keeps the season view hidden until guard cards and season info have been loaded, then fills it
 * with the current season's group. This runs anew at each enabling.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The season's page among the events.</summary>
public sealed class ActivityCenter_SeasonCard : Component
{
    [Child("Season")] private SeasonView _view = null!;

    protected override void OnEnable() => StartRoutine(Show());

    private IEnumerator Show()
    {
        _view.Node.SetActive(false);
        if (GuardCardMgr.Instance.Data == null)
            GuardCardMgr.Instance.GetGuardCardInfo(null, false);
        // The request above is not awaited itself; this waits for its data, whoever loaded it.
        yield return Wait.Until(static () => GuardCardMgr.Instance.Data != null);
        if (SeasonCardMgr.Instance.seasonInfo == null)
            yield return SeasonCardMgr.Instance.GetSeasonInfo(null);
        _view.Node.SetActive(true);
        _view.SetContent(GuardCardMgr.Instance.GetCurSeasonCardGroup());
    }
}
