/*
 * Runs a spin from the press of the button to the moment the light stops. OnSpinHandle checks time
 * and money, holds the cost, starts the light and asks the server; OnSpinResult settles the cost,
 * keeps the winnings in _gold and _spinReward and tells the light where to stop. The light then
 * calls GetReward, which takes _spinReward from there. Holding the button turns on auto spin, in
 * which OnRewardHandle starts the next spin.
 */
using System.Collections;

namespace Snoutkin.Client;

// The light runs round the board, at full speed until the server's cell is known, and brakes onto it.
public sealed partial class UITreasureHuntMainView
{
    private const float HoldSeconds = 1;

    private static readonly RunningLight.Motion s_auto = new(.04f, .035f, .28f, 2);

    [Child("Play")] private PointerHandle _pointerHandle = null!;
    [Child("Play")] private Node _playBtn = null!;
    [Child("Mask")] private Button _maskBtn = null!;
    [Child("Board/Bulbs")] private Image _light = null!;
    [Child("Mascot")] private Image _spine = null!;
    [FromTemplate] private List<Sprite> _lights = [], _spines = [];

    private RunningLight _run = null!;
    private int _autoSpinCount;
    /// <summary>
    /// _isGetRewarding takes over where the run of the light ends: together they keep a new spin
    /// out until the last one is paid.
    /// </summary>
    private bool _isAutoSpin, _isGetRewarding;
    private Routine? _autoCor;

    /// <summary>The last spin's coins, and what its cell gave.</summary>
    private RewardDisplayInfo? _gold;
    private Reward? _spinReward;

    private void BindPlay()
    {
        _pointerHandle.PointerEventCallback += OnPointerEventHandle;
        _maskBtn.OnClick += CancelAuto;
        // The light needs the number of cells, so _girdItems must be filled before. It is held
        // while the guide still explains the score.
        _run = new RunningLight(_girdItems.Count) { Moved = MoveLight, Ended = GetReward, IsHeld = () => !_isScoreGuideComplete };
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
                // A release within the first second stops the waiting AutoSpinCheck. Once auto
                // spin is on, letting go changes nothing and the mask is what ends it.
                if (!_isAutoSpin)
                    CancelAuto();
                break;
        }
    }

    private void OnSpinHandle()
    {
        if (_isGetRewarding || _run.IsRunning)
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
            UIManager.Open(WinID.TreasureHuntStorePopup);
            return;
        }
        // The cost is only held here. OnSpinResult gets the same number back and either pays it or
        // returns it, so a later change of _betNum cannot alter it.
        Global.UserData.Money.Hold(cost);
        // The press that begins auto spin still runs at the usual pace; the faster one starts with
        // the first spin that follows by itself.
        if (_isAutoSpin && ++_autoSpinCount >= 1)
            _run.Pace = s_auto;
        _run.Start();
        // The request runs on the manager, not on the window, so the held money is settled even if
        // the window closes meanwhile.
        TreasureHuntMgr.Instance.StartRoutine(TreasureHuntMgr.Instance.GetSpinResult(_betNum, rsp => OnSpinResult(rsp, cost)));
        if (_data.NewGuide)
            return;
        _autoCor?.Stop();
        _autoCor = StartRoutine(AutoSpinCheck());
    }

    /// <summary>Comes also when the window has been closed.</summary>
    private void OnSpinResult(TreasureSpinRsp? rsp, long cost)
    {
        // The cell must be an index into Cells: with twelve cells 0 to 11 are good, 12 is not.
        bool isValid = rsp is { SpinReward: not null } && rsp.CellPos >= 0 && rsp.CellPos < _data.Cells.Count;
        if (rsp == null)
            Global.UserData.Money.GiveBack(cost);
        else
            Global.UserData.Money.Paid(cost);
        // Those of a spin whose answer came late may still wait for their light.
        LandCoins();
        _gold = rsp?.Gold == null ? null : new RewardDisplayInfo([rsp.Gold]);
        _spinReward = isValid ? rsp!.SpinReward : null;
        if (!this.IsAlive() || !Node.IsActive)
        {
            LandCoins();
            return;
        }
        // Even a failed spin needs a cell to stop at, or the light would never end and GetReward
        // would not get to ask the server anew.
        _run.StopAt(isValid ? (int)rsp!.CellPos : 0);
        if (_data.NewGuide && isValid)
            TreasureHuntMgr.Instance.GuideGirdItemIdx = (int)rsp!.CellPos + 1;
        else if (!isValid)
            BreakGuide();
    }

    /// <summary>
    /// Clearing _gold makes a second call harmless, so each way out of a spin may call it.
    /// </summary>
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
        (_autoCor, _autoSpinCount, _run.Pace, _isAutoSpin) = (null, 0, RunningLight.Usual, false);
        _playBtn.ScaleTo(1, .1f, Ease.OutBack);
        ShowAuto();
    }

    /// <summary>
    /// Leaves nothing of a spin behind when the window is disabled: auto spin ends, coins land, the
    /// light stops and the cells go dark.
    /// </summary>
    private void LeavePlay()
    {
        CancelAuto();
        LandCoins();
        _run.Stop();
        (_isGetRewarding, _spinReward) = (false, null);
        foreach (var cell in _girdItems)
            cell.SetStatus(false);
    }

    protected override void Update()
    {
        base.Update();
        _run.Update();
    }

    private void MoveLight(int last, int next)
    {
        _girdItems[last].SetStatus(false);
        _girdItems[next].SetStatus(true);
    }
}
