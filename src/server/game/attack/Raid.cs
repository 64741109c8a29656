using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>The raid that a spin has won, and how the last one ended.</summary>
public sealed class RaidRecord
{
    /// <summary>The multiple of the spin; 0 when nothing is owed.</summary>
    public long Bet { get; set; }

    /// <summary>Whose islands are offered, in the order of the slots.</summary>
    public List<long> Targets { get; set; } = [];

    /// <summary>The client's mark of the last raid that was played, its answer, and the island that has paid: a raid that is tapped again after a lost answer has happened already.</summary>
    public string Token { get; set; } = "";
    public JObject? Answer { get; set; }
    public int Slot { get; set; }

    /// <summary>The dog searches once for each raid, however often it is asked.</summary>
    public bool IsKingSought { get; set; }
}

/// <summary>Coins taken from one of three islands; under one of them the cash king sleeps.</summary>
public sealed class Raid : IFeature
{
    private const int Slots = 3;
    private const int CatMultiple = 2;

    public void Register(Registry on)
    {
        on.Form("userweapon/steal", Steal);
        on.LoginData((player, data) =>
        {
            RaidRecord owed = player.Record<RaidRecord>();
            if (owed.Bet == 0)
                return;
            data["stealTarget"] = ToJson(player, owed);
            data["maxSteal"] = owed.Bet;
        });
    }

    /// <summary>Chooses the islands for the raid that was just won.</summary>
    public static JArray Begin(Player player, long bet)
    {
        World world = player.World;
        Player king = CashKing.Of(player);
        RaidRecord record = player.Record<RaidRecord>();
        record.Bet += bet;
        record.IsKingSought = false;
        record.Targets = [.. Bots.Near(player, Slots - 1, king.Uid).Select(bot => bot.Uid)];
        record.Targets.Insert(world.Dice.Next(Slots), king.Uid);
        return ToJson(player, record);
    }

    private static JArray ToJson(Player player, RaidRecord record) => new(record.Targets.Select(uid =>
    {
        Player target = player.World.Player(uid);
        return new JObject { ["orbelle"] = target.Record<IslandRecord>().ToJson(target.Amount(PropertyType.Shield)) };
    }));

    private static JObject Steal(Player player, Form form)
    {
        RaidRecord record = player.Record<RaidRecord>();
        string token = form.Text("time");
        int slot = (int)form.Number("id", -1);
        if (record.Answer != null && token != "" && token == record.Token)
            return Repeat(record, record.Answer, slot);
        if (record.Bet == 0 || slot is < 0 or >= Slots)
            throw new Refusal((int)ERROR.ErrInvalidParam);

        int sent = (int)form.Number("petId");
        int more = sent == Pets.Cat && Pets.UseSkill(player, sent) ? CatMultiple - 1 : 0;
        World world = player.World;
        long king = player.Record<CashKingRecord>().Uid;
        long bet = record.Bet;
        // What lies under each island; only the chosen one is taken.
        var loot = record.Targets.Select(uid => Loot(player, uid == king)).ToList();
        bool found = record.Targets[slot] == king;
        long kept = Take(player, world.Player(record.Targets[slot]), loot[slot]);
        // The coins that the victim's cat takes back are shown first, and then go.
        long shown = loot[slot] * (bet + more), back = kept * bet;
        shown += Pets.Share(player, Pets.Dog, shown);
        long won = shown - back;
        long money = player.Earn(PropertyType.Money, won).Total;
        Statistics.Count(player, "steal_total");
        Statistics.Count(player, found ? "steal_succ" : "steal_fail");
        Statistics.Count(player, "steal_money", won);
        Statistics.Count(player, "get_money", won);
        var data = new JObject
        {
            ["maxSteal"] = bet,
            ["multiple"] = more > 0 ? CatMultiple : 0,
            ["king"] = found,
            ["money"] = money,
            ["isChanged"] = found ? 1 : 0,
            ["petSubMoney"] = back,
            ["isShare"] = found ? 1 : 0,
            ["stealInfo"] = new JArray(record.Targets.Select((uid, index) =>
            {
                JObject card = PlayerCard.ToJson(world.Player(uid));
                card["king"] = uid == king;
                card["money"] = index == slot ? shown : loot[index] * bet;
                return card;
            })),
        };
        if (found)
        {
            world.Words.Remark(player, world.Player(king), ChatTalks.For(player).Dethroned);
            CashKing.Choose(player);
            data["nextTarget"] = CashKing.ToJson(player);
        }
        record.Bet = 0;
        SpinScores.Count(player, found ? SpinOutcome.RaidKing : SpinOutcome.RaidMissed, bet);
        (record.Token, record.Slot) = (token, slot);
        record.Answer = new JObject { ["ret"] = 0, ["data"] = data };
        if (sent > 0)
            record.Answer["currentEnergy"] = Pets.EnergyOf(player, sent);
        return record.Answer;
    }

    /// <summary>The player may tap another island than the first time: that one has given what was paid.</summary>
    private static JObject Repeat(RaidRecord record, JObject answer, int slot)
    {
        if (slot is < 0 or >= Slots)
            return answer;
        JToken islands = answer["data"]!["stealInfo"]!;
        (islands[slot], islands[record.Slot]) = (islands[record.Slot]!.DeepClone(), islands[slot]!.DeepClone());
        record.Slot = slot;
        return answer;
    }

    private static long Loot(Player player, bool isKing) => isKing
        ? CashKing.Of(player).Amount(PropertyType.Money)
        : Coins.InStepWithWheel(player, player.World.Dice.Next(20, 160) * 1000L);

    /// <summary>Takes coins from a player, who hears of it.</summary>
    /// <returns>What the victim's cat has got back.</returns>
    public static long Take(Player raider, Player target, long amount)
    {
        long held = target.Amount(PropertyType.Money);
        long kept = Math.Min(held, Pets.Share(target, Pets.Cat, Math.Min(held, amount)));
        long left = Math.Max(0, held - amount) + kept;
        long taken = held - left;
        target.SetAmount(PropertyType.Money, left);
        target.Record<BadGuysRecord>().RememberRaid(raider.Uid, raider.World.Now, taken);
        Statistics.Count(target, "stealed_total");
        Messages.Tell(target, kept > 0 ? MessageCenterType.PetStrikeBack : MessageCenterType.Stole, raider,
            new JObject { ["money"] = kept > 0 ? taken + kept : taken, ["petSubMoney"] = kept });
        raider.World.Notify(target.Uid, new JObject
        {
            ["msgType"] = "UserSteal",
            ["name"] = raider.Record<AccountRecord>().Name,
            ["curMoney"] = left,
            ["stealMoney"] = taken,
            ["petSubMoney"] = kept,
        });
        return kept;
    }
}
