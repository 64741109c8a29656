/*
 * Shows the progress towards the tickets a game needs, the wheel events that bring them and the
 * time left. OnOpen fills the window from the manager's shared data through RefreshUI, which also
 * starts the countdown. The button closes the window while tickets are missing, and otherwise asks
 * the manager to open the game first.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>How many tickets are still missing, and where they come from.</summary>
public sealed class UIBetCardDetailPanel : UIWin
{
    [Child("Panel/Content/Tickets/Fill")] private UIFillSlicedImage _ticketProgress = null!;
    [Child("Panel/Content/Tickets/Text")] private Text _ticketNumTxt = null!;
    [Child("Panel/Content/Collect")] private Text _collectTxt = null!;
    [Child("Panel/Content/Time")] private Text _actTimeText = null!;
    [Child("Panel/Content/Events/Attack")] private Node _attackNode = null!;
    [Child("Panel/Content/Events/Steal")] private Node _stealNode = null!;
    [Child("Panel/Content/Events/Assist")] private Node _assistNode = null!;
    [Child("Panel/Go")] private Button _goBtn = null!;
    [Child("Panel/Go/Text")] private Text _goBtnText = null!;
    [Child("Panel/Rule")] private Button _btnRule = null!;

    /// <summary>
    /// The pulse of the button, kept so that the next refresh can end it.
    /// </summary>
    private Tween? _beat;

    private static BetCardData Data => BetCardMgr.Instance.Data;
    private static ActivityData? _actData => BetCardMgr.Instance.GetActivityData();

    protected override void OnAwake()
    {
        base.OnAwake();
        _goBtn.OnClick += OnGoBtnClicked;
        _btnRule.OnClick += UIBetCardGamePanel.ShowRules;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        RefreshUI();
    }

    private void RefreshUI()
    {
        int held = Data.CurTicketNum, need = Data.PlayActNeedTicketNum;
        _collectTxt.Content = StringUtils.FormatLanguage("BetCard.Detail.Collect", need);
        _ticketNumTxt.Content = StringUtils.Format("{0}/{1}", held, need);
        // Nothing needed counts as full, which also avoids 0 / 0. With 30 of 40 the bar stands at
        // 0.75, and a surplus is held at 1.
        _ticketProgress.sliceFillAmount = need == 0 ? 1 : Math.Min(1, (float)held / need);
        _goBtnText.Content = Language.GetText(Data.HasAllTickets ? "BetCard.Detail.Start" : "BetCard.Detail.Spin");
        _beat?.Kill();
        // A killed pulse can leave the button anywhere between 1 and 1.07, so the size is put back
        // before a new one starts.
        _goBtn.Node.Scale = 1;
        if (Data.HasAllTickets)
            _beat = Tween.Sequence(_goBtn.Node.ScaleTo(1.07f, 0.4f, Ease.InOutSine), _goBtn.Node.ScaleTo(1, 0.4f, Ease.InOutSine)).Loop();
        SetItem(WheelEventType.Attack, _attackNode);
        SetItem(WheelEventType.Steal, _stealNode);
        SetItem(WheelEventType.Energy, _assistNode);
        StartRoutine(StartCountDown());
    }

    private static void SetItem(string kind, Node row)
    {
        var source = Data.GetConfigDataByType(kind);
        // An event without an entry in the configuration brings no tickets, and its row is hidden.
        row.SetActive(source != null);
        if (source == null)
            return;
        row.Find("EventIcon")!.Get<Image>()!.Sprite = Global.Assets.GetWheelCommonSprite("EventIcon" + source.EventType);
        row.Find("EventIcon")!.Get<Image>()!.SetNativeSize();
        row.Find("EventName")!.Get<Text>()!.Content = Language.GetText(source.EventTextKey);
        row.Find("TicketNum")!.Get<Text>()!.Content = source.PropNum.ToString(CultureInfo.InvariantCulture);
    }

    private IEnumerator StartCountDown()
    {
        // Ends here for a missing activity as well as for one that is done.
        if (_actData is not { IsDone: false } record)
            yield break;
        _actTimeText.Node.SetActive(record.IsShowLeftSecond);
        // The activity is read anew each second, and 0 seconds are still shown; the loop ends
        // below that or when the time is no longer to be shown.
        while (record is { IsShowLeftSecond: true, LeftSecond: >= 0 })
        {
            _actTimeText.Content = record.RemainTimeText;
            yield return Yielders.GetWaitForSeconds(1);
        }
    }

    private void OnGoBtnClicked()
    {
        if (Data.HasAllTickets)
            BetCardMgr.Instance.Open(false, CloseWithoutParam);
        else
            CloseWithoutParam();
    }
}
