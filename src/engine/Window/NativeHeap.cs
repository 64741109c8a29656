using System.Runtime.InteropServices;

namespace Snoutkin.Engine;

/// <summary>
/// Pictures pass through the native heap on their way to the screen, megabytes each. The usual one of Linux soon keeps what they
/// leave for itself, hundreds of megabytes in an hour, unless it is told where large blocks begin.
/// </summary>
internal static partial class NativeHeap
{
    /// <summary>Its name in malloc.h.</summary>
    private const int M_MMAP_THRESHOLD = -3;
    private const int LargeBlock = 256 * 1024;

    public static void GiveBackLargeBlocks()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = mallopt(M_MMAP_THRESHOLD, LargeBlock);
        }
        catch (Exception e) when (e is EntryPointNotFoundException or DllNotFoundException)
        {
            // Other libraries than the usual one give everything back anyway.
        }
    }

    [LibraryImport("libc")]
    private static partial int mallopt(int option, int value);
}
