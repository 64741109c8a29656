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
}
