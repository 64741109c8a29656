using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Server;

/// <summary>Who has the most stars on season cards, of all sets or of one. The other inhabitants collect all the time.</summary>
public sealed class SeasonRanking : IFeature
{
    private const int Rows = 50, Collectors = 40;
    private const long SeasonSeconds = 21 * 86400;

    public void Register(Registry on) => on.Command<GameRankReq, GameRankRsp>(CMD.GameRankReq, (player, request) => request.ActType switch
    {
        ActivityType.Season => Rank(player, request.GroupId),
        ActivityType.Piece => PuzzleRanking.Rank(player),
        _ => throw new Refusal((int)ERROR.ErrPublicNotOpen),
    });

    private static GameRankRsp Rank(Player player, long group)
    {
        List<(Player Who, long Score, long Time)> ranked = Ranked(player, group, Seasons.Running(player) ?? new RunningEvent { Until = player.World.Now });
        int self = ranked.FindIndex(entry => entry.Who.Uid == player.Uid);
        return new GameRankRsp
        {
            List = { ranked.Take(Rows).Select(static entry => ToRow(entry.Who, entry.Score, entry.Time)) },
            SelfRank = self + 1,
            SelfScore = self < 0 ? 0 : ranked[self].Score,
        };
    }

    /// <summary>After the season: a letter with the prize, for who has a place that wins one.</summary>
    public static void PayPrize(Player player, RunningEvent season)
    {
        int place = Ranked(player, 0, season).FindIndex(entry => entry.Who.Uid == player.Uid);
        SnoutkinRankConfig? prize = place < 0 ? null
            : player.World.Tables.Get<SnoutkinRankSeasonConfigAry>("SnoutkinRankSeason").Ary.Where(row => row.SID == season.Sid).ElementAtOrDefault(place);
        if (prize != null)
            Mails.Send(player, "Mail.Season", [.. prize.Rewards]).ContentParams.Add((place + 1).ToString());
    }

    /// <summary>Of equals, who was there first.</summary>
    private static List<(Player Who, long Score, long Time)> Ranked(Player player, long group, RunningEvent season)
    {
        List<CardRow> cards = [.. Seasons.Groups(player, season.Sid).Where(row => group == 0 || row.GroupId == group).SelectMany(CardTables.CardsOf)];
        return
        [
            .. Bots.Random(player.World, new Random(season.Run), Collectors, player.Uid).Append(player)
                .Select(who => (Who: who, Found: cards.FindAll(card => FoundAt(who, card, season) <= Math.Min(who.World.Now, season.Until)))).Where(static entry => entry.Found.Count > 0)
                .Select(entry => (entry.Who, Score: entry.Found.Sum(card => card.Stars(entry.Who.World)), Time: entry.Found.Max(card => FoundAt(entry.Who, card, season))))
                .OrderByDescending(static entry => entry.Score).ThenBy(static entry => entry.Time),
        ];
    }

    /// <summary>Each card has its day for each of the inhabitants, and for some it never comes.</summary>
    private static long FoundAt(Player who, CardRow card, RunningEvent season)
    {
        long start = season.Until - SeasonSeconds;
        if (Bots.IsBot(who.Uid))
            return start + (long)(new Random(HashCode(who.Uid, card.Id)).NextDouble() * card.Row.Star / 3 * SeasonSeconds);
        return who.Record<CardsRecord>().Owned.GetValueOrDefault(card.Id) is { Num: > 0 } owned ? Math.Max(start, owned.Found) : long.MaxValue;
    }

    private static int HashCode(long uid, long card) => (int)((uid * 7919 + card * 104729) % int.MaxValue);

    /// <param name="time">Since when the player has it.</param>
    internal static RankInfo ToRow(Player who, long score, long time)
    {
        AccountRecord account = who.Record<AccountRecord>();
        return new RankInfo { UID = who.Uid.ToString(), Name = account.Name, Score = score, CurPic = account.Picture, PicFrameId = account.Frame, UpdateTime = time };
    }
}
