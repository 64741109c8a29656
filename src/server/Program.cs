using Snoutkin.Server;

// The servers alone. Options: --port N, --data FOLDER, --content FOLDER, --seed N, --delay false, --tutorial false, --everything true, --faults "10007=ignore".
// Content is taken from where the builder leaves it, when the servers run in the repository.
string built = Path.Combine("artifacts", "content", "server");
IConfiguration given = new ConfigurationBuilder().AddCommandLine(args).Build();
await using GameServer server = await GameServer.Start(new ServerOptions
{
    Port = given.GetValue("port", ServerOptions.UsualPort),
    DataFolder = given["data"] ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Snoutkin", "server"),
    ContentFolder = given["content"] ?? (Directory.Exists(built) ? built : null),
    Seed = given.GetValue<int?>("seed"),
    Delay = given.GetValue("delay", true),
    Tutorial = given.GetValue("tutorial", true),
    Everything = given.GetValue("everything", false),
    Faults = given["faults"] ?? "",
    Log = Console.WriteLine,
});
var stopped = new TaskCompletionSource();
Console.CancelKeyPress += (_, press) =>
{
    press.Cancel = true;
    stopped.TrySetResult();
};
await stopped.Task;
