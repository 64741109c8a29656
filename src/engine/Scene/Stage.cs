namespace Snoutkin.Engine;

/// <summary>The scene and its frames. The window calls <see cref="Step"/> 45 times a second; tests call it as they like.</summary>
public static class Stage
{
    public const float CanvasWidth = 640, CanvasHeight = 1140;

    /// <summary>World units for one canvas unit.</summary>
    public const float WorldPerUnit = 10f / CanvasHeight;

    public static Node Root { get; private set; } = NewRoot();

    /// <summary>Work of the engine that belongs to every frame but to no component; it outlives a reset of the scene.</summary>
    public static event Action? BeforeFrame, BeforeDrawing;

    public static event Action<bool>? FocusChanged;
    public static event Action<bool>? MinimisedChanged;

    /// <summary>The player closes the window. Everything still exists.</summary>
    public static event Action? Quitting;

    private static readonly List<Routine> s_lastWords = [];

    private static Node NewRoot()
    {
        var root = new Node("Root") { SizeDelta = (CanvasWidth, CanvasHeight), Scale = WorldPerUnit };
        root.MakeRoot();
        return root;
    }

    /// <summary>One frame, without the picture.</summary>
    public static void Step()
    {
        GameTime.NextFrame();
        MainThread.RunAll();
        PlayerInput.Frame();
        BeforeFrame?.Invoke();
        SceneLife.StartNew();
        SceneLife.UpdateAll();
        Routines.ResumeAll(atFrameEnd: false);
        Tween.UpdateAll(GameTime.Delta);
        SceneLife.LateUpdateAll();
        Layout.Run();
        BeforeDrawing?.Invoke();
        Routines.ResumeAll(atFrameEnd: true);
        SceneLife.FinishFrame();
        Layout.Run();
    }

    public static void SetFocus(bool focused) => FocusChanged?.Invoke(focused);
    public static void SetMinimised(bool minimised) => MinimisedChanged?.Invoke(minimised);

    public static void Quit()
    {
        // A word being typed counts.
        PlayerInput.Typing?.OnPressElsewhere();
        Quitting?.Invoke();
    }

    /// <summary>For handlers of <see cref="Quitting"/> that still have to tell the servers something: the program stays for it, unseen, but for seconds at most.</summary>
    public static void StayFor(Routine routine) => s_lastWords.Add(routine);

    public static bool HasLastWords => s_lastWords.Exists(static r => !r.IsDone);

    /// <summary>Ends everything and starts with an empty scene: for tests, and nothing else.</summary>
    public static void Reset()
    {
        Root.DestroyNow();
        Routines.Reset();
        Tween.Reset();
        SceneLife.Reset();
        Layout.Reset();
        MainThread.Reset();
        Swipes.Reset();
        PlayerInput.Reset();
        GameTime.Reset();
        s_lastWords.Clear();
        (FocusChanged, MinimisedChanged, Quitting) = (null, null, null);
        Root = NewRoot();
    }
}
