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

    /// <summary>The record of this run of an event, new at its beginning.</summary>
    public T Record<T>(RunningEvent run, Action<T>? begin = null) where T : RunRecord, new()
    {
        if (Record<T>() is var record && record.Run == run.Run)
            return record;
        record = World.Renew(Uid, new T { Run = run.Run });
        begin?.Invoke(record);
        return record;
    }
}
