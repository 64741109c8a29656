/*
 * Slides in a notice with a confirm button and keeps one current instance for it. Show restarts
 * the live notice or creates a new one, then sets its text and action. Update compares the state
 * of the screen with the content each frame, hides the content when something else is on display
 * and slides it in again afterwards. The button leads to HideAnim, which slides the notice out,
 * destroys it and then runs the action.
 */
namespace Snoutkin.Client;

/// <summary>A notice with a button: somebody attacked, raided or sent something. It leaves while anything else wants to be seen, and comes back.</summary>
public sealed class BottomTip : Component
{
    private const float OutsideX = 640;

    private static BottomTip? _instance;

    [Child("Content")] private Node _content = null!;
    [Child("Content/Text")] private Text _contentText = null!;
    [Child("Content/Confirm")] private Button _confirmBtn = null!;
    [Child("Thief")] private Template _animByStole = null!;
    private Action? _callback;
    private Tween? _tween;
    private bool _isLeaving;

    /// <summary>One notice at a time: a new one takes the place and the action of the old one.</summary>
    public static void Show(string content, Action? callback = null)
    {
        // A notice that is sliding out will be destroyed at the end of its way, so it is not
        // reused; a new one takes its place in _instance.
        if (_instance.IsAlive() && !_instance._isLeaving)
            _instance.ShowAnim();
        else if (Global.Canvas is { } canvas)
            _instance = Global.Assets.BottomTipPrefab?.Create<BottomTip>(canvas.Info.Node);
        _instance?.SetData(content, callback);
    }

    /// <summary>A notice of a raid: the thief runs past with the loot.</summary>
    public static void ShowRaid(string content)
    {
        Show(content);
        if (IsScreenFree)
            _instance?.ShowAnimByStole();
    }

    /// <summary>
    /// During the novice guide the screen counts as free whatever else is open; the conditions
    /// joined by &amp;&amp; matter only outside it.
    /// </summary>
    private static bool IsScreenFree => Global.IsNoviceGuide()
        || GameStateMgr.Instance.UIMainEntranceVisible && !PopupMgr.Instance.PopupActive && !RewardMgr.Instance.IsDisplayingReward && !GuideMgr.Instance.IsGuiding();

    protected override void Update()
    {
        bool isFree = IsScreenFree;
        // Acts only on a change, otherwise ShowAnim would start anew every frame. A leaving notice
        // is left alone, so that its slide-out can finish and destroy the node.
        if (isFree == _content.ActiveSelf || _isLeaving)
            return;
        _content.SetActive(isFree);
        if (isFree)
            ShowAnim();
    }

    protected override void Awake()
    {
        _confirmBtn.OnClick += HideAnim;
        GuideMgr.Instance.SetTarget(GuideTargetID.BottomTipConfirmBtn, _confirmBtn.Node, GuideTargetType.UI);
    }

    /// <summary>
    /// Brings in a notice just created, which is why Show calls ShowAnim only for one that already
    /// exists.
    /// </summary>
    protected override void OnEnable() => ShowAnim();

    public void SetData(string content, Action? callback = null)
    {
        _contentText.Content = content;
        _callback = callback;
    }

    public void ShowAnim()
    {
        // The old tween works on the same position and scale, so it has to end before both are
        // reset.
        _tween?.Kill();
        (_content.AnchoredPosition, _content.Scale) = ((OutsideX, 0), 1);
        // 0.2 s of sliding and 0.3 s of wobbling: the guide is told after 0.5 s, when the notice
        // has come to rest.
        _tween = Tween.Sequence(
            _content.MoveXTo(0, 0.2f, Ease.OutSine),
            _content.ScaleTo((0.9f, 1.1f), 0.1f),
            _content.ScaleTo(1, 0.1f),
            _content.ScaleTo((0.95f, 1.05f), 0.05f),
            _content.ScaleTo(1, 0.05f)).OnEnd(TellGuide);
    }

    private static void TellGuide()
    {
        if (Global.IsNoviceGuide())
            GuideMgr.Instance.InvokeEvent(GuideEvent.BeAttacked);
    }

    public void HideAnim()
    {
        if (_isLeaving)
            return;
        _isLeaving = true;
        _tween?.Kill();
        _tween = _content.MoveXTo(-OutsideX, 0.2f).OnEnd(() =>
        {
            // Taken before the node goes and run last, so an action that calls Show gets a new
            // notice and not this one.
            var action = _callback;
            Node.Destroy();
            action?.Invoke();
        });
    }

    /// <summary>A thief runs off across the screen.</summary>
    public void ShowAnimByStole()
    {
        // Created under the canvas node and not under the notice, so confirming the notice does
        // not take the thief away in the middle of his run.
        var thief = _animByStole.Create(Global.Canvas.Info.Node);
        thief.Get<UIFrameAnimation>()?.Play();
        thief.LocalPosition = (-420, 0);
        thief.LocalMoveTo((740, 0), 2.1f).OnGone(thief.Destroy);
    }
}
