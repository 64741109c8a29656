/*
 * Starts the light on a tap, before the server is asked, and lets the answer decide where it
 * stops. From the answer on, the prize waits in _rewardData: GetReward shows it when the light has
 * ended, and TakeUnseen applies it without a show when the window has gone. Both empty the field,
 * so a prize is given once, whichever comes first. The request runs on CoroutineProxy, so OnResult
 * has to cope with a window that was closed or destroyed meanwhile.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A member's daily draw: a light runs round a ring of prizes and stops on the one that the server has chosen.</summary>
public sealed class SVIPLotteryPopup : UIWin
{
    private const string logTag = "[SVIPLotteryPopup]";

    [Child("Panel/Content/Board/Draw")] private Button _lotteryBtn = null!;
    [Child("Panel/Content/Board/Times")] private Text _timesText = null!;
    [Child("Panel/Content/Board/Cells")] private Node _cells = null!;

    private SVIPLotteryGridItem[] _gridItems = [];
    private RunningLight _light = null!;
    private RewardDisplayInfo? _rewardData;

    private static SVIPData Data => SVIPMgr.Instance.svipData;

    protected override void OnAwake()
    {
        base.OnAwake();
        _gridItems = [.. _cells.GetAllInChildren<SVIPLotteryGridItem>()];
        _light = new RunningLight(_gridItems.Length) { Moved = OnMoved, Ended = GetReward };
        _lotteryBtn.OnClick += OnLotteryHandle;
        this.Hear(EventNames.SVIPLotteryTimesChange, _ => UpdateTimesText());
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // The shorter of the two lists sets the end: with 8 cells and 6 prizes, the last two cells
        // get no data.
        for (int i = 0; i < Math.Min(_gridItems.Length, Data.GridItemList.Count); i++)
            _gridItems[i].SetData(Data.GridItemList[i]);
        UpdateTimesText();
    }

    private void UpdateTimesText()
    {
        _timesText.Content = StringUtils.FormatLanguage("SVIP.LotteryView.RemainTimes", Data.RemainTimes.ToString(CultureInfo.InvariantCulture));
        Utils.SetButtonLocked(_lotteryBtn, _light.IsRunning);
    }

    private void OnMoved(int last, int next)
    {
        // Dark first, then lit: if both numbers name the same cell, it stays lit.
        _gridItems[last].SetStatus(false);
        _gridItems[next].SetStatus(true);
    }

    private void OnLotteryHandle()
    {
        if (!Global.UserData.IsSVIP)
        {
            TopTip.Show(Language.GetText("SVIP.DetailView.Lottery.NotSVIP"), 2);
            return;
        }
        if (Data.RemainTimes <= 0)
        {
            Debug.Log(logTag + " times not enough!");
            TopTip.Show(Language.GetText("SVIP.LotteryView.Times.NotEnough"), 2);
            return;
        }
        if (_light.IsRunning)
        {
            Debug.Log(logTag + " rotating!");
            return;
        }
        // Has to run before the answer can come, since OnResult takes a light that stands still as
        // the sign that the window was closed meanwhile.
        _light.Start();
        Utils.SetButtonLocked(_lotteryBtn, true);
        CoroutineProxy.Start(SVIPMgr.Instance.RequestLotteryResult(OnResult));
    }

    /// <summary>Comes also when the window has been closed: then the prize is the player's without a show.</summary>
    private void OnResult(SvipDailyDrawRsp? rsp)
    {
        if (rsp == null)
        {
            EndDraw();
            // It would say that this prize has been won.
            foreach (var cell in _gridItems.Where(static cell => cell.IsAlive()))
                cell.SetStatus(false);
            return;
        }
        _rewardData = new RewardDisplayInfo(rsp.Rewards);
        CoroutineProxy.Start(PurchaseCount.Take(SVIPMgr.Instance.RequestLotteryInfo));
        if (!this.IsAlive() || !_light.IsRunning)
            TakeUnseen();
        else if (rsp.Index >= 0 && rsp.Index < _gridItems.Length)
            _light.StopAt(rsp.Index);
        else
        {
            // An index outside the ring, such as 8 with 8 cells, has no cell to stop on, so the
            // prize is shown at once.
            _light.Stop();
            GetReward();
        }
    }

    private void GetReward()
    {
        _rewardData?.Display();
        _rewardData = null;
        EndDraw();
    }

    private void EndDraw()
    {
        _light.Stop();
        if (this.IsAlive())
            UpdateTimesText();
    }

    private void TakeUnseen()
    {
        _rewardData?.ModifyPropertyDirectly();
        _rewardData = null;
    }

    protected override void OnWinDisable()
    {
        // A prize whose answer came before the closing is applied here; a later answer finds the
        // light stopped, and OnResult applies it.
        _light.Stop();
        TakeUnseen();
    }

    protected override void Update()
    {
        base.Update();
        _light.Update();
    }
}

/// <summary>A prize of the ring.</summary>
public sealed class SVIPLotteryGridItem : Component
{
    [Child("Light")] private Node _lightImg = null!;
    [Child("Prize")] private RewardPreviewItem _previewItem = null!;

    protected override void Awake()
    {
        _lightImg.SetActive(false);
        _previewItem.DisableClick();
    }

    public void SetData(SVIPLotteryItemData data)
    {
        // The cell shows the first reward of the list; an empty list leaves the preview as it was.
        if (data.rewards.Count > 0)
            _previewItem.SetItem(data.rewards[0]);
    }

    public void SetStatus(bool isActive) => _lightImg.SetActive(isActive);
}
