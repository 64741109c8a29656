namespace Snoutkin.Engine;

/// <summary>
/// Lets a turned clock stand while other threads work, for as long as a very busy machine needs. What does not come in that time is
/// not waited for again until something else is awaited.
/// </summary>
public sealed class Patience(int milliseconds = 5000)
{
    private int _givenUp;

    /// <param name="awaited">A number that changes with what is awaited.</param>
    /// <returns>Whether it has come.</returns>
    public bool Wait(Func<bool> hasCome, Func<int> awaited)
    {
        bool isHere = SpinWait.SpinUntil(hasCome, awaited() == _givenUp ? 1 : milliseconds);
        _givenUp = isHere ? 0 : awaited();
        return isHere;
    }
}
