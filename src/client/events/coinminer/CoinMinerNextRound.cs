/*
 * Counts down the wait between two rounds and lets the player end it early for diamonds. SetData
 * shows the sign and starts Countdown. Both the end of that wait and the answer to a paid refresh
 * lead to Begin, which lifts the ice and announces the round by event. The two ways share
 * _countdownId, so that only one of them begins the round.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Stands above the mine between two rounds: the time that is left, and a way around it.</summary>
public sealed class CoinMinerNextRound : Component
{
    private static readonly List<string> ReportPlace = ["3", "26", "0"];

    [Child("Time/Text")] private Text _timeText = null!;
    [Child("Refresh/Price")] private Text _priceText = null!;
    [Child("ProgressBar/Fill")] private UIFillSlicedImage _progressBar = null!;
    [Child("Refresh")] private Button _refreshBtn = null!;

    /// <summary>Closed ice, until there is a mine to dig in.</summary>
    [Child("Ground")] private Node _ground = null!;
    /// <summary>
    /// Null once a round has begun, which tells a late refresh answer to do nothing.
    /// </summary>
    private Routine? _countdownId;

    protected override void Awake() => _refreshBtn.OnClick += OnRefreshHandle;

    public void SetData()
    {
        Node.SetActive(true);
        _ground.SetActive(true);
        _refreshBtn.Interactable = true;
        _priceText.Content = CoinMinerMgr.Instance.Data.FlushDiamond.ToString(CultureInfo.InvariantCulture);
        // An older countdown left running would call Begin a second time.
        _countdownId?.Stop();
        _countdownId = StartRoutine(Countdown());
    }

    private IEnumerator Countdown()
    {
        var data = CoinMinerMgr.Instance.Data;
        while (true)
        {
            long left = Math.Max(0, data.LeftTime);
            _timeText.Content = StringUtils.SecondToHMS(left);
            // The share of the wait that has passed: with FlushTime 600 and 150 seconds left it is
            // 450 / 600 = 0.75. A FlushTime of zero counts as full, which also avoids the
            // division.
            _progressBar.sliceFillAmount = data.FlushTime > 0 ? (data.FlushTime - left) / (float)data.FlushTime : 1;
            if (left < 1)
                break;
            yield return Yielders.GetWaitForSeconds(1);
        }
        Begin();
    }

    private void OnRefreshHandle()
    {
        long price = CoinMinerMgr.Instance.Data.FlushDiamond;
        if (Global.UserData.Diamond.Value < price)
        {
            QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.Diamond, price, ReportPlace);
            return;
        }
        StartRoutine(CoinMinerMgr.Instance.RequestRefresh(_ =>
        {
            // Paid in the very second in which the wait was over.
            if (_countdownId is not { IsDone: false } countdown)
                return;
            // Has to stop before Begin, or the countdown would later reach zero and begin another
            // round.
            countdown.Stop();
            Begin();
        }));
    }

    private void Begin()
    {
        _countdownId = null;
        _refreshBtn.Interactable = false;
        _ground.SetActive(false);
        EventCenter.Invoke(EventNames.CoinMinerNextRoundStartEvent);
    }
}
