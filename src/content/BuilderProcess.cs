using System.Diagnostics;

namespace Snoutkin.Content;

/// <summary>
/// The builder as a program of its own. What it needs for a whole build, much memory above all, is gone when the game begins.
/// </summary>
/// <param name="say">Hears what it is doing.</param>
public sealed class BuilderProcess(Action<string> say)
{
    private Process? _process;
    private bool _isStopped;

    /// <summary>Throws a <see cref="ContentException"/> for broken sources.</summary>
    /// <returns>False when it was stopped.</returns>
    public async Task<bool> Build()
    {
        using var process = _process = Process.Start(new ProcessStartInfo("dotnet", [typeof(BuilderProcess).Assembly.Location])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        Task<string> problems = process.StandardError.ReadToEndAsync();
        while (await process.StandardOutput.ReadLineAsync() is { } line)
            say(line);
        await process.WaitForExitAsync();
        if (process.ExitCode != 0 && !_isStopped)
            throw new ContentException(Folders.Content, 0, (await problems).Trim());
        return !_isStopped;
    }

    /// <summary>What is half built is taken up again by the next build.</summary>
    public void Stop()
    {
        _isStopped = true;
        try
        {
            _process?.Kill(entireProcessTree: true);
        }
        catch (InvalidOperationException)
        {
            // It has ended.
        }
    }
}
