namespace Snoutkin.Client;

public enum LevelInfoStatus { None = 0, Normal = 1, Complete = 2, GotReward = 3 }

/// <summary>A level of the building event has reached another state.</summary>
public sealed class LevelStatusPrama(long level, LevelInfoStatus status)
{
    public LevelInfoStatus status = status;
    public long level = level;
}
