namespace Snoutkin.Engine;

/// <summary>
/// Arrays for pages on their way into the graphics memory. Each is needed for moments and has megabytes: as garbage they
/// would let the heap grow by a multiple of that.
/// </summary>
internal static class PageBuffers
{
    private const int Step = 1 << 20, MostKept = 24 << 20;

    private static readonly Lock Gate = new();
    private static readonly List<byte[]> Free = [];

    /// <returns>An array of at least this length, with anything in it.</returns>
    public static byte[] Take(int length)
    {
        int rounded = (length + Step - 1) / Step * Step;
        lock (Gate)
        {
            int best = -1;
            for (int i = 0; i < Free.Count; i++)
                if (Free[i].Length >= rounded && Free[i].Length <= rounded * 2 && (best < 0 || Free[i].Length < Free[best].Length))
                    best = i;
            if (best >= 0)
            {
                byte[] found = Free[best];
                Free.RemoveAt(best);
                return found;
            }
        }
        return GC.AllocateUninitializedArray<byte>(rounded);
    }

    public static void GiveBack(byte[] buffer)
    {
        lock (Gate)
        {
            Free.Add(buffer);
            while (Free.Sum(static b => b.Length) > MostKept)
                Free.RemoveAt(0);
        }
    }
}
