namespace Snoutkin.Client;

/// <summary>A balloon before a box; once it has burst, the one who did it is seen there.</summary>
public sealed class LuckyPoolGameViewBallItem : Component
{
    private const float ShakeSeconds = .1f, FadeDelay = .8f, FadeSeconds = .2f;

    [Child("Avatar")] private PlayerAvatar _avatar = null!;
    [Child("Avatar")] private Group _avatarGroup = null!;
    [Child("Balloon")] private Node _imageTrans = null!;
    [Child] private PointerHandle _btn = null!;
    [FromTemplate] private int _balloonId;
    private Action<int>? _touchedDownCallback, _touchedUpCallback;
    private Tween? _shakeTween;
    private LuckyPoolDetailBoxData? _data;

    public int BallonId => _balloonId;
    public bool IsOpenned => !_imageTrans.ActiveSelf;

    protected override void OnEnable() => _btn.PointerEventCallback = OnButtonClicked;
    protected override void OnDisable() => _btn.PointerEventCallback = null;

    private void OnButtonClicked(PointEventData eventData)
    {
        if (eventData.EventType == PointEventType.Down)
            _touchedDownCallback?.Invoke(_balloonId);
        else if (eventData.EventType is PointEventType.Up or PointEventType.Cancel)
            _touchedUpCallback?.Invoke(_balloonId);
    }

    public void SetCallback(Action<int>? down, Action<int>? up) => (_touchedDownCallback, _touchedUpCallback) = (down, up);

    /// <param name="box">None for a balloon without a box.</param>
    public void InitView(LuckyPoolDetailBoxData? box)
    {
        StopShake();
        _data = box;
        bool isOpen = box is { Uid: > 0 };
        _imageTrans.SetActive(!isOpen);
        _avatar.Node.SetActive(isOpen);
        _avatarGroup.Alpha = 1;
        if (isOpen)
            _avatar.SetPlayerData(box!);
    }

    public void UpdateData(LuckyPoolDetailBoxData? box) => _data = box;

    public void BalloonShake()
    {
        StopShake();
        _shakeTween = Tween.Sequence(Node.ScaleTo(.9f, ShakeSeconds, Ease.OutSine), Node.ScaleTo(1.1f, ShakeSeconds, Ease.InSine)).Loop();
    }

    public void StopShake()
    {
        _shakeTween?.Kill();
        _shakeTween = null;
        Node.Scale = 1;
    }

    public void HideBalloon()
    {
        StopShake();
        _imageTrans.SetActive(false);
    }

    public void ShowAvatar()
    {
        if (_data is not { Uid: > 0 } opener)
            return;
        _avatarGroup.Alpha = 0;
        _avatar.Node.SetActive(true);
        _avatar.SetPlayerData(opener);
        _avatarGroup.FadeTo(1, FadeSeconds).After(FadeDelay);
    }
}
