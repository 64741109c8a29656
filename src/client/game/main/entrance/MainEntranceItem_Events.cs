/*
 * Specialises the normal icon for single events: ticket counts, changing offers, a pack box, a
 * bank and red dots with a number. The classes keep the base's flow of content, countdown and
 * click and override the steps that differ. Most listen for an event and then read the present
 * state again instead of trusting its argument, while the offer and the pack box compare the id it
 * carries with their own. The count class does the listening and drawing for its two subclasses,
 * which supply just the event name and the number.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The card-flip game: how many tickets are there of those that it needs.</summary>
public sealed class MainEntranceItem_BetCard : MainEntranceItem_Normal
{
    private const float StepSeconds = 0.12f;

    [Child("Panel/Progress")] private Text _progressText = null!;

    protected override void OnItemAwake()
    {
        base.OnItemAwake();
        BetCardFlyAnimation.DestTrans = Trans;
        CheckGameStatus();
    }

    protected override void OnItemEnable()
    {
        base.OnItemEnable();
        EventCenter.AddListener(EventNames.BetCardInfoUpdate, OnInfoUpdate);
    }

    protected override void OnItemDisable()
    {
        base.OnItemDisable();
        EventCenter.RemoveListener(EventNames.BetCardInfoUpdate, OnInfoUpdate);
    }

    private void OnInfoUpdate(object? _) => CheckGameStatus();

    public void CheckGameStatus()
    {
        // Without game data the last text stays.
        if (BetCardMgr.Instance.GetBetCardData() is not { } game)
            return;
        switch (game.CurStatus)
        {
            case BetCardStatus.InCollectingTicket: ShowTickets(game.CurTicketNum, game.PlayActNeedTicketNum); break;
            // The tickets are already spent on the game here, so the full need is shown on both
            // sides, for example 5/5, whatever the current count is.
            case BetCardStatus.WaitRevive: ShowTickets(game.PlayActNeedTicketNum, game.PlayActNeedTicketNum); break;
            case BetCardStatus.WaitStart or BetCardStatus.ReviveSuccess or BetCardStatus.RemainReward:
                _progressText.Content = Language.GetText("MainEntrance.BetCard.GetReward", true);
                break;
        }
    }

    private void ShowTickets(int cur, int need) => _progressText.Content = StringUtils.Format("{0}/{1}", cur, need);

    /// <summary>The server may have told the tickets before they fly.</summary>
    public override void PlayReceiveAction()
    {
        // Counts up by one for each ticket that lands, but not past the real number. With 3 shown
        // and 5 owned, the landings give 4, 5 and then 5 again. The new number is stored in the
        // game data, so the next landing goes on from it.
        if (BetCardMgr.Instance.GetBetCardData() is { } game)
            UpdateProgressText(game.LastDispayTicketNum = Math.Min(game.LastDispayTicketNum + 1, game.CurTicketNum), game.PlayActNeedTicketNum, false);
    }

    public void UpdateProgressText(int cur, int need, bool noAction)
    {
        // A pulse still running would pull at the same scale, so it is stopped first. The closing
        // CheckGameStatus replaces the counted number with the state of the game.
        Tween.KillOf(Trans);
        Tween.Sequence(
            Trans.ScaleTo(1.2f, StepSeconds),
            Tween.Call(() => ShowTickets(cur, need)),
            Trans.ScaleTo(0.8f, StepSeconds),
            Trans.ScaleTo(1, StepSeconds),
            Tween.Call(CheckGameStatus)).Of(Trans);
    }
}

/// <summary>An offer: its content changes while it is shown.</summary>
public sealed class MainEntranceItem_GiftPackage : MainEntranceItem_Normal
{
    protected override void OnItemEnable()
    {
        base.OnItemEnable();
        EventCenter.AddListener(EventNames.ActivityDataRefresh, OnDataRefresh);
    }

    protected override void OnItemDisable()
    {
        base.OnItemDisable();
        EventCenter.RemoveListener(EventNames.ActivityDataRefresh, OnDataRefresh);
    }

    private void OnDataRefresh(object? o)
    {
        // The event names one activity by its id. Without a record the comparison fails and
        // nothing is drawn.
        if (o is string id && id == Data?.ID)
            SetContent();
    }
}

/// <summary>The collection of packs: a box that opens with its window and closes with it.</summary>
public sealed class MainEntranceItem_PackCollect : MainEntranceItem_Normal
{
    [Child("Panel/Box")] private ClipPlayer _boxSkeleton = null!;

    private (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.ActivityDataRefresh, OnDataRefresh),
        (EventNames.OnPackCollectHide, OnOtherWindow),
        (EventNames.MainEntranceItemClick, OnOtherWindow),
    ];

    protected override void OnItemAwake()
    {
        base.OnItemAwake();
        // Registered once on awake, unlike the enable and disable pairs of the other items.
        foreach (var (name, handler) in Listeners)
            this.Hear(name, handler);
    }

    private void OnDataRefresh(object? o)
    {
        if (o is string id && id == Data?.ID)
            SetContent();
    }

    private void OnOtherWindow(object? o)
    {
        // Another activity's id closes the box; its own id, or an argument that is no string,
        // leaves the box as it is.
        if (o is string id && id != ActivityName.PackCollect)
            _boxSkeleton.Play("Idle");
    }

    protected override void SetContent()
    {
        // The base method is left out on purpose of the box: it would set the icon's sprite, the
        // coloured ball and the clock again.
        _iconImage?.Node.SetActive(false);
        LoadPicture();
        SetName(Data?.GetName());
        ShowTime(false);
    }

    /// <summary>
    /// Replaces the base countdown whole, so running out of time does not mark the record as done
    /// from here.
    /// </summary>
    protected override void OnCountDown() => SetTime("");
    /// <summary>
    /// The base click calls this before the activity hears of it, so the box starts to open ahead
    /// of the window.
    /// </summary>
    protected override void OnItemClickHandler() => _boxSkeleton.Play("Open");
}

/// <summary>The bank: spins strike it, and it says when it is full.</summary>
public sealed class MainEntranceItem_SnoutkinBank : MainEntranceItem_Normal
{
    private const int StrikePool = 6;
    private const float StrikeSeconds = 0.6f;

    [Child("Strike")] private Template _strickeGo = null!;
    private ObjectPool? _strikes;

    protected override void OnItemAwake()
    {
        base.OnItemAwake();
        _strikes = new ObjectPool(_strickeGo, StrikePool, autoRecycle: true);
    }

    public override IEnumerator ShowAddScore()
    {
        // The base empties the queue of gains first; the notice of a full bank therefore follows
        // the last of them.
        yield return base.ShowAddScore();
        if (SnoutkinBankMgr.Instance.IsScoreFull())
            ShowFullTextAnimation();
    }

    public void ShowFullTextAnimation()
    {
        if (_fullText == null)
            return;
        var label = _fullText.Node;
        // At the right edge the label would leave the screen, so it is anchored to the icon's
        // right side and moved 40 to the left.
        if (IsOnRightEdge)
        {
            (label.AnchorMin, label.AnchorMax, label.Pivot) = ((1, 0.5f), (1, 0.5f), (1, 0.5f));
            label.LocalPosition = (-40, -20);
        }
        label.SetActive(true);
        // Rise changes the height of this one reused label, so it is set back to -20 before the
        // next showing.
        Rise(label).OnEnd(() =>
        {
            label.LocalPosition = (label.LocalPosition.X, -20);
            label.SetActive(false);
        });
    }

    public void OnStrickeAction(Action? callback)
    {
        if (_strikes?.Retrive() is { } strike)
        {
            strike.SetParent(Node);
            strike.SetActive(true);
        }
        // The callback is due after 0.6 seconds even when the pool gave no strike, so the caller's
        // sequence goes on.
        Utils.DelayCall(callback, StrikeSeconds);
    }
}

/// <summary>An event whose red dot tells how much the player has of something.</summary>
public abstract class MainEntranceItem_Count : MainEntranceItem_Normal
{
    [Child("Panel/RedDot/Text")] private Text _reddotNumText = null!;

    /// <summary>
    /// Read on awake and again on destroy, so it must return the same name both times or the
    /// listener stays registered.
    /// </summary>
    protected abstract string CountEvent { get; }

    /// <summary>None while the record is not the event's own.</summary>
    protected abstract long? Count { get; }

    protected override void OnItemAwake()
    {
        base.OnItemAwake();
        // Bound to awake and destroy, not to enable and disable, so the number also follows
        // changes while the icon is disabled.
        EventCenter.AddListener(CountEvent, OnCountChanged);
    }

    protected override void OnItemDestory()
    {
        base.OnItemDestory();
        EventCenter.RemoveListener(CountEvent, OnCountChanged);
    }

    private void OnCountChanged(object? _) => SetNotice();

    protected override void SetNotice()
    {
        base.SetNotice();
        // A null count leaves the old number standing; 0 is a real count and is written.
        if (Count is { } count)
            _reddotNumText.Content = count.ToString(CultureInfo.InvariantCulture);
    }
}

public sealed class MainEntranceItem_ScratchCard : MainEntranceItem_Count
{
    protected override string CountEvent => EventNames.ScratchCardCountChanged;
    /// <summary>
    /// A record of another type makes the cast null, which the base takes as no count.
    /// </summary>
    protected override long? Count => (Data as ScratchCardData)?.OwnCardCount;

    protected override void OnItemAwake()
    {
        base.OnItemAwake();
        if (_button != null)
            GuideMgr.Instance.SetTarget(GuideTargetID.ScratchCardEntrance, _button.Node, GuideTargetType.UI);
    }
}

public sealed class MainEntranceItem_TreasureDraw : MainEntranceItem_Count
{
    protected override string CountEvent => EventNames.TreasureDrawCurrencyCountChanged;
    protected override long? Count => (Data as TreasureDrawActData)?.CurrencyCount;
}
