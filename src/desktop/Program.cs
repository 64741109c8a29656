using Snoutkin.Client;
using Snoutkin.Desktop;
using Snoutkin.Engine;

if (args is ["--help" or "-h"])
{
    Console.WriteLine(Options.Help);
    return 0;
}
Options options;
try
{
    options = Options.Read(args);
}
catch (FormatException e)
{
    Console.Error.WriteLine($"{e.Message}\n{Options.Help}");
    return 2;
}
Log.Received += line =>
{
    if (options.IsVerbose || line.Level >= LogLevel.Error)
        Console.WriteLine($"{line.Level}: {line.Text}{(line.Level == LogLevel.Exception ? "\n" + line.Trace : "")}");
};

using var folder = OwnFolder.Take(options.Data);
if (folder == null)
    return Fail("Snoutkin is open already.");
DevicePrefs.OpenFiles();

var boot = new Boot(options, folder.IsPassing);
Window window;
Script script;
try
{
    window = new Window("Snoutkin", options.Size);
}
catch (InvalidOperationException e)
{
    return Fail(e.Message);
}
using (window)
{
    Host.Current = window;
    new Node("Boot", Stage.Root).Add(boot);
    new Node("Script", Stage.Root).Add(script = new Script(options, window));
    using var signals = new EndSignals(window);
    Audio.Open();
    window.Run();
    Audio.Close();
}
DevicePrefs.Save();
await boot.StopServer();
return (boot.Failure ?? script.Failure) is { } failure ? Fail(failure) : 0;

int Fail(string why)
{
    Console.Error.WriteLine(why);
    // Whoever started the game from the desktop sees no console.
    if (options.Frames == 0 && Console.IsErrorRedirected)
        Window.Tell("Snoutkin", why);
    return 1;
}
