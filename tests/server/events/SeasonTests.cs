/*
 * Checks the card season: the letter after its end, what a box promises, and which diamond cards
 * are given. Cards are put into the player's record through Change, and the results are read by
 * request or from the mails. Info and Letters are used before and after the clock moves, so that
 * the end of the season is what makes the difference.
 */
namespace Snoutkin.Server.Tests;

public sealed class SeasonTests
{
    [Fact]
    public async Task TheBestCollectorGetsOneLetterAfterTheSeason()
    {
        var time = new ManualTime();
        await using TestServer test = await TestServer.Start(time: time);
        using TestClient client = await TestClient.LoggedIn(test.Server);
        test.Server.Change(client.Uid, static player =>
        {
            // The season runs for 86400 seconds, one day, so the two days added later lie well
            // past its end.
            Events.Start(player, Seasons.Id, 86400);
            // Owning the whole of season 1 makes this player the best collector.
            foreach (CardRow card in Seasons.Groups(player, 1).SelectMany(CardTables.CardsOf))
                CardBoxes.Add(player, card);
            return true;
        });
        Assert.Equal(0, (await Info(client)).DownSID);
        Assert.Equal(0, Letters(test, client));

        time.Advance(TimeSpan.FromDays(2));
        Assert.Equal(1, (await Info(client)).DownSID);
        Assert.Equal(1, Letters(test, client));
        // Asking once more must not bring a second letter.
        await Info(client);
        Assert.Equal(1, Letters(test, client));
    }

    [Fact]
    public async Task ABoxPromisesANewCardWhileOneIsMissing()
    {
        await using TestServer test = await TestServer.Start();
        using TestClient client = await TestClient.LoggedIn(test.Server);
        // With cards missing, box 3 promises 2 and a diamond card; once the whole season is owned
        // it promises 0 and none.
        Assert.Equal((2, true), await Promise());
        test.Server.Change(client.Uid, static player =>
        {
            foreach (CardRow card in Seasons.Groups(player, 1).SelectMany(CardTables.CardsOf))
                CardBoxes.Add(player, card);
        });
        Assert.Equal((0, false), await Promise());

        async Task<(long, bool)> Promise()
        {
            GameSeasonBoxItem box = (await client.Ask<GameSeasonBoxRsp>(CMD.GameSeasonBoxReq, new GameSeasonBoxReq { BoxIds = { 3 } })).BoxItems[0];
            return (box.MaxNum, box.HasDiamondCard);
        }
    }

    /// <summary>The first season has three of them; a card of a later one would lie in no album. After them a box comes.</summary>
    [Fact]
    public async Task ANewDiamondCardIsOfASeasonThatHasBegun()
    {
        await using TestServer test = await TestServer.Start();
        test.Server.Change(77, static player =>
        {
            List<Reward> given = [.. Enumerable.Range(0, 4).Select(_ => player.Give(PropertyType.DiamondRandomNewCard, 1, 0))];
            // Dividing by 100 drops the last two digits, so 1000100 to 1000199 all become 10001.
            // The dice choose the order, hence the sorting; three different numbers show that no
            // card came twice.
            Assert.Equal([10001, 10002, 10003], given.Take(3).Select(static reward => reward.InnerReward[0].ID / 100).Order());
            Assert.Equal(PropertyType.GuardCardBox, given[3].PropID);
        });
    }

    private static Task<GameSeasonInfoRsp> Info(TestClient client) => client.Ask<GameSeasonInfoRsp>(CMD.GameSeasonInfoReq, new GameSeasonInfoReq());

    /// <summary>
    /// A letter without rewards is not counted, so a result of 1 also shows that the prize is
    /// attached.
    /// </summary>
    private static int Letters(TestServer test, TestClient client) =>
        test.Server.Change(client.Uid, static player => player.Record<MailsRecord>().Mails.Count(static mail => mail.Text == "Mail.Season" && mail.Rewards.Count > 0));
}
