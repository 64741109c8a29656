using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

public sealed class TutorialRecord
{
    /// <summary>The furthest step that was reported, and the island it was played on.</summary>
    public int Step { get; set; }
    public int Island { get; set; } = 1;

    /// <summary>Whom the wheel shows as the cash king when the tutorial is over.</summary>
    public long King { get; set; }
}

/// <summary>
/// The tutorial plays inside the client. The server lends it other players' faces, hears how far it is, and takes over what the
/// player has when it ends.
/// </summary>
public sealed class Tutorial : IFeature
{
    // More than the tutorial can give, so that nobody writes a fortune into the last report.
    private const long MostMoney = 5_000_000;
    private const long MostEnergy = 200;
    private const int LastIsland = 2;

    /// <summary>The client knows this face and these coins by heart; the name comes from the fourth role.</summary>
    internal const int KingPicture = 13;
    private const int KingRole = 3;
    private const long KingMoney = 709_100;

    /// <summary>What the raid of the last spins finds: enough to build something, not everything.</summary>
    private const long SecondLoot = 320_000;

    public void Register(Registry on)
    {
        on.Form("guideV2/getRoles", Roles, atOnce: true);
        on.Form("guideV2/report", Report, atOnce: true);
    }

    private static JObject Roles(Player player, Form form)
    {
        List<Player> bots = Bots.Random(player.World, 7, Bots.LookAlikes(player));
        Player[] kings = [.. Bots.All(player.World).Where(bot => bot.Record<AccountRecord>().Picture == KingPicture && !bots.Exists(other => other.Uid == bot.Uid))];
        bots[KingRole] = kings[player.World.Dice.Next(kings.Length)];
        bots[6].SetAmount(PropertyType.Money, SecondLoot);
        player.Record<TutorialRecord>().King = bots[KingRole].Uid;
        JObject Face(Player bot)
        {
            JObject card = PlayerCard.ToJson(bot);
            card["money"] = bot.Amount(PropertyType.Money);
            return card;
        }
        return new JObject
        {
            ["data"] = new JObject { ["roles"] = new JArray(bots.Take(6).Select(Face)), ["nextCashKing"] = Face(bots[6]) },
        };
    }

    private static JObject Report(Player player, Form form)
    {
        AccountRecord account = player.Record<AccountRecord>();
        TutorialRecord tutorial = player.Record<TutorialRecord>();
        int step = (int)form.Number("step");
        bool complete = form.Number("isComplete") == 1;
        // Reports can overtake each other, and the last one counts once.
        if (account.GuideComplete || (step < tutorial.Step && !complete))
            return [];
        int island = (int)Math.Clamp(form.Number("curOrbelle", 1), 1, LastIsland);
        if (complete)
            TakeOver(player, form, island, sameIsland: island == tutorial.Island);
        tutorial.Step = step;
        tutorial.Island = island;
        account.GuideComplete = complete;
        return [];
    }

    /// <param name="sameIsland">When the island has just changed, the parts in the report still are those of the one before.</param>
    private static void TakeOver(Player player, Form form, int id, bool sameIsland)
    {
        IslandRecord island = player.Record<IslandRecord>();
        island.Id = id;
        island.Parts = IslandRecord.NewParts();
        string[] parts = sameIsland ? form.Text("buildings").Split(',') : [];
        for (int i = 0; i < Math.Min(parts.Length, IslandRecord.PartCount); i++)
        {
            string[] values = parts[i].Split('_');
            if (values.Length < 2 || !int.TryParse(values[0], out int level) || !int.TryParse(values[1], out int status))
                continue;
            island.Parts[i].Level = Math.Clamp(level, 0, IslandRecord.MaxLevel);
            island.Parts[i].Status = (BuildingStatus)Math.Clamp(status, 0, (int)BuildingStatus.Destroy);
        }
        if (id == LastIsland && player.Record<TutorialRecord>().King is > 0 and var king)
            CashKing.Crown(player, king, KingMoney);
        player.SetAmount(PropertyType.Money, Math.Clamp(form.Number("money"), 0, MostMoney));
        player.SetAmount(PropertyType.Energy, Math.Clamp(form.Number("tili"), 0, MostEnergy));
        player.SetAmount(PropertyType.Shield, Math.Clamp(form.Number("shield"), 0, Wheel.MaxShields(player)));
    }
}
