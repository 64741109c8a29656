/*
 * Checks that a player may enter his own clan again without harm, while another clan refuses him.
 */
namespace Snoutkin.Server.Tests;

public sealed class ClanDoorTests
{
    [Fact]
    public async Task WhoeverIsInAlreadyIsLetInAgain()
    {
        await using TestServer test = await TestServer.Start();
        test.Server.Change(77, static player =>
        {
            Clan whales = Clan.Found(player.World.Player(78), "Whales", 1, ClanDoor.Open, 0), crabs = Clan.Found(player.World.Player(79), "Crabs", 1, ClanDoor.Open, 0);
            // The answer to the first knock was lost.
            ClanDoors.Enter(player, whales);
            // It must not throw: whoever missed the answer asks again, and is a member by then.
            ClanDoors.Enter(player, whales);
            Assert.Equal(whales.Id, Clan.Of(player)!.Id);
            Assert.Throws<Refusal>(() => ClanDoors.Enter(player, crabs));
        });
    }
}
