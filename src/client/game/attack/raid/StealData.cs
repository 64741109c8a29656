using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The islands that can be raided this time, in the order of their places on the screen.</summary>
public sealed class StealData(JToken[] targets, int kingIndex, int multiple)
{
    public List<IslandData> TargetIslands { get; } =
        [.. targets.Select(static target => new IslandData(JsonUtils.GetJson(target, "orbelle"), false))];

    public int KingIndex { get; } = kingIndex;
    public int Multiple { get; } = multiple;
}
