namespace Snoutkin.Client;

/// <summary>
/// A light that runs round a ring of cells: faster and faster, then at full speed until its target is known, and brakes onto it.
/// </summary>
public sealed class RunningLight(int cellCount)
{
    private enum RotateStatus { None = 0, SpeedUp = 1, ConstantSpeed = 2, SpeedDown = 3, Reward = 4 }

    /// <param name="AccVelocity">By how much a frame shortens the step; braking counts twice.</param>
    /// <param name="FastSpeed">Seconds for a cell at full speed, and at the end.</param>
    /// <param name="StopCellGap">So many cells before the target the light begins to brake.</param>
    public sealed record Motion(float AccVelocity, float FastSpeed, float SlowSpeed, int StopCellGap);

    public static readonly Motion Usual = new(.03f, .05f, .18f, 4);

    private const int DurationPassGridCount = 24, Unknown = -1, BrakeEvery = 4;
    private const float RestSeconds = .8f;

    /// <summary>The speeds are made for frames of this length.</summary>
    private const float FrameSeconds = 1 / 45f;

    private RotateStatus _rotateStatus;
    private int _curIndex, _targetIndex = Unknown, _passCount, _frames;
    private float _duration, _singleTime, _interval, _leftOver;

    public Motion Pace { get; set; } = Usual;

    /// <summary>Gets the cell that goes dark and the one that lights up.</summary>
    public Action<int, int>? Moved { get; set; }

    /// <summary>On the target; a little later comes the end.</summary>
    public Action? Arrived { get; set; }
    public Action? Ended { get; set; }

    /// <summary>The light rests on its target as long as this says so.</summary>
    public Func<bool>? IsHeld { get; set; }

    public bool IsRunning => _rotateStatus != RotateStatus.None;

    public void Start() => (_rotateStatus, _targetIndex, _passCount, _duration, _singleTime, _interval) = (RotateStatus.SpeedUp, Unknown, 0, 1, 0, 0);
    public void StopAt(int index) => _targetIndex = index;

    /// <summary>Where it is. The next round begins there.</summary>
    public void Stop() => _rotateStatus = RotateStatus.None;

    /// <summary>Once a frame.</summary>
    public void Update()
    {
        for (_leftOver += GameTime.Delta; _leftOver >= FrameSeconds; _leftOver -= FrameSeconds)
        {
            if (!IsRunning)
            {
                _leftOver = 0;
                return;
            }
            _frames++;
            Move();
            CheckStatus();
        }
    }

    private void Move()
    {
        _singleTime += FrameSeconds;
        if (_rotateStatus == RotateStatus.Reward || _singleTime < _duration)
            return;
        int last = _curIndex;
        _curIndex = (_curIndex + 1) % cellCount;
        _singleTime = 0;
        _passCount++;
        Moved?.Invoke(last, _curIndex);
        AudioPlayer.Play(AudioNames.TreasureHuntRotate);
    }

    private void CheckStatus()
    {
        switch (_rotateStatus)
        {
            case RotateStatus.SpeedUp:
                _duration -= Pace.AccVelocity;
                if (_duration < Pace.FastSpeed)
                    (_duration, _rotateStatus) = (Pace.FastSpeed, RotateStatus.ConstantSpeed);
                break;
            case RotateStatus.ConstantSpeed when _passCount >= DurationPassGridCount && _targetIndex != Unknown && GetDistances() == Math.Min(Pace.StopCellGap, cellCount):
                _rotateStatus = RotateStatus.SpeedDown;
                break;
            case RotateStatus.SpeedDown:
                Brake();
                break;
            case RotateStatus.Reward:
                _interval += FrameSeconds;
                if (_interval < RestSeconds || IsHeld?.Invoke() == true)
                    break;
                _rotateStatus = RotateStatus.None;
                Ended?.Invoke();
                break;
        }
    }

    private void Brake()
    {
        if (_curIndex == _targetIndex)
        {
            (_interval, _rotateStatus) = (0, RotateStatus.Reward);
            GuideMgr.Instance.InvokeEvent(GuideEvent.TreasureHuntSpinComplete);
            Arrived?.Invoke();
        }
        else if (_frames % BrakeEvery == 0)
        {
            _duration = Math.Min(Pace.SlowSpeed, _duration + 2 * Pace.AccVelocity);
        }
    }

    /// <summary>Cells ahead; a whole round when the light stands on the target.</summary>
    private int GetDistances() => _targetIndex > _curIndex ? _targetIndex - _curIndex : _targetIndex + cellCount - _curIndex;
}
