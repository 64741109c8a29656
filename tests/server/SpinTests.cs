/*
 * Plays the wheel and what follows from it: payouts, refusals, energy that returns with time,
 * function cards, raids and attacks. State is prepared directly on the server through Change, then
 * the client acts over the socket or by forms, and the answers are compared with amounts worked
 * out here. Spins go through the game socket, while raids, attacks and the energy query are forms.
 * The clock is moved by hand, so waiting for energy costs no real time.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server.Tests;

public sealed class SpinTests : PlayerTest
{
    /// <summary>
    /// Writes the amount straight into the player on the server, so a test begins from a known
    /// balance whatever was won before.
    /// </summary>
    private void Set(PropertyType type, long amount) => Test.Server.Change(Client.Uid, player => player.SetAmount(type, amount));

    private Task<GameSpinWheelRsp> Spin(long bet = 1, PropertyType card = PropertyType.Init) =>
        Client.Ask<GameSpinWheelRsp>(CMD.GameSpinWheelReq, new GameSpinWheelReq { Bet = bet, CardID = card });

    [Fact]
    public async Task EverySpinPaysWhatItsSlotShows()
    {
        // The slots come from the login answer, so payouts are judged by what the client is shown
        // and not by a second table in the test.
        var slots = (JArray)(await Client.Post("gameInfo/login"))["zhuanpan"]!["info"]!;
        var seen = new Dictionary<long, int>();
        // These three are the test's own books, carried from spin to spin. A single wrong payout
        // would make the comparison fail at that spin. The energy cannot run out: 750 spins at 1
        // and 750 at 3 cost 3000 in all.
        long energy = 1_000_000, money = 0, shields = 0;
        Test.Server.Change(Client.Uid, player => player.Record<IslandRecord>().Id = 2);
        Set(PropertyType.Energy, energy);
        Set(PropertyType.Money, money);
        Set(PropertyType.Shield, shields);
        for (int i = 0; i < 1500; i++)
        {
            long bet = i % 2 == 0 ? 1 : 3;
            GameSpinWheelRsp spin = await Spin(bet);
            Assert.Equal(0, spin.Head.Code);
            // ResultID counts from 1, the array from 0.
            JToken slot = slots[(int)spin.ResultID - 1];
            long won = (long)slot["value"]! * bet;
            energy -= bet;
            switch ((string)slot["type"]!)
            {
                case "money":
                    money += won;
                    break;
                case "tili":
                    energy += won;
                    break;
                case "shield":
                    // No more than 3 shields are held and the surplus is paid as energy. With 2
                    // shields and 3 won, 2 energy are added and the shields stay at 3. The energy
                    // has to be worked out first, because the next line overwrites the old number
                    // of shields.
                    energy += Math.Max(0, shields + won - 3);
                    shields = Math.Min(3, shields + won);
                    break;
                case "fire":
                    // An attack or a raid pays nothing yet; the spin only carries its targets, as
                    // JSON text inside the reply. The balances below must therefore show just the
                    // cost of the bet.
                    Assert.NotNull(JObject.Parse(spin.PHPStealFireInfo)["_d"]!["data"]!["fireTarget"]!["orbelle"]);
                    break;
                case "steal":
                    Assert.Equal(3, JObject.Parse(spin.PHPStealFireInfo)["_d"]!["data"]!["stealTarget"]!.Count());
                    break;
            }
            Assert.Equal((energy, money, shields), (spin.RemainEnergy, spin.RemainMoney, spin.RemainShield));
            seen[spin.ResultID] = seen.GetValueOrDefault(spin.ResultID) + 1;
        }
        // In 1500 spins each of the ten slots has to turn up, the first in about 13 to 22 percent
        // of them and the last in about 1 to 4 percent.
        Assert.Equal(10, seen.Count);
        Assert.InRange(seen[1], 200, 330);
        Assert.InRange(seen[10], 10, 60);
    }

    [Theory]
    [InlineData(0, 50)]
    [InlineData(-3, 50)]
    [InlineData(7, 50)]     // no such multiple
    [InlineData(5, 4)]      // cannot be paid
    [InlineData(1, 0)]
    public async Task ARefusedSpinTakesNothing(long bet, long energy)
    {
        Test.Server.Change(Client.Uid, player => player.Record<IslandRecord>().Id = 2);
        Set(PropertyType.Energy, energy);
        Assert.NotEqual(0, (await Spin(bet)).Head.Code);
        // The balance is read from the server's player and not from the refusal, so a spin that
        // charges and then fails would be noticed.
        Assert.Equal(energy, Test.Server.Change(Client.Uid, player => player.Amount(PropertyType.Energy)));
    }

    [Fact]
    public async Task EnergyComesBackByTheHourUpToTheCap()
    {
        Set(PropertyType.Energy, 50);
        GameSpinWheelRsp spin;
        // A spin may win energy itself. It is repeated from 41 until one leaves exactly 40, which
        // means that only the bet was taken.
        do
        {
            Set(PropertyType.Energy, 41);
            spin = await Spin();
        }
        while (spin.RemainEnergy != 40);
        Assert.Equal(3600, spin.RecoverSec);
        Time.Advance(TimeSpan.FromMinutes(90));
        JToken data = (await Client.Post("zhuanpan/exchange"))["data"]!;
        // Energy comes in steps of 6 for each full hour. After 90 minutes one step is done, 40 + 6
        // = 46, and 1800 seconds of the next hour remain.
        Assert.Equal((46, 1800), ((long)data["tili"]!, (long)data["time"]!));
        Time.Advance(TimeSpan.FromMinutes(30));
        data = (await Client.Post("zhuanpan/exchange"))["data"]!;
        // The second step would lead to 52 but stops at the cap of 50, and at the cap there is no
        // time left to report.
        Assert.Equal(50, (long)data["tili"]!);
        Assert.Null(data["time"]);
    }

    [Fact]
    public async Task ACardChangesOneSpinAndIsGone()
    {
        Test.Server.Change(Client.Uid, player => FunctionCards.Give(player, PropertyType.FireCard, TimeSpan.FromMinutes(5)));
        Assert.Single((await Client.Ask<FunctionCardInfoRsp>(CMD.FunctionCardInfoReq, new FunctionCardInfoReq())).Data.Fires);
        Set(PropertyType.Energy, 1000);
        GameSpinWheelRsp spin = await Spin(card: PropertyType.FireCard);
        // With the fire card named, the wheel may only end in an attack or in money.
        Assert.True(spin.ResultType is WheelResultType.Fire or WheelResultType.Money);
        Assert.Empty((await Client.Ask<FunctionCardInfoRsp>(CMD.FunctionCardInfoReq, new FunctionCardInfoReq())).Data.Fires);
        // The client may name it again: that spin is a plain one.
        Assert.Equal(0, (await Spin(card: PropertyType.FireCard)).Head.Code);
    }

    [Fact]
    public async Task ARaidAndAnAttackPayOnceAndSurviveANewLogin()
    {
        Test.Server.Change(Client.Uid, player => Raid.Begin(player, 2));
        JObject data = await Client.Post("gameInfo/login");
        // The raid begun on the server has to appear in a fresh login, with its three targets and
        // the multiple 2 it was begun with.
        Assert.Equal((3, 2), (data["stealTarget"]!.Count(), (int)data["maxSteal"]!));
        JToken raid = (await Client.Post("userweapon/steal", ("id", 1), ("time", 77)))["data"]!;
        Assert.Single(raid["stealInfo"]!, entry => (bool)entry["king"]!);
        long money = (long)raid["money"]!;
        // The money in the answer is the whole balance after the raid: the 200,000 held before
        // plus the loot of the chosen entry.
        Assert.Equal(200_000 + (long)raid["stealInfo"]![1]!["money"]!, money);
        // The answer was lost and the player taps again: the raid has happened.
        Assert.Equal(money, (long)(await Client.Post("userweapon/steal", ("id", 2), ("time", 77)))["data"]!["money"]!);
        // With time 77 the finished raid is told again, even for another id. Time 78 asks for a
        // new raid, and there is none.
        Assert.NotEqual(0, (int)(await Client.Post("userweapon/steal", ("id", 2), ("time", 78)))["ret"]!);

        JObject target = Test.Server.Change(Client.Uid, player => Attack.Begin(player, 3));
        // Picks the first building that has a level and is not in state 2. Adding 1 turns the
        // index into the id the form expects, as ids count from 1.
        int part = target["orbelle"]!["building"]!.ToList().FindIndex(part => (int)part["lv"]! > 0 && (int)part["st"]! != 2) + 1;
        JObject hit = await Client.Post("userweapon/attack", ("puid", target["uid"]!), ("id", part), ("attackType", 0), ("time", 5));
        // Both 0 and 1 are answers of an attack that took place, and the reward must be booked in
        // either case.
        Assert.InRange((int)hit["ret"]!, 0, 1);
        Assert.Equal(3, (int)hit["maxFire"]!);
        Assert.Equal(money + (long)hit["reward"]!, (long)hit["money"]!);
        Assert.Null((await Client.Post("gameInfo/login"))["fireTarget"]);
        // The attack is used up, so the same form must now get neither of the two codes.
        Assert.NotInRange((int)(await Client.Post("userweapon/attack", ("puid", target["uid"]!), ("id", part), ("time", 5)))["ret"]!, 0, 1);
    }
}
