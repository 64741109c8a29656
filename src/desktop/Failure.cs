using System.Reflection;
using System.Runtime.InteropServices;
using Snoutkin.Engine;

namespace Snoutkin.Desktop;

/// <summary>Says why the game does not go on: in the console that started it, and in a window where nobody sees one.</summary>
internal static partial class Failure
{
    private const int MostLines = 40;
    private const uint ErrorSign = 0x10;
    private static readonly Queue<string> s_lastLines = [];

    /// <summary>A script that plays a while has nobody who would close the window.</summary>
    private static bool s_isWatched;

    /// <summary>Before anything else: whatever goes wrong from now on is told.</summary>
    public static void Watch(string[] args)
    {
        s_isWatched = !args.Contains("--frames");
        // A program made for windows has no console on Windows, but whoever typed its name has.
        if (OperatingSystem.IsWindows())
            AttachConsole(-1);
        Log.Received += Remember;
        AppDomain.CurrentDomain.UnhandledException += static (_, e) => TellCrash((Exception)e.ExceptionObject);
    }

    [LibraryImport("kernel32.dll")]
    private static partial int AttachConsole(int process);

    [LibraryImport("user32.dll", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int ShowMessage(nint owner, string text, string title, uint kind);

    private static void Remember(LogLine line)
    {
        lock (s_lastLines)
        {
            s_lastLines.Enqueue($"{line.Level}: {line.Text}");
            if (s_lastLines.Count > MostLines)
                s_lastLines.Dequeue();
        }
    }

    /// <returns>What the program returns to the system.</returns>
    public static int Tell(string why, int code = 1)
    {
        Console.Error.WriteLine(why);
        // The window's library may be the one that is missing; then Windows can still speak for itself.
        if (s_isWatched && Console.IsErrorRedirected)
            if (OperatingSystem.IsWindows())
                ShowMessage(0, why, "Snoutkin", ErrorSign);
            else
                Log.Guard(() => Window.Tell("Snoutkin", why), "message");
        return code;
    }

    /// <summary>Leaves a text beside the progress that a player can read and send.</summary>
    public static int TellCrash(Exception e)
    {
        string file = Path.Combine(DataFolder.IsChosen ? DataFolder.Path : Options.UsualData, "crash.txt");
        string where = "";
        Log.Guard(() =>
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, Describe(e));
            where = $"\n\nWhat happened is written in {file}: please send it to whoever gave you the game.";
        }, "crash");
        if (e.GetBaseException() is not DllNotFoundException)
            return Tell($"Snoutkin had to end: {e.GetBaseException().Message.Split('\n')[0]}{where}", 3);
        // Somebody has started the program inside the archive, or moved it out of its folder.
        return Tell("Files of the game are missing. " + (OperatingSystem.IsWindows()
            ? "Right-click the archive, choose \"Extract All\", then open Snoutkin.exe in the folder Snoutkin."
            : "Unpack the whole archive, and start Snoutkin in its folder."), 3);
    }

    private static string Describe(Exception e)
    {
        string version = Assembly.GetExecutingAssembly().GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion ?? "";
        lock (s_lastLines)
            return $"""
                Snoutkin {version}, {RuntimeInformation.OSDescription}, {RuntimeInformation.ProcessArchitecture}, {TimeProvider.System.GetUtcNow():u}

                {e}

                Before that:
                {string.Join('\n', s_lastLines)}

                """;
    }
}
