using System.Collections;

namespace Snoutkin.Client;

// Marks of the bank on the bar: whoever passes one sends its energy there.
public abstract partial class WheelEventBar
{
    private void AwakeBank() { }
    private void ListenToBank() { }
    private void StopListeningToBank() { }

    private IEnumerator CreateSnoutkinBankLevelInfo() { yield break; }

    private IEnumerable<ProgressSegmentsParams> GetProgressSegments(float start, float target) => [new(target)];

    private IEnumerator CheckSnoutkinBankReward(float progress) { yield break; }
}
