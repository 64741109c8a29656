/*
 * Prints figures and notes, and remembers in IsWithinLimits whether any figure went beyond its
 * limit, which decides the program's exit code.
 */
using System.Globalization;

namespace Snoutkin.Benchmark;

/// <summary>Prints each figure beside its limit.</summary>
internal sealed class Report
{
    public bool IsWithinLimits { get; private set; } = true;

    public void Add(string what, double value, string unit, double limit)
    {
        // A value equal to its limit is good, so a limit of 0 can be met.
        bool isGood = value <= limit;
        IsWithinLimits &= isGood;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{(isGood ? "  " : "! ")}{what,-58} {value,9:0.###} {unit,-3} (at most {limit:0.###})"));
    }

    public static void Note(string text) => Console.WriteLine("  " + text);
}
