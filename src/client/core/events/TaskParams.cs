namespace Snoutkin.Client;

/// <summary>The player made progress on a mission: the argument of "TaskProgressEvent".</summary>
public sealed record TaskParams(TaskType taskType, long addNum, long specParam);
