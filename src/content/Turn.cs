using System.Diagnostics;

namespace Snoutkin.Content;

/// <summary>Lets one program after the other do what they would spoil for each other.</summary>
internal static class Turn
{
    private static readonly TimeSpan s_longest = TimeSpan.FromMinutes(15);

    /// <returns>To be disposed when the turn is over.</returns>
    public static IDisposable WaitFor(string file)
    {
        var waiting = Stopwatch.StartNew();
        while (true)
            try
            {
                return new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (waiting.Elapsed < s_longest)
            {
                // Somebody else holds it.
                Thread.Sleep(20);
            }
            catch (IOException)
            {
                throw new ContentException(file, 0, "another build has not ended for a quarter of an hour");
            }
    }
}
