/*
 * Starts a delay whenever the component is enabled and shows the spinner when it has run out.
 * Disabling stops the delay, so a shorter wait shows no spinner.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A spinner inside a window that shows only when the wait is long.</summary>
public sealed class UICommonLoading : Component
{
    [Child("Loading")] private Node _loadingGO = null!;
    [FromTemplate] private float _delaySecond = 0.8f;
    private Routine? _delayShowCor;

    /// <summary>
    /// A wait that has already begun keeps its length; the new value counts from the next enabling.
    /// </summary>
    public void SetDelay(float delaySecond) => _delaySecond = delaySecond;

    protected override void OnEnable()
    {
        _loadingGO.SetActive(false);
        _delayShowCor = StartRoutine(DelayShow());
    }

    protected override void OnDisable() => StopRoutine(_delayShowCor);

    private IEnumerator DelayShow()
    {
        if (_delaySecond > 0)
            yield return Yielders.GetWaitForSeconds(_delaySecond);
        _loadingGO.SetActive(true);
    }
}
