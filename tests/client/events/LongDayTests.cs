/*
 * Plays a wheel event beside six other events on a faulty connection, and then compares the counts
 * of server and client one by one. Play takes the spins and calls TakePart for whatever else is on
 * the screen, while Interfere changes the player on the server after every third result it
 * notices. Once enough spins are done the faults are cleared, and TakePart alone goes on until the
 * game is at rest and Compare finds no difference. Both run inside waiting conditions, so they
 * have to return quickly and pick their frames by number.
 */
using System.Globalization;
using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;
using Xunit.Abstractions;

namespace Snoutkin.Client.Tests;

/// <summary>Many events at once, raids and presents in between, and a connection that loses or delays one answer in ten: in the end both sides count the same.</summary>
public sealed class LongDayTests(ITestOutputHelper output)
{
    private const long Day = 86400;
    private const int Loot = 5_000;

    /// <summary>Hundreds when it is started by hand with SPINS=300.</summary>
    private static int Spins =>
        int.TryParse(Environment.GetEnvironmentVariable("SPINS"), NumberStyles.None, CultureInfo.InvariantCulture, out int count) ? count : 10;

    /// <summary>
    /// Run in both cases; Compare reads their records without asking whether they are running.
    /// </summary>
    private static readonly string[] s_events =
        [StarCompetition.Id, Bank.Id, Accumulation.Id, SeasonPass.Id, CardFlip.Id, OrderBoard.Id];

    private int _results;

    [Theory]
    [InlineData(WheelEvent.Id, WheelEvent.Everything)]
    [InlineData(WheelScore.Id, WheelScore.Sid)]
    public void BothSidesCountTheSame(string wheelEvent, int sid)
    {
        // Ten spins start with 200 + 60 = 260 energy.
        using var game = GameRun.LoggedIn(energy: 200 + Spins * 6, bet: 3, neighbours: true, equip: player =>
        {
            player.Record<IslandRecord>().Id = Server.Calendar.PoolIsland;
            // Nobody needs to be shown the way to the cards.
            player.Record<ScratchGuideRecord>().HasPlayed = true;
            // Compare takes the player's clan for granted when it reads the clan cup, so the
            // player has to be a member.
            Clan.All(player.World).First(static clan => clan.Record.Name == "Sunny Sailors").Admit(player, ClanRank.Member);
            Events.Start(player, wheelEvent, 30 * Day, sid);
            foreach (string id in s_events)
                Events.Start(player, id, 30 * Day);
        });
        EventCenter.AddListener(EventNames.OnWheelRotateFinish, _ => _results++);
        // Commands of the game and forms; heartbeats and the way into the game have tests of their own.
        game.Faults.Sometimes(10, static what => what != $"{(int)CMD.GameHeartbeatReq}" && !what.StartsWith("broadcast", StringComparison.Ordinal) && !what.Contains('.'),
            new Fault(FaultKind.LoseAnswer), new Fault(FaultKind.Late, 4));
        // The number of results already dealt with. The condition is checked many times between
        // two spins, and without it one result could bring several raids or presents.
        int told = 0;
        game.Until("the spins", () =>
        {
            Play(game);
            // At the third result told becomes 3 and Interfere runs; on the next check 3 > 3 is
            // false, so it happens once.
            if (_results > told && (told = _results) % 3 == 0)
                Interfere(game, told);
            return _results >= Spins;
        }, seconds: Spins * 90);
        game.Faults.Clear();
        // TakePart instead of Play: what is open gets finished, but no new spin begins.
        game.Until("all has come to rest", () =>
        {
            TakePart(game);
            return BattleRun.IsAtTheWheel && !TournamentMgr.Instance.isAddScore && !ActWheelEventMgr.Instance.IsActWheelEventAnimation && !RewardMgr.Instance.IsPlayingReward;
        }, seconds: 180);
        // What a lost answer has left open is asked for anew.
        string[] differences = [];
        // The wait's own failure would not say which counts differ, so it is caught and the last
        // differences are reported instead.
        try
        {
            game.Until("both sides agree", () =>
            {
                TakePart(game);
                // Compares on one frame in 45 and keeps the result for the message; an empty array
                // ends the wait.
                return GameTime.Frame % 45 == 0 && (differences = Compare(game)).Length == 0;
            }, seconds: 90);
        }
        catch (RunException)
        {
            Assert.Fail(string.Join('\n', differences));
        }
        output.WriteLine($"{_results} spins, {GameTime.Now:0} s, {ClanChampionshipMgr.Instance.data.MemberScore} points for the clan");
    }

    private static void Play(GameRun game)
    {
        TakePart(game);
        // Tries a spin on one frame in 15, and not while a reward covers the wheel.
        if (GameTime.Frame % 15 == 0 && BattleRun.IsAtTheWheel && !RewardMgr.Instance.IsDisplayingReward && game.Find("PointerHandle") is { } button)
            game.Tap(EngineRun.PlaceOf(button));
    }

    /// <summary>Attacks, raids, rewards, and windows that come by themselves.</summary>
    private static void TakePart(GameRun game)
    {
        BattleRun.PlayAlong(game);
        // Frames 15, 45, 75 and so on lie between those used below, so a confirmation never shares
        // a frame with a reward or an Escape.
        if (GameTime.Frame % 30 == 15 && GameRun.CanTap && game.Find("BottomTip/Content/Confirm") is { } confirm)
            game.Tap(EngineRun.PlaceOf(confirm)); // it may still be on its way in
        // TakeReward is reached when frame and input allow it; if it reports true the step ends,
        // and Escape is left for a later one.
        if (GameTime.Frame % 30 != 0 || !GameStateMgr.Instance.InputEnabled || game.TakeReward())
            return;
        // Windows that come by themselves wait for the player.
        if (GameSceneController.Instance.CurrentSceneType == GameSceneType.Wheel && UIManager.Instance.GetTopWinID() != WinID.None)
            game.Key(Key.Escape);
    }

    /// <summary>
    /// The caller passes multiples of three: turn 3 is odd and delivers money and tili, turn 6 is
    /// even and brings a raid by a random bot.
    /// </summary>
    private static void Interfere(GameRun game, int turn) => game.Server.Change(Global.UserData.Uid, player =>
    {
        if (turn % 2 == 0)
            Raid.Take(Bots.Random(player.World), player, Loot);
        else
            player.Deliver(Deliveries.Read(turn % 3 == 0 ? ["money", "1000", "tili", "5"] : ["zuan", "2"]));
    });

    /// <summary>Each count by its name, as the server and as the client has it.</summary>
    private static string[] Compare(GameRun game)
    {
        var counts = new List<(string Name, long Server, long Client)>();
        // Both sides are read within the same change, so the numbers in a row belong to the same
        // moment.
        game.Server.Change(Global.UserData.Uid, player =>
        {
            // Types that share a name lead to the same property of the client, so the first of
            // them in order is compared and the others are skipped.
            var seen = new HashSet<string>();
            foreach (PropertyType type in player.Record<PurseRecord>().Amounts.Keys.Order())
                if (seen.Add(PropertyNames.GetPropertyName(type)))
                {
                    var property = Global.UserData.GetUserPropertyData(PropertyNames.GetPropertyName(type));
                    counts.Add((type.ToString(), player.Amount(type), property.Value));
                    // The number on display is compared as well, which catches a counter that
                    // stopped short of the real value.
                    counts.Add((type + " on the screen", player.Amount(type), property.ValueOnShow));
                }
            counts.Add(("stars", player.Record<IslandRecord>().Stars, Global.UserData.Star.Value));
            // One of the two wheel events runs in a case; the one that is over is left out.
            if (!WheelEvent.IsOver(player))
            {
                var data = ActWheelEventMgr.Instance.GetActWheelEventData();
                counts.Add(("wheel event", WheelEvent.Progress(player).Score, data.GetCumulateScore()));
                counts.Add(("stages paid", player.Record<WheelEventRecord>().Paid, data.GetCurStage()));
            }
            if (!WheelScore.IsOver(player) && NewWheelEventMgr.Instance.newWheelEventData is { } stars)
            {
                counts.Add(("star hunt", WheelScore.Progress(player).Score, stars.Score));
                // The server keeps a number of paid levels, the client a mark on each level, so
                // the marks are counted.
                counts.Add(("levels paid", player.Record<WheelScoreRecord>().Paid, stars.LevelsList.Count(static level => level.HasReward)));
            }
            var race = player.Record<StarCompetitionRecord>();
            counts.Add(("race", race.Score, TournamentMgr.Instance.TData.StageData.Current));
            counts.Add(("chests", race.Opened.Count, TournamentMgr.Instance.TData.StageData.GetRewardCount()));
            // The clan's record is found through the clan's id, and the last of its score tables
            // is read; no table or no entry for the player counts as 0.
            counts.Add(("clan cup", player.World.Player(Clan.Of(player)!.Id).Record<ClanCupRecord>().Scores.Values.LastOrDefault()?.GetValueOrDefault(player.Uid) ?? 0, ClanChampionshipMgr.Instance.data.MemberScore));
            counts.Add(("bank", player.Record<BankRecord>().Energy, SnoutkinBankMgr.Instance.AddEnergy));
            counts.Add(("medals", player.Record<SeasonPassRecord>().Medals, PassMgr.Instance.Data.TotalExp));
            for (int kind = 1; kind <= 4; kind++)
                counts.Add(($"fruit {kind} on the board", player.Amount(PropertyNames.GetPropertyType($"fruit_{kind}")), IndentMissionMgr.Instance.GetPropNum(kind)));
            counts.Add(("tickets", player.Record<CardFlipRecord>().Tickets, BetCardMgr.Instance.Data.CurTicketNum));
            var sum = player.Record<AccumulationRecord>();
            var steps = WheelEventPassStageMgr.Instance.InfoData;
            // Without a current stage the client counts as 0.
            counts.Add(("steps", sum.Value, steps.CurStage?.Value ?? 0));
            counts.Add(("steps paid", sum.Paid, steps.StageList.Count(static stage => stage.HasReward)));
        });
        // Keeps the rows that differ, such as "race: server 12, client 10"; nothing left means
        // both sides agree.
        return [.. counts.Where(static count => count.Server != count.Client).Select(static count => $"{count.Name}: server {count.Server}, client {count.Client}")];
    }
}
