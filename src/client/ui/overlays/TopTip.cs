/*
 * Shows short messages one after another, with a single routine for all of them. Show adds an
 * entry to _queue and starts ShowAll unless it is running; ShowAll loads the prefab and its pool
 * when needed, takes a toast, and lets ShowAndHide slide it in, wait, scroll a long text and slide
 * it out. The entry on display stays at the head of the queue, and the toast reads that very
 * object, so a newer message can still shorten its stay.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The toast: a short message that slides down from the top. Messages wait for each other, and hurry the one before them.</summary>
public sealed class TopTip : Component
{
    public const float DefaultStayTime = 2, TweenDuration = 0.25f;
    private const string PrefabPath = "Assets/Common/TopTip";
    private const float Hurry = 0.25f, HiddenY = 78, TextY = -50;
    private const float ScrollSpeed = 200, ScrollRest = 20;

    /// <summary>The first one is on display until it has slid out.</summary>
    private static readonly Queue<TopTipData> _queue = [];
    private static ObjectPool? _pool;
    private static Template? s_prefab;
    private static Routine? s_showing;

    [Child("Panel")] private Node panel = null!;
    [Child("Panel/Mask")] private Node mask = null!;
    [Child("Panel/Mask/Text")] private Text _textComponent = null!;
    [Child("Panel/Click")] private Button clickBtn = null!;
    private Action? _clickCallBack;
    private TopTipData _data = new("", 0, null);

    public static void Show(string message, float staytime = DefaultStayTime, Action? clickCallBack = null) =>
        ShowTopTip(message, staytime, clickCallBack);

    public static void ShowTopTip(string message, float stayTime, Action? clickCallBack)
    {
        // The queue includes the toast on display, so a text that is showing or waiting is not
        // added again, and the new call's action is dropped with it.
        if (_queue.Any(waiting => waiting.message == message))
            return;
        // Each newcomer cuts all stays before it to a quarter: 2 s becomes 0.5 s, and 0.125 s
        // after one more.
        foreach (var waiting in _queue)
            waiting.stayTime *= Hurry;
        _queue.Enqueue(new TopTipData(message, Math.Max(0, stayTime), clickCallBack));
        // Holds both when no routine has been started yet and when the last one is done.
        if (s_showing is not { IsDone: false })
            s_showing = CoroutineProxy.StartWithoutStop(ShowAll());
    }

    /// <summary>Whatever ends a toast (its time, a logout, a template that is missing), the next one follows.</summary>
    private static IEnumerator ShowAll()
    {
        try
        {
            while (_queue.TryPeek(out var next))
            {
                // Asked before each toast, as the prefab may have been destroyed since the last;
                // while it lives this ends at once.
                yield return Init();
                if (LoadTopTip() is { } toast)
                    yield return toast.ShowAndHide(next);
                // Removed even when no toast could be made, otherwise the loop would try the same
                // entry forever.
                _queue.Dequeue();
            }
        }
        finally
        {
            // Entries left behind by a routine that broke off would make Show refuse their texts
            // as duplicates.
            _queue.Clear();
        }
    }

    private static IEnumerator Init()
    {
        if (s_prefab is { IsDestroyed: false })
            yield break;
        var request = GameAssetsManager.LoadAsset<Template>(PrefabPath);
        yield return Wait.Until(request.IsLoadComplete);
        s_prefab = request.GetAsset(0) as Template;
        _pool = s_prefab == null ? null : new ObjectPool(s_prefab, 1, autoRecycle: false, dontDestoryOnLoad: true);
        if (s_prefab == null)
            Debug.LogError("prefab on InitPrefabPool is null");
    }

    private static TopTip? LoadTopTip()
    {
        if (_pool == null || Global.Canvas is not { } canvas)
            return null;
        var toast = _pool.Retrive();
        toast.SetParent(canvas.Info.Node);
        return toast.Get<TopTip>();
    }

    protected override void Awake() => clickBtn.OnClick += OnClickArea;

    public TopTipData data
    {
        get => _data;
        set
        {
            // TopTipData is a class without an equality of its own, so this compares identity: a
            // recycled toast is filled again even for an entry with the same text.
            if (_data == value)
                return;
            _data = value;
            _textComponent.Content = value.message;
            _clickCallBack = value.callback;
            clickBtn.Node.SetActive(_clickCallBack != null);
        }
    }

    /// <summary>
    /// Writes into the queued entry as well, so the check for duplicates then goes by the new text.
    /// </summary>
    public void UpdateMessage(string value) => _textComponent.Content = _data.message = value;

    private void OnClickArea()
    {
        // Cleared before it runs, so a second tap on the same toast does nothing.
        var action = _clickCallBack;
        _clickCallBack = null;
        action?.Invoke();
    }

    /// <summary>Ends the stay of the toast on display.</summary>
    public void Hide() => (_data.stayTime, _data.autoHide) = (0, true);

    private IEnumerator ShowAndHide(TopTipData next)
    {
        data = next;
        panel.AnchoredPosition = (0, HiddenY);
        var slideIn = panel.MoveTo(0, TweenDuration);
        AudioPlayer.Play(AudioNames.TipShow);
        var text = _textComponent.Node;
        float width = _textComponent.PreferredWidth, room = mask.Width;
        bool isLong = width > room;
        // A long text starts at the left edge and scrolls from there, a short one is centred; the
        // anchors follow the pivot, so X = 0 fits both.
        text.Pivot = (isLong ? 0 : 0.5f, 0.5f);
        (text.AnchorMin, text.AnchorMax) = ((text.Pivot.X, 1), (text.Pivot.X, 1));
        _textComponent.Alignment = isLong ? TextAnchor.MiddleLeft : TextAnchor.MiddleCenter;
        (text.SizeDelta, text.AnchoredPosition) = ((width, text.Height), (0, TextY));
        yield return slideIn;
        if (isLong)
        {
            // Half the stay before scrolling and half after it; the scrolling time comes on top.
            yield return Stay(0.5f);
            // A text 500 wide in a room of 400 moves 500 - 400 + 20 = 120 units in 0.6 s, and its
            // end comes to rest 20 units inside the right edge.
            float way = width - room + ScrollRest;
            if (this.IsAlive())
                yield return text.MoveXTo(-way, way / ScrollSpeed, Ease.Linear);
            yield return Stay(0.5f);
        }
        else
        {
            yield return Stay(1);
        }
        while (this.IsAlive() && !_data.autoHide)
            yield return null;
        if (!this.IsAlive())
            yield break;
        yield return panel.MoveTo((0, HiddenY), TweenDuration);
        // Goes back to the pool only after sliding out; a toast destroyed on the way is not
        // returned.
        if (this.IsAlive())
            _pool?.Recycle(Node);
    }

    /// <summary>The time is read every frame: it may be cut meanwhile.</summary>
    private IEnumerator Stay(float share)
    {
        double start = GameTime.Now;
        // If a newcomer cuts a stay of 2 s to 0.5 s when 1 s has passed, the wait ends at the next
        // check.
        while (this.IsAlive() && GameTime.Now - start < _data.stayTime * share)
            yield return null;
    }
}
