namespace Snoutkin.Content;

/// <summary>Tells now and then how far a long build has come. A short one is over before anybody asks.</summary>
internal sealed class Progress(int all, Action<string> log)
{
    private const int Few = 8, Percent = 5;

    private readonly Lock _telling = new();
    private int _done, _skipped, _told;

    public int Done => _done;

    public void Skip() => Interlocked.Increment(ref _skipped);

    public void Step()
    {
        lock (_telling)
        {
            int percent = ++_done * 100 / Math.Max(1, all - _skipped) / Percent * Percent;
            if (_done < Few || percent <= _told || percent == 100)
                return;
            _told = percent;
            log($"drawing the pictures and playing the music: {percent} %");
        }
    }
}
