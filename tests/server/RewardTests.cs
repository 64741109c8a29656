/*
 * Checks how prizes that are no plain amounts are given, kept and offered by the tables, and that
 * the letter texts have words in each language. The tests start a server of their own and do their
 * work inside Server.Change, which hands them player 77 together with the world's tables.
 * Player.Give returns the reward as it was really booked, so a test can compare that answer with
 * the records and amounts the player holds afterwards.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server.Tests;

/// <summary>What is no plain amount goes where it belongs, whichever way it was won.</summary>
public sealed class RewardTests
{
    [Fact]
    public async Task CardsSkinsAndFramesReachTheirCollections()
    {
        await using TestServer test = await TestServer.Start();
        test.Server.Change(77, static player =>
        {
            Reward cards = player.Give(PropertyType.FireCard, 2);
            player.Give(PropertyType.ShieldSkin, 1, 3);
            player.Give(PropertyType.PicFrame, 1, 5);
            // Two cards become two entries in Cards, and the Total of the reward reports the same
            // count of 2.
            Assert.Equal((2, 2), (cards.Total, player.Record<FunctionCardsRecord>().Cards.Count(static card => card.Kind == PropertyType.FireCard)));
            Assert.Contains(3, player.Record<ShieldSkinsRecord>().Owned.Keys);
            Assert.Contains(5, player.Record<PictureFramesRecord>().Owned.Keys);
            // The skin is kept by its ID 3 in the record of skins; nothing is booked as an amount
            // of the type.
            Assert.Equal(0, player.Amount(PropertyType.ShieldSkin));
        });
    }

    /// <summary>Whatever has a place in a collection is a prize somewhere.</summary>
    [Fact]
    public async Task EverythingThatCanBeOwnedCanBeWon()
    {
        await using TestServer test = await TestServer.Start();
        // Collects each object, at whatever depth of the JSON tables, that has an integer PropID
        // and an Incr or a Max. A prize without an ID counts as 0, which is how the cards below
        // are looked up.
        var prizes = Directory.EnumerateFiles(Path.Combine(AppContext.BaseDirectory, "tables"), "*.json").SelectMany(static file => JArray.Parse(File.ReadAllText(file)).Descendants().OfType<JObject>())
            .Where(static entry => entry["PropID"] is { Type: JTokenType.Integer } && (entry["Incr"] ?? entry["Max"]) != null)
            .Select(static prize => ((PropertyType)(int)prize["PropID"]!, (long?)prize["ID"] ?? 0)).ToHashSet();
        test.Server.Change(77, player =>
        {
            // Three frames are everybody's, one comes with the week of the small membership and one with the large one.
            IEnumerable<long> frames = player.World.Tables.Get<SnoutkinPictureFrameConfigAry>("SnoutkinPictureFrame").Ary.Select(static frame => frame.ID).Except([0, 1, 2, 4, 5]);
            IEnumerable<long> shields = player.World.Tables.Get<ShieldSkinConfigAry>("ShieldSkin").Ary.Select(static skin => (long)skin.ID).Except([ShieldSkins.Default]);
            PropertyType[] cards = [PropertyType.FireCard, PropertyType.StealCard, PropertyType.ShieldCard, PropertyType.TwoTimesGoldCard, PropertyType.FiveTimesGoldCard, PropertyType.TenTimesGoldCard,
                PropertyType.PurpleMagicCard, PropertyType.DiamondMagicCard, PropertyType.DiamondRandomNewCard];
            // Except keeps what no table offers, so a failure lists the missing pairs of type and
            // ID.
            Assert.Empty(frames.Select(static id => (PropertyType.PicFrame, id)).Concat(shields.Select(static id => (PropertyType.ShieldSkin, id)))
                .Concat(cards.Select(static card => (card, 0L))).Except(prizes));
        });
    }

    [Fact]
    public async Task FramesOfAPlaceAreWornForAWeekAndOthersTurnIntoEnergy()
    {
        var time = new ManualTime();
        await using TestServer test = await TestServer.Start(time: time);
        test.Server.Change(77, static player =>
        {
            // Frame 40 can be given twice and stays a frame both times, while the second gift of
            // frame 41 is booked as 120 energy.
            Assert.Equal(PropertyType.PicFrame, player.Give(PropertyType.PicFrame, 1, 40).PropID);
            Assert.Equal(PropertyType.PicFrame, player.Give(PropertyType.PicFrame, 1, 40).PropID);
            Assert.Equal(PropertyType.PicFrame, player.Give(PropertyType.PicFrame, 1, 41).PropID);
            Assert.Equal((PropertyType.Energy, 120L), player.Give(PropertyType.PicFrame, 1, 41) is var again ? (again.PropID, again.Incr) : default);
        });
        time.Advance(TimeSpan.FromDays(8));
        // Eight days are past the week: frame 40 has run out and frame 41 is still owned.
        test.Server.Change(77, static player => Assert.Equal((false, true), (PictureFrames.Owns(player, 40), PictureFrames.Owns(player, 41))));
    }

    /// <summary>A player who reads Spanish gets the English letter as long as nobody has translated it.</summary>
    [Fact]
    public async Task LettersHaveWordsInEveryLanguage()
    {
        await using TestServer test = await TestServer.Start();
        // The languages are read from the message's descriptor, so a field added to the row is
        // checked without a change here.
        test.Server.Change(77, static player => Assert.All(player.World.Tables.Get<SnoutkinLanguageConfigAry>("SnoutkinLanguage").Ary,
            static row => Assert.DoesNotContain("", SnoutkinLanguageConfig.Descriptor.Fields.InDeclarationOrder().Select(language => language.Accessor.GetValue(row)))));
    }
}
