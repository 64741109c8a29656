/*
 * Fills the board while no orders are open. Init shows the price and, unless everything is done,
 * starts a countdown that ticks each second; at zero it works out the status and calls back, so
 * that UIIndentMission redraws the board. The button brings the next batch for diamonds, or leads
 * to the store when they do not suffice.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The next orders are on their way. Diamonds bring them at once.</summary>
public sealed class UIIndentMissionWating : Component
{
    /// <summary>So far may the device's clock be from the server's.</summary>
    private const long MostDrift = 10;
    private static readonly List<string> s_report = ["3", "7", "0"];

    [Child("ProgressBar/Fill")] private UIFillSlicedImage _imgFill = null!;
    [Child("ProgressBar/Text")] private Text _txtBatchSchedule = null!;
    [Child("Tip")] private Text _txtTip = null!;
    [Child("BtnBuy/Price/Text")] private Text _txtPrice = null!;
    [Child("BtnBuy")] private Button _btnBuy = null!;
    private IndentMissionBatchData _data = new();
    private Action? _refreshCallBack;
    private Routine? _countdown;

    protected override void Awake() => _btnBuy.OnClick += OnBuyClick;

    public void Init(IndentMissionBatchData batch, Action refreshCallBack)
    {
        (_data, _refreshCallBack) = (batch, refreshCallBack);
        bool isOver = batch.BatchStatus == IndentMissionBatchStatus.Done;
        _txtPrice.Content = StringUtils.Format("{0}", batch.RefreshPrice);
        Utils.SetButtonLocked(_btnBuy, isOver || batch.RemainNum < 1);
        _txtTip.Content = Language.GetText(isOver ? "IndentMission.tipDone" : "IndentMission.tipWaiting");
        // Init runs at each refresh; without this an older countdown would go on beside the new
        // one and call back as well.
        StopRoutine(_countdown);
        if (isOver)
            (_txtBatchSchedule.Content, _imgFill.sliceFillAmount) = ("", 1);
        else
            _countdown = StartRoutine(Countdown());
    }

    private IEnumerator Countdown()
    {
        while (true)
        {
            long real = _data.RealCountDown();
            // A difference of 10 is left alone, while 11 sets the countdown to the real value.
            if (Math.Abs(real - _data.Countdown) > MostDrift)
                _data.SetBackTime(real);
            _txtBatchSchedule.Content = Utils.SecondToHMS(Math.Max(0, _data.Countdown));
            _imgFill.sliceFillAmount = _data.FloatCountdownSchedule;
            // Checked after drawing, so the player still sees the zero.
            if (_data.Countdown < 1)
                break;
            yield return Yielders.GetWaitForSeconds(1);
        }
        _data.CalculateStatus();
        _refreshCallBack?.Invoke();
    }

    private void OnBuyClick()
    {
        // With a price of 50, a player holding 50 may buy, while one holding 30 is told of the
        // missing 20.
        long missing = _data.RefreshPrice - Global.UserData.Diamond.Value;
        if (missing <= 0)
            IndentMissionMgr.Instance.RefreshBatch();
        else
            QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.Diamond, missing, s_report);
    }
}
