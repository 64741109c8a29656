using System.Collections;

namespace Snoutkin.Client;

/// <summary>What the guides say and where they point.</summary>
public static class GuideConfig
{
    public static IEnumerator InitData()
    {
        yield break;
    }
}
