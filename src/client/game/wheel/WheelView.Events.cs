/*
 * Shows the progress of two kinds of wheel event, each with a bar of its own. One kind announces
 * itself: OnWheelEventInitSuccess gets its data and starts a bar unless one is alive. The other is
 * polled by CreateNewWheelEventView, a loop begun in Start that shows a bar, waits until it is
 * gone and looks again. Both bars are made by CreateEventWidget and hidden or shown together by
 * OnSetWheelEventViewVisible.
 */
using System.Collections;

namespace Snoutkin.Client;

// The progress of running wheel events, below the wheel.
public sealed partial class WheelView
{
    private const float LowScreen = 550, SecondsBetweenLooks = 0.5f;

    private ActWheelEvent? _actWheelEvent;
    private NewActWheelEvent? _newActWheelEvent;

    /// <summary>
    /// Half the canvas height decides: at 1080 it is 540, below 550, so the bar sits at -190; at
    /// 1280 it is 640 and the bar goes down to -320.
    /// </summary>
    private static Vec2 EventPlace => (0, Global.CanvasSize.Y * 0.5f < LowScreen ? -190 : -320);

    private void OnWheelEventInitSuccess(ActWheelEventData data)
    {
        if (this.IsAlive() && !_actWheelEvent.IsAlive())
            StartRoutine(CreateWheelEventView(data));
    }

    private IEnumerator CreateWheelEventView(ActWheelEventData data)
    {
        yield return CreateEventWidget<ActWheelEvent>("Assets/ActWheelEvent/ActWheelEvent", widget =>
        {
            _actWheelEvent = widget;
            widget.SetWheelEventData(data);
        });
    }

    /// <summary>
    /// Missing event data makes the comparison null == false, which is false, so it counts as no
    /// event.
    /// </summary>
    private static bool HasNewWheelEvent() =>
        NewWheelEventMgr.Instance is { } newEvent && newEvent.IsValid() && newEvent.newWheelEventData?.IsDone() == false;

    private IEnumerator CreateNewWheelEventView()
    {
        Debug.Log("[WheelView] CreateNewWheelEventView");
        while (true)
        {
            // Events are rare: a look now and then will do, and leaves quiet frames without garbage.
            while (!HasNewWheelEvent())
                yield return Yielders.GetWaitForSeconds(SecondsBetweenLooks);
            yield return CreateEventWidget<NewActWheelEvent>("Assets/NewActWheelEvent/NewActWheelEvent", widget =>
            {
                _newActWheelEvent = widget;
                widget.SetWheelEventData();
            });
            // The next event has a bar of its own.
            yield return Wait.While(() => _newActWheelEvent.IsAlive());
        }
    }

    private IEnumerator CreateEventWidget<T>(string path, Action<T> take) where T : Component
    {
        var request = GameAssetsManager.LoadAsset<Template>(path);
        yield return Wait.Until(request.IsLoadComplete);
        // Created below the view's own node, so the bar moves with the wheel. Without the template
        // or its component, take is never called.
        if ((request.GetAsset(0) as Template)?.Create(Node)?.Get<T>() is not { } widget)
            yield break;
        widget.Node.LocalPosition = EventPlace;
        take(widget);
        // Sent after take, so the bar is already in its field and has its data when listeners
        // react.
        EventCenter.Invoke(EventNames.CheckWheelLimitTimeEvent);
    }

    private void OnSetWheelEventViewVisible(object? visible)
    {
        // Event payloads are untyped; anything but a bool leaves the bars as they are.
        if (visible is not bool isVisible)
            return;
        if (_actWheelEvent.IsAlive())
            _actWheelEvent.Node.SetActive(isVisible);
        if (_newActWheelEvent.IsAlive())
            _newActWheelEvent.Node.SetActive(isVisible);
    }
}
