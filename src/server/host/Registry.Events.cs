using Snoutkin.Protocol;

namespace Snoutkin.Server;

// What features tell each other's counters: when they run, what they sell, what they count.
public sealed partial class Registry
{
    internal sealed record Offer(Func<Player, SnoutkinProductConfig, bool> Has, Func<Player, SnoutkinProductConfig, bool> MayBuy, Action<Player, SnoutkinProductConfig>? Paid,
        Func<Player, SnoutkinProductConfig, long>? Worth);

    /// <param name="Variants">How many take turns.</param>
    internal sealed record ReturningEvent(string Id, int Island, long Seconds, Func<Player, bool>? When, int Variants);

    internal List<ReturningEvent> Returning { get; } = [];
    internal Dictionary<string, (Func<Player, RunningEvent, IEnumerable<Reward>> Take, string Letter)> Rests { get; } = [];
    internal List<(int Island, Action<Player> Begin)> Rounds { get; } = [];
    internal List<Offer> Offers { get; } = [];
    internal List<Action<Player, SpinOutcome, long>> SpinCounts { get; } = [];
    internal List<Action<Player, WheelResultType, long>> SlotCounts { get; } = [];

    /// <summary>An event that begins anew whenever it is over, for players who have come to the island. Most have their day and their pause in <see cref="Programme"/>.</summary>
    /// <param name="when">What else must hold for the next run to begin.</param>
    /// <param name="variants">How many variants of it take turns, counted from 1.</param>
    public void Always(string id, int island, long seconds, Func<Player, bool>? when = null, int variants = 1) =>
        Returning.Add(new ReturningEvent(id, island, seconds, when, variants));

    /// <summary>What players had reached when a run ended and never collected: it comes by letter, for every event by the same rule.</summary>
    /// <typeparam name="T">What the event keeps of a run. Who has none took no part.</typeparam>
    /// <param name="take">Marks it as paid and tells what it is.</param>
    public void Rest<T>(string id, Func<Player, T, IEnumerable<Reward>> take, string letter = "Mail.Rest") where T : RunRecord, new() =>
        Rests.Add(id, ((player, run) => player.Record<T>() is var record && record.Run == run.Run ? take(player, record) : [], letter));

    /// <summary>For what has several kinds of runs, and decides by itself which begins; asked whenever a player looks at what is on.</summary>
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
