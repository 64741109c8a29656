namespace Snoutkin.Client;

/// <summary>Names that come from outside and are to become files.</summary>
public static class FileNames
{
    private const int Longest = 120;

    /// <summary>Whether the name stays inside the folder that it is joined to, on every system.</summary>
    public static bool IsPlain([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] string? name) =>
        !string.IsNullOrWhiteSpace(name) && name.Length <= Longest && name is not ("." or "..") && !name.EndsWith('.') &&
        name.AsSpan().IndexOfAny("/\\:*?\"<>|") < 0 && !name.Any(char.IsControl);
}
