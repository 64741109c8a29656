using System.Collections;

namespace Snoutkin.Client;

/// <summary>A bubble that grows out of its place and goes at the next tap, or by itself after a while.</summary>
public sealed class TapShowItem : Component
{
    [FromTemplate] private float _scaleTweenGap = 0.4f;

    /// <summary>0 for a bubble that stays.</summary>
    [FromTemplate] private float _autoHideTime;

    private Node? _gameObject;
    private Vec2 _orignScale = Vec2.One;
    private Action? _onTapEmpty;
    private Action? _onShowDone;
    private Routine? _autoHideCoroutine;
    private bool _isHiding;

    protected override void Awake() => Init();

    /// <summary>It does not come back with its window.</summary>
    protected override void OnDisable() => HideImmediately();

    private Node Init()
    {
        if (_gameObject == null)
            (_gameObject, _orignScale) = (Node, Node.Scale);
        return _gameObject;
    }

    public bool IsShowing() => _gameObject.IsAlive() && _gameObject.ActiveSelf && _gameObject.Scale != Vec2.Zero;

    /// <param name="onTapEmpty">Called for a tap in place of hiding the bubble.</param>
    public void Show(Action? onTapEmpty = null, Action? onShowDone = null)
    {
        var bubble = Init();
        if (IsShowing())
            return;
        _isHiding = false;
        (_onTapEmpty, _onShowDone) = (onTapEmpty, onShowDone);
        Tween.KillOf(bubble);
        bubble.Scale = Vec2.Zero;
        bubble.SetActive(true);
        bubble.ScaleTo(_orignScale, _scaleTweenGap, Ease.OutBack).OnEnd(() => _onShowDone?.Invoke());
        StopRoutine(_autoHideCoroutine);
        _autoHideCoroutine = StartRoutine(AutoHide());
    }

    private IEnumerator AutoHide()
    {
        if (_autoHideTime <= 0)
            yield break;
        yield return Yielders.GetWaitForSeconds(_autoHideTime);
        _autoHideCoroutine = null;
        Hide();
    }

    public void Hide()
    {
        StopRoutine(_autoHideCoroutine);
        if (_isHiding)
            return;
        var bubble = Init();
        _isHiding = true;
        Tween.KillOf(bubble);
        bubble.ScaleTo(Vec2.Zero, _scaleTweenGap, Ease.InBack).OnEnd(() =>
        {
            bubble.SetActive(false);
            _isHiding = false;
        });
    }

    public void HideImmediately()
    {
        StopRoutine(_autoHideCoroutine);
        Init().SetActive(false);
    }

    /// <summary>For controls inside the bubble that shall take a tap without any effect.</summary>
    public void EmptyFunctionForBlockTapHide() { }

    protected override void Update()
    {
        if (!PlayerInput.IsPrimaryHeld && !PlayerInput.WentDown || Node.Scale != _orignScale)
            return;
        if (_onTapEmpty != null)
            _onTapEmpty();
        else
            Hide();
    }
}
