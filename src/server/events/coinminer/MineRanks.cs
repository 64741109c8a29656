/*
 * Answers the coin miner's two ranking lists, for the whole world and for friends, and offers the
 * prize when a run is over. Both lists and the prize go through Ranked, so they follow the same
 * order. Depths of real players come from their CoinMinerRecord, while those of bots are computed
 * anew on each request and stored nowhere.
 */
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>Who has dug deepest in the coin miner. The prizes come when the event is over.</summary>
public sealed class MineRanks : IFeature
{
    private const int Rows = 50, LazyMost = 150;

    /// <summary>The neighbours have dug all they will after five days.</summary>
    private const double WholeRun = 5 * Calendar.Day;

    public void Register(Registry on)
    {
        on.Command<GameMiningRankReq, GameMiningRankRsp>(CMD.GameMiningRankReq, (player, _) =>
        {
            // The place is sought in the full list and not in the rows sent, so a player far down
            // still learns a rank such as 73.
            List<(Player Miner, int Depth)> ranked = Ranked(player, player.World.Holders<AccountRecord>());
            return new GameMiningRankRsp
            {
                List = { ranked.Take(Rows).Select(Row) },
                SelfRank = RankIn(ranked, player), SelfRow = DepthOf(player, Events.Last(player, CoinMiner.Id)),
            };
        });
        on.Command<GameMiningRankFriendReq, GameMiningRankFriendRsp>(CMD.GameMiningFriendReq, (player, _) =>
        {
            List<long> friends = Friends.Of(player).Friends;
            return new GameMiningRankFriendRsp
            {
                List = { friends.Count == 0 ? [] : Ranked(player, friends.Append(player.Uid).Select(player.World.Player)).Select(Row) },
            };
        });
    }

    /// <summary>
    /// FindIndex counts from 0 and gives -1 for a player who is not in the list, which becomes 999.
    /// </summary>
    private static int RankIn(List<(Player Miner, int Depth)> ranked, Player player) => ranked.FindIndex(entry => entry.Miner.Uid == player.Uid) is >= 0 and var at ? at + 1 : 999;

    /// <summary>All who have dug at all.</summary>
    private static List<(Player Miner, int Depth)> Ranked(Player player, IEnumerable<Player> miners)
    {
        if (Events.Last(player, CoinMiner.Id) is not { } run)
            return [];
        // The part of the run that has passed: with two of the five days left it is 1 - 2/5 = 0.6.
        // The clamp holds it at .05 early on and at 1 after the end.
        double share = Math.Clamp(1 - (run.Until - player.World.Now) / WholeRun, .05, 1);
        return [.. miners.Select(miner => (miner, Depth: miner.Uid == player.Uid ? DepthOf(player, run) : Bots.IsBot(miner.Uid) ? DepthOfBot(miner, run, share) : DepthOf(miner, Events.Running(miner, CoinMiner.Id))))
            .Where(static entry => entry.Depth > 0).OrderByDescending(static entry => entry.Depth).ThenBy(static entry => entry.miner.Uid)];
    }

    /// <summary>
    /// A record left from another run counts as depth 0, and Ranked then drops the player.
    /// </summary>
    private static int DepthOf(Player miner, RunningEvent? run) => miner.Record<CoinMinerRecord>() is var mine && mine.Run == run?.Run ? mine.Depth : 0;

    private static int DepthOfBot(Player miner, RunningEvent run, double share)
    {
        // The seed depends on the bot and the run's end alone, so the dice fall alike on each
        // request and a bot's depth grows with share instead of jumping. The smaller of two throws
        // makes low depths more common: 120 and 70 at a share of 0.6 give 42.
        var dice = new Random(unchecked((int)(miner.Uid * 7919 + run.Until)));
        return (int)(Math.Min(dice.Next(LazyMost), dice.Next(LazyMost)) * share);
    }

    private static RankInfo Row((Player Miner, int Depth) entry)
    {
        AccountRecord account = entry.Miner.Record<AccountRecord>();
        return new RankInfo { UID = entry.Miner.Uid.ToString(), Name = account.Name, Score = entry.Depth, CurPic = account.Picture, PicFrameId = account.Frame };
    }

    /// <summary>Hands out the prize of a run that is over.</summary>
    internal static void Pay(Player player)
    {
        int rank = RankIn(Ranked(player, player.World.Holders<AccountRecord>()), player);
        // The player must have had a run, for its Sid picks the rows of the prize table.
        long sid = Events.Last(player, CoinMiner.Id)!.Sid;
        List<Reward> prizes = [.. player.World.Tables.Get<SnoutkinMiningRankConfigAry>("SnoutkinMiningRank").Ary
            .Where(row => row.RankID == rank && row.SID == sid).SelectMany(static row => row.Rewards)
            .Select(reward => new Reward(reward) { Incr = reward.PropID == PropertyType.Money ? Coins.Scale(player, reward.Incr) : reward.Incr })];
        if (prizes.Count > 0)
            Messages.Offer(player, MessageCenterType.CoinMinerRankReward, [.. prizes.Select(static prize => (prize.PropID, prize.Incr))]);
    }
}
