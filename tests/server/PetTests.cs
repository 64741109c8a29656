/*
 * Follows pets through hatching, feeding, helping and their toys, partly by the client's requests
 * and partly by calling Pets, Raid and Attack inside Change. PlayerTest supplies the server, the
 * logged-in client and the clock; the set-up here adds the open pet feature and 500 diamonds, from
 * which the expected balances are reckoned. In the JSON answers a ret of 0 means that the request
 * was accepted.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server.Tests;

/// <summary>What pets cost, eat and bring.</summary>
public sealed class PetTests : PlayerTest
{
    public override async Task InitializeAsync()
    {
        // The base must run first, because Change needs its server and client.
        await base.InitializeAsync();
        Change(static player =>
        {
            player.Record<ModulesRecord>().Open.Add("pet");
            player.SetAmount(PropertyType.Diamond, 500);
            return true;
        });
    }

    /// <summary>
    /// Way 1 asks for a free egg and way 2 pays with diamonds; the result is the answer's ret.
    /// </summary>
    private async Task<int> Hatch(int pet, int way) => (int)(await Client.Post("pet/gain", ("type", 1), ("activeWay", way), ("petId", pet)))["ret"]!;

    [Fact]
    public async Task EggsAreAPresentThenFreeNowAndThenOrPaid()
    {
        Assert.Equal(Pets.Dog, (int)(await Client.Post("pet/gain", ("type", 1), ("newer", 1)))["petInfo"]!["id"]!);
        // The cat uses up the free egg, so the bear is refused one and has to be paid for. A pet
        // already owned cannot be bought again.
        Assert.Equal(0, await Hatch(Pets.Cat, way: 1));
        Assert.NotEqual(0, await Hatch(Pets.Bear, way: 1));
        Assert.Equal(0, await Hatch(Pets.Bear, way: 2));
        Assert.NotEqual(0, await Hatch(Pets.Bear, way: 2));
        Time.Advance(TimeSpan.FromDays(3));
        // Three days later a free egg is due, yet the dragon is not to be had that way. The
        // refusal does not use the egg up, since the elephant still gets it.
        Assert.NotEqual(0, await Hatch(Pets.Dragon, way: 1));
        Assert.Equal(0, await Hatch(Pets.Dragon, way: 2));
        Assert.Equal(0, await Hatch(Pets.Elephant, way: 1));
        Assert.NotEqual(0, await Hatch(6, way: 2));
        // Only the bear and the dragon were paid for, together 400 of the 500 diamonds; refused
        // requests cost nothing.
        Assert.Equal(100, Change(static player => player.Amount(PropertyType.Diamond)));
    }

    [Fact]
    public async Task CakeTeachesAndSnacksStrengthen()
    {
        Change(static player =>
        {
            Pets.Give(player, Pets.Dog);
            player.SetAmount(PropertyType.PetExp, 200);
            return true;
        });
        JToken pet = null!;
        for (int cake = 0; cake < 3; cake++)
            pet = (await Client.Post("pet/feed", ("itemId", "petFeedExp"), ("petId", Pets.Dog)))["petInfo"]!;
        Assert.Equal((2, 0), ((int)pet["lv"]!, (int)pet["exp"]!));
        for (int cake = 0; cake < 160; cake++)
            pet = (await Client.Post("pet/feed", ("itemId", "petFeedExp"), ("petId", Pets.Dog)))["petInfo"]!;
        // 163 of the 200 cakes have been fed by now, so the result does not come from an empty
        // stock.
        Assert.Equal((10, 550), ((int)pet["lv"]!, (int)pet["exp"]!));
        Assert.NotEqual(0, (int)(await Client.Post("pet/feed", ("itemId", "petFeedEnergy"), ("petId", Pets.Dog)))["ret"]!);
        Assert.NotEqual(0, (int)(await Client.Post("pet/feed", ("itemId", "money"), ("petId", Pets.Dog)))["ret"]!);
    }

    [Fact]
    public void APetHelpsOnlyAtThePlayersSideAndAwake()
    {
        Change(static player =>
        {
            Pets.Give(player, Pets.Bear);
            Pets.Give(player, Pets.Cat);
            return true;
        });
        // The bear was given first and stays at the player's side; the cat is owned but does not
        // help.
        Assert.Equal((3, 0), Change(static player => (Pets.Help(player, Pets.Bear), Pets.Help(player, Pets.Cat))));
        Time.Advance(TimeSpan.FromHours(10));
        // Only the pet at the side gets hungry: the bear loses 20 in ten hours, two an hour, and
        // after 50 hours it has nothing left and stops helping.
        Assert.Equal((80, 100), Change(static player => (Pets.EnergyOf(player, Pets.Bear), Pets.EnergyOf(player, Pets.Cat))));
        Time.Advance(TimeSpan.FromHours(40));
        Assert.Equal((0, 0), Change(static player => (Pets.EnergyOf(player, Pets.Bear), Pets.Help(player, Pets.Bear))));
    }

    /// <summary>Each pet's own way of bringing or keeping something, all of it a tenth here.</summary>
    [Theory]
    [InlineData(Pets.Cat, 910_000)]
    [InlineData(Pets.Bear, 900_000)]
    public void TheCatTakesBackWhatRaidersSteal(int pet, long left) => Assert.Equal(left, Change(player =>
    {
        Pets.Give(player, pet);
        player.SetAmount(PropertyType.Money, 1_000_000);
        // The raid takes 100,000 of the million. The bear leaves it at 900,000, while the cat
        // brings back a tenth of the loot, 10,000, which makes 910,000.
        Raid.Take(player.World.Player(20005), player, 100_000);
        return player.Amount(PropertyType.Money);
    }));

    [Fact]
    public void TheElephantStopsSomeShells()
    {
        int stopped = Change(static player =>
        {
            Pets.Give(player, Pets.Elephant);
            player.Record<PetsRecord>().Pets[Pets.Elephant].Level = 10;
            player.Record<PetsRecord>().Toys[Pets.Elephant] = new Toy { Level = 3 };
            Player bot = player.World.Player(20005);
            return Enumerable.Range(0, 1000).Count(_ => Attack.Strike(bot, player, 0) == Defense.Pet);
        });
        // Chance decides each strike, so of 1000 strikes between 14 and 24 in a hundred must be
        // stopped by the pet at this level and with this toy.
        Assert.InRange(stopped, 140, 240);
    }

    [Fact]
    public async Task TheFirstToyIsTheDogsAndTheNextOneCosts()
    {
        JObject first = await Client.Post("toy/pick");
        Assert.Equal((1, Pets.Dog, null), ((int)first["type"]!, (int)first["data"]!["id"]!, (int?)first["data"]!["tmoney"]));
        // The first pick was free and told no tmoney; the second costs 30 of the 500 diamonds.
        Assert.Equal(470, (int)(await Client.Post("toy/pick"))["data"]!["tmoney"]!);
        Assert.NotEqual(0, (int)(await Client.Post("toy/levelUp", ("toyId", Pets.Dragon + 1), ("itemId", "")))["ret"]!);
        Change(static player => player.Record<PetsRecord>().Wands = 4);
        JObject better = await Client.Post("toy/levelUp", ("toyId", Pets.Dog), ("itemId", "magicSticks"));
        // The step to level 2 uses up all four wands, so magicSticks is 0 afterwards.
        Assert.Equal((2, 0, 6), ((int)better["lv"]!, (int)better["magicSticks"]!, (int)better["items"]!["muppet"]!));
    }
}
