/*
 * Runs the desktop program from its arguments to its exit code: help and a good run end with 0,
 * the problems caught here with what Failure returns. The log handler is added once the options
 * are read, since it asks them how much to print. Play holds the data folder, runs the window
 * until it closes, then saves and stops the server.
 */
using Snoutkin.Client;
using Snoutkin.Desktop;
using Snoutkin.Engine;

Failure.Watch(args);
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
    return Failure.Tell($"{e.Message}\n{Options.Help}", 2);
}
Log.Received += line =>
{
    if (options.IsVerbose || line.Level >= LogLevel.Error)
        Console.WriteLine($"{line.Level}: {line.Text}{(line.Level == LogLevel.Exception ? "\n" + line.Trace : "")}");
};
try
{
    return Play();
}
catch (Exception e)
{
    return Failure.TellCrash(e);
}

int Play()
{
    // Declared first and so let go last: no other program gets the folder before the preferences
    // are saved and the server has stopped.
    using var folder = OwnFolder.Take(options.Data);
    if (folder == null)
        return Failure.Tell("Snoutkin is open already.");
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
        return Failure.Tell(e.Message);
    }
    using (window)
    {
        Host.Current = window;
        new Node("Boot", Stage.Root).Add(boot);
        new Node("Script", Stage.Root).Add(script = new Script(options, window, boot));
        using var signals = new EndSignals(window);
        Audio.Open();
        window.Run();
        Audio.Close();
    }
    DevicePrefs.Save();
    // Waited for here, as a Mac shows messages on the first thread alone.
    boot.StopServer().GetAwaiter().GetResult();
    return (boot.Failure ?? script.Failure) is { } failure ? Failure.Tell(failure) : 0;
}
