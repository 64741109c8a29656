/*
 * Counts the icons the server puts on the main screen over thirty days, for players on different
 * islands, with and without membership. The test prepares one account, then logs in anew for each
 * day, reads "activity/list" and sorts its entries into corners with CornerOf. Each corner is held
 * to its own room and the whole screen to a common limit.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server.Tests;

public sealed class MainScreenTests
{
    /// <summary>
    /// These are the values of "location" in the server's answer, so they cannot be renumbered here
    /// alone.
    /// </summary>
    private const int TopLeft = 1, TopRight = 2, BottomRight = 5, BottomLeft = 6;

    /// <summary>More would hide the wheel. Clients add two of their own: the album on the left, the energy bottle on the right.</summary>
    private const int Most = 12, OfClients = 2;

    /// <summary>So many icons of the servers have room above each other in each corner.</summary>
    private static readonly Dictionary<int, int> s_room = new() { [TopLeft] = 4, [TopRight] = 4, [BottomRight] = 1, [BottomLeft] = 3 };

    [Theory]
    [InlineData(1, false)]
    [InlineData(2, false)]
    [InlineData(4, false)]
    [InlineData(6, true)]
    [InlineData(9, false)]
    [InlineData(15, true)]
    [InlineData(30, true)]
    public async Task NoDayHasMoreIconsThanRoom(int island, bool isMember)
    {
        var time = new ManualTime();
        await using TestServer test = await TestServer.Start(time: time, neighbours: true);
        using TestClient client = await TestClient.LoggedIn(test.Server);
        test.Server.Change(client.Uid, player =>
        {
            player.Record<AccountRecord>().GuideComplete = true;
            player.Record<IslandRecord>().Id = island;
            if (island > 4)
                player.Record<ModulesRecord>().Open.AddRange(["bet", "pet", "family", "miner", "dungeon", "magicTree", "pic"]);
            if (isMember)
                Membership.Extend(player, 60);
        });
        // Steps of 25 hours move the login one hour later each day, so the thirty days also pass
        // through each hour of the clock.
        for (int day = 0; day < 30; day++, time.Advance(TimeSpan.FromHours(25)))
        {
            using TestClient today = await TestClient.LoggedIn(test.Server, client.PreLogin.GuestToken);
            var data = (JObject)(await today.Post("activity/list"))["data"]!;
            // Properties that are arrays count as places, and entries in no known corner are
            // dropped. A lookup gives an empty sequence for a missing corner, so the counts below
            // need no check.
            var corners = data.Properties().Where(static place => place.Value is JArray).SelectMany(static place => place.Value.Select(entry => (Corner: CornerOf(place.Name, entry), Id: (string)entry["id"]!)))
                .Where(entry => s_room.ContainsKey(entry.Corner)).ToLookup(static entry => entry.Corner, static entry => entry.Id);
            Assert.NotEmpty(corners[TopRight]);
            // A collecting icon must hold something for this island: at least one entry whose
            // "open" is no higher than it, a missing "open" counting as 0.
            if (corners[TopRight].Contains("packCollect"))
                Assert.Contains(data.Descendants().OfType<JObject>(), entry => entry["packCollect"] != null && ((int?)entry["open"] ?? 0) <= island);
            // Twelve less the clients' two leaves ten. The rooms add up to 4 + 4 + 1 + 3 = 12, so
            // full corners alone would pass the check below and still be too many.
            Assert.True(corners.Sum(static corner => corner.Count()) + OfClients <= Most, $"day {day}: {string.Join(' ', corners.SelectMany(static corner => corner))}");
            foreach ((int corner, int room) in s_room)
                Assert.True(corners[corner].Count() <= room, $"day {day}, corner {corner}: {string.Join(' ', corners[corner])}");
        }
    }

    /// <summary>
    /// What lies inside the collecting icon gets 0 and takes no room. Otherwise an explicit
    /// location wins over the place: an entry under "left" with location 6 counts as bottom left.
    /// </summary>
    private static int CornerOf(string place, JToken entry) => entry["packCollect"] != null ? 0 : (int?)entry["location"] ?? place switch { "left" => TopLeft, "right" => TopRight, _ => 0 };
}
