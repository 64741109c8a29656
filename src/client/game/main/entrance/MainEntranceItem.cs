/*
 * Common base of the main screen's icons. SetItem gives the icon its activity record and registers
 * it; after that, events that carry the record's ID renew the red dot or the countdown. The
 * countdown is a single routine that starts with OnEnable, stops with OnDisable and ends by itself
 * when the record has run out. The life-cycle methods are sealed, so subclasses work through the
 * OnItem hooks.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>An icon on the main screen that leads to an activity: red dot, countdown, and the small motions when something arrives.</summary>
public abstract class MainEntranceItem : Component
{
    private const float PulseSeconds = 0.12f;

    /// <summary>
    /// Nothing here fills this in; while it is null, SetNotice shows no dot.
    /// </summary>
    protected Node? _redPointGO;
    private Routine? _countDownCor;
    /// <summary>
    /// Kept apart so that a click does not cut off the pulse of something arriving, nor the other
    /// way round.
    /// </summary>
    protected Tween? _tween, _clickTween;

    public Node Trans => Node;
    public ActivityData? Data { get; protected set; }
    public ActivityPosition Position { get; private set; }

    /// <summary>What rises beside it must turn inwards.</summary>
    protected bool IsOnRightEdge => Position is ActivityPosition.TopRight or ActivityPosition.BottomRight;

    private (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.ActivityDataRefresh, OnActivityDataRefresh),
        (EventNames.RefreshMainEntranceIcon, OnRefreshIcon),
        (EventNames.RefreshMainEntranceCDTime, OnRefreshCD),
    ];

    protected sealed override void Awake()
    {
        // Runs before the events are heard, so that a handler finds what the subclass has set up.
        OnItemAwake();
        foreach (var (name, handler) in Listeners)
            this.Hear(name, handler);
    }

    protected sealed override void OnEnable()
    {
        StartCoundDown();
        OnItemEnable();
    }

    protected sealed override void OnDisable()
    {
        StopCountDown();
        OnItemDisable();
    }

    protected sealed override void OnDestroy() => OnItemDestory();

    protected virtual void OnItemAwake() { }
    protected virtual void OnItemDestory() { }
    protected virtual void OnItemEnable() { }
    protected virtual void OnItemDisable() { }
    protected virtual void OnRefreshIcon(object? obj) { }

    protected virtual void OnRefreshCD(object? o)
    {
        // The event carries an activity ID, and an icon ignores those of others.
        if (Data != null && o as string == Data.ID)
            SetContent();
    }

    public void OnActivityDataRefresh(object? o)
    {
        if (o is string id && id == Data?.ID)
            SetNotice();
    }

    public virtual void SetItem(ActivityData data, ActivityPosition position)
    {
        (Data, Position) = (data, position);
        // Data is already set at this point, as the dot and the countdown below read it. The
        // method may run again with another record for the same icon.
        ActivityCenterMgr.Instance.RegisterEntrance(data.ID, Trans);
        SetNotice();
        SetContent();
        ActivityDataFactory.RegisterEntrance(data, Trans);
    }

    /// <summary>Its record has been told anew.</summary>
    public void OnRecordRefreshed()
    {
        SetNotice();
        // The countdown may have ended with the record's last run, so it is started again; one
        // that is still running is left alone.
        StartCoundDown();
    }

    protected virtual void SetContent()
    {
        if (Data is { LeftSecond: > 0 })
            StartCoundDown();
    }

    protected virtual void SetNotice()
    {
        if (Data != null)
            _redPointGO?.SetActive(Data.IsNotice);
    }

    /// <summary>Once a second while shown; also before there is a record.</summary>
    protected virtual void OnCountDown() { }

    protected virtual IEnumerator CountDown()
    {
        // Ends only when there is a record that is neither active nor staying. With no record, or
        // with IsActive false but IsStay true, it goes on.
        while (Data is not { IsActive: false, IsStay: false })
        {
            OnCountDown();
            yield return Yielders.GetWaitForSeconds(1);
        }
        // Cleared before the record is told, so that a refresh set off by SetDoneStatus can start
        // a new countdown.
        _countDownCor = null;
        Data.SetDoneStatus(true);
    }

    public void StartCoundDown()
    {
        // Keeps it to one routine: a new one starts only if there is none or the last is done. A
        // hidden icon starts nothing here, as OnEnable does it later.
        if (IsActiveAndEnabled && _countDownCor is not { IsDone: false })
            _countDownCor = StartRoutine(CountDown());
    }

    public void StopCountDown()
    {
        _countDownCor?.Stop();
        _countDownCor = null;
    }

    /// <summary>Something has flown in.</summary>
    public virtual void PlayReceiveAction() => PlayReceivePulse(Trans);

    protected void PlayReceivePulse(Node part)
    {
        // A pulse cut off halfway may leave an odd size, but the next one heads for fixed sizes
        // and ends at 1.
        KillTween();
        _tween = Pulse(part);
    }

    protected void PlayWholePulse()
    {
        // Goes by node and not by field, so it also stops a click pulse that is running on the
        // icon.
        Tween.KillOf(Trans);
        Pulse(Trans);
    }

    /// <summary>
    /// Three steps of 0.12 seconds, 0.36 in all, to 1.2, then 0.8, then back to 1.
    /// </summary>
    private static Tween Pulse(Node part) =>
        Tween.Sequence(part.ScaleTo(1.2f, PulseSeconds), part.ScaleTo(0.8f, PulseSeconds), part.ScaleTo(1, PulseSeconds));

    protected void PlayClickPulse()
    {
        _clickTween?.Kill();
        _clickTween = Tween.Sequence(Trans.ScaleTo(1.12f, 0.04f, Ease.OutSine), Trans.ScaleTo(0.9f, 0.04f), Trans.ScaleTo(1, 0.1f));
    }

    /// <summary>Slides in from the side, where the caller has put it.</summary>
    public virtual void PlayApearAnimation(Action? callback) =>
        Tween.Of(Trans, 0, 1, () => Trans.LocalPosition.X, x => Trans.LocalPosition = (x, Trans.LocalPosition.Y)).OnEnd(() => callback?.Invoke());

    public void KillTween()
    {
        _tween?.Kill();
        _tween = null;
    }

    public void DestroyItem()
    {
        // An icon may be dropped from more than one place; a second call ends here.
        if (!this.IsAlive())
            return;
        // The tween goes before the node, so that it does not go on scaling something that is
        // gone.
        KillTween();
        Node.Destroy();
    }
}
