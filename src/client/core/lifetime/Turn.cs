using System.Collections;

namespace Snoutkin.Client;

/// <summary>One at a time: whoever comes meanwhile waits, and is answered too.</summary>
public sealed class Turn
{
    private bool _isTaken;

    /// <param name="step">Asked for when the turn has come; none when nothing is left to do.</param>
    public IEnumerator Take(Func<IEnumerator?> step)
    {
        yield return Wait.While(() => _isTaken);
        _isTaken = true;
        try
        {
            yield return step();
        }
        finally
        {
            _isTaken = false;
        }
    }
}
