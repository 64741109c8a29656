/*
 * Lets a player spend an item to put a price on somebody who has attacked or raided them, and
 * share that hunt with friends. Use checks the target against BadGuysRecord, takes the item and
 * stores a Warrant in the player's own WarrantsRecord; Tell copies it into the records of friends.
 * Reads go through Valid, which hides spent and expired warrants and those on deleted accounts. An
 * attack on a wanted player is then counted by Collect, which Hunt also calls after striking for
 * one of the other inhabitants.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>A price on somebody's head, for the player who paid for it and the friends who were told.</summary>
public sealed class Warrant
{
    public long Target { get; set; }
    /// <summary>
    /// The player who paid. It stays the same in the copies that friends hold, so Collect knows
    /// whom to tell.
    /// </summary>
    public long By { get; set; }
    public PropertyType Kind { get; set; }

    /// <summary>Unix seconds.</summary>
    public long Until { get; set; }
    /// <summary>
    /// Counted down by Collect in the holder's own copy; at 0 the warrant no longer passes Valid.
    /// </summary>
    public int AttacksLeft { get; set; }
}

public sealed class WarrantsRecord
{
    /// <summary>
    /// May still hold spent or expired warrants, so read it through Valid.
    /// </summary>
    public List<Warrant> Warrants { get; set; } = [];
}

/// <summary>The bad guys, and the warrants that make others hunt them.</summary>
public sealed class Warrants : IFeature
{
    /// <summary>
    /// In seconds, since it is added to World.Now: 2 * 86400 = 172800, two days.
    /// </summary>
    private const int Lasts = 2 * 86400;
    private const int SmallAttacks = 5;
    private const int LargeAttacks = 10;
    private const long Money = 150_000;

    private static readonly (string Key, PropertyType Kind)[] s_kinds =
        [(Protocol.PropertyNames.WantedSmall, PropertyType.Wanted), (Protocol.PropertyNames.WantedLarge, PropertyType.BigWanted)];

    public void Register(Registry on)
    {
        on.Form("tongji/list", List);
        // For each kind, 1 means that the player has no valid warrant of their own on this target
        // and 0 that one is running.
        on.Form("tongji/checkTj", (player, form) => new JObject
        {
            ["data"] = new JObject(s_kinds.Select(kind => new JProperty(kind.Key, Find(player, form.Number("puid"), kind.Kind) == null ? 1 : 0))),
        });
        on.Form("tongji/use", Use);
        on.Form("tongji/get", (player, form) => Valid(player).Any(warrant => warrant.By == form.Number("srcuid") && warrant.Target == form.Number("dstuid"))
            ? []
            : throw new Refusal((int)ERROR.RrWantedNotValid));
        on.Form("tongji/broadcast", Tell);
        on.Form("props/detail", (_, _) => new JObject
        {
            ["data"] = new JObject(s_kinds.Select(kind =>
                new JProperty(kind.Key, new JObject { ["expire"] = Lasts, ["attackLimit"] = AttacksOf(kind.Kind) }))),
        }, atOnce: true);
    }

    /// <summary>What an attack on a wanted player pays on top.</summary>
    public static long Bounty(Player player) => Coins.Scale(player, Money);

    /// <summary>
    /// Warrants received from friends count here as well as the player's own.
    /// </summary>
    public static bool IsWanted(Player player, long uid) => Valid(player).Any(warrant => warrant.Target == uid);

    /// <summary>Counts an attack against the warrant and gives its bounty; 0 when there is none.</summary>
    public static long Collect(Player player, Player target, bool hasHit)
    {
        // Of several warrants on one target the first in the list is used up first: with a small
        // one of 5 attacks added before a large one of 10, the sixth attack is the first to touch
        // the large one.
        Warrant? warrant = Valid(player).FirstOrDefault(warrant => warrant.Target == target.Uid);
        if (warrant == null)
            return 0;
        warrant.AttacksLeft--;
        string name = target.Record<AccountRecord>().Name;
        if (warrant.By != player.Uid)
            Messages.Tell(player.World.Player(warrant.By), MessageCenterType.SomeoneHelpWanted, player, new JObject { ["tName"] = name, ["money"] = hasHit ? Bounty(player) : 0 });
        else if (warrant.AttacksLeft == 0)
            Messages.Tell(player, MessageCenterType.WantedFinish, target);
        // Nothing is credited here; the amount is only handed to the caller, and Hunt drops it.
        return Bounty(player);
    }

    /// <summary>The wanted players as targets of an attack, each once.</summary>
    public static JArray ToJson(Player player, long without) => new(Valid(player).DistinctBy(warrant => warrant.Target)
        .Where(warrant => warrant.Target != without && warrant.Target != player.Uid).Select(warrant =>
        {
            JObject entry = Attack.Entry(player.World.Player(warrant.Target));
            // DistinctBy keeps the first warrant for a target, so the issuer named here belongs to
            // the one that Collect would count against.
            entry["srcuid"] = warrant.By;
            entry["srcname"] = player.World.Player(warrant.By).Record<AccountRecord>().Name;
            return entry;
        }));

    /// <summary>
    /// Evaluated lazily on each enumeration. Both limits are strict: a warrant whose Until equals
    /// Now has already ended.
    /// </summary>
    private static IEnumerable<Warrant> Valid(Player player) =>
        player.Record<WarrantsRecord>().Warrants.Where(warrant => warrant.AttacksLeft > 0 && warrant.Until > player.World.Now
            && player.World.Player(warrant.Target).Record<AccountRecord>().Registered != 0);

    /// <summary>
    /// Matches only warrants that the player issued, so a copy from a friend doesn't stop them from
    /// issuing one on the same target.
    /// </summary>
    private static Warrant? Find(Player player, long target, PropertyType kind) =>
        Valid(player).FirstOrDefault(warrant => warrant.Target == target && warrant.By == player.Uid && warrant.Kind == kind);

    private static int AttacksOf(PropertyType kind) => kind == PropertyType.Wanted ? SmallAttacks : LargeAttacks;

    private static JObject List(Player player, Form form)
    {
        List<BadGuy> guys = BadGuysRecord.Of(player);
        long week = player.World.Week();
        JObject Row(BadGuy guy, int attacks, int raids)
        {
            JObject row = PlayerCard.ToJson(player.World.Player(guy.Uid));
            row["attack"] = attacks;
            row["steal"] = raids;
            // One free kind is enough for 1; it is 0 only while both kinds are running against
            // this player.
            row["canTj"] = s_kinds.Any(kind => Find(player, guy.Uid, kind.Kind) == null) ? 1 : 0;
            return row;
        }
        return new JObject
        {
            ["data"] = new JObject
            {
                ["list"] = new JObject
                {
                    ["week"] = new JArray(guys.Where(guy => guy.Week == week).Select(guy => Row(guy, guy.WeekAttacks, guy.WeekRaids))),
                    ["total"] = new JArray(guys.Select(guy => Row(guy, guy.Attacks, guy.Raids))),
                },
            },
        };
    }

    private static JObject Use(Player player, Form form)
    {
        long target = form.Number("puid");
        // An unknown name yields the default tuple, whose Kind is the enum's zero value; the check
        // for Init relies on Init being that value.
        PropertyType kind = Array.Find(s_kinds, kind => kind.Key == form.Text("tjProps")).Kind;
        if (kind == PropertyType.Init || Find(player, target, kind) != null || !BadGuysRecord.Of(player).Exists(guy => guy.Uid == target))
            throw new Refusal((int)ERROR.ErrWantedTargetFail);
        // Paid only after the checks, so a refused target costs no item, and before Add, so a
        // failed payment leaves no warrant.
        player.Pay(kind, 1, ERROR.ErrPropsInsufficient);
        Add(player, new Warrant { Target = target, By = player.Uid, Kind = kind, Until = player.World.Now + Lasts, AttacksLeft = AttacksOf(kind) });
        Messages.Tell(player.World.Player(target), MessageCenterType.WantedByOthers, player);
        return [];
    }

    /// <summary>Lets friends hunt along.</summary>
    private static JObject Tell(Player player, Form form)
    {
        PropertyType kind = form.Number("Type") == 2 ? PropertyType.BigWanted : PropertyType.Wanted;
        // Looks for a warrant issued by this player, so a copy received from a friend can't be
        // passed on.
        Warrant own = Find(player, form.Number("WantedUID"), kind) ?? throw new Refusal((int)ERROR.RrWantedNotValid);
        foreach (string friend in form.Text("Friends").Split(',', StringSplitOptions.RemoveEmptyEntries))
            if (long.TryParse(friend, out long uid) && uid != player.Uid && player.World.Player(uid) is var helper && helper.Record<AccountRecord>().Registered != 0)
            {
                // A separate object with the time and attacks left at this moment: if 3 of 5
                // remain, the friend gets 3 of their own, counted apart from the issuer's, and no
                // extra time.
                Add(helper, new Warrant { Target = own.Target, By = own.By, Kind = kind, Until = own.Until, AttacksLeft = own.AttacksLeft });
                Messages.Tell(helper, MessageCenterType.FriendsWanted, player, new JObject
                {
                    ["tName"] = player.World.Player(own.Target).Record<AccountRecord>().Name,
                    ["reward"] = new JObject { [Protocol.PropertyNames.Money] = Bounty(helper) },
                });
            }
        return [];
    }

    /// <summary>One of the other inhabitants does what a friend has asked for.</summary>
    internal static void Hunt(Player hunter, long friend)
    {
        if (Valid(hunter).FirstOrDefault(warrant => warrant.By == friend) is not { } warrant)
            return;
        Player target = hunter.World.Player(warrant.Target);
        // The first part still standing is struck; with none left, no attack is made and the
        // warrant keeps its count.
        int part = target.Record<IslandRecord>().Parts.FindIndex(static part => part.Stands);
        if (part < 0)
            return;
        // Strike runs first, as an argument, and its result decides whether the issuer is told of
        // a bounty or of 0.
        Collect(hunter, target, hasHit: Attack.Strike(hunter, target, part) == Defense.None);
    }

    private static void Add(Player player, Warrant warrant)
    {
        List<Warrant> warrants = player.Record<WarrantsRecord>().Warrants;
        // Valid merely filters, so dead warrants are cleared out here, before the new one joins at
        // the end of the list.
        warrants.RemoveAll(old => old.Until <= player.World.Now || old.AttacksLeft <= 0);
        warrants.Add(warrant);
    }
}
