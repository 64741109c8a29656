using System.Collections.Concurrent;

namespace Snoutkin.Client;

/// <summary>The one object of each type that the kit keeps. They live as long as its context.</summary>
public static class TKSingleton
{
    private static readonly ConcurrentDictionary<Type, Lazy<object>> s_instanceCache = new();

    public static T GetInstance<T>() where T : class, new() => GetInstance(static _ => new T());
    public static T GetInstance<T>(IFactory<T> factory) where T : class => GetInstance(_ => factory.Create());
    public static T GetInstance<T>(Func<Type, T> factory) where T : class =>
        (T)s_instanceCache.GetOrAdd(typeof(T), static (type, make) => new Lazy<object>(() => make(type)), factory).Value;

    /// <returns>What was there, or nothing.</returns>
    public static T? DestroySingleton<T>() where T : class =>
        s_instanceCache.TryRemove(typeof(T), out var removed) ? (T)removed.Value : null;

    public static bool HasInstance<T>() => s_instanceCache.ContainsKey(typeof(T));

    /// <summary>Ends what is still at work.</summary>
    internal static void Clear()
    {
        foreach (var type in s_instanceCache.Keys)
            if (s_instanceCache.TryRemove(type, out var removed) && removed.Value is IDisposable atWork)
                atWork.Dispose();
    }
}

/// <summary>Values that are computed when somebody first asks, once.</summary>
public sealed class TKLazyData
{
    private readonly ConcurrentDictionary<string, Lazy<object?>> DataCache = new();

    /// <summary>The first one for a key stays.</summary>
    public void AddLazy<T>(string key, Func<T> factory) => DataCache.TryAdd(key, new Lazy<object?>(() => factory()));
    public void AddLazy<T>(string key, IFactory<T> factory) => AddLazy(key, factory.Create);

    public T? Get<T>(string key, T? defaultValue = default) => DataCache.TryGetValue(key, out var data) ? (T?)data.Value : defaultValue;

    public T GetOrCreate<T>(string key, Func<T> factory)
    {
        AddLazy(key, factory);
        return Get<T>(key)!;
    }

    public T GetOrCreate<T>(string key, IFactory<T> factory) => GetOrCreate(key, factory.Create);
}
