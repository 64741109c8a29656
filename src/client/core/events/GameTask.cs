namespace Snoutkin.Client;

/// <summary>Something to show as soon as the screen is free. A task object runs at most once.</summary>
public sealed class GameTask(Action action, int priority = 0, Func<bool>? predicate = null, string taskName = "")
{
    /// <summary>Higher runs earlier; tasks of one priority form a group.</summary>
    public int priority = priority;
    public readonly Action action = action;
    public readonly Func<bool>? predicate = predicate;
    public string taskName = taskName;

    /// <summary>May start while a popup is shown.</summary>
    public bool enableOnPopupActive;
    public bool isRunning;

    private bool _hasFailed;

    public GameTask(Action action, Func<bool> predicate) : this(action, 0, predicate) { }

    public void Invoke() => TaskManager.Instance.Invoke(this);

    /// <summary>A session that ends takes its waiting tasks along.</summary>
    public void Complete() => TaskManager.Instance?.Complete(this);

    /// <summary>A test that fails counts as "not yet"; its first failure is logged.</summary>
    public bool Predicate()
    {
        try
        {
            return predicate == null || predicate();
        }
        catch (Exception e)
        {
            if (!_hasFailed)
                Debug.LogException(e, $"predicate of task {Describe()}");
            _hasFailed = true;
            return false;
        }
    }

    public string Describe() => $"{action.Target}.{action.Method.Name}";
}

public static class TaskPriority
{
    /// <summary>Before all others: it holds the wheel, and a task that waits for the wheel holds back all lower ones.</summary>
    public const int WheelEventScore = GameStart + 1;
    public const int GameStart = 100;
    public const int Gift = 50;
    public const int TournamentScore = 22;
    public const int PassScore = 21;
    public const int BetCardScore = 20;
    public const int ActivityScrore = 18;
    public const int TournamentUpgrade = 17;
    public const int BetCardEntrance = 16;
    public const int DropReward = 15;
    public const int ShieldSkinChanged = 14;
    public const int BindPanel = 2;
    public const int FuncGuide = -1;
    public const int PreLoaderTexture = -10;
}

public static class GameTaskNames
{
    public const string FindNewIsland = "FindNewIsland";
    public const string Notification = "Notification";
}

public static class TaskPredicate
{
    public static bool GameSceneAtPlay() => GameSceneController.Instance.CurrentSceneType == GameSceneType.Wheel;
    public static bool GameSceneAtIsland() => GameSceneController.Instance.CurrentSceneType == GameSceneType.Island;

    /// <summary>True when no view switch is under way: the name says the opposite.</summary>
    public static bool IsInTheTransition() => GameSceneController.Instance.IsInTransitioning();
}
