/*
 * Draws the order board from what IndentMissionMgr holds and keeps no counts of its own. Opening
 * the window, a RefreshPanel call from the manager and the end of the waiting countdown all lead
 * to Refresh. Refresh asks the server if there is no answer yet, works out the batch status, and
 * then shows either the orders or the waiting view, together with the batch box and the fruit
 * crates.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The order board: what is wanted, what the player holds, and the box for all orders together.</summary>
public sealed class UIIndentMission : UIWin
{
    [Child("Panel/Content/Help")] private Button _btnRule = null!;
    [Child("Panel/Content/Send")] private Button _btnSend = null!;
    [Child("Panel/Content/Messages")] private Button _btnMsg = null!;
    [Child("Panel/Content/Messages/RedMark")] private Node _goMsgNotice = null!;
    [Child("Panel/Content/Items")] private UIIndentMissionItems _items = null!;
    [Child("Batch")] private UIIndentMissionBatch _batch = null!;
    [Child("Panel/Content/Waiting")] private UIIndentMissionWating _wating = null!;
    [Child("Panel/Content/Loading")] private Node _goLoading = null!;
    [Child("Panel/Content/Time/Text")] private Text _txtCountdown = null!;
    [Child("Panel/Content/Numbers")] private Node _transCurNums = null!;
    [Child("Panel/Content/Numbers/Number")] private Template _numberTemplate = null!;
    private readonly List<UIPropNum> _listPropNum = [];

    /// <summary>A guest hears of accounts at the first press after each opening.</summary>
    private int _triggerTradeTimes;

    private static ActivityData? Record => ActivityCenterMgr.Instance.GetActivityData(ActivityName.IndentMission);

    /// <summary>The crate with the fruits of a kind. More than three do not fit on its heap; an empty one shows faintly what belongs there.</summary>
    private sealed class UIPropNum
    {
        private static readonly Color Lacking = new(1, 1, 1, .4f);

        private readonly Text _txtNum;
        private readonly Node _heap;

        public UIPropNum(Node crate, int kind)
        {
            _txtNum = crate.Find("Num")!.Get<Text>()!;
            _heap = crate.Find("Heap")!;
            // Icons are set once per crate, as its kind stays the same; SetNum then only switches
            // the pieces on and off.
            foreach (var fruit in _heap.Children)
                CoroutineProxy.Start(PropertyUtils.SetPropertyIcon(fruit.Get<Image>(), PropertyNames.IndentProp, kind));
        }

        /// <summary>
        /// With 0 the single fruit is faint, with 1 it is solid, 2 shows left and right, and 3 or
        /// more adds the top one. The text still tells the true number.
        /// </summary>
        public void SetNum(int value)
        {
            _txtNum.Content = StringUtils.Format("{0}", value);
            var one = _heap.Find("One")!;
            one.SetActive(value <= 1);
            one.Get<Image>()!.Color = value < 1 ? Lacking : Color.White;
            _heap.Find("Left")!.SetActive(value > 1);
            _heap.Find("Right")!.SetActive(value > 1);
            _heap.Find("Top")!.SetActive(value > 2);
        }
    }

    protected override void OnAwake()
    {
        base.OnAwake();
        Global.Assets.LoadingPrefab?.Create(_goLoading);
        // The counter rises before it is passed, so the first press after an opening sends 1.
        _btnSend.OnClick += () => TradeSystemMgr.Instance.ShowTradeFriendList(new TradeFriendListParams(TradeSource.IndentMission, null, 0, ++_triggerTradeTimes));
        _btnMsg.OnClick += OnMessages;
        _btnRule.OnClick += static () => UIManager.Open(WinID.UICommonHelpPanel, new UICommonHelpPanelParam(Record?.GetHelpContent() ?? ""));
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Once the event is over the window closes before anything is drawn or counted down.
        if (Record is not { IsActive: true })
        {
            CloseWithoutParam();
            return;
        }
        _triggerTradeTimes = 0;
        RefreshPanel();
        this.CountDown(_txtCountdown, () => Record?.LeftSecond ?? 0, write: StringUtils.SecondToHMS);
        IndentMissionMgr.Instance.CleanGainNotice();
    }

    protected internal override void OnRenew() => IndentMissionMgr.Instance.StartRoutine(IndentMissionMgr.Instance.RequestData(true));

    private void OnMessages()
    {
        TradeSystemMgr.OpenMsgListPanel(TradeSource.IndentMission);
        // The setter renews the event's notice but not this window's mark, which is therefore
        // hidden by hand.
        IndentMissionMgr.Instance.HasNewMsg = false;
        _goMsgNotice.SetActive(false);
    }

    protected override void OnClose()
    {
        base.OnClose();
        // CleanGainNotice only clears a field, so the event's own notice is worked out again here.
        Record?.RefreshNoticeStatus();
    }

    public void RefreshPanel()
    {
        if (Node.IsActive)
            StartRoutine(Refresh());
    }

    private IEnumerator Refresh()
    {
        var mgr = IndentMissionMgr.Instance;
        _goMsgNotice.SetActive(mgr.HasNewMsg);
        if (!mgr.IsDataBack)
        {
            ShowContent(false);
            yield return mgr.RequestData(false);
        }
        // Hidden before the check, so that a failed request does not leave the loading sign
        // standing. RequestData hands back no result here; IsDataBack tells how it went.
        _goLoading.SetActive(false);
        if (!mgr.IsDataBack)
        {
            NetworkUtils.BadNetwork();
            yield break;
        }
        ShowContent(true);
        var batch = mgr.Data;
        // Must come before the status is read below and before the parts are filled, as they go by
        // the same status.
        batch.CalculateStatus();
        // Waiting and Done both go to the waiting view, which tells them apart itself.
        bool isOpen = batch.BatchStatus is IndentMissionBatchStatus.Collecting or IndentMissionBatchStatus.Reach;
        _items.Node.SetActive(isOpen);
        _wating.Node.SetActive(!isOpen);
        if (isOpen)
            _items.Init(batch);
        else
            _wating.Init(batch, RefreshPanel);
        _batch.Init(batch);
        ShowNumbers(mgr);
    }

    private void ShowContent(bool isThere)
    {
        _goLoading.SetActive(!isThere);
        foreach (var part in (Component[])[_items, _wating, _batch])
            part.Node.SetActive(isThere);
        _transCurNums.SetActive(isThere);
    }

    private void ShowNumbers(IndentMissionMgr mgr)
    {
        // Kinds are taken to be numbered from 1 without gaps: the crate at index 0 shows kind 1.
        // Crates stay for later refreshes, and only newly known kinds add one.
        while (_listPropNum.Count < mgr.PropKindCount)
            _listPropNum.Add(new UIPropNum(_numberTemplate.Create(_transCurNums), _listPropNum.Count + 1));
        for (int i = 0; i < _listPropNum.Count; i++)
            _listPropNum[i].SetNum(mgr.GetPropNum(i + 1));
    }
}
