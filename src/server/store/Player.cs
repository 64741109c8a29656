namespace Snoutkin.Server;

/// <summary>
/// One player, for the length of one change. Each feature keeps its own record: a plain class with a property for each thing
/// to remember. What a handler changes in it is kept by itself.
/// </summary>
public sealed class Player(World world, long uid)
{
    public World World { get; } = world;
    public long Uid { get; } = uid;

    public T Record<T>() where T : class, new() => World.Record<T>(Uid);
}
