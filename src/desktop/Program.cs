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
DataFolder.Use(options.Data);
DevicePrefs.OpenFiles();

var boot = new Boot(options);
Window window;
try
{
    window = new Window("Snoutkin", options.Size);
}
catch (InvalidOperationException e)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
using (window)
{
    Host.Current = window;
    new Node("Boot", Stage.Root).Add(boot);
    if (options.Frames > 0)
        new Node("FrameLimit", Stage.Root).Add(new FrameLimit(options.Frames, options.Picture, window));
    Audio.Open();
    window.Run();
    Audio.Close();
}
DevicePrefs.Save();
await boot.StopServer();
if (boot.Failure == null)
    return 0;
Console.Error.WriteLine(boot.Failure);
return 1;
