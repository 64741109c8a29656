/*
 * Starts a game server on a free port with a fresh temporary folder and a fixed seed, and collects
 * its log lines for the tests.
 */
namespace Snoutkin.Server.Tests;

/// <summary>A server with a world of its own, which answers at once and rolls the same dice every time.</summary>
public sealed class TestServer : IAsyncDisposable
{
    public string Folder { get; } = Path.Combine(Path.GetTempPath(), "snoutkin-test-" + Guid.NewGuid().ToString("N"));

    public GameServer Server { get; private set; } = null!;
    public List<string> Log { get; } = [];

    public static async Task<TestServer> Start(bool delay = false, TimeProvider? time = null, bool neighbours = false)
    {
        var test = new TestServer();
        await test.Run(delay, time, neighbours);
        return test;
    }

    /// <summary>
    /// Works on the same Folder whenever it is called on this object, so a server started anew
    /// finds the data of the one before.
    /// </summary>
    public async Task Run(bool delay = false, TimeProvider? time = null, bool neighbours = false) => Server = await GameServer.Start(new ServerOptions
    {
        DataFolder = Folder,
        Port = 0,
        Delay = delay,
        Neighbours = neighbours,
        Seed = 7,
        Time = time ?? TimeProvider.System,
        Log = line =>
        {
            // Lines may come from several threads; whoever reads the list while the server runs
            // must take the same lock.
            lock (Log)
                Log.Add(line);
        },
    });

    public async ValueTask DisposeAsync()
    {
        // The server has to stop first, as it may still use files in the folder.
        await Server.DisposeAsync();
        Directory.Delete(Folder, recursive: true);
    }
}
