/*
 * Builds the server's parts in the order of their dependencies: tables first, then content,
 * sessions, broadcast and world, then the features' registry, and last the endpoints that answer
 * clients. The constructor does all of it, so a part may use only what stands above it.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>The parts of the server, put together once.</summary>
internal sealed class Services
{
    public Services(ServerOptions options, Addresses addresses)
    {
        Addresses = addresses;
        Faults = new Faults();
        Faults.Read(options.Faults);
        var tables = new Tables(options.TablesFolder);
        // These calls add to the tables before ContentIndex and World receive them.
        MailTexts.FillIn(tables);
        HappyHours.AddTo(tables, options.Time.GetUtcNow().ToUnixTimeSeconds());
        Looks.AddTo(tables, options.Time.GetUtcNow().ToUnixTimeSeconds());
        RemoteBundles.AddTable(tables, options.ContentFolder);
        if (options.Neighbours)
            ClanSeasons.AddTo(tables, options.Time.GetUtcNow().ToUnixTimeSeconds());
        Content = new ContentIndex(tables, Addresses, options.ContentFolder);
        Sessions = new Sessions(options.Time);
        Broadcast = new BroadcastSocket(Sessions, Faults, options);
        World = new World(new Database(Path.Combine(options.DataFolder, "progress.db"), options.Log), tables, Broadcast, options);

        // Without a configured seed both Populate calls get 1. Each Change here runs before
        // World.Features is assigned below.
        World.Change(() => Bots.Populate(World, options.Seed ?? 1));
        World.Change(() => ClanWorld.Populate(World, options.Seed ?? 1));
        World.Change(() =>
        {
            Seasons.Reveal(World);
            Notices.WriteForTheLast(World);
        });

        // Features fill the registry before the dispatcher gets it. Commands, forms and details
        // are added by key, so two features claiming the same one make the constructor throw.
        var registry = new Registry(Addresses, Sessions, Content);
        foreach (IFeature feature in Implementations.Of<IFeature>())
            feature.Register(registry);
        World.Features = registry;

        var dispatcher = new Dispatcher(World, registry, Faults, options);
        var legacy = new LegacyRpc(dispatcher, World, options);
        Gateway = new GameGateway(Sessions, dispatcher, new Tunnel(dispatcher, legacy), Faults, World, options);
        Chat = new ChatSocket(World, Sessions, options);
        // The callback tells the replaced session's player to log in again, over the broadcast
        // socket.
        Accounts = new AccountService(World, Sessions, Content, Addresses, options,
            replaced => Broadcast.Push(replaced.Uid, new JObject { ["msgType"] = "ReLogin" }));
        Logs = new LogServer(options);
        // Takes this object itself, so it comes last, when the other properties are set.
        Web = new WebEndpoints(this, dispatcher, legacy, options);
    }

    public Addresses Addresses { get; }
    public Faults Faults { get; }
    public Sessions Sessions { get; }
    public ContentIndex Content { get; }
    public World World { get; }
    public BroadcastSocket Broadcast { get; }
    public GameGateway Gateway { get; }
    public ChatSocket Chat { get; }
    public AccountService Accounts { get; }
    public LogServer Logs { get; }
    public WebEndpoints Web { get; }
}
