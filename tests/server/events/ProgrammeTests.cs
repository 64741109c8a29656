/*
 * Compares the events that run for a player with the notices on the island post as the clock moves
 * on. In starts a server on a temporary folder and a driven clock, hands both to the test and
 * clears up afterwards; Look takes one snapshot of events and post. The tests change a player,
 * advance the clock and look again.
 */
using Snoutkin.Engine;

namespace Snoutkin.Server.Tests;

/// <summary>Events come one after another, the island post tells of each, and whoever wants to see all of them at once can.</summary>
public sealed class ProgrammeTests
{
    private static readonly DateTimeOffset s_now = new(2026, 5, 4, 12, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// The look is synchronous and must return finished values, because the server is disposed
    /// right after it. Disposal comes before the finally block, so the folder is deleted when the
    /// server has stopped.
    /// </summary>
    private static async Task<T> In<T>(bool everything, Func<GameServer, DrivenClock, T> look)
    {
        var clock = new DrivenClock(s_now);
        DirectoryInfo folder = Directory.CreateTempSubdirectory("snoutkin-test-");
        try
        {
            // Port 0 lets the system pick a free port, and the fixed seed keeps the dice the same
            // from run to run.
            await using GameServer server = await GameServer.Start(new ServerOptions { DataFolder = folder.FullName, Port = 0, Delay = false, Everything = everything, Seed = 7, Time = clock });
            return look(server, clock);
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    /// <summary>What runs, and what the post says of it.</summary>
    private static (List<string> Events, List<string> Post) Look(Player player)
    {
        // The answer is dropped; the request is made for what it does to the player before the
        // events are read.
        player.World.Features.Forms["activity/list"].Handle(player, Form.Parse([]));
        // The events keep the order of Programme.All. A notice counts from its stime to its etime,
        // both included.
        return ([.. Programme.All.Where(id => Events.Running(player, id) != null)],
            [.. player.World.Tables.Get<Pb.BulletinBoardConfigAry>("BulletinBoard").ary.Where(entry => entry.stime <= player.World.Now && player.World.Now <= entry.etime).Select(static entry => entry.title)]);
    }

    [Fact]
    public async Task ThePostTellsOfAnEventOnItsFirstDay() => await In(everything: false, static (server, clock) =>
    {
        T Ask<T>(Func<Player, T> ask) => server.Change(30001, ask);
        Ask(static player =>
        {
            (player.Record<AccountRecord>().Registered, player.Record<AccountRecord>().GuideComplete) = (player.World.Now, true);
            return player.Record<IslandRecord>().Id = 12;
        });
        (List<string> events, List<string> post) = Ask(Look);
        Assert.Equal([BuildMadness.Id], events);
        Assert.Empty(post); // enough to look at on the first evening

        clock.Advance(TimeSpan.FromHours(6));
        Assert.Equal(["Notice.buildingScore.Title", "Notice.Islands.Title", "Notice.Chat.Title"], Ask(Look).Post);

        clock.Advance(TimeSpan.FromDays(14));
        Assert.Contains("Notice.fruit.Title", Ask(Look).Post);
        // This is 15 days and 8.4 hours after registration. The order board still runs, but its
        // notice is gone, as a notice belongs to the first day.
        clock.Advance(TimeSpan.FromDays(1.1));
        (events, post) = Ask(Look);
        Assert.Contains(OrderBoard.Id, events);
        Assert.Empty(post);
        return true;
    });

    [Fact]
    public async Task EverythingCanRunAtOnce() => await In(everything: true, static (server, _) => server.Change(30001, static player =>
    {
        Newcomer.Equip(player);
        // Equal compares the order too, which holds because Look filters this same list.
        Assert.Equal(Programme.All, Look(player).Events);
        Assert.Null(Modules.Next(player));
        return true;
    }));
}
