namespace Snoutkin.Server;

/// <summary>Who has the most stars on season cards, of all sets or of one. The other inhabitants collect all the time.</summary>
public sealed class SeasonRanking : IFeature
{
    private const int Rows = 50, Collectors = 40;
    private const long SeasonSeconds = 21 * 86400;

    /// <summary>What a season brings to whoever hardly plays, and to who plays all the time.</summary>
    private const int LeastBoxes = 3, MostBoxes = 22;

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
        List<CardRow> all = [.. Seasons.Groups(player, season.Sid).SelectMany(CardTables.CardsOf)], cards = all.FindAll(card => group == 0 || card.Group.GroupId == group);
        long start = season.Until - SeasonSeconds, now = Math.Min(player.World.Now, season.Until);
        return
        [
            .. Bots.Random(player.World, new Random(season.Run), Collectors, player.Uid).Append(player).Select(who =>
            {
                Func<long, long> foundAt = FoundAt(who, all, season, start);
                List<CardRow> found = cards.FindAll(card => foundAt(card.Id) <= now);
                return (who, found.Sum(card => card.Stars(player.World)), found.Count == 0 ? 0 : found.Max(card => foundAt(card.Id)));
            }).Where(static entry => entry.Item2 > 0).OrderByDescending(static entry => entry.Item2).ThenBy(static entry => entry.Item3),
        ];
    }

    /// <summary>The others win boxes as players do, some more and some fewer, each on a day of its own.</summary>
    private static Func<long, long> FoundAt(Player who, List<CardRow> all, RunningEvent season, long start)
    {
        if (!Bots.IsBot(who.Uid))
            return card => who.Record<CardsRecord>().Owned.GetValueOrDefault(card) is { Num: > 0 } owned ? Math.Max(start, owned.Found) : long.MaxValue;
        var dice = new Random(unchecked((int)(who.Uid * 7919 + season.Run)));
        int boxes = dice.Next(LeastBoxes, MostBoxes + 1);
        Dictionary<long, int> found = SeasonBoxes.Imagine(who.World, dice, boxes, all);
        return card => found.TryGetValue(card, out int box) ? start + (long)((box + .5) / boxes * SeasonSeconds) : long.MaxValue;
    }

    /// <param name="time">Since when the player has it.</param>
    internal static RankInfo ToRow(Player who, long score, long time)
    {
        AccountRecord account = who.Record<AccountRecord>();
        return new RankInfo { UID = who.Uid.ToString(), Name = account.Name, Score = score, CurPic = account.Picture, PicFrameId = account.Frame, UpdateTime = time };
    }
}
