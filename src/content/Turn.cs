namespace Snoutkin.Content;

/// <summary>Lets one program after the other do what they would spoil for each other.</summary>
internal static class Turn
{
    /// <returns>To be disposed when the turn is over.</returns>
    public static IDisposable WaitFor(string file)
    {
        FileStream? mine = null;
        bool TryTake()
        {
            try
            {
                mine = new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException)
            {
                // Somebody else holds it.
            }
            return mine != null;
        }
        return SpinWait.SpinUntil(TryTake, TimeSpan.FromMinutes(15)) ? mine!
            : throw new ContentException(file, 0, "another build has not ended for a quarter of an hour");
    }
}
