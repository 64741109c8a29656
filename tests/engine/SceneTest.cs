/*
 * Empties the shared Stage before and after each test and collects log lines of level Error or
 * above in Failures, for the tests to check. Dispose calls End, which subclasses override to free
 * their own things first and then call base.End. Witness and RoutineHost are components for tests
 * to put on nodes, one to record its moments and one to start routines.
 */
using System.Collections;

namespace Snoutkin.Engine.Tests;

/// <summary>Gives each test an empty scene and the log lines of its failures.</summary>
public abstract class SceneTest : IDisposable
{
    protected readonly List<string> Failures = [];

    protected SceneTest()
    {
        Stage.Reset();
        Log.Received += Keep;
    }

    private void Keep(LogLine line)
    {
        if (line.Level >= LogLevel.Error)
            Failures.Add(line.Text);
    }

    public void Dispose()
    {
        End();
        GC.SuppressFinalize(this);
    }

    protected virtual void End()
    {
        // The Stage is emptied while Keep still listens, so errors from taking the scene down are
        // kept too. Log.Received outlives the test and would hold on to it if Keep stayed.
        Stage.Reset();
        Log.Received -= Keep;
    }

    protected static Node NewNode(string name = "Node", Node? parent = null) => new(name, parent ?? Stage.Root);

    protected static void Frames(int count)
    {
        for (int i = 0; i < count; i++)
            Stage.Step();
    }
}

/// <summary>Writes down each moment of its life.</summary>
public sealed class Witness : Component
{
    /// <summary>
    /// Shared by all witnesses and not emptied between tests, so a test calls Take before it
    /// begins.
    /// </summary>
    public static List<string> Notes { get; } = [];
    public Action<Witness>? OnAwake { get; set; }

    protected override void Awake() { Notes.Add("awake"); OnAwake?.Invoke(this); }
    protected override void OnEnable() => Notes.Add("enable");
    protected override void Start() => Notes.Add("start");
    protected override void Update() => Notes.Add("update");
    protected override void LateUpdate() => Notes.Add("late");
    protected override void OnDisable() => Notes.Add("disable");
    protected override void OnDestroy() => Notes.Add("destroy");

    public static string Take()
    {
        string all = string.Join(" ", Notes);
        Notes.Clear();
        return all;
    }
}

public sealed class RoutineHost : Component
{
    public Routine Begin(IEnumerator steps) => StartRoutine(steps);
}
