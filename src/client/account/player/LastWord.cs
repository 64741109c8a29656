namespace Snoutkin.Client;

/// <summary>
/// When the server last told a count. What a spin has brought is added as soon as it is shown, unless that word held it already.
/// </summary>
public struct LastWord
{
    private long _heard;

    public void Hear() => _heard = UserPropertyData.NextWord();

    /// <param name="word">Of the answer that brought the gain.</param>
    public readonly bool Holds(long word) => word < _heard;
}
