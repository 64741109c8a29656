using System.Collections;

namespace Snoutkin.Client;

public sealed class BuildMadnessMgr : MonoSingleton<BuildMadnessMgr>
{
    public SnoutkinBuildingScoreConstantConfig? GetBuildScoreInfo() => null;
    public long GetUpgradeNeedScore() => 0;
    public bool IsCompleteAllLevel() => true;

    public IEnumerator GetData()
    {
        yield break;
    }

    /// <summary>None until the event has been asked for.</summary>
    public BuildMadnessData? buildMadnessData { get; private set; }
    public int GetCurLevelScore() => 0;
    public int GetCurLevelNeedScore() => 0;

    public IEnumerator GetConfig()
    {
        yield break;
    }

    public IEnumerator RequestBuildMadnessInfo(Action? callback)
    {
        callback?.Invoke();
        yield break;
    }
}

/// <summary>How far the player is in the building event.</summary>
public sealed class BuildMadnessData
{
    public long awardLevel, score;
}
