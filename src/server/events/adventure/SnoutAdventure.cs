/*
 * Runs a voyage along a row of stops, each either a gate with an island to build or a treasure
 * box. The run's record holds the stop, the state of the island's parts and the home island by
 * which coins are scaled. Of fetches that record and refuses when no run is on. Buy works only at
 * a gate and Open only at a box; both go on to the next stop through MoveTo and answer with State,
 * so the client sees the new stop at once.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>A voyage from island to island. Each wants to be built before the way goes on, and treasure boxes lie between them.</summary>
public sealed class SnoutAdventure : IFeature
{
    public const string Id = "snoutAdventure";
    private const int FirstIsland = 4;
    /// <summary>
    /// Rates in the tables count in ten-thousandths: 12000 means 1.2 times.
    /// </summary>
    private const long Factor = 10000;
    private const int FirstWeight = 900;

    public void Register(Registry on)
    {
        // After the builders' days, not beside them.
        on.Always(Id, FirstIsland, 3 * Calendar.Day, when: static player => player.World.HasEverything || Events.Running(player, BuildMadness.Id) == null);
        // A box reached but not opened is mailed when the run is over; at a gate or past the end
        // nothing is owed. The voyage is handed in, since Of would refuse a run that has ended.
        on.Rest<SnoutAdventureRecord>(Id, static (player, voyage) => BoxAt(player.World, voyage.Pos) is { } box ? Prizes(player, voyage, box) : [], "Mail.SnoutAdventure");
        on.Activity(ActivityPlace.Activity, Entry);
        on.Form(URLs.SnoutAdventureInfo, static (player, _) => Show(player));
        on.Form(URLs.SnoutAdventureBuy, Buy);
        on.Form(URLs.SnoutAdventureReward, static (player, _) => Open(player));
    }

    private static IList<SnoutkinSnoutAdventurePosConfig> Stops(World world) => world.Tables.Get<SnoutkinSnoutAdventurePosConfigAry>("SnoutkinSnoutAdventurePos").Ary;
    private static IList<SnoutkinSnoutAdventureBoxConfig> Boxes(World world) => world.Tables.Get<SnoutkinSnoutAdventureBoxConfigAry>("SnoutkinSnoutAdventureBox").Ary;

    /// <summary>The island behind the gate of the present stop, or behind the next one.</summary>
    private static SnoutkinSnoutAdventureOrbelleConfig? Island(World world, int pos) =>
        Stops(world).Skip(pos).FirstOrDefault(static stop => stop.Type == SnoutAdventurePosType.Orbelle) is { } gate
            ? world.Tables.Get<SnoutkinSnoutAdventureOrbelleConfigAry>("SnoutkinSnoutAdventureOrbelle").Ary.First(row => row.OrbelleID == gate.Id) : null;

    /// <summary>Whoever has come to the end has no door any more.</summary>
    private static JObject? Entry(Player player)
    {
        // This comes before Of, which throws when the event does not run and would break the whole
        // activity list.
        if (Events.Entry(player, Id) is not { } entry)
            return null;
        SnoutAdventureRecord voyage = Of(player);
        if (voyage.Pos >= Stops(player.World).Count)
            return null;
        entry["isFirstRp"] = 1;
        // Who has built all islands builds here.
        if (player.Record<LastIslandRecord>().IsPrized)
            entry["weight"] = FirstWeight;
        entry["redStatus"] = BoxAt(player.World, voyage.Pos) != null ? 1 : 0;
        // Shows the prizes of the last row of the box table, wherever the voyage stands.
        return entry.WithPrizes(() => Prizes(player, voyage, Boxes(player.World)[^1]));
    }

    /// <summary>
    /// Home is set when the voyage is set up, so prices and prizes keep their scale even if the
    /// player reaches another island meanwhile.
    /// </summary>
    private static SnoutAdventureRecord Of(Player player) => player.Record<SnoutAdventureRecord>(Events.Require(player, Id), voyage =>
    {
        // Who has built everything builds there: each voyage is as dear as one island more.
        voyage.Home = player.Record<IslandRecord>().Id + (player.Record<LastIslandRecord>().IsPrized ? 1 : 0);
        MoveTo(player.World, voyage, 0);
    });

    /// <summary>
    /// Pos and Parts must change together, because Price looks up the island by Pos and the part by
    /// its index. At a box the parts are already those of the next gate; after the last gate the
    /// list is empty.
    /// </summary>
    private static void MoveTo(World world, SnoutAdventureRecord voyage, int pos)
    {
        voyage.Pos = pos;
        voyage.Parts = [.. Island(world, pos)?.Items.Select(static item => new SnoutAdventurePart { Level = (int)item.Level, IsBroken = item.Status != 0 }) ?? []];
    }

    /// <summary>
    /// Null at a gate and also past the last stop, where ElementAtOrDefault finds nothing.
    /// </summary>
    private static SnoutkinSnoutAdventureBoxConfig? BoxAt(World world, int pos) =>
        Stops(world).ElementAtOrDefault(pos) is { Type: SnoutAdventurePosType.Box } stop ? Boxes(world).First(box => box.Id == stop.Id) : null;

    /// <summary>
    /// Scales a copy of each reward, so the rows of the shared table keep their amounts. Only coins
    /// are scaled, and by Home rather than Pos, so the result stays the same after the voyage has
    /// moved on.
    /// </summary>
    private static IEnumerable<Reward> Prizes(Player player, SnoutAdventureRecord voyage, SnoutkinSnoutAdventureBoxConfig box) => box.Rewards.Select(reward =>
        new Reward(reward) { Incr = reward.PropID == PropertyType.Money ? Coins.Scale(player.World, voyage.Home, reward.Incr) : reward.Incr });

    /// <summary>
    /// A part at the highest level that is broken still has to be mended before the island is done.
    /// </summary>
    private static bool IsComplete(SnoutAdventurePart part) => part is { Level: IslandRecord.MaxLevel, IsBroken: false };

    /// <summary>Each level costs a share more than the one below it, and mending a share of the next level.</summary>
    private static long Price(Player player, SnoutAdventureRecord voyage, int part)
    {
        SnoutAdventurePart state = voyage.Parts[part];
        if (IsComplete(state))
            return 0;
        SnoutkinSnoutAdventureOrbelleConfig island = Island(player.World, voyage.Pos)!;
        // Say the table has price 1000 at level 0 and a build rate of 12000: at level 2 the price
        // is 1000, 1200, then 1440. If the part is broken and the repair rate is 5000, mending
        // costs 720. Each division drops the fraction.
        long price = island.Items[part].Price;
        for (int level = (int)island.Items[part].Level; level < state.Level; level++)
            price = price * island.BuildRate / Factor;
        if (state.IsBroken)
            price = price * island.RepairRate / Factor;
        return Coins.Scale(player.World, voyage.Home, price);
    }

    private static JObject State(Player player, SnoutAdventureRecord voyage)
    {
        var state = new JObject
        {
            ["pos"] = voyage.Pos,
            ["type"] = (int)(Stops(player.World).ElementAtOrDefault(voyage.Pos)?.Type ?? SnoutAdventurePosType.Init),
        };
        // Left out once no gate lies ahead.
        if (voyage.Parts.Count > 0)
            state["orbelle"] = new JArray(voyage.Parts.Select((part, i) =>
                new JObject { ["lv"] = part.Level, ["st"] = part.IsBroken ? 1 : 0, ["money"] = Price(player, voyage, i) }));
        return state;
    }

    private static JObject Show(Player player)
    {
        SnoutAdventureRecord voyage = Of(player);
        World world = player.World;
        JObject data = State(player, voyage);
        data["posCfg"] = new JArray(Stops(world).Select(static stop => new JObject { ["type"] = (int)stop.Type, ["id"] = stop.Id }));
        data["boxCfg"] = new JArray(Boxes(world).Select(box =>
            new JObject { ["id"] = box.Id, ["type"] = box.Type, ["newRewards"] = Prizes(player, voyage, box).ToJsonRecords() }));
        // The welcome has a record apart from the voyage's, so the present comes once for a player
        // and not with each run.
        SnoutAdventureGuideRecord guide = player.Record<SnoutAdventureGuideRecord>();
        if (!guide.IsWelcomed)
        {
            guide.IsWelcomed = true;
            SnoutkinSnoutAdventureConstantConfig present = world.Tables.Get<SnoutkinSnoutAdventureConstantConfigAry>("SnoutkinSnoutAdventureConstant").Ary[0];
            Reward given = player.Give(present.GuideRewardType, Coins.Scale(world, voyage.Home, present.GuideRewardNum));
            data["guideReward"] = new JObject { ["reward"] = new JObject { [PropertyNames.GetPropertyName(given.PropID)] = given.Incr } };
        }
        return new JObject { ["data"] = data };
    }

    private static JObject Buy(Player player, Form form)
    {
        SnoutAdventureRecord voyage = Of(player);
        int index = (int)form.Number("buildID") - 1;
        // The type of the stop has to be checked, because Parts is filled at a box too: without it
        // a player could build the next island before opening the box. The buildID counts from 1,
        // and one out of range finds no part.
        if (Stops(player.World).ElementAtOrDefault(voyage.Pos)?.Type != SnoutAdventurePosType.Orbelle || voyage.Parts.ElementAtOrDefault(index) is not { } part || IsComplete(part))
            throw new Refusal((int)ERROR.ErrInvalidParam);
        // The price follows from the part's level and damage, so it is taken before either
        // changes.
        player.Pay(PropertyType.Money, Price(player, voyage, index), ERROR.ErrGameMoneyInsufficient);
        // One purchase does one thing: a broken part is mended first and keeps its level, and the
        // next purchase raises it.
        if (part.IsBroken)
            part.IsBroken = false;
        else
            part.Level++;
        // The last finished part opens the gate, so State below already tells of the next stop.
        if (voyage.Parts.TrueForAll(IsComplete))
            MoveTo(player.World, voyage, voyage.Pos + 1);
        JObject data = State(player, voyage);
        data["money"] = player.Amount(PropertyType.Money);
        return new JObject { ["data"] = data };
    }

    private static JObject Open(Player player)
    {
        SnoutAdventureRecord voyage = Of(player);
        SnoutkinSnoutAdventureBoxConfig box = BoxAt(player.World, voyage.Pos) ?? throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        // The box was looked up before this step, as BoxAt would now find the next stop. Moving on
        // is also what marks the box as taken: a repeated request meets whatever stop comes next,
        // and is refused unless that is a box as well.
        MoveTo(player.World, voyage, voyage.Pos + 1);
        JArray given = player.Give(Prizes(player, voyage, box)).ToJsonRecords();
        JObject data = State(player, voyage);
        data["newRewards"] = given;
        return new JObject { ["data"] = data };
    }
}
