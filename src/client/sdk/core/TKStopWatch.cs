using System.Globalization;

namespace Snoutkin.Client;

public sealed record TKStopWatchTaskInfo(string TaskName, long TimeMillis)
{
    public string GetTaskName() => TaskName;
    public long GetTimeMillis() => TimeMillis;
    public double GetTimeSeconds() => TimeMillis / 1000.0;
}

/// <summary>Measures one task after the other.</summary>
public sealed class TKStopWatch(string id = "")
{
    private const string Line = "-----------------------------------------\n";

    private bool _keepTaskList = true, isRunning;
    private string? _currentTaskName;
    private long _startTimeMillis, _totalTimeMillis;
    private int _taskCount;
    private TKStopWatchTaskInfo? _lastTaskInfo;

    public string Id { get; } = id;
    public List<TKStopWatchTaskInfo> TaskList { get; } = [];

    /// <summary>Without the list only the sum is kept.</summary>
    public void SetKeepTaskList(bool keepTaskList) => _keepTaskList = keepTaskList;

    public TKStopWatch Start(string taskName = "")
    {
        if (isRunning)
            throw new InvalidOperationException("Can't start StopWatch: it's already running");
        (isRunning, _currentTaskName, _startTimeMillis) = (true, taskName, TKTimeUtils.GetUptime());
        return this;
    }

    public TKStopWatch Stop()
    {
        if (!isRunning)
            throw new InvalidOperationException("Can't stop StopWatch: it's not running");
        _lastTaskInfo = new TKStopWatchTaskInfo(_currentTaskName ?? "", TKTimeUtils.GetUptime() - _startTimeMillis);
        _totalTimeMillis += _lastTaskInfo.TimeMillis;
        if (_keepTaskList)
            TaskList.Add(_lastTaskInfo);
        _taskCount++;
        (isRunning, _currentTaskName) = (false, null);
        return this;
    }

    public long GetLastTaskTimeMillis() => Last("interval").TimeMillis;
    public string GetLastTaskName() => Last("name").TaskName;
    public TKStopWatchTaskInfo GetLastTaskInfo() => Last("info");

    private TKStopWatchTaskInfo Last(string what) => _lastTaskInfo ?? throw new InvalidOperationException("No tasks run: can't get last task " + what);

    public long GetTotalTimeMillis() => _totalTimeMillis;
    public double GetTotalTimeSeconds() => _totalTimeMillis / 1000.0;
    public int GetTaskCount() => _taskCount;
    public TKStopWatchTaskInfo[] GetTaskInfo() => _keepTaskList ? [.. TaskList] : throw new InvalidOperationException("Task info is not being kept!");

    private double ShareOf(TKStopWatchTaskInfo task) => task.GetTimeSeconds() / GetTotalTimeSeconds();

    public string ShortSummary() => "StopWatch '" + Id + "': running time (millis) = " + _totalTimeMillis.ToString(CultureInfo.InvariantCulture);

    public string PrettyPrint() => ShortSummary() + "\n" + (_keepTaskList
        ? Line + "ms     %     Task name\n" + Line + string.Concat(TaskList.Select(task => string.Create(CultureInfo.CurrentCulture, $"  {task.TimeMillis:D}  {ShareOf(task):P2}  {task.TaskName}\n")))
        : "No task info kept");

    public override string ToString() => ShortSummary() + (_keepTaskList
        ? string.Concat(TaskList.Select(task => string.Create(CultureInfo.CurrentCulture, $"; [{task.TaskName}] took {task.TimeMillis:D}  = {ShareOf(task):P}")))
        : "; no task info kept");
}
