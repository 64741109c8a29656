using System.Collections;

namespace Snoutkin.Client;

// The light runs round the board, at full speed until the server's cell is known, and brakes onto it.
public sealed partial class UITreasureHuntMainView
{
    private enum RotateStatus { None = 0, SpeedUp = 1, ConstantSpeed = 2, SpeedDown = 3, Reward = 4 }

    /// <param name="AccVelocity">By how much a frame shortens the step; braking counts twice.</param>
    /// <param name="FastSpeed">Seconds for a cell at full speed, and at the end.</param>
    /// <param name="StopCellGap">So many cells before the target the light begins to brake.</param>
    private sealed record Motion(float AccVelocity, float FastSpeed, float SlowSpeed, int StopCellGap);

    private const int DurationPassGridCount = 24, Unknown = -1, BrakeEvery = 4;
    private const float HoldSeconds = 1, RestSeconds = .8f;

    /// <summary>The light's speeds are made for frames of this length.</summary>
    private const float FrameSeconds = 1 / 45f;

    private static readonly Motion s_normal = new(.03f, .05f, .18f, 4), s_auto = new(.04f, .035f, .28f, 2);

    [Child("Play")] private PointerHandle _pointerHandle = null!;
    [Child("Play")] private Node _playBtn = null!;
    [Child("Mask")] private Button _maskBtn = null!;
    [Child("Board/Bulbs")] private Image _light = null!;
    [Child("Mascot")] private Image _spine = null!;
    [FromTemplate] private List<Sprite> _lights = [], _spines = [];

    private Motion _motion = s_normal;
    private RotateStatus _roateStatus;
    private int _curIndex, _targetIndex = Unknown, _passCount, _autoSpinCount, _frames;
    private float _duration = 1, _singleTime, _interval, _leftOver;
    private bool _isRotate, _isAutoSpin, _isGetRewarding;
    private Routine? _autoCor;

    /// <summary>The last spin's coins, and what its cell gave.</summary>
    private RewardDisplayInfo? _gold;
    private Reward? _spinReward;

    private void BindPlay()
    {
        _pointerHandle.PointerEventCallback += OnPointerEventHandle;
        _maskBtn.OnClick += CancelAuto;
        GuideMgr.Instance.SetTarget(GuideTargetID.TreasureHuntSpinBtn, _playBtn, GuideTargetType.UI);
    }

    private void OnPointerEventHandle(PointEventData data)
    {
        switch (data.EventType)
        {
            case PointEventType.Down:
                _playBtn.ScaleTo((1.03f, .92f), .05f);
                AudioPlayer.Play(AudioNames.ButtonDown);
                AudioPlayer.Play(AudioNames.ButtonWheelStart);
                OnSpinHandle();
                break;
            case PointEventType.Up or PointEventType.Cancel:
                AudioPlayer.Play(AudioNames.ButtonUp);
                if (!_isAutoSpin)
                    CancelAuto();
                break;
        }
    }

    private void OnSpinHandle()
    {
        if (_isGetRewarding || _roateStatus != RotateStatus.None)
        {
            Debug.Log(logTag + (_isGetRewarding ? " _isGetRewarding" : " spining"));
            return;
        }
        if (actData is { LeftSecond: < 1 })
        {
            TopTip.Show(actData.HasOverTips);
            CancelAuto();
            return;
        }
        long cost = _data.NewGuide ? 0 : _data.SpinGold * _betNum;
        if (Global.UserData.Money.Value < cost)
        {
            TopTip.Show(Language.GetText("Store.MoneyNotEnoughtTip"));
            CancelAuto();
            CoroutineProxy.Start(UIManager.Instance.OpenWin(WinID.TreasureHuntStorePopup));
            return;
        }
        Global.UserData.Money.Value -= cost;
        if (_isAutoSpin && ++_autoSpinCount >= 1)
            _motion = s_auto;
        (_isRotate, _duration, _singleTime, _targetIndex, _roateStatus, _interval, _passCount) = (true, 1, 0, Unknown, RotateStatus.SpeedUp, 0, 0);
        TreasureHuntMgr.Instance.StartRoutine(TreasureHuntMgr.Instance.GetSpinResult(_betNum, rsp => OnSpinResult(rsp, cost)));
        if (_data.NewGuide)
            return;
        _autoCor?.Stop();
        _autoCor = StartRoutine(AutoSpinCheck());
    }

    /// <summary>Comes also when the window has been closed.</summary>
    private void OnSpinResult(TreasureSpinRsp? rsp, long cost)
    {
        bool isValid = rsp is { SpinReward: not null } && rsp.CellPos >= 0 && rsp.CellPos < _data.Cells.Count;
        if (rsp == null)
        {
            Global.UserData.Money.Value += cost;
            Recount.Amounts();
        }
        _gold = rsp?.Gold == null ? null : new RewardDisplayInfo([rsp.Gold]);
        _spinReward = isValid ? rsp!.SpinReward : null;
        if (!this.IsAlive() || !Node.IsActive)
        {
            LandCoins();
            return;
        }
        _targetIndex = isValid ? (int)rsp!.CellPos : 0;
        if (_data.NewGuide && isValid)
            TreasureHuntMgr.Instance.GuideGirdItemIdx = _targetIndex + 1;
        else if (!isValid)
            BreakGuide();
    }

    private void LandCoins()
    {
        _gold?.ResumeProperty();
        _gold = null;
    }

    /// <summary>Who holds the button goes on spinning.</summary>
    private IEnumerator AutoSpinCheck()
    {
        yield return Yielders.GetWaitForSeconds(HoldSeconds);
        _isAutoSpin = true;
        ShowAuto();
    }

    private void ShowAuto()
    {
        int look = _isAutoSpin ? 1 : 0;
        (_spine.Sprite, _light.Sprite) = (_spines.ElementAtOrDefault(look), _lights.ElementAtOrDefault(look));
        _maskBtn.Node.SetActive(_isAutoSpin);
    }

    private void CancelAuto()
    {
        _autoCor?.Stop();
        (_autoCor, _autoSpinCount, _motion, _isAutoSpin) = (null, 0, s_normal, false);
        _playBtn.ScaleTo(1, .1f, Ease.OutBack);
        ShowAuto();
    }

    private void LeavePlay()
    {
        CancelAuto();
        LandCoins();
        (_isRotate, _roateStatus, _isGetRewarding, _spinReward) = (false, RotateStatus.None, false, null);
        foreach (var cell in _girdItems)
            cell.SetStatus(false);
    }

    protected override void Update()
    {
        base.Update();
        if (_roateStatus == RotateStatus.None)
            return;
        for (_leftOver += GameTime.Delta; _leftOver >= FrameSeconds; _leftOver -= FrameSeconds)
        {
            _frames++;
            MoveLight();
            CheckStatus();
        }
    }

    private void MoveLight()
    {
        _singleTime += FrameSeconds;
        if (!_isRotate || _singleTime < _duration)
            return;
        _girdItems[_curIndex].SetStatus(false);
        _curIndex = (_curIndex + 1) % _girdItems.Count;
        _girdItems[_curIndex].SetStatus(true);
        _singleTime = 0;
        _passCount++;
        AudioPlayer.Play(AudioNames.TreasureHuntRotate);
    }

    private void CheckStatus()
    {
        switch (_roateStatus)
        {
            case RotateStatus.SpeedUp:
                _duration -= _motion.AccVelocity;
                if (_duration < _motion.FastSpeed)
                    (_duration, _roateStatus) = (_motion.FastSpeed, RotateStatus.ConstantSpeed);
                break;
            case RotateStatus.ConstantSpeed when _passCount >= DurationPassGridCount && _targetIndex != Unknown && GetDistances() == _motion.StopCellGap:
                _roateStatus = RotateStatus.SpeedDown;
                break;
            case RotateStatus.SpeedDown:
                Brake();
                break;
            case RotateStatus.Reward:
                _interval += FrameSeconds;
                if (_interval < RestSeconds || !_isScoreGuideComplete)
                    break;
                _roateStatus = RotateStatus.None;
                GetReward();
                break;
        }
    }

    private void Brake()
    {
        if (_curIndex == _targetIndex)
        {
            GuideMgr.Instance.InvokeEvent(GuideEvent.TreasureHuntSpinComplete);
            (_isRotate, _interval, _roateStatus) = (false, 0, RotateStatus.Reward);
        }
        else if (_frames % BrakeEvery == 0)
        {
            _duration = Math.Min(_motion.SlowSpeed, _duration + 2 * _motion.AccVelocity);
        }
    }

    /// <summary>Cells ahead; a whole round when the light stands on the target.</summary>
    private int GetDistances() => _targetIndex > _curIndex ? _targetIndex - _curIndex : _targetIndex + _girdItems.Count - _curIndex;
}
