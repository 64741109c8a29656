/*
 * Queues news messages and plays them one after another on a single bar made from a prefab. Show
 * enqueues a message and starts ShowAll if no such routine is at work; ShowAll waits until the bar
 * may be seen, creates it if needed, and calls Run until the queue is empty. Run fades the bar in,
 * scrolls each message, fetches the next with SetNext and fades out. Queue, routine and instance
 * are static, so every caller shares one bar.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Each kind has its own icon on the line.</summary>
public enum SystemMsgType { Common = 0, Hot = 1, News = 2, Important = 3, Congrats = 4, Bless = 5 }

public sealed record SystemMsgData(string Message, SystemMsgType Type, int Priority, Action? Callback);

/// <summary>The line of news that runs along the lower edge, each one twice. It hides while the player attacks or raids.</summary>
public sealed class SystemMsg : Component
{
    private const string PrefabAssetPath = "Assets/Common/SystemMsg";
    private const float speed = 80;
    private const float FadeSeconds = .4f;

    private static readonly Queue<SystemMsgData> _systemMsgDataList = [];
    private static Routine? s_showing;
    private static SystemMsg? s_instance;

    [Child("Bar")] private Group _canvasGroup = null!;
    [Child("Bar/Icon")] private Image _icon = null!;
    [Child("Bar/Mask")] private Node _rectMaskTrans = null!;
    [Child("Bar/Mask/Text")] private Text _text = null!;
    [Child("Bar/Click")] private Button _button = null!;
    [FromTemplate] private readonly List<Sprite> _iconSpriteList = [];

    private SystemMsgData? _systemMsgData;

    /// <summary>Apart from the bar being seen: that also depends on where the player is.</summary>
    private bool _isRunning;

    public static void Show(string message, SystemMsgType type, int priority, Action? callback = null)
    {
        if (Global.IsNoviceGuide())
            return;
        InsertSystemMessage(message, type, priority, callback);
        // Null and finished routines both pass this test and lead to a new one. While one still
        // runs, its loop or SetNext picks up the message just queued.
        if (s_showing is not { IsDone: false })
            s_showing = CoroutineProxy.Start(ShowAll());
    }

    /// <summary>Shown when the line gets there.</summary>
    public static void InsertSystemMessage(string message, SystemMsgType type, int priority, Action? callback = null) =>
        _systemMsgDataList.Enqueue(new SystemMsgData(message, type, priority, callback));

    private static IEnumerator ShowAll()
    {
        try
        {
            yield return Wait.Until(static () => GameStateMgr.Instance.SystemMsgVisible.Value);
            // The bar is kept for later messages, so the prefab is loaded only when there is no
            // living instance.
            if (!s_instance.IsAlive())
            {
                var request = GameAssetsManager.LoadAsset<Template>(PrefabAssetPath);
                yield return Wait.Until(request.IsLoadComplete);
                // Without a canvas, or if the asset is no Template, the instance stays null: the
                // loop below is skipped and the queue is cleared.
                s_instance = Global.Canvas is { } canvas ? (request.GetAsset(0) as Template)?.Create<SystemMsg>(canvas.Content.Node) : null;
            }
            // More can come while the line fades.
            while (s_instance.IsAlive() && _systemMsgDataList.Count > 0)
                yield return s_instance.Run();
        }
        finally
        {
            // After a logout it is no news any more.
            _systemMsgDataList.Clear();
        }
    }

    protected override void Awake()
    {
        _canvasGroup.Node.SetActive(false);
        _button.OnClick += () => _systemMsgData?.Callback?.Invoke();
    }

    protected override void Update()
    {
        // Checked with each update, so the bar can hide and return in the middle of a message.
        // Only the Bar child is switched, not this component's own node, so Update goes on and can
        // show it again.
        bool isSeen = _isRunning && GameStateMgr.Instance.SystemMsgVisible.Value;
        if (_canvasGroup.Node.ActiveSelf != isSeen)
            _canvasGroup.Node.SetActive(isSeen);
    }

    private IEnumerator Run()
    {
        // Has to be set before the bar is activated, or Update would switch it off again.
        _isRunning = true;
        try
        {
            _canvasGroup.Alpha = 0;
            _canvasGroup.Node.SetActive(true);
            SetContent(_systemMsgDataList.Dequeue());
            yield return _canvasGroup.FadeTo(1, FadeSeconds);
            do
            {
                yield return Scroll();
                yield return Scroll();
            }
            while (SetNext());
            yield return _canvasGroup.FadeTo(0, FadeSeconds);
        }
        finally
        {
            _isRunning = false;
        }
    }

    private bool SetNext()
    {
        if (!_systemMsgDataList.TryDequeue(out var next))
            return false;
        SetContent(next);
        return true;
    }

    private void SetContent(SystemMsgData message)
    {
        _systemMsgData = message;
        // The type's number is the index of its icon, and one past the end falls back to icon 0.
        // With four icons, Congrats (4) gets the first.
        _icon.Sprite = _iconSpriteList[(int)message.Type < _iconSpriteList.Count ? (int)message.Type : 0];
        _text.Content = message.Message;
        _text.Node.AnchoredPosition = Vec2.Zero;
        _button.Node.SetActive(message.Callback != null);
    }

    private Tween Scroll()
    {
        // The text travels its own width plus that of the mask, at constant speed: 400 wide in a
        // mask of 240 makes 640 units, which take 8 seconds.
        float width = _text.PreferredWidth, way = width + _rectMaskTrans.Width;
        _text.Node.SetSize((width, _text.PreferredHeight));
        _text.Node.AnchoredPosition = Vec2.Zero;
        return _text.Node.MoveXTo(-way, way / speed, Ease.Linear);
    }
}
