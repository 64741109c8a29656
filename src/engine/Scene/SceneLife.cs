/*
 * Takes components through waking, switching on, starting, updating and ending as their nodes and
 * their own Enabled switch change. Node calls Refresh or RefreshTree at the moment of a change;
 * these run the callbacks and fill the static work lists. Stage.Step then works the lists off once
 * a frame, in the order StartNew, UpdateAll, LateUpdateAll, FinishFrame. Flags on a component tell
 * which of the start and update lists hold it, so flag and membership must change together.
 * Callbacks may change the scene while a list is walked, hence the loops by index that read the
 * count afresh.
 */
namespace Snoutkin.Engine;

/// <summary>Brings components to life and to their end in the right order.</summary>
internal static class SceneLife
{
    private static readonly List<Component> ToStart = [];
    private static readonly List<Component> Updating = [];
    private static readonly List<Component> LateUpdating = [];
    private static readonly List<Node> ToDestroy = [];
    private static readonly List<Component> ToRemove = [];
    /// <summary>
    /// Used as a stack by nested RefreshTree calls: if the outer call holds entries 0 to 4, one
    /// made from a callback starts at 5 and cuts back to 5, so the outer indexes stay valid.
    /// </summary>
    private static readonly List<Component> Visited = [];

    /// <summary>Calls whatever the component's state asks for now: creation, switching on or switching off.</summary>
    public static void Refresh(Component c)
    {
        if (c.IsGone)
            return;
        bool active = c.Node.IsActive;
        if (active && !c.IsAwake)
        {
            // Set before WakeUp runs, so that a Refresh from inside it does not wake the component
            // twice.
            c.IsAwake = true;
            Log.Guard(c.WakeUp, c.GetType().Name);
            // WakeUp may have ended the component or switched its node off, so both are read
            // again. A disabled component on an active node wakes too, but is not switched on.
            active = !c.IsGone && c.Node.IsActive;
        }
        bool run = active && c.Enabled && c.IsAwake;
        if (run == c.IsRunning)
            return;
        c.IsRunning = run;
        if (run)
        {
            Enlist(c);
            Log.Guard(c.SwitchOn, c.GetType().Name);
        }
        else
        {
            Log.Guard(c.SwitchOff, c.GetType().Name);
        }
    }

    /// <summary>
    /// A component switched off and on again within a frame may still be listed; without the flags
    /// it would be entered twice and updated twice.
    /// </summary>
    private static void Enlist(Component c)
    {
        if (!c.HasStarted && !c.IsInStartList)
        {
            c.IsInStartList = true;
            ToStart.Add(c);
        }
        if ((c.Hooks & FrameHooks.Update) != 0 && !c.IsInUpdateList)
        {
            c.IsInUpdateList = true;
            Updating.Add(c);
        }
        if ((c.Hooks & FrameHooks.LateUpdate) != 0 && !c.IsInLateList)
        {
            c.IsInLateList = true;
            LateUpdating.Add(c);
        }
        if ((c.Hooks & FrameHooks.SizeChanged) != 0)
            Layout.Watch(c.Node);
    }

    /// <summary>A node was switched on or off, or moved into or out of the scene.</summary>
    public static void RefreshTree(Node node)
    {
        if (!node.IsActive)
            Routines.StopAllUnder(node);
        // Some components move their node or its sisters as they wake, so the tree is written down first.
        int start = Visited.Count;
        Collect(node);
        int end = Visited.Count;
        for (int i = start; i < end; i++)
            Refresh(Visited[i]);
        Visited.RemoveRange(start, Visited.Count - start);
    }

    private static void Collect(Node node)
    {
        Visited.AddRange(node.ComponentList);
        foreach (var child in node.ChildList)
            Collect(child);
    }

    public static void StartNew()
    {
        // Components made by a Start begin in the same frame, as they would have if they had stood there before.
        for (int i = 0; i < ToStart.Count; i++)
        {
            var c = ToStart[i];
            // Cleared even when the component is skipped: one switched off before its Start leaves
            // the list here, and Enlist enters it again when it is next switched on.
            c.IsInStartList = false;
            if (!c.IsRunning || c.HasStarted)
                continue;
            c.HasStarted = true;
            Log.Guard(c.Start, c.GetType().Name);
        }
        ToStart.Clear();
    }

    public static void UpdateAll()
    {
        for (int i = 0; i < Updating.Count; i++)
        {
            var c = Updating[i];
            // A component first switched on during this pass is reached but waits, still listed,
            // for the next StartNew.
            if (!c.IsRunning || !c.HasStarted)
                continue;
            try
            {
                c.Update();
            }
            catch (Exception e)
            {
                Log.Exception(e, c.GetType().Name);
            }
        }
        Updating.RemoveAll(static c =>
        {
            c.IsInUpdateList = c.IsRunning;
            return !c.IsRunning;
        });
    }

    public static void LateUpdateAll()
    {
        for (int i = 0; i < LateUpdating.Count; i++)
        {
            var c = LateUpdating[i];
            if (!c.IsRunning || !c.HasStarted)
                continue;
            try
            {
                c.LateUpdate();
            }
            catch (Exception e)
            {
                Log.Exception(e, c.GetType().Name);
            }
        }
        LateUpdating.RemoveAll(static c =>
        {
            c.IsInLateList = c.IsRunning;
            return !c.IsRunning;
        });
    }

    public static void DestroyLater(Node node) => ToDestroy.Add(node);
    public static void RemoveLater(Component component) => ToRemove.Add(component);

    /// <summary>
    /// What an OnDestroy queues on the list being walked is ended in the same pass; a component
    /// removed while nodes are buried waits for the next frame.
    /// </summary>
    public static void FinishFrame()
    {
        for (int i = 0; i < ToRemove.Count; i++)
            End(ToRemove[i]);
        ToRemove.Clear();
        for (int i = 0; i < ToDestroy.Count; i++)
            Bury(ToDestroy[i]);
        ToDestroy.Clear();
    }

    /// <summary>Ends a tree: first its routines, while everything still exists, then its components from the leaves up.</summary>
    public static void Bury(Node node)
    {
        if (node.IsBuried)
            return;
        Routines.StopAllUnder(node);
        // The whole tree is switched off before any part of it ends, so a SwitchOff can still
        // reach components that are not gone.
        Disable(node);
        End(node);
    }

    private static void Disable(Node node)
    {
        for (int i = 0; i < node.ComponentList.Count; i++)
            SwitchOff(node.ComponentList[i]);
        for (int i = 0; i < node.ChildList.Count; i++)
            Disable(node.ChildList[i]);
    }

    private static void End(Node node)
    {
        while (node.ChildList.Count > 0)
        {
            var child = node.ChildList[^1];
            node.ChildList.RemoveAt(node.ChildList.Count - 1);
            End(child);
        }
        for (int i = 0; i < node.ComponentList.Count; i++)
            End(node.ComponentList[i]);
        // Comes after the node's own components, whose OnDestroy thus still finds it unburied.
        node.SetBuried();
        Tween.KillOf(node);
    }

    private static void SwitchOff(Component c)
    {
        if (!c.IsRunning)
            return;
        c.IsRunning = false;
        Log.Guard(c.SwitchOff, c.GetType().Name);
    }

    public static void End(Component c)
    {
        if (c.IsGone)
            return;
        SwitchOff(c);
        // Set after SwitchOff and before OnDestroy: from here Node.Get passes the component over,
        // and a nested End returns at once.
        c.IsGone = true;
        Routines.StopAllOf(c);
        Tween.KillOf(c);
        // A component whose node was never active has not woken, and so gets no OnDestroy.
        if (c.IsAwake)
            Log.Guard(c.OnDestroy, c.GetType().Name);
    }

    public static void Reset()
    {
        ToStart.Clear();
        Updating.Clear();
        LateUpdating.Clear();
        ToDestroy.Clear();
        ToRemove.Clear();
    }
}
