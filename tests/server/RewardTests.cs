using Tarnwick.Com.Orbelle.Proto;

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
            Assert.Equal((2, 2), (cards.Total, player.Record<FunctionCardsRecord>().Cards.Count(static card => card.Kind == PropertyType.FireCard)));
            Assert.Contains(3, player.Record<ShieldSkinsRecord>().Owned.Keys);
            Assert.Contains(5, player.Record<PictureFramesRecord>().Owned.Keys);
            Assert.Equal(0, player.Amount(PropertyType.ShieldSkin));
        });
    }

    /// <summary>A player who reads Spanish gets the English letter as long as nobody has translated it.</summary>
    [Fact]
    public async Task LettersHaveWordsInEveryLanguage()
    {
        await using TestServer test = await TestServer.Start();
        test.Server.Change(77, static player => Assert.All(player.World.Tables.Get<SnoutkinLanguageConfigAry>("SnoutkinLanguage").Ary,
            static row => Assert.All([row.Spanish, row.German, row.Thai], static words => Assert.NotEmpty(words))));
    }
}
