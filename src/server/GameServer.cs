using Google.Protobuf;

namespace Snoutkin.Server;

/// <summary>All servers that the game talks to, on the loopback address of this machine.</summary>
public sealed class GameServer : IAsyncDisposable
{
    private static readonly TimeSpan s_betweenVisits = TimeSpan.FromMinutes(1);

    private readonly WebApplication _host;
    private readonly World _world;
    private readonly GameGateway _gateway;
    private readonly WebEndpoints _web;
    private readonly LogServer _logs;
    private readonly Action<string> _log;
    private readonly ITimer? _visits;

    private GameServer(WebApplication host, Services services, ServerOptions options)
    {
        _host = host;
        _world = services.World;
        Addresses = services.Addresses;
        Faults = services.Faults;
        Broadcast = services.Broadcast;
        _gateway = services.Gateway;
        _web = services.Web;
        _logs = services.Logs;
        _log = options.Log;
        if (_world.HasNeighbours)
            _visits = options.Time.CreateTimer(_ => Visit(), null, s_betweenVisits, s_betweenVisits);
    }

    /// <summary>What the client's configuration calls its base address, as "http://127.0.0.1:17600/".</summary>
    public string Address => Addresses.Web;

    public Addresses Addresses { get; }

    /// <summary>Makes requests go wrong.</summary>
    public Faults Faults { get; }

    /// <summary>Progress was damaged, and goes on from an older copy.</summary>
    public bool IsRestored => _world.Database.IsRestored;

    /// <summary>Progress was damaged, and there is no copy: everybody begins anew.</summary>
    public bool IsLost => _world.Database.IsLost;

    /// <summary>Progress of this run ends with it, as the disk takes nothing.</summary>
    public bool IsForgetting => _world.Database.HasLeftDisk;

    /// <summary>Whether the reply of this number will not come before the clock goes on.</summary>
    public bool Withholds(int reply) => _gateway.Withheld.ContainsKey(reply);

    /// <summary>The same for web requests: how many are kept waiting.</summary>
    public int WithheldForms => _web.Withheld;

    /// <summary>A new token for a guest whose old one can no longer be read; none for anybody else.</summary>
    public string? Readmit(long uid) => AccountService.Readmit(_world, uid);

    /// <summary>Sends notices to players.</summary>
    public BroadcastSocket Broadcast { get; }

    /// <summary>Sends a message on the game socket that no request asked for.</summary>
    public void Push(long uid, CMD command, IMessage message) => _gateway.Push(uid, command, message);

    /// <summary>Reads or changes a player as a handler would.</summary>
    public T Change<T>(long uid, Func<Player, T> work) => _world.Change(() => work(_world.Player(uid)));

    public void Change(long uid, Action<Player> work) => _world.Change(() => work(_world.Player(uid)));

    /// <summary>Starts everything; when this returns, clients can log in.</summary>
    public static Task<GameServer> Start(ServerOptions options) => Start(options, ServerPort.Open(options.Port));

    /// <summary>The same at a port that clients may know already.</summary>
    public static async Task<GameServer> Start(ServerOptions options, ServerPort port)
    {
        Services? services = null;
        try
        {
            services = new Services(options, port.Addresses);
            WebApplication host = Build(port, services);
            await host.StartAsync();
            options.Log($"[GameServer] listens on {services.Addresses.Web}");
            return new GameServer(host, services, options);
        }
        catch
        {
            port.Socket.Dispose();
            services?.World.Dispose();
            throw;
        }
    }

    public async ValueTask DisposeAsync()
    {
        if (_visits != null)
            await _visits.DisposeAsync();
        // Open sockets would hold a gentle stop for half a minute.
        using var atOnce = new CancellationTokenSource(TimeSpan.FromMilliseconds(200));
        await _host.StopAsync(atOnce.Token);
        await _host.DisposeAsync();
        _logs.Dispose();
        _world.Dispose();
    }

    private void Visit()
    {
        try
        {
            foreach (long uid in Broadcast.Present)
                Change(uid, static player =>
                {
                    Events.Settle(player);
                    Neighbours.Pass(player);
                });
        }
        catch (Exception e)
        {
            // On the timer's thread it would end the whole program.
            _log($"[GameServer] a visit failed: {e}");
        }
    }

    private static WebApplication Build(ServerPort port, Services services)
    {
        WebApplicationBuilder builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.Services.AddRoutingCore();
        builder.Services.AddSingleton<IHostLifetime, PartOfAnotherProgram>();
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.Listen(port.Socket.LocalEndPoint!);
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = WebEndpoints.MaxBody;
        });
        builder.WebHost.UseSockets(sockets => sockets.CreateBoundListenSocket = _ => port.Socket);
        WebApplication app = builder.Build();
        services.Web.Map(app);
        return app;
    }

    /// <summary>The usual lifetime would take Ctrl+C away from the game around the servers.</summary>
    private sealed class PartOfAnotherProgram : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken stop) => Task.CompletedTask;

        public Task StopAsync(CancellationToken stop) => Task.CompletedTask;
    }
}
