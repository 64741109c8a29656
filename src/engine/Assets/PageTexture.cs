using System.Runtime.CompilerServices;

namespace Snoutkin.Engine;

/// <summary>The texture of one page of a bundle and the way its pixels come from the file.</summary>
internal sealed class PageTexture
{
    private static readonly ConditionalWeakTable<Texture, PageTexture> All = [];

    /// <summary>Those whose pixels wait for the screen.</summary>
    private static readonly List<PageTexture> Waiting = [];

    private readonly Func<NativeBytes> _readFile;
    private readonly Lock _reading = new();
    private int _isRequested;
    private int _secondsUnseen;
    private bool _isReadInHalf;

    public PageTexture(string name, Func<NativeBytes> readFile)
    {
        _readFile = readFile;
        Texture = new Texture(name) { Request = Request };
        All.Add(Texture, this);
    }

    public Texture Texture { get; }

    public static PageTexture? Of(Texture texture) => All.TryGetValue(texture, out var page) ? page : null;

    /// <summary>Makes sure that the first picture with it is whole: reads the pixels unless they, or the screen's copy, are there.</summary>
    public void Prepare()
    {
        if (Texture.Device == null)
            Read();
    }

    private void Read()
    {
        lock (_reading)
        {
            bool half = PageDetail.IsHalf;
            if (Texture.IsDestroyed || (Texture.Pixels != null && _isReadInHalf == half))
                return;
            using (var packed = _readFile())
                Texture.Set(PageFormat.Unpack(packed.Memory, half));
            _isReadInHalf = half;
        }
        lock (Waiting)
        {
            _secondsUnseen = 0;
            if (!Waiting.Contains(this))
                Waiting.Add(this);
        }
    }

    private void Request()
    {
        if (Interlocked.Exchange(ref _isRequested, 1) == 1)
            return;
        ThreadPool.QueueUserWorkItem(_ =>
        {
            // Cleared before reading: a request that comes meanwhile must start a second read.
            Volatile.Write(ref _isRequested, 0);
            try
            {
                Read();
            }
            catch (Exception e)
            {
                if (!Texture.IsDestroyed)
                    Log.Exception(e, $"page {Texture.Name}");
                // Asking again every frame would not mend a damaged file.
                Volatile.Write(ref _isRequested, 1);
            }
        });
    }

    /// <summary>Pages are read before they are seen. Hands out those that have waited for so long: the screen takes their pixels. Called every second.</summary>
    public static void TakeUnseen(int seconds, Queue<Texture> unseen)
    {
        lock (Waiting)
            for (int i = Waiting.Count - 1; i >= 0; i--)
            {
                var page = Waiting[i];
                bool isTaken = page.Texture.Pixels == null;
                if (!isTaken && ++page._secondsUnseen < seconds)
                    continue;
                Waiting.RemoveAt(i);
                if (!isTaken)
                    unseen.Enqueue(page.Texture);
            }
    }

    public static void ReadUsedAgain()
    {
        foreach (var (texture, page) in All)
            if (texture.Device != null || texture.Pixels != null)
                page.Request();
    }
}
