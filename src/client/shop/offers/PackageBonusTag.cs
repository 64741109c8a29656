using System.Collections;

namespace Snoutkin.Client;

/// <summary>Says on an offer that its packs hold more for a while, and for how long.</summary>
public sealed class PackageBonusTag : Component
{
    [Child("Tag")] private Node _tag = null!;
    [Child("Tag/Time")] private Text _time = null!;
    [FromTemplate] private string _activity = "";

    protected override void OnEnable() => StartRoutine(Tick());

    private IEnumerator Tick()
    {
        while (true)
        {
            long left = PackageBonusMgr.Instance?.LeftSeconds(_activity) ?? 0;
            _tag.SetActive(left > 0);
            _time.Content = Utils.GetCountdownString(left, "hh:mm:ss");
            yield return Yielders.GetWaitForSeconds(1);
        }
    }
}
