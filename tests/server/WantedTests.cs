/*
 * Checks attacks, thefts and warrants between a player and the bot 20005, and what a mine yields
 * over time. Some tests call the server's rules directly inside Change, while the warrant and mine
 * tests send form requests and compare the JSON answers. Each test builds on the state its earlier
 * steps left, so the order of requests and of clock advances matters.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server.Tests;

/// <summary>What players do to each other, and the mine that works meanwhile.</summary>
public sealed class WantedTests : PlayerTest
{
    private const long Villain = 20005;

    [Fact]
    public void AShellMeetsMiniShieldThenShieldThenTheWalls()
    {
        Change(player =>
        {
            Player bot = player.World.Player(Villain);
            IslandPart part = player.Record<IslandRecord>().Parts[0];
            (part.Level, part.MiniShield) = (2, true);
            player.SetAmount(PropertyType.Shield, 1);
            // The Select is lazy: the four strikes happen in order while Assert.Equal walks
            // through them. Each defence stops one strike, and the last two get through.
            Assert.Equal([Defense.MiniShield, Defense.Shield, Defense.None, Defense.None],
                Enumerable.Range(0, 4).Select(_ => Attack.Strike(bot, player, 0)));
            // Two open hits leave a part of level 2 damaged but still at level 2. At level 1, one
            // more hit on the damaged part brings it to 0 and destroys it.
            Assert.Equal((2, BuildingStatus.Damage), (part.Level, part.Status));
            part.Level = 1;
            Attack.Strike(bot, player, 0);
            Assert.Equal((0, BuildingStatus.Destroy), (part.Level, part.Status));
            return true;
        });
    }

    [Fact]
    public async Task AWarrantMakesABadGuyPayForItsAttacksOnly()
    {
        Change(player =>
        {
            player.SetAmount(PropertyType.Wanted, 1);
            Raid.Take(player.World.Player(Villain), player, 50_000);
            return true;
        });
        // The bot has stolen once and never attacked, so it is listed with 0 attacks and 1 theft.
        JToken guy = Assert.Single((await Client.Post("tongji/list"))["data"]!["list"]!["week"]!);
        Assert.Equal((Villain, 0, 1, 1), ((long)guy["uid"]!, (int)guy["attack"]!, (int)guy["steal"]!, (int)guy["canTj"]!));
        Assert.Equal(0, (int)(await Client.Post("tongji/use", ("puid", Villain), ("tjProps", "tongjiling")))["ret"]!);
        // The single warrant went with the first use, so the second is refused and the check then
        // shows tongjiling at 0 and tjl2 at 1.
        Assert.NotEqual(0, (int)(await Client.Post("tongji/use", ("puid", Villain), ("tjProps", "tongjiling")))["ret"]!);
        JToken check = (await Client.Post("tongji/checkTj", ("puid", Villain)))["data"]!;
        Assert.Equal((0, 1), ((int)check["tongjiling"]!, (int)check["tjl2"]!));
        Assert.Equal(0, (int)(await Client.Post("tongji/get", ("srcuid", Client.Uid), ("dstuid", Villain)))["ret"]!);

        JObject target = Change(player =>
        {
            Bots.Build(player.World.Player(Villain), new Random(1));
            return Attack.Begin(player, 1);
        });
        // The wanted bot stands under "tongji" and not in the ordinary revenge list, as it has
        // attacked nobody here.
        Assert.Equal(Villain, (long)Assert.Single(target["revenge"]!["tongji"]!)["uid"]!);
        Assert.Empty(target["revenge"]!["list"]!);
        JObject hit = await Client.Post("userweapon/attack", ("puid", Villain), ("id", 1), ("attackType", 3), ("time", 1));
        Assert.Equal(150_000, (long)hit["tongjiReward"]!);
        // The same "tongji/get" request that was accepted above is refused once three days have
        // passed.
        Time.Advance(TimeSpan.FromDays(3));
        Assert.NotEqual(0, (int)(await Client.Post("tongji/get", ("srcuid", Client.Uid), ("dstuid", Villain)))["ret"]!);
    }

    [Fact]
    public void WhoHasDeletedTheAccountIsNoTargetAnyMore()
    {
        Change(player =>
        {
            player.Record<BadGuysRecord>().RememberAttack(Villain, player.World.Now);
            Assert.Single(Attack.Begin(player, 1)["revenge"]!["list"]!);
            // The remembered attack stays in the record; clearing the registration alone takes the
            // bot off the list.
            player.World.Player(Villain).Record<AccountRecord>().Registered = 0;
            Assert.Empty(Attack.Begin(player, 1)["revenge"]!["list"]!);
            return true;
        });
    }

    [Fact]
    public void TheWeekOfBadGuysBeginsOnMonday()
    {
        long wednesday = new DateTimeOffset(2026, 12, 23, 12, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds();
        var record = new BadGuysRecord();
        int AttacksBy(int days)
        {
            // The record is shared by the calls, so the count grows from one to the next, and the
            // days must be given in rising order.
            record.RememberAttack(Villain, wednesday + days * 86400);
            return record.Guys[0].WeekAttacks;
        }
        // Counted from Wednesday, the offsets 0, 1, 4 and 5 are Wednesday, Thursday, Sunday and
        // Monday. Sunday still adds to the old week, giving 3, and Monday starts again at 1.
        Assert.Equal([1, 2, 3, 1], new[] { 0, 1, 4, 5 }.Select(AttacksBy));
    }

    [Fact]
    public async Task TheMineDigsWhileNobodyLooks()
    {
        Assert.Equal((-2, 50), ((int)(await Client.Post("usergold/get"))["ret"]!, (int)(await Client.Post("usergold/get"))["starLimit"]!));
        Change(player =>
        {
            player.Record<ModulesRecord>().Open.Add(Modules.Miner);
            player.Record<IslandRecord>().Id = 3;
            player.SetAmount(PropertyType.Money, 500_000);
            return true;
        });
        // The first level costs 300,000 of the 500,000 coins. Tuple parts are evaluated from left
        // to right, so the stars are read after the upgrade.
        Assert.Equal((200_000, 51), ((long)(await Client.Post("usergold/levelUp", ("id", 1), ("level", 1)))["money"]!, Change(player => player.Record<IslandRecord>().Stars)));
        // Asking for the same level again takes no more money.
        Assert.Equal(200_000, (long)(await Client.Post("usergold/levelUp", ("id", 1), ("level", 1)))["money"]!);
        Assert.NotEqual(0, (int)(await Client.Post("usergold/levelUp", ("id", 3), ("level", 1)))["ret"]!);
        // The mine is read after each hour, so coins lost at a reading would add up; at most ten
        // may be missing after twelve hours.
        for (int i = 0; i < 12; i++)
        {
            Time.Advance(TimeSpan.FromHours(1));
            await Client.Post("usergold/get");
        }
        Assert.InRange((long)(await Client.Post("usergold/get"))["curGold"]!, 99_990, 100_000);
        // The request asks for 100,100, more than has been dug, yet the money rises from 200,000
        // to 300,000 at most: what lies in the mine is the limit.
        Assert.InRange((long)(await Client.Post("usergold/getGold", ("gold", 100_100)))["money"]!, 299_990, 300_000);
    }
}
