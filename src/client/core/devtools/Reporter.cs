/*
 * Keeps the last 60 log lines in a text. Awake copies the lines caught so far and Hear adds later
 * ones while the component is enabled. Both go through a concurrent queue, so Hear may run on
 * another thread than Update, which moves the lines into _lines and sets the text from them.
 */
using System.Collections.Concurrent;

namespace Snoutkin.Client;

/// <summary>Shows the newest log lines on the screen.</summary>
public sealed class Reporter : Component
{
    private const int MostLines = 60, LongestLine = 400;

    [Child("Lines")] private readonly ScrollView _scroll = null!;
    [Child("Lines/Content")] private readonly Text _text = null!;
    [Child("Close")] private readonly Button _closeBtn = null!;
    [Child("Clear")] private readonly Button _clearBtn = null!;

    private readonly ConcurrentQueue<string> _new = new();
    private readonly Queue<string> _lines = new();

    protected override void Awake()
    {
        _closeBtn.OnClick = static () => GameDebuger.Instance?.DestroyReporter();
        _clearBtn.OnClick = Clear;
        foreach (string line in Debug.CaughtLines)
            _new.Enqueue(Shorten(line));
    }

    protected override void OnEnable() => Log.Received += Hear;
    protected override void OnDisable() => Log.Received -= Hear;

    private void Hear(LogLine line) => _new.Enqueue(Shorten(line.Level == LogLevel.Log ? line.Text : $"{line.Level}: {line.Text}"));

    private static string Shorten(string line)
    {
        line = line.TrimEnd();
        // A line of 450 characters becomes its first 400 and the ellipsis, 401 in all; one of
        // exactly 400 stays whole.
        return line.Length > LongestLine ? line[..LongestLine] + "…" : line;
    }

    private void Clear()
    {
        _new.Clear();
        _lines.Clear();
        _text.Content = "";
    }

    protected override void Update()
    {
        // Without news the text and the scroll position stay untouched.
        if (_new.IsEmpty)
            return;
        while (_new.TryDequeue(out var line))
        {
            if (_lines.Count == MostLines)
                _lines.Dequeue();
            _lines.Enqueue(line);
        }
        _text.Content = string.Join('\n', _lines);
        _scroll.VerticalNormalizedPosition = 0;
    }
}
