using System.Collections;

namespace Snoutkin.Client;

/// <summary>Loads many files at once and tells in the log how long they took. Whoever looks for slow downloads adds it to a node.</summary>
public sealed class TestMain : Component
{
    private const int Rounds = 10;

    private readonly List<string> _log = [];

    /// <summary>How many go on side by side.</summary>
    public int Threads { get; set; } = 4;
    public IReadOnlyList<string> URLList { get; set; } = [];

    protected override void Start() => StartRoutine(RunAll());

    private IEnumerator RunAll()
    {
        long start = TKTimeUtils.GetUptime();
        var all = Enumerable.Range(0, Threads).Select(k => StartRoutine(RunDownload(k))).ToList();
        yield return Wait.Until(() => all.TrueForAll(static routine => routine.IsDone));
        _log.Add($"[ALL] download {Threads * URLList.Count * Rounds} files, cost {TKTimeUtils.GetUptime() - start}ms");
        Log.Info(string.Join('\n', _log));
    }

    private IEnumerator RunDownload(int k)
    {
        long cost = 0;
        for (int i = 0; i < URLList.Count * Rounds; i++)
        {
            long start = TKTimeUtils.GetUptime();
            using var request = WebRequest.Get(URLList[i % Math.Min(Rounds, URLList.Count)]);
            yield return Wait.Until(() => request.IsDone);
            cost += TKTimeUtils.GetUptime() - start;
            if (!request.IsSuccess)
                _log.Add($"[{k}] download fail.");
        }
        _log.Add($"[{k}] done, cost {cost}ms");
    }
}
