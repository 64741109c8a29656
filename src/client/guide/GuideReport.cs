namespace Snoutkin.Client;

/// <summary>What the player has during the novice guide, as the server is told.</summary>
/// <param name="Buildings">Level and state of each part.</param>
public sealed record GuideReport(int Island, string Buildings, long Money, long Energy, long Shields)
{
    public static GuideReport Now()
    {
        var player = Global.UserData;
        return new GuideReport(player.IslandData.IslandId, GuideMgr.GetBuildingSt(), player.Money.realValue, player.Energy.realValue, player.Shield.realValue);
    }

    public WebForm ToForm(int step, bool isComplete) => new()
    {
        { "step", step },
        { "stepDesc", "" },
        { "curOrbelle", Island },
        { "subStep", 1 },
        { "buildings", Buildings },
        { "money", unchecked((int)Money) },
        { "tili", unchecked((int)Energy) },
        { "shield", unchecked((int)Shields) },
        { "time", NewDays.LocalTimeStamp },
        { "isComplete", isComplete ? 1 : 0 },
    };
}
