/*
 * Holds the icon groups beside the wheel and slides the left and right ones out or in when the
 * visible state in GameStateMgr changes. The window subscribes while it is enabled; each change
 * kills the running slide, marks the window as moving and starts the opposite one. The end of the
 * slide clears isMoving, which AutoPopupLogicMgr reads before it starts its guide.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The frame that holds the icons of everything that runs, in four groups around the wheel.</summary>
public sealed class UIMainEntrance : UIWin
{
    private const float MoveSeconds = 0.2f, OutWidth = 200;

    [Child("Panel/Left")] private Node _leftTrans = null!;
    [Child("Panel/Right")] private Node _rightTrans = null!;
    private static UIMainEntrance? s_instance;
    private Group _canvasGroup = null!;
    private Tween? _leftTween, _rightTween;
    private GameStateMgr? _states;

    /// <summary>From the start of a slide until its end.</summary>
    public bool isMoving;

    public static UIMainEntrance? Instance => s_instance.IsAlive() ? s_instance : null;

    protected override void OnAwake()
    {
        base.OnAwake();
        s_instance = this;
        _canvasGroup = Node.GetOrAdd<Group>();
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        Node.SiblingIndex = 1;
        OwnQuestions.During(static () => CoroutineProxy.Start(FillEntrances()));
    }

    private static IEnumerator FillEntrances()
    {
        yield return ActivityCenterMgr.Instance.LoadConfig();
        yield return ActivityCenterMgr.Instance.RequestActivityCenterList(null);
    }

    protected override void OnWinEnable()
    {
        base.OnWinEnable();
        // Kept in a field so that OnWinDisable unsubscribes from the very object subscribed to
        // here.
        _states = GameStateMgr.Instance;
        _states.UIMainEntranceVisible.OnValueChanged += OnVisibleChanged;
        _states.UIMainEntranceEnabled.OnValueChanged += OnEnabledChanged;
    }

    protected override void OnWinDisable()
    {
        base.OnWinDisable();
        _states!.UIMainEntranceVisible.OnValueChanged -= OnVisibleChanged;
        _states.UIMainEntranceEnabled.OnValueChanged -= OnEnabledChanged;
    }

    private void OnVisibleChanged(bool isVisible)
    {
        // Kills the old slide before the flag is set, so two tweens don't pull a group in opposite
        // directions.
        StopTween();
        isMoving = true;
        if (isVisible)
            MoveBackView();
        else
            MoveOutView();
    }

    /// <summary>
    /// Blocks or lets through touches and leaves the look of the icons alone.
    /// </summary>
    private void OnEnabledChanged(bool isEnabled) => _canvasGroup.BlocksRaycasts = isEnabled;

    public void StopTween()
    {
        _leftTween?.Kill();
        _rightTween?.Kill();
    }

    public void MoveBackView()
    {
        // Switched on before the slide, so the icons can be seen coming in.
        UIManager.ToggleCanvasGroupShow(_canvasGroup, true);
        Slide(0);
    }

    public void MoveOutView()
    {
        Slide(OutWidth);
        UIManager.ToggleCanvasGroupShow(_canvasGroup, false);
    }

    private void Slide(float outwards)
    {
        // Slide(200) takes the left group to X -200 and the right one to 200; Slide(0) brings both
        // to X 0.
        _leftTween = _leftTrans.MoveXTo(-outwards, MoveSeconds);
        // Both tweens last equally long, so the end of the right one serves for the pair.
        _rightTween = _rightTrans.MoveXTo(outwards, MoveSeconds).OnEnd(() => isMoving = false);
    }
}
