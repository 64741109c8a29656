/*
 * Lets a raid, a pet, a clan and a mining event act on one player inside a single Change, then
 * reads which messages they left and in which order.
 */
using Snoutkin.Protocol;

namespace Snoutkin.Server.Tests;

public sealed class MessageTests
{
    /// <summary>Each of these has words of its own in the message centre.</summary>
    [Fact]
    public async Task PetsClansAndTheMineTellWhatTheyDid()
    {
        await using TestServer test = await TestServer.Start();
        using TestClient client = await TestClient.LoggedIn(test.Server);
        test.Server.Change(client.Uid, static player =>
        {
            Player other = player.World.Player(78);
            player.SetAmount(PropertyType.Money, 1000);
            // 1000 coins cover both raids of 400. The first meets no pet and gives Stole; the
            // second meets the cat and gives PetStrikeBack, with the returned amount as
            // petSubMoney.
            Raid.Take(other, player, 400);
            Pets.Give(player, Pets.Cat);
            long back = Raid.Take(other, player, 400);

            Clan clan = Clan.Found(other, "Whales", 1, ClanDoor.Asks, 0);
            ClanDoors.Enter(player, clan);
            ClanDoors.Decide(clan, player, isWelcome: true);

            Events.Start(player, CoinMiner.Id, 60);
            CoinMinerRecord mine = player.Record<CoinMinerRecord>();
            (mine.Run, mine.RowsBefore) = (Events.Last(player, CoinMiner.Id)!.Run, 2000);
            // Starting the event again closes the run before it. The record was set to that run
            // with 2000 rows, so a rank reward with energy is due.
            Events.Start(player, CoinMiner.Id, 60);

            List<Message> told = player.Record<MessagesRecord>().Messages;
            Assert.Equal([MessageCenterType.Stole, MessageCenterType.PetStrikeBack, MessageCenterType.ClanApplyPass, MessageCenterType.CoinMinerRankReward], told.Select(static message => message.Kind));
            Assert.Equal((400, back, "Whales"), ((long)told[1].Details["money"]!, (long)told[1].Details["petSubMoney"]!, (string?)told[2].Details["name"]));
            Assert.True(back > 0 && told[3].Rewards[PropertyType.Energy] > 0);
        });
    }
}
