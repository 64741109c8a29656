using System.Text.Json;

namespace Snoutkin.Engine;

/// <summary>
/// Settings in a file. Changes reach the disk within a second even when nobody saves, so a crash costs little; the file is
/// never half written. With a seal its content is secret, and lies there twice: without it a player could not come back.
/// </summary>
public sealed class PrefsFile : IPrefsStore
{
    private static readonly TimeSpan Patience = TimeSpan.FromMilliseconds(500);

    private readonly string _path;
    private readonly Seal? _seal;
    private readonly Lock _lock = new(), _writing = new();
    private readonly Dictionary<string, object> _values = [];
    private readonly Timer _later;
    private bool _isChanged, _isWaiting;

    private sealed record Content(Dictionary<string, string> Texts, Dictionary<string, int> Ints, Dictionary<string, float> Floats);

    public PrefsFile(string path, Seal? seal = null)
    {
        (_path, _seal) = (path, seal);
        _later = new Timer(_ => Log.Guard(Save, $"settings {Path.GetFileName(path)}"));
        IsLost = !Files.Any(Load);
    }

    /// <summary>There was nothing that could be read.</summary>
    public bool IsLost { get; }

    private string[] Files => _seal == null ? [_path] : [_path, _path + ".copy"];

    private bool Load(string file)
    {
        if (!File.Exists(file))
            return false;
        try
        {
            byte[] bytes = File.ReadAllBytes(file);
            var content = JsonSerializer.Deserialize<Content>(_seal == null ? bytes : _seal.Open(bytes))!;
            foreach (var (key, value) in content.Texts)
                _values[key] = value;
            foreach (var (key, value) in content.Ints)
                _values[key] = value;
            foreach (var (key, value) in content.Floats)
                _values[key] = value;
            return true;
        }
        catch (Exception e)
        {
            // Start with nothing rather than not at all, and leave the file to whoever wants to look at it.
            _values.Clear();
            Log.Error($"settings {Path.GetFileName(file)} cannot be read and are set aside: {e.GetType().Name}");
            Log.Guard(() => File.Move(file, file + ".damaged", overwrite: true), "settings");
            return false;
        }
    }

    public bool TryGet(string key, out object? value)
    {
        lock (_lock)
            return _values.TryGetValue(key, out value);
    }

    public void Set(string key, object value)
    {
        if (value is not (string or int or float))
            throw new ArgumentException($"a setting is a text, an int or a float, not a {value.GetType().Name}", nameof(value));
        lock (_lock)
        {
            if (_values.TryGetValue(key, out object? old) && old.Equals(value))
                return;
            _values[key] = value;
            MarkChanged();
        }
    }

    public void Delete(string key)
    {
        lock (_lock)
            if (_values.Remove(key))
                MarkChanged();
    }

    public void DeleteAll()
    {
        lock (_lock)
        {
            _values.Clear();
            MarkChanged();
        }
    }

    private void MarkChanged()
    {
        _isChanged = true;
        if (_isWaiting)
            return;
        _isWaiting = true;
        _later.Change(Patience, Timeout.InfiniteTimeSpan);
    }

    public void Save()
    {
        // Whoever takes the newest values also writes last.
        lock (_writing)
        {
            byte[] bytes;
            lock (_lock)
            {
                _isWaiting = false;
                if (!_isChanged)
                    return;
                bytes = JsonSerializer.SerializeToUtf8Bytes(new Content(Of<string>(), Of<int>(), Of<float>()));
                _isChanged = false;
            }
            try
            {
                foreach (string file in Files)
                    if (_seal == null)
                        SafeFile.Write(file, bytes);
                    else
                        SafeFile.WritePrivate(file, _seal.Close(bytes));
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // A full disk is no reason to stop playing: the next change tries again.
                Log.Error($"settings {Path.GetFileName(_path)} cannot be written: {e.Message}");
                lock (_lock)
                    _isChanged = true;
            }
        }
    }

    private Dictionary<string, T> Of<T>() => _values.Where(v => v.Value is T).ToDictionary(v => v.Key, v => (T)v.Value);
}
