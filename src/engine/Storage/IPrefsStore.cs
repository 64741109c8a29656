using System.Collections.Concurrent;

namespace Snoutkin.Engine;

/// <summary>Where settings are kept: one value of type text, int or float for each key.</summary>
public interface IPrefsStore
{
    bool TryGet(string key, out object? value);
    void Set(string key, object value);
    void Delete(string key);
    void DeleteAll();

    /// <summary>Writes what has changed; on return it is on the disk, unless that is full or closed to the program.</summary>
    void Save();
}

/// <summary>Forgets everything with the process.</summary>
public sealed class MemoryPrefs : IPrefsStore
{
    private readonly ConcurrentDictionary<string, object> _values = new();

    public bool TryGet(string key, out object? value) => _values.TryGetValue(key, out value);
    public void Set(string key, object value) => _values[key] = value;
    public void Delete(string key) => _values.TryRemove(key, out _);
    public void DeleteAll() => _values.Clear();
    public void Save() { }
}
