using System.Collections;

namespace Snoutkin.Client;

/// <summary>
/// Turns the disc: up to speed while the server is asked, on until the answer has sunk in, then down onto the slot.
/// The disc turns clockwise, so its angle falls. Speeds are degrees a frame.
/// </summary>
public sealed partial class WheelRollAniamt : Component
{
    private const float MaxBlur = 0.75f;

    /// <summary>Degrees a frame. Slower than this nobody sees the disc move, and only waits.</summary>
    private const float SlowestStep = 0.15f;

    /// <summary>Seconds of the way back; its last half degree takes longer than anybody sees.</summary>
    private const float SeemsToStand = 1.07f;

    private float _maxAv = 30, _avAcc;
    private int _nonlinearDecFrames;
    private float _avDec, _deceleration, _divAngle;
    private PhaseType _curPhase;
    private bool _isInRotateAniamt;
    private float _srcAv;
    private int _frameCount;
    private float _endAngle;
    private Action? _rotateEndCallback;
    private Node _discNodeTrans = null!;
    private Image _blur = null!;
    private float _lastDiscAngleZ;
    private bool _isOnUpdateEnable;
    private Tween? _tween;

    /// <summary>Chooses how the disc stops. Tests take a seeded one.</summary>
    internal Random Dice { get; set; } = Random.Shared;

    /// <summary>From the press until the disc rests on its slot.</summary>
    internal bool IsTurning => _isInRotateAniamt;

    public void InitView(Node wheel)
    {
        _blur = wheel.Find("Blur")!.Get<Image>()!;
        _discNodeTrans = wheel.Find("DiscNode")!;
        _blur.Alpha = 0;
        _blur.Node.SetActive(true);
    }

    public void SetDivAngle(float divAngle) => _divAngle = divAngle;

    public void SetOnUpdateEnable(bool enable) => _isOnUpdateEnable = enable;

    public static bool IsFastMode() => WheelMgr.Instance?.IsWheelModeAuto() ?? false;

    public void StartRotate()
    {
        if (_isInRotateAniamt)
            return;
        _isInRotateAniamt = true;
        SetAngle((_discNodeTrans.Rotation % 360 + 360) % 360);
        (_srcAv, _maxAv, _avAcc, _curPhase) = (0, 30, 2, PhaseType.SpeedUp);
        if (IsFastMode())
        {
            _avAcc = 10;
            StartRoutine(PlaySpeedUpEffect());
        }
        SetOnUpdateEnable(true);
        _audioId = AudioPlayer.Play(AudioNames.WheelRollStart, true);
    }

    private IEnumerator PlaySpeedUpEffect()
    {
        var request = GameAssetsManager.LoadAsset<Template>("Assets/WheelCommon/SpeedUpEffect");
        yield return Wait.Until(request.IsLoadComplete);
        if ((request.GetAsset(0) as Template)?.Create(Node)?.Get<SpeedUpEffect>() is not { } effect)
        {
            request.Unload();
            yield break;
        }
        effect.PlayEffect(() =>
        {
            effect.Node.Destroy();
            request.Unload();
        });
    }

    protected override void LateUpdate()
    {
        if (!_isOnUpdateEnable)
            return;
        // An answer that comes at once finds a slow disc: that gets up to speed first, or it would crawl to its slot.
        if (_curPhase == PhaseType.SpeedUp || _srcAv < _maxAv && _frameCount < 0)
            SpeedUp();
        else if (_frameCount++ < _nonlinearDecFrames)
            Turn();
        else
            SlowDown(isFirst: _frameCount == _nonlinearDecFrames + 1);
    }

    private void SpeedUp()
    {
        _srcAv = Math.Min(_maxAv, _srcAv + _avAcc * GameTime.Delta / 0.02f);
        Turn();
    }

    private void SlowDown(bool isFirst)
    {
        if (isFirst)
        {
            SetAngle(_lastDiscAngleZ % 360);
            float frames = MathF.Round(MathF.Abs(_endAngle - _lastDiscAngleZ) / _srcAv * 2);
            _avDec = _srcAv / (frames + 1);
        }
        if (_curPhase == PhaseType.SlowDown)
        {
            Approach();
            return;
        }
        _srcAv -= _avDec;
        float before = _lastDiscAngleZ;
        if (_srcAv <= 0 || _endAngle >= _lastDiscAngleZ)
            OnRotateUpdateFinish();
        else
            Turn();
        PlayPeg(before);
    }

    /// <summary>The last turns of the patient way: ever smaller steps towards the slot.</summary>
    private void Approach()
    {
        float before = _lastDiscAngleZ;
        SetAngle(_lastDiscAngleZ + Math.Min((_endAngle - _lastDiscAngleZ) * _deceleration, -SlowestStep));
        PlayPeg(before);
        _srcAv = Math.Max(_srcAv * 0.9f, 0.1f);
        ShowBlur();
        if (_lastDiscAngleZ - _endAngle <= 0.1f)
            OnRotateUpdateFinish();
    }

    private void Turn()
    {
        ShowBlur();
        SetAngle(_lastDiscAngleZ - _srcAv);
    }

    private void ShowBlur() => _blur.Alpha = MathF.Abs(_srcAv / _maxAv) * MaxBlur;

    private void SetAngle(float angle)
    {
        _lastDiscAngleZ = angle;
        _discNodeTrans.Rotation = angle;
    }

    private void OnRotateUpdateFinish()
    {
        SetAngle(_endAngle);
        _srcAv = 0;
        SetOnUpdateEnable(false);
        if (_curPhase == PhaseType.BackOut)
        {
            RollBack();
            return;
        }
        PlayRest();
        OnRotateEnd();
    }

    /// <summary>It went one slot too far. However the way back ends, the disc stands on its slot then and the spin goes on.</summary>
    private void RollBack()
    {
        _blur.Alpha = 0;
        SetAngle(_lastDiscAngleZ % 360);
        float rest = _divAngle + _endAngle % 360;
        AudioPlayer.Play(AudioNames.WheelRollBack);
        _tween?.Kill();
        var back = Tween.Together(_discNodeTrans.RotateTo(rest, 1.2f).OnUpdate(FollowDisc), Tween.Wait(SeemsToStand).OnEnd(PlayRest));
        _tween = Tween.Sequence(Tween.Wait(0.08f), back).OnGone(() =>
        {
            _tween = null;
            SetAngle(rest);
            OnRotateEnd();
        });
    }

    private void FollowDisc()
    {
        float before = _lastDiscAngleZ;
        _lastDiscAngleZ = _discNodeTrans.Rotation;
        PlayPeg(before);
    }

    private void OnRotateEnd()
    {
        _isInRotateAniamt = false;
        _blur.Alpha = 0;
        var callback = _rotateEndCallback;
        _rotateEndCallback = null;
        callback?.Invoke();
    }

    protected override void OnDisable() => _tween?.Kill();
}
