/*
 * Keeps a list of handlers per event name and calls them from Invoke. While an event is being
 * delivered its name is in Delivering, and adds and removes for it wait in Deferred until the
 * delivery ends, because Deliver is walking that list. Other events can be changed and invoked
 * meanwhile. Handlers in Lasting are added again by RemoveAll. The shared lists have no lock, so
 * calls belong on one thread.
 */
using System.Text;

namespace Snoutkin.Client;

/// <summary>Delivers events by name, at once and on the main thread, in the order in which the listeners came.</summary>
public static class EventCenter
{
    private const int ActionTypeAdd = 1;
    private const int ActionTypeRemove = 2;

    private readonly record struct TypedAction(int ActionType, string ListenerType, Action<object?> Handler);

    private static Dictionary<string, List<Action<object?>>>? s_listeners = new(256);
    private static readonly List<string> Delivering = new(8);
    private static readonly List<TypedAction> Deferred = new(64);
    private static readonly List<(string Type, Action<object?> Listener)> Lasting = [];
    private static bool s_hasQuit;

    /// <summary>Listeners of all events together. After a logout it must be what it was after the first start.</summary>
    public static int ListenerCount => s_listeners?.Values.Sum(static set => set.Count) ?? 0;

    public static void AddListener(string type, Action<object?>? listener) => Change(ActionTypeAdd, type, listener);

    public static void RemoveListener(string type, Action<object?>? listener)
    {
        // Taken off at once, even during a delivery, or RemoveAll would bring the handler back.
        Lasting.RemoveAll(l => l.Type == type && l.Listener == listener);
        Change(ActionTypeRemove, type, listener);
    }

    /// <summary>For objects that live through a logout: they keep hearing the event after <see cref="RemoveAll"/>.</summary>
    public static void AddLastingListener(string type, Action<object?> listener)
    {
        if (!Lasting.Contains((type, listener)))
            Lasting.Add((type, listener));
        AddListener(type, listener);
    }

    private static void Change(int actionType, string type, Action<object?>? listener)
    {
        if (listener == null || s_listeners == null || s_hasQuit)
            return;
        // A handler removed during a delivery may still be called in it, and one added hears just
        // the next.
        if (Delivering.Contains(type))
        {
            // The last wish for a listener counts, whatever was asked before in the same delivery.
            Deferred.RemoveAll(d => d.ListenerType == type && d.Handler == listener);
            Deferred.Add(new TypedAction(actionType, type, listener));
            return;
        }
        s_listeners.TryGetValue(type, out var set);
        if (actionType == ActionTypeRemove)
        {
            set?.Remove(listener);
            return;
        }
        if (set == null)
            s_listeners[type] = set = [];
        // The same method on the same object is kept once, so adding it twice gives one call per
        // event and one removal is enough.
        if (!set.Contains(listener))
            set.Add(listener);
    }

    public static void Invoke(string type, object? args = null)
    {
        if (s_listeners == null || string.IsNullOrEmpty(type))
            return;
        // Thrown before the name is added, so the outer delivery keeps its entry. When a handler
        // invokes its own event, Deliver catches this, logs it and goes on to the next handler.
        if (Delivering.Contains(type))
            throw new InvalidOperationException("cyclic invocation of an event will lead to an application anr: " + type);
        Delivering.Add(type);
        try
        {
            if (s_listeners.TryGetValue(type, out var set))
                Deliver(type, set, args);
        }
        finally
        {
            // The name must go first: Change would otherwise put each request back into Deferred.
            Delivering.Remove(type);
            ApplyDeferred(type);
        }
    }

    private static void Deliver(string type, List<Action<object?>> set, object? args)
    {
        if (Debug.enabled)
            PrintDetail(type, set, args);
        foreach (var listener in set)
        {
            try
            {
                listener(args);
            }
            catch (Exception e)
            {
                Debug.LogError("exception raise on invoke event:" + type);
                Debug.LogException(e);
            }
        }
    }

    private static void ApplyDeferred(string type)
    {
        for (int i = Deferred.Count - 1; i >= 0; i--)
        {
            var request = Deferred[i];
            // Belongs to another event, whose own delivery will apply it when it ends.
            if (request.ListenerType != type)
                continue;
            Deferred.RemoveAt(i);
            Change(request.ActionType, type, request.Handler);
        }
    }

    private static void PrintDetail(string type, List<Action<object?>> set, object? args)
    {
        var text = new StringBuilder();
        text.Append($"eventcenter invoke event, event={type}, listener count={set.Count}:");
        // Handlers that are static methods have no Target, so the count can exceed the names
        // printed.
        foreach (var listener in set)
            if (listener.Target != null)
                text.Append($"\n{listener.Target}.{listener.Method.Name}");
        Debug.Log(text);
        if (type is EventNames.OpenWindow or EventNames.CloseWindow && args is BackInfo window)
            Debug.Log($"{type} uiName: {window.name}");
    }

    /// <summary>For the logout alone: called by a listener, it ends that listener's delivery with a failure.</summary>
    public static void RemoveAll()
    {
        if (s_listeners == null)
            return;
        // A Deliver loop over a cleared set throws at its next step, outside the catch around the
        // handler, so the exception leaves Invoke.
        foreach (var set in s_listeners.Values)
            set.Clear();
        if (Debug.enabled)
            Debug.Log("remove all event listeners");
        s_listeners = new Dictionary<string, List<Action<object?>>>(256);
        // Must be empty before the lasting handlers are added, or Change would defer those of an
        // event in delivery.
        Delivering.Clear();
        Deferred.Clear();
        foreach (var (type, listener) in Lasting)
            AddListener(type, listener);
    }

    public static void ClearOnApplicationQuit()
    {
        // From here on Change, Invoke and RemoveAll return at once, as there is no dictionary any
        // more.
        s_listeners?.Clear();
        s_listeners = null;
        s_hasQuit = true;
    }
}
