/*
 * Starts, resumes and stops routines through one shared list. Start runs a routine to its first
 * wait at once, and ResumeAll later lets the listed ones go on if their wait is over. A routine
 * that ends calls Forget, which only raises _hasEnded; the list is swept after a ResumeAll pass,
 * so indices hold during it.
 */
using System.Collections;

namespace Snoutkin.Engine;

/// <summary>All running routines, in the order in which they were started.</summary>
public static class Routines
{
    private static readonly List<Routine> Running = [];
    private static bool _hasEnded;

    public static int Count => Running.Count(static r => !r.IsDone);

    internal static Routine Start(Component host, IEnumerator steps)
    {
        var routine = new Routine(host, steps);
        if (host.IsGone || !host.Node.IsActive)
        {
            Log.Warning($"[Routines] {host.GetType().Name} is switched off and cannot start {steps.GetType().Name}");
            // Ends it before its first step, so the caller gets a finished routine that nobody has
            // to wait for.
            routine.Stop();
            return routine;
        }
        Running.Add(routine);
        routine.Run();
        return routine;
    }

    internal static void Forget(Routine _) => _hasEnded = true;

    internal static void ResumeAll(bool atFrameEnd)
    {
        // Routines started during the pass land beyond this count; Start has already run them to
        // their first wait.
        int count = Running.Count;
        for (int i = 0; i < count; i++)
            Running[i].Resume(atFrameEnd);
        if (!_hasEnded)
            return;
        _hasEnded = false;
        Running.RemoveAll(static r => r.IsDone);
    }

    internal static void StopAllOf(Component host) => StopWhere(r => ReferenceEquals(r.Host, host));

    /// <summary>Those of all components on the node and below it.</summary>
    public static void StopAllUnder(Node node)
    {
        if (Running.Count > 0)
            StopWhere(r => IsUnder(r.Host?.Node, node));
    }

    private static void StopWhere(Predicate<Routine> choice)
    {
        // A copy, since the clean-up or followers of a stopped routine may start others and so
        // change Running.
        var chosen = Running.FindAll(r => !r.IsDone && choice(r));
        foreach (var routine in chosen)
            routine.Stop();
    }

    private static bool IsUnder(Node? node, Node root)
    {
        for (; node != null; node = node.Parent)
            if (ReferenceEquals(node, root))
                return true;
        return false;
    }

    internal static void Reset()
    {
        StopWhere(static _ => true);
        Running.Clear();
    }
}
