using System.Globalization;

namespace Snoutkin.Benchmark;

/// <summary>What the libraries that paint without a graphics card take in this process. Players have their card's driver instead.</summary>
internal static class RasteriserMemory
{
    private const string Maps = "/proc/self/smaps", Size = "Rss:";
    private static readonly string[] Libraries = ["libLLVM", "swrast", "libgallium", "libz3"];

    public static void Print()
    {
        if (!File.Exists(Maps))
            return;
        long kilobytes = 0;
        bool counts = false;
        foreach (string line in File.ReadLines(Maps))
        {
            // Below each mapping's own line stand its figures.
            if (!char.IsAsciiLetterUpper(line[0]))
                counts = Libraries.Any(line.Contains);
            else if (counts && line.StartsWith(Size, StringComparison.Ordinal))
                kilobytes += long.Parse(line[Size.Length..^"kB".Length], CultureInfo.InvariantCulture);
        }
        Console.WriteLine($"{kilobytes / 1024} MB of the memory are code of this machine's software rasteriser");
    }
}
