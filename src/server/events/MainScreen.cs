using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

/// <summary>
/// Keeps the wheel free. Features say what runs; here stands which of it has an icon of its own, which a page among the events,
/// and which a place in the collection of packs.
/// </summary>
internal static class MainScreen
{
    private const string Packs = "packCollect";
    private const int Right = 2, Page = 3, PacksWeight = 500;

    private static readonly (string Id, int Location)[] s_doors =
    [
        (CoinMiner.Id, Page), (OrderBoard.Id, Page), (ScratchCards.Id, Page),
        (StarCompetition.Id, ActivityList.BottomLeft), (CardFlip.Id, ActivityList.BottomLeft),
        // The menu leads to friends, the settings to the account, the album to what is on for its cards.
        ("friend", ActivityList.Nowhere), ("bindingFB", ActivityList.Nowhere), (CardRecovery.Id, ActivityList.Nowhere), (Boosts.Sets, ActivityList.Nowhere),
    ];

    /// <summary>Nobody learns nine doors at once: each feature that opens brings one or two along.</summary>
    private static readonly (string Id, string Module)[] s_later = [(SeasonPass.Id, "bet"), (GiftBoxes.Id, "bet"), ("chat", "pet")];
    private const string PacksModule = "family";

    /// <summary>From the top of the collection on.</summary>
    private static readonly string[] s_packs = [QuickGiftBox.Id, Membership.Id, DailyPackage.Id, MultiPay.Id, SixStagePack.Id, HolidayPackage.Id, StagePack.Id, ChoiceOfPacks.Id, ThemePacks.Id, GiftBoxes.Id];

    public static void Arrange(Player player, JObject data)
    {
        var list = (JArray)data["activity"]!;
        bool hasPacks = false, hasGreatEvent = data["right"]!.Any(static entry => (string?)entry["id"] is TreasureDraw.Id or TreasureHunt.Id);
        // The lock that tells what opens next needs its icon.
        bool hasLock = Modules.Next(player) != null;
        // The club is an offer until it is bought, then a place to come to every day.
        bool hasClub = Membership.IsMember(player) && !hasGreatEvent && !hasLock, isFull = hasClub || hasGreatEvent;
        foreach (JObject entry in data.Properties().SelectMany(static place => place.Value.Children<JObject>()).ToList())
        {
            string id = (string)entry["id"]!;
            if (Array.Find(s_later, later => later.Id == id) is { Id: not null } later && !Modules.IsOpen(player, later.Module)
                || Array.IndexOf(s_packs, id) >= 0 && id != GiftBoxes.Id && !Modules.IsOpen(player, PacksModule))
            {
                entry.Remove();
                continue;
            }
            if (id == Membership.Id && hasClub)
            {
                (entry["location"], entry["weight"]) = (Right, PacksWeight - 1);
                continue;
            }
            int rank = s_packs.Length - Array.IndexOf(s_packs, id);
            // The film boxes have a door of their own while there is room.
            if (rank <= s_packs.Length && (id != GiftBoxes.Id || isFull))
            {
                (entry["location"], entry["packCollect"]) = (Right, rank);
                // A door that opens on an empty list is none.
                hasPacks |= id == QuickGiftBox.Id ? QuickGiftBox.IsOpen(player) : ((int?)entry["open"] ?? 0) <= player.Record<IslandRecord>().Id;
                Move(entry, list);
            }
            // When all is open the left side is full.
            else if (id == GiftBoxes.Id && !hasLock)
            {
                entry["location"] = Right;
                Move(entry, list);
            }
            // A boost that was won shows that it runs.
            else if (Array.Find(s_doors, door => door.Id == id) is { Id: not null } door && Events.Running(player, id) is not { Item: > 0 })
            {
                if (door.Location == Page)
                    entry.Remove("location");
                else
                    entry["location"] = door.Location;
                Move(entry, list);
            }
        }
        if (hasPacks)
            list.Add(new JObject { ["id"] = Packs, ["location"] = Right, ["weight"] = PacksWeight });
    }

    private static void Move(JObject entry, JArray list)
    {
        if (entry.Parent == list)
            return;
        entry.Remove();
        list.Add(entry);
    }
}
