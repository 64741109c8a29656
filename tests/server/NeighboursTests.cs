/*
 * Plays a player's hours by moving a clock by hand and looks at what the other inhabitants do
 * meanwhile: raids, attacks, building, presents and chat. Do runs work on the player with the
 * fixed Uid, and VisitsIn advances minute by minute, lets Neighbours.Pass act and notes when new
 * messages appear. The later tests ask the chat texts and the bots' accounts directly. Because
 * much of it is random, many checks use ranges or look for repetition instead of exact results.
 */
using Snoutkin.Engine;
using Snoutkin.Protocol;

namespace Snoutkin.Server.Tests;

/// <summary>The others come by, but never like clockwork.</summary>
public sealed class NeighboursTests : IAsyncLifetime
{
    private const long Uid = 30001;

    private readonly DrivenClock _clock = new(new DateTimeOffset(2026, 5, 4, 20, 0, 0, TimeSpan.Zero));
    private TestServer _test = null!;

    public async Task InitializeAsync()
    {
        _test = await TestServer.Start(time: _clock, neighbours: true);
        // Registering the player at the clock's present time makes him a newcomer. The finished
        // tutorial, the built parts, the coins and the three shields give visitors something to
        // hit, to steal and to be stopped by.
        Do(static player =>
        {
            (player.Record<AccountRecord>().Registered, player.Record<AccountRecord>().GuideComplete) = (player.World.Now, true);
            player.Record<IslandRecord>().Parts.ForEach(static part => part.Level = 3);
            player.SetAmount(PropertyType.Money, 1_000_000);
            player.SetAmount(PropertyType.Shield, 3);
        });
    }

    public async Task DisposeAsync() => await _test.DisposeAsync();

    private void Do(Action<Player> work) => _test.Server.Change(Uid, work);

    private List<Message> News => _test.Server.Change(Uid, static player => player.Record<MessagesRecord>().Messages);

    /// <summary>Plays for so many minutes.</summary>
    /// <returns>In which of them somebody came.</returns>
    private List<int> VisitsIn(int minutes, Action<Player>? each = null)
    {
        var visits = new List<int>();
        // The count starts from the messages already there, so older ones are no visit. Several
        // messages within one minute count as one visit.
        for (int minute = 1, seen = News.Count; minute <= minutes; minute++)
        {
            _clock.Advance(TimeSpan.FromMinutes(1));
            Do(player =>
            {
                // Runs before Pass and in the same Change, so the visitors already see what it did
                // to the player.
                each?.Invoke(player);
                Neighbours.Pass(player);
            });
            if (News.Count > seen)
                visits.Add(minute);
            seen = News.Count;
        }
        return visits;
    }

    [Fact]
    public void NewcomersArePlayingInPeaceAndThenLearnWhatShieldsAreFor()
    {
        List<int> visits = VisitsIn(180);
        // The first visit may not come before minute 16 after registering, and must have come by
        // minute 32.
        Assert.InRange(visits[0], 16, 32);
        Assert.InRange(visits.Count, 8, 25);
        // Subtracts neighbouring visits: 20, 30, 41 and 50 give gaps of 10, 11 and 9, only three
        // different ones, which would still be too regular.
        Assert.True(visits.Zip(visits.Skip(1), static (one, next) => next - one).Distinct().Count() > 3, "by the clock: " + string.Join(' ', visits));
        // The shields from the set-up stop the first attack, so the first news is a defence and
        // not a loss.
        Assert.Equal(MessageCenterType.AttackDefense, News[0].Kind);
        // 30,000 is three hundredths of the million coins the player starts with.
        Assert.All(News.FindAll(static news => news.Kind == MessageCenterType.Stole), static raid => Assert.InRange((long)raid.Details["money"]!, 1, 30_000));
    }

    [Fact]
    public void NobodySpoilsAPrize()
    {
        // A diamond won in each minute keeps visitors away for all 90 minutes. Once the prizes
        // stop, somebody has to come within five.
        Assert.Empty(VisitsIn(90, static player => player.Give(PropertyType.Diamond, 1)));
        Assert.NotEmpty(VisitsIn(5));
    }

    [Fact]
    public void TheNewsOfANightAreSpreadOverTheNight()
    {
        // The first call comes before the absence and the second after it, so the news read below
        // belong to the nine hours between them.
        Do(Neighbours.VisitWhileAway);
        long since = _clock.GetUtcNow().ToUnixTimeSeconds();
        _clock.Advance(TimeSpan.FromHours(9));
        Do(Neighbours.VisitWhileAway);
        long[] times = [.. News.Select(news => news.Time - since)];
        Assert.Equal(4, times.Length);
        // Nine hours are 32,400 seconds, which gives each of the four visits a stretch of 8100.
        // The third, for example, must lie between 16,200 and 24,300 seconds.
        for (int i = 0; i < times.Length; i++)
            Assert.InRange(times[i], i * 8100, (i + 1) * 8100);
        Assert.Equal(times.Length, News.Select(static news => news.From).Distinct().Count());
    }

    /// <summary>The others build on, and whoever comes to a new island has new coins.</summary>
    [Fact]
    public void TheCashKingIsAsRichAsTheWheelSays()
    {
        long Coins() => _test.Server.Change(Uid, static player => (long)CashKing.ToJson(player)["money"]!);
        long before = Coins();
        for (int day = 0; day < 10; day++)
        {
            // Growth runs once for each of ten days, and the sum shown for the cash king may not
            // move although the others spend and earn meanwhile.
            _clock.Advance(TimeSpan.FromDays(1));
            Do(Growth.Pass);
            Assert.Equal(before, Coins());
        }
    }

    /// <summary>Neither presents nor shells come from who has stopped playing, until a call brings them back.</summary>
    [Fact]
    public async Task WhoStaysAwayDoesNothing()
    {
        using TestClient client = await TestClient.LoggedIn(_test.Server);
        List<long> away = _test.Server.Change(client.Uid, static player =>
        {
            // The list is emptied and refilled in place, so the record itself now holds 40 bots
            // that are away and nobody else.
            List<long> friends = Friends.Of(player).Friends;
            friends.Clear();
            friends.AddRange(Bots.All(player.World).Where(CallBacks.IsAway).Take(40).Select(static bot => bot.Uid));
            return friends;
        });
        Assert.Equal(40, away.Count);
        Assert.Empty(await Givers());
        // Ten hours of visits to the player with the fixed Uid, not to the client above. NotEmpty
        // comes first, because the check on the senders would pass on an empty list.
        VisitsIn(600);
        Assert.NotEmpty(News);
        Assert.DoesNotContain(News, news => _test.Server.Change(news.From, CallBacks.IsAway));

        await client.Post("userfriend/callBack", ("fuid", string.Join(',', away)));
        // The call alone brings nobody back at once; a day has to pass and a login has to follow
        // before the returns are counted.
        _clock.Advance(TimeSpan.FromDays(1));
        // Whoever has come back says so at the next login.
        Assert.Equal(0, (await client.Ask<GameLoginRsp>(CMD.GameLoginReq, new GameLoginReq { SessionKey = client.PreLogin.SessionID })).Head.Code);
        List<long> back = away.FindAll(uid => !_test.Server.Change(uid, CallBacks.IsAway));
        // Of the 40 who were called, at least one and at most five return.
        Assert.InRange(back.Count, 1, 5);
        // Givers must be among the returned, but not everybody who returned has to have given
        // something.
        Assert.Subset(back.ToHashSet(), (await Givers()).ToHashSet());

        // Asks the server for the friend list and keeps the uids of entries with status 2.
        async Task<List<long>> Givers() => [.. (await client.Post("userfriend/list"))["list"]!.Where(static friend => (int)friend["status"]! == 2).Select(static friend => (long)friend["uid"]!)];
    }

    [Fact]
    public void NoSentenceComesTwiceInThreeEvenings() => Do(static player =>
    {
        World world = player.World;
        // Gathers the sentences of 70 conversations in one flat list, so a repetition within a
        // conversation is found as well as one between two of them.
        List<string> said = [.. Enumerable.Range(0, 70).SelectMany(_ => ChatWords.Talk(isClan: false, Bots.Random(world), player, hour: 20))];
        Assert.Equal(said.Count, said.Distinct().Count());
        // What is said back has to do with it.
        Assert.NotEqual(ChatWords.Answer(player, "Thank you for the energy!"), ChatWords.Answer(player, "Thanks!"));
        // Leaves out the first letter so that both "Shields" and "shields" match.
        Assert.Contains("hields", string.Join(' ', Enumerable.Range(0, 3).Select(_ => ChatWords.Answer(player, "Do I need a shield?"))));
        // A brace left after Fill would be a placeholder that nobody replaced.
        Assert.DoesNotContain('{', string.Concat(said.Select(line => ChatWords.Fill(line, Bots.All(world).Last(), player))));
        Assert.DoesNotContain(said, static line => line.Contains('|') || line.StartsWith('('));
    });

    [Theory]
    [InlineData("de_de", "Danke für die Energie!", "Jederzeit!")]
    [InlineData("th_th", "ขอบคุณนะ", "ได้เสมอ!")]
    [InlineData("zh_cn", "真是谢谢你", "随时都行！")]
    [InlineData("ro_ro", "Mulțumesc!", "Oricând!")]
    public void TheOthersSpeakThePlayersLanguage(string language, string thanks, string answer) => Do(player =>
    {
        player.Record<AccountRecord>().Language = language;
        // Answers vary, so one of three tries has to be the expected one.
        Assert.Contains(answer, Enumerable.Range(0, 3).Select(_ => ChatWords.Answer(player, thanks)));
        ChatTalks own = ChatTalks.For(player), english = ChatTalks.In("");
        // If a language had no texts of its own and got the English ones, this would be the same
        // object.
        Assert.NotSame(english, own);
        Assert.Equal((5, english.Notices.Length), (own.Parts.Length, own.Notices.Length));
        string[] talk = ChatWords.Talk(isClan: false, Bots.Random(player.World), player, hour: 20);
        // The conversation was made for a player of this language, so its last sentence must end
        // one of the conversations in own.World.
        Assert.Contains(own.World, line => line[^1] == talk[^1]);
        Assert.DoesNotContain('{', string.Concat(own.World.Concat(own.Clan).SelectMany(static lines => lines).Select(line => ChatWords.Fill(line, Bots.Random(player.World), player))));
    });

    [Fact]
    public void NamesAreWholeAndFitTheFaces() => Do(static player =>
    {
        List<AccountRecord> accounts = [.. Bots.All(player.World).Select(static bot => bot.Record<AccountRecord>())];
        Assert.Equal(accounts.Count, accounts.Select(static account => account.Name).Distinct().Count());
        // The narrowest lists show eight letters.
        Assert.All(accounts, static account => Assert.Matches("^[A-Za-z0-9]{2,8}$", account.Name));
        // Accounts that share a picture must agree on IsFemale, otherwise one face would stand for
        // both.
        Assert.All(accounts.GroupBy(static account => account.Picture), static face => Assert.Single(face.Select(static account => account.IsFemale).Distinct()));
    });
}
