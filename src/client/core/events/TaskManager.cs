/*
 * Tasks wait in lists by priority; Invoke adds one and may start it at once, and LateUpdate tries
 * again each frame unless paused. A started task stays in its list until Complete removes it, so
 * an unfinished one keeps its group in place ahead of lower ones when Execute chooses.
 * _currentGroup marks the group being worked, and is given up when a pass starts nothing or the
 * group becomes empty.
 */
using System.Text;

namespace Snoutkin.Client;

/// <summary>Starts queued tasks when the screen is free, the group of the highest priority first.</summary>
public sealed class TaskManager : Component
{
    private static TaskManager? s_instance;

    private readonly SortedList<int, List<GameTask>> _groups = [];
    private List<GameTask>? _currentGroup;
    private GameTask? _currentTask;

    public static TaskManager Instance => s_instance.IsAlive() ? s_instance : null!;

    /// <summary>Between two prizes the screen looks free for a moment.</summary>
    private static bool IsPaused => !GameStateMgr.Instance.InputEnabled.Value || RewardMgr.Instance.IsDisplayingReward || RewardMgr.Instance.HasMore;

    protected override void Awake() => s_instance = this;

    protected override void LateUpdate() => Execute();

    /// <summary>Starts the task within this call when nothing else is being worked, paused or not.</summary>
    public void Invoke(GameTask? task)
    {
        if (task == null)
            return;
        // A new list is stored only together with its first task, and Complete removes a list with
        // its last one, so Execute never picks an empty group.
        if (!_groups.TryGetValue(task.priority, out var group))
            group = [];
        // One that has already run would sit there for ever and hold back all lower groups.
        if (!task.isRunning && !group.Contains(task))
        {
            group.Add(task);
            _groups[task.priority] = group;
        }
        PrintDetail("add", task);
        // The count is zero when a running task is queued again after it has left its group:
        // nothing was added, so there is nothing to start.
        if (_currentGroup != null || group.Count == 0)
            return;
        _currentGroup = group;
        ExecuteTaskList(group);
    }

    public void Complete(GameTask? task)
    {
        if (task == null)
            return;
        PrintDetail("complete", task);
        // Completing a task twice, or one that was never queued, changes nothing.
        if (!_groups.TryGetValue(task.priority, out var group) || !group.Remove(task))
            return;
        if (group.Count > 0)
        {
            PrintList("complete check", group);
            return;
        }
        _groups.Remove(task.priority);
        // The finished group need not be the one being worked, and another group's claim must
        // stay.
        if (_currentGroup == group)
            _currentGroup = null;
    }

    /// <summary>
    /// Compares names, not objects, and only within the same priority; a task of that name under
    /// another priority is not found.
    /// </summary>
    public bool IsContainsTask(GameTask task) =>
        _groups.TryGetValue(task.priority, out var group) && group.Exists(t => t.taskName == task.taskName);

    private void Execute()
    {
        if (_groups.Count == 0 || IsPaused)
            return;
        // The list is sorted upwards, so the last place has the highest priority: of -1, 2 and 50
        // it takes 50. A group already claimed goes on first.
        _currentGroup ??= _groups.GetValueAtIndex(_groups.Count - 1);
        ExecuteTaskList(_currentGroup);
    }

    private void ExecuteTaskList(List<GameTask> group)
    {
        bool hasStarted = false;
        // Tasks come and go while others run, so places are read anew at every step.
        for (int i = 0; i < group.Count; i++)
        {
            var task = _currentTask = group[i];
            if (!CanStart(task))
                continue;
            Run(task);
            hasStarted = true;
            // Three ready tasks of priority 20 all start in one pass, but of three with priority 0
            // only the first does. A later pass skips that one as running and can start the
            // second.
            if (task.priority == 0)
                return;
        }
        // Lets the next frame choose afresh. If a task of 50 arrives while group 20 is claimed, it
        // waits until a pass over 20 starts nothing.
        if (!hasStarted)
            (_currentGroup, _currentTask) = (null, null);
    }

    private static bool CanStart(GameTask task) =>
        task.Predicate() && !task.isRunning && (task.enableOnPopupActive || !PopupMgr.Instance.PopupActive);

    private void Run(GameTask task)
    {
        PrintDetail("execute", task);
        // Set before the action, so that an action which queues its own task or leads to another
        // pass does not start it twice.
        task.isRunning = true;
        try
        {
            task.action();
        }
        catch (Exception e)
        {
            // An action that threw may never report its end, and its task would keep the group in
            // place.
            Complete(task);
            Debug.LogError(StringUtils.Format("GameTame Exception,task:{0}.{1}, priority:{2}  Message: {3}; Stack: {4}",
                task.action.Target, task.action.Method.Name, task.priority, e.Message, e.StackTrace));
        }
    }

    /// <summary>
    /// Describing a task calls its predicate as well, so with logging on predicates run more often
    /// and should change nothing.
    /// </summary>
    private void PrintDetail(string operate, GameTask task)
    {
        if (!Debug.enabled)
            return;
        var text = new StringBuilder();
        text.Append($"[TaskManager] operate={operate}, task:{task.Describe()}, priority={task.priority}, predicate={task.Predicate()}\n");
        text.Append($"total tasks count:{_currentGroup?.Count}\n");
        text.Append(_currentTask == null ? "current task:null\n"
            : $"current task:{_currentTask.Describe()}, priority={_currentTask.priority}, predicate={_currentTask.Predicate()}\n");
        Debug.Log(text);
    }

    private static void PrintList(string operate, List<GameTask> group)
    {
        if (!Debug.enabled)
            return;
        var text = new StringBuilder($"[TaskManager] operate={operate}, total tasks count:{group.Count}\n");
        for (int i = 0; i < group.Count; i++)
            text.Append($"task#{i + 1}:{group[i].Describe()}, priority={group[i].priority}, predicate={group[i].Predicate()}\n");
        Debug.Log(text);
    }
}
