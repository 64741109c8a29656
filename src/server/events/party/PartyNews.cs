using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>Who has won what: the other inhabitants come to the party too.</summary>
internal static class PartyNews
{
    /// <summary>One draw in so many is followed by somebody else's win on everybody's screen.</summary>
    private const int Quiet = 4;

    public static bool TellsOfOthers(Player player) => player.World.HasNeighbours;

    public static PartyWin Of(Player winner, SnoutkinPartyWheelConfig cell, Reward prize) => new()
    {
        Name = winner.Record<AccountRecord>().Name, Priority = cell.Priority, IsFinal = cell.IsFinal, Type = prize.PropID, Amount = prize.Incr, Kind = prize.ID,
    };

    /// <summary>Others win as the player could; their small prizes are no news.</summary>
    public static PartyWin OfSomebody(Player hearer, IEnumerable<SnoutkinPartyWheelConfig> cells)
    {
        var great = cells.Where(static cell => cell.Priority > 1).ToList();
        SnoutkinPartyWheelConfig cell = great[hearer.World.Dice.Next(great.Count)];
        return Of(Bots.Random(hearer.World), cell, Coins.Scale(hearer, [cell.Rewards[hearer.World.Dice.Next(cell.Rewards.Count)].Reward]).First());
    }

    public static void Add(PartyRecord party, PartyWin win, int most)
    {
        party.Wins.Insert(0, win);
        if (party.Wins.Count > most)
            party.Wins.RemoveRange(most, party.Wins.Count - most);
    }

    public static IEnumerable<SnoutkinPartyBroadcastInfo> All(PartyRecord party) => party.Wins.Select(static win =>
        new SnoutkinPartyBroadcastInfo { Name = win.Name, Priority = win.Priority, IsFinal = win.IsFinal, Rewards = { win.Reward } });

    /// <summary>Now and then a win runs over the whole screen.</summary>
    public static PartyWin Spread(Player hearer, PartyWin win)
    {
        if (hearer.World.Dice.Next(Quiet) == 0)
            hearer.World.Notify(hearer.Uid, new JObject
            {
                ["msgType"] = SocketMessageType.SnoutkinPartyRewardMsg,
                ["content"] = new JArray(new JObject
                {
                    ["Name"] = win.Name, ["Priority"] = win.Priority, ["IsFinal"] = win.IsFinal, ["Rewards"] = new[] { win.Reward }.ToJsonRecords(),
                }).ToString(Newtonsoft.Json.Formatting.None),
            });
        return win;
    }
}
