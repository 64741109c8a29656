namespace Snoutkin.Server;

/// <summary>Short events that a reward begins for one player: higher bets, cheaper building, more cards in boxes, more for full sets.</summary>
public sealed class Boosts : IFeature
{
    public const string Bets = "betBlast", Cards = "cardsBoom", Sale = "islandDiscount", Sets = "setBlast";

    /// <summary>What the player saw when it ended still counts for as long as an answer may take.</summary>
    private const int Afterglow = 30;

    /// <summary>In the order of their numbers in rewards, from 1 on.</summary>
    private static readonly (ActivityType Type, string Id)[] s_kinds =
        [(ActivityType.BetBlast, Bets), (ActivityType.CardsBoom, Cards), (ActivityType.IslandDiscount, Sale), (ActivityType.SetBlast, Sets)];

    public void Register(Registry on)
    {
        on.Gives(PropertyType.Activity, static (player, boost) => Begin(player, boost.Incr));
        foreach ((_, string id) in s_kinds)
            on.Activity(id == Cards ? ActivityPlace.Activity : ActivityPlace.Right, player => Events.Entry(player, id));
        on.Command<GamePropertyActivityListReq, GamePropertyActivityListRsp>(CMD.GamePropertyActivityListReq, static (player, _) => List(player), atOnce: true);
    }

    private static IEnumerable<SnoutkinPropertyConfig> Rows(Player player) => player.World.Tables.Get<SnoutkinPropertyConfigAry>("SnoutkinProperty").Ary;

    /// <summary>One that runs already goes on for as much longer.</summary>
    /// <returns>What the client needs to begin it too.</returns>
    private static Reward Begin(Player player, long item)
    {
        SnoutkinPropertyConfig row = Rows(player).FirstOrDefault(row => row.ID == item) ?? throw new Refusal((int)ERROR.ErrInvalidParam);
        int kind = Array.FindIndex(s_kinds, kind => kind.Type == row.ActivityType);
        string id = s_kinds[kind].Id;
        if (Events.Running(player, id) is { } run && run.Sid == row.SID)
            (run.Until, run.Item) = (run.Until + row.Expire, item);
        else
            Events.Start(player, id, row.Expire, row.SID, item);
        return new Reward { PropID = PropertyType.Activity, ID = kind + 1, Incr = item, Expire = Events.Running(player, id)!.Until - player.World.Now };
    }

    /// <summary>The run whose terms hold for what the player does now.</summary>
    public static RunningEvent? Promised(Player player, string id) =>
        Events.Running(player, id) ?? (Events.Last(player, id) is { } last && last.Until <= player.World.Now && last.Until + Afterglow > player.World.Now ? last : null);

    /// <summary>Those of the calendar stand in the list of all events.</summary>
    private static GamePropertyActivityListRsp List(Player player)
    {
        var list = new GamePropertyActivityListRsp();
        foreach ((_, string id) in s_kinds)
        {
            if (Events.Running(player, id) is not { Item: > 0 } run || Rows(player).FirstOrDefault(row => row.ID == run.Item) is not { } row)
                continue;
            var place = row.Location switch { ActivityLocationType.Left => list.Left, ActivityLocationType.Right => list.Right, _ => list.Activity };
            place.Add(new ModActActivityCenterDetail { Id = id, SID = run.Sid, Countdown = run.Until - player.World.Now, Location = row.Location, Weight = row.Weight });
        }
        return list;
    }
}
