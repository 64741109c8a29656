using Snoutkin.Protocol;
using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Server;

// What features tell each other's counters: when they run, what they sell, what they count.
public sealed partial class Registry
{
    internal sealed record Offer(Func<Player, SnoutkinProductConfig, bool> Has, Func<Player, SnoutkinProductConfig, bool> MayBuy, Action<Player, SnoutkinProductConfig>? Paid,
        Func<Player, SnoutkinProductConfig, long>? Worth);

    internal List<(string Id, int Island, long Seconds)> Lasting { get; } = [];
    internal Dictionary<string, (Func<Player, RunningEvent, IEnumerable<Reward>> Take, string Letter)> Rests { get; } = [];
    internal List<(int Island, Action<Player> Begin)> Rounds { get; } = [];
    internal List<Offer> Offers { get; } = [];
    internal List<Action<Player, SpinOutcome, long>> SpinCounts { get; } = [];
    internal List<Action<Player, WheelResultType, long>> SlotCounts { get; } = [];

    /// <summary>An event that begins anew whenever it is over, for players who have come to the island.</summary>
    public void Always(string id, int island, long seconds) => Lasting.Add((id, island, seconds));

    /// <summary>What players had reached when a run ended and never collected: it comes by letter, for every event by the same rule.</summary>
    /// <param name="take">Marks it as paid and tells what it is.</param>
    public void Rest(string id, Func<Player, RunningEvent, IEnumerable<Reward>> take, string letter = "Mail.Rest") => Rests.Add(id, (take, letter));

    /// <summary>Lets an event decide by itself whether its next round begins; asked whenever a player looks at what is on.</summary>
    public void Round(int island, Action<Player> begin) => Rounds.Add((island, begin));

    /// <summary>Counts what a spin has led to, with its bet.</summary>
    public void Spin(Action<Player, SpinOutcome, long> count) => SpinCounts.Add(count);

    /// <summary>Counts what the wheel shows, whatever the attack or the raid comes to.</summary>
    public void Slot(Action<Player, WheelResultType, long> count) => SlotCounts.Add(count);

    /// <summary>Products that can be bought only while the feature sells them.</summary>
    /// <param name="paid">Hears that one of them has been paid.</param>
    /// <param name="worth">The price that would be usual, shown struck out; 0 for none.</param>
    public void Sells(Func<Player, SnoutkinProductConfig, bool> has, Func<Player, SnoutkinProductConfig, bool> mayBuy, Action<Player, SnoutkinProductConfig>? paid = null,
        Func<Player, SnoutkinProductConfig, long>? worth = null) => Offers.Add(new Offer(has, mayBuy, paid, worth));
}
