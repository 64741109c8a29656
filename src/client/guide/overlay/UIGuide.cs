using System.Collections;

namespace Snoutkin.Client;

/// <summary>The layer above the game on which guides draw: mask, finger, dialog. It exists while a guide runs.</summary>
public sealed partial class UIGuide : Component
{
    private const string TemplatePath = "Assets/Guide/UIGuide";

    /// <summary>What the game tells everybody, and what guides wait for.</summary>
    private static readonly (string Name, Action<object?> Handler)[] Listeners =
    [
        (EventNames.SlideToLeft, static _ => Tell(GuideEvent.SlideToLeft)),
        (EventNames.SlideToRight, static _ => Tell(GuideEvent.SlideToRight)),
        (EventNames.SlideToDown, static _ => Tell(GuideEvent.SlideToDown)),
        (EventNames.SlideToUp, static _ => Tell(GuideEvent.SlideToUp)),
        (EventNames.OpenWindow, static _ => Tell(GuideEvent.OpenPanel)),
        (EventNames.CloseWindow, static _ => Tell(GuideEvent.ClosePanel)),
    ];

    /// <summary>Icons and windows need a moment to come.</summary>
    private const double LongestArrival = 1;

    private static UIGuide? _instance;

    [Child("Finger", Optional = true)] private GuideFinger? _finger = null;
    [Child("Mask", Optional = true)] private GuideMaskNew? _mask = null;
    [Child("BackMask", Optional = true)] private Node? _backMask = null;
    [Child("Dialog", Optional = true)] private GuideDialog? _dialog = null;
    [Child("CloudView", Optional = true)] private GuideCloudView? _cloudView = null;
    [Child("BuildButton", Optional = true)] private GuideBuildButton? _buildButton = null;
    [Child("WheelSpine", Optional = true)] private GuideWheel? _wheel = null;
    [Child("Drag", Optional = true)] private GuideDrag? guideDrag = null;
    [Child("GuideText", Optional = true)] private Node? _guideText = null;
    [Child("GuideText/Text", Optional = true)] private Text? _guideWords = null;
    [Child("Way", Optional = true)] private Node? _way = null;
    [Child("Way/Text", Optional = true)] private Text? _wayText = null;
    [Child("MaskButton", Optional = true)] private Button? _maskBtn = null;

    private double _lastFree = GameTime.Now;

    public bool IsSpeaking => _dialog is { Node.IsActive: true };

    public static UIGuide? Instance => _instance.IsAlive() ? _instance : null;

    protected override void Awake()
    {
        foreach (var (name, handler) in Listeners)
            this.Hear(name, handler);
        if (_backMask != null)
            _backMask.GetOrAdd<PointerHandle>().PointerEventCallback = pointer => _finger?.OnPointer(pointer);
    }

    /// <summary>A window came first: the overlay is not there until the player has closed it.</summary>
    public bool IsMakingWay => GameTime.Now - _lastFree > LongestArrival;

    protected override void LateUpdate()
    {
        if (_finger is not { IsHeldUp: true } && _mask is not { IsHeldUp: true })
            _lastFree = GameTime.Now;
        Node.GetOrAdd<Group>().Alpha = IsMakingWay ? 0 : 1;
    }

    private static void Tell(GuideEvent type) => GuideMgr.Instance.InvokeEvent(type);

    /// <summary>Loads the overlay, or hides everything on the one that is there.</summary>
    public static IEnumerator Initialize()
    {
        if (Instance == null)
        {
            var request = GameAssetsManager.LoadAsset<Template>(TemplatePath);
            yield return Wait.Until(request.IsLoadComplete);
            if (request.GetAsset(0) is Template template && Instance == null)
                _instance = template.Create<UIGuide>(Stage.Root);
        }
        Instance?.HideWidgets();
    }

    private void HideWidgets()
    {
        _buildButton?.Hide();
        _dialog?.Hide();
        _mask?.Node.SetActive(false);
        _backMask?.SetActive(false);
        _cloudView?.Hide();
        _finger?.Hide();
        _wheel?.Hide();
        HideText();
        _maskBtn?.Node.SetActive(false);
    }

    /// <summary>From now on the mask keeps all taps away, though nothing can be seen of it.</summary>
    public void Show()
    {
        _mask?.Node.SetActive(true);
        _mask?.ActiveMask();
    }

    /// <summary>Ends all drawing; the next guide loads an overlay of its own.</summary>
    public void Hide()
    {
        StopAllRoutines();
        HideWidgets();
        DestroyGuide();
    }

    public void DestroyGuide()
    {
        _instance = null;
        Node.Destroy();
    }
}
