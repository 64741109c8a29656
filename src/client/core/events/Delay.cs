/*
 * Each OnEnable hides a living child and starts a routine that shows it again after delayTime
 * seconds; without a living child nothing happens.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Shows a child a moment after its own object appeared.</summary>
public sealed class Delay : Component
{
    public float delayTime = 1;
    public Node? child;

    protected override void OnEnable()
    {
        if (!child.IsAlive())
            return;
        child.SetActive(false);
        StartRoutine(ShowChild(child));
    }

    private IEnumerator ShowChild(Node hidden)
    {
        yield return Yielders.GetWaitForSeconds(delayTime);
        hidden.SetActive(true);
    }
}
