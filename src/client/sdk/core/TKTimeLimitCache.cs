using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;

namespace Snoutkin.Client;

/// <summary>A value that is forgotten some milliseconds after it came.</summary>
public sealed class TKTimeLimitData<TData>
{
    private readonly Lock _gate = new();
    private TData? _data;
    private long _periodOfValidity;
    private long? _createTime;

    public TKTimeLimitData() { }
    public TKTimeLimitData(TData data, long periodOfValidity) => Init(data, periodOfValidity);

    public void Init(TData data, long periodOfValidity)
    {
        lock (_gate)
        {
            _periodOfValidity = periodOfValidity;
            UpdateData(data);
        }
    }

    /// <summary>The new value lives as long as the first one did.</summary>
    public void UpdateData(TData? data)
    {
        lock (_gate)
            (_data, _createTime) = (data, TKTimeUtils.GetUptime());
    }

    public void Clear()
    {
        lock (_gate)
            (_data, _createTime) = (default, null);
    }

    public bool isExpired => !TryGet(out _);

    public TData? data
    {
        get => TryGet(out var value) ? value : default;
        set => UpdateData(value);
    }

    internal bool TryGet([MaybeNullWhen(false)] out TData value)
    {
        lock (_gate)
        {
            bool isLive = _createTime + _periodOfValidity >= TKTimeUtils.GetUptime();
            if (!isLive)
                _data = default;
            value = _data!;
            return isLive;
        }
    }
}

/// <summary>Forgets each value some milliseconds after it came.</summary>
public sealed class TKTimeLimitCache<TKey, TData>(long periodOfValidityMS) where TKey : notnull
{
    private readonly ConcurrentDictionary<TKey, TKTimeLimitData<TData>> _cache = new();

    private TKTimeLimitData<TData> Entry(TKey key) => _cache.GetOrAdd(key, static _ => new TKTimeLimitData<TData>());

    public TData GetOrAdd(TKey key, Func<TKey, TData> valueFactory) => AddOrUpdate(key, valueFactory, null);

    /// <param name="updateValueFactory">Gets the value that still lives; without it that value stays.</param>
    public TData AddOrUpdate(TKey key, Func<TKey, TData> addValueFactory, Func<TKey, TData, TData>? updateValueFactory)
    {
        var entry = Entry(key);
        bool isLive = entry.TryGet(out var data);
        if (isLive && updateValueFactory == null)
            return data!;
        data = isLive ? updateValueFactory!(key, data!) : addValueFactory(key);
        entry.Init(data, periodOfValidityMS);
        return data;
    }

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TData data)
    {
        data = default;
        return _cache.TryGetValue(key, out var entry) && entry.TryGet(out data);
    }

    public bool ContainsKey(TKey key) => TryGetValue(key, out _);
    public TData? GetValue(TKey key) => TryGetValue(key, out var data) ? data : default;
    public void SetValue(TKey key, TData data) => Entry(key).Init(data, periodOfValidityMS);

    public bool TryAdd(TKey key, Func<TKey, TData> valueFactory)
    {
        if (ContainsKey(key))
            return false;
        SetValue(key, valueFactory(key));
        return true;
    }

    /// <param name="oldValue">Must be the very object that is there; none where nothing is.</param>
    public bool TryUpdate(TKey key, TData? oldValue, TData newValue)
    {
        bool isExpected = _cache.TryGetValue(key, out var entry) ? entry.TryGet(out var data) && (data is ValueType ? data.Equals(oldValue) : ReferenceEquals(data, oldValue)) : oldValue is null;
        if (isExpected)
            SetValue(key, newValue);
        return isExpected;
    }

    public bool TryRemove(TKey key, [MaybeNullWhen(false)] out TData oldValue)
    {
        oldValue = default;
        return _cache.TryRemove(key, out var entry) && entry.TryGet(out oldValue);
    }

    public void Remove(TKey key) => _cache.TryRemove(key, out _);
    public void Clear() => _cache.Clear();
}
