/*
 * Lets players spend wish balls on random prizes while simulated others wish alongside them. The
 * player's own wishes reach personal stages, and the total of all wishes reaches shared
 * milestones, each won by whoever passed it. Nearly every request starts with Of, which first
 * hands milestones passed by the others to bots; only then may the player's new wishes be counted.
 * Stages and milestones are claimed through Take and TakeWon, which check and mark in one step,
 * and the Rest handler uses the same two for what was left unclaimed.
 */
using System.Globalization;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

public sealed class WishWinner
{
    public long Uid { get; set; }
    /// <summary>
    /// Already true from the start when one of the others won, so only the player's own wins can be
    /// claimed.
    /// </summary>
    public bool IsPaid { get; set; }
}

public sealed class WishTreeRecord : RunRecord
{
    /// <summary>Unix seconds.</summary>
    public long Since { get; set; }
    /// <summary>
    /// Only the player's wishes. They reach the personal stages and are also part of the shared
    /// total.
    /// </summary>
    public long Wishes { get; set; }
    /// <summary>
    /// The IDs of personal stages that were claimed. Shared milestones are tracked in Winners, so
    /// the same ID may occur in both tables.
    /// </summary>
    public HashSet<int> Paid { get; set; } = [];

    /// <summary>What the wishes have brought.</summary>
    public Dictionary<PropertyType, long> Won { get; set; } = [];

    /// <summary>Who has won which milestone of all players.</summary>
    public Dictionary<int, WishWinner> Winners { get; set; } = [];

    /// <summary>The day, counted since 1970, on which free wish balls were taken.</summary>
    public long FreeDay { get; set; }
}

/// <summary>
/// Wish balls buy wishes. Others wish too, and whoever's wish brings all players together to a milestone wins it.
/// </summary>
public sealed class WishTree : IFeature
{
    public const string Id = "wishTree";
    /// <summary>
    /// Both are offered to the client by Info; only the free one is limited by CheckSale.
    /// </summary>
    private const string Product = "wishball2", FreeProduct = "wishballFree";

    /// <summary>The others begin before the player does, and go on wishing.</summary>
    private const long Head = 60, SecondsPerWish = 45;
    private const int MostFound = 8;

    public void Register(Registry on)
    {
        // A good shot shakes a ball from the tree.
        on.Spin(static (player, outcome, _) =>
        {
            // A blocked attack brings no ball, and neither does a hit while the event is not
            // running.
            if (outcome == SpinOutcome.AttackHit && Events.Running(player, Id) != null)
                player.Find(PropertyType.WishTreeBall, MostFound);
        });
        on.Always(Id, Calendar.WishIsland, 5 * Calendar.Day);
        // The preview shows the last three rewards found in the last three personal stages, in
        // table order.
        on.Activity(ActivityPlace.Activity, static player => Events.Entry(player, Id)
            .WithPrizes(() => Coins.Scale(player, OwnStages(player).TakeLast(3).SelectMany(static stage => stage.Rewards).TakeLast(3))));
        // Take and TakeWon change the record while they filter, so ToList runs them exactly once;
        // a second pass over a lazy sequence would find everything already claimed.
        on.Rest<WishTreeRecord>(Id, static (player, tree) => OwnStages(player).Where(stage => Take(tree, stage)).Concat(AllStages(player).Where(stage => TakeWon(player, tree, stage.ID)))
            .SelectMany(static stage => stage.Rewards).Select(reward => WheelEvent.Promise(player, reward)).ToList());
        on.Command<WishTreeInfoReq, WishTreeInfoRsp>(CMD.GameWishTreeInfoReq, static (player, _) => Info(player));
        on.Command<WishTreeDrawReq, WishTreeDrawRsp>(CMD.GameWishTreeDrawReq, Wish);
        on.Command<WishTreePersonRewardReq, WishTreePersonRewardRsp>(CMD.GameWishTreePersonRewardReq, PayOwn);
        on.Command<WishTreeStaffRewardReq, WishTreeStaffRewardRsp>(CMD.GameWishTreeStaffRewardReq, PayWinner);
        on.Command<WishTreeStaffTimesReq, WishTreeStaffTimesRsp>(CMD.GameWishTreeStaffTimesReq, static (player, _) =>
        {
            // Fetching the record settles it first, so the winners match the total that is sent.
            WishTreeRecord tree = Of(player);
            return new WishTreeStaffTimesRsp { TotalWishTimes = Total(player, tree), Result = { Winners(player, tree) } };
        });
    }

    private static IEnumerable<WishTimesRewardConfig> OwnStages(Player player) =>
        player.World.Tables.Get<SnoutkinPersonWishTimesRewardConfigAry>("SnoutkinPersonWishTimesReward").Ary;

    private static IEnumerable<WishTimesRewardConfig> AllStages(Player player) =>
        player.World.Tables.Get<SnoutkinStaffWishTimesRewardConfigAry>("SnoutkinStaffWishTimesReward").Ary;

    /// <summary>
    /// Brings the milestones up to date before anyone uses the record. Without this, a milestone
    /// that the others passed while the player was away would go to the player at the next wish.
    /// </summary>
    private static WishTreeRecord Of(Player player)
    {
        // Since is the start from which the others' wishes are counted, so it must not move later
        // in the run.
        WishTreeRecord tree = player.Record<WishTreeRecord>(Events.Require(player, Id), tree => tree.Since = player.World.Now);
        Settle(player, tree, null);
        return tree;
    }

    /// <summary>
    /// Nothing is stored for the others; their wishes follow from the clock, in whole steps. After
    /// 450 seconds and 5 own wishes the total is 60 + 10 + 5 = 75.
    /// </summary>
    private static long Total(Player player, WishTreeRecord tree) => Head + (player.World.Now - tree.Since) / SecondsPerWish + tree.Wishes;

    /// <summary>Gives reached milestones to whose wish it was: the player's, or one of the others'.</summary>
    private static void Settle(Player player, WishTreeRecord tree, long? wisher)
    {
        // A milestone that has a winner is never given again. If the total goes from 75 to 85
        // through the player's wishes, a milestone at 80 becomes the player's and waits to be
        // claimed; without a wisher a random bot gets it, already paid.
        foreach (WishTimesRewardConfig stage in AllStages(player))
            if (stage.WishTimes <= Total(player, tree) && !tree.Winners.ContainsKey(stage.ID))
                tree.Winners[stage.ID] = new WishWinner { Uid = wisher ?? Bots.Random(player.World).Uid, IsPaid = wisher == null };
    }

    private static WishTreeInfoRsp Info(Player player)
    {
        WishTreeRecord tree = Of(player);
        // The first flag is true until today's free balls are taken. Personal stages are listed
        // only once reached, and their status tells whether they were claimed.
        return new WishTreeInfoRsp
        {
            IsDailyFirst = tree.FreeDay != player.World.Day(),
            WishBall = player.Amount(PropertyType.WishTreeBall),
            StaffWishTimes = Total(player, tree),
            PersonWishTimes = tree.Wishes,
            DrawRewards = { WonSoFar(tree) },
            Person =
            {
                OwnStages(player).Where(stage => stage.WishTimes <= tree.Wishes)
                    .Select(stage => new PersonWishTimesReward { ID = stage.ID, WishTimes = stage.WishTimes, Status = tree.Paid.Contains(stage.ID) }),
            },
            Staff = { Winners(player, tree) },
            Pids = { Product, FreeProduct },
        };
    }

    private static IEnumerable<Reward> WonSoFar(WishTreeRecord tree) => tree.Won.Select(static won => new Reward { PropID = won.Key, Incr = won.Value });

    /// <summary>
    /// Lists only milestones that have a winner. The account comes from the winner's own record,
    /// whether that is a bot or the player.
    /// </summary>
    private static IEnumerable<StaffWishTimesReward> Winners(Player player, WishTreeRecord tree) =>
        from stage in AllStages(player)
        where tree.Winners.ContainsKey(stage.ID)
        let winner = tree.Winners[stage.ID]
        let account = player.World.Player(winner.Uid).Record<AccountRecord>()
        select new StaffWishTimesReward
        {
            ID = stage.ID, WishTimes = stage.WishTimes, Status = winner.IsPaid, UID = winner.Uid.ToString(CultureInfo.InvariantCulture),
            Player = account.Name, Photo = account.Picture.ToString(CultureInfo.InvariantCulture), PictureFrameID = account.Frame,
            Rewards = { stage.Rewards.Select(reward => WheelEvent.Promise(player, reward)) },
        };

    private static WishTreeDrawRsp Wish(Player player, WishTreeDrawReq request)
    {
        WishTreeRecord tree = Of(player);
        // An unknown button is refused before any balls are paid.
        WishTreeButtonConfig button = player.World.Tables.Get<WishTreeButtonConfigAry>("WishTreeButton").Ary.FirstOrDefault(row => row.ID == request.ButtonID)
            ?? throw new Refusal((int)ERROR.ErrInvalidParam);
        player.Pay(PropertyType.WishTreeBall, button.WishBall, ERROR.ErrPropsInsufficient);
        // Adds up equal prizes over all draws, so each type and ID is given once. Draws of 100, 50
        // and 100 of the same prize become one gift of 250.
        var gains = new Dictionary<(PropertyType Type, long Id), long>();
        for (int i = 0; i < button.WishTimes; i++)
            foreach (Reward reward in Draw(player, button.ID).Rewards.Select(reward => WheelEvent.Promise(player, reward)))
                gains[(reward.PropID, reward.ID)] = gains.GetValueOrDefault((reward.PropID, reward.ID)) + reward.Incr;
        // The running sum is kept by type alone, so prizes of one type with different IDs are
        // added together.
        foreach (((PropertyType type, _), long amount) in gains)
            tree.Won[type] = tree.Won.GetValueOrDefault(type) + amount;
        tree.Wishes += button.WishTimes;
        // Must follow the increase of Wishes, since the total includes them. What the others had
        // reached was settled by Of above, so every milestone still open here was passed by this
        // wish.
        Settle(player, tree, player.Uid);
        // The prizes are given before the balls are counted, so balls won by this wish are
        // included in the amount.
        return new WishTreeDrawRsp
        {
            WishTimes = tree.Wishes,
            Rewards = { gains.Select(gain => player.Give(gain.Key.Type, gain.Value, gain.Key.Id)).ToList() },
            WishBall = player.Amount(PropertyType.WishTreeBall),
            TotalRewards = { WonSoFar(tree) },
        };
    }

    /// <summary>Each button has its own weights.</summary>
    private static WishTreeRewardPoolConfig Draw(Player player, int button)
    {
        var pool = player.World.Tables.Get<SnoutkinWishTreeRewardPoolConfigAry>("SnoutkinWishTreeRewardPool").Ary;
        // Button IDs start at 1 and the weights at index 0. The roll lies from 0 up to, but not
        // including, the sum of this button's weights.
        long left = player.World.Dice.NextInt64(pool.Sum(row => row.Weights[button - 1]));
        // Walks down the roll until it falls below 0. With weights 5, 3 and 2, a roll of 6 leaves
        // 1 and then -2, so the second row is drawn. As the roll is below the sum, some row always
        // matches, and a weight of 0 is never drawn.
        return pool.First(row => (left -= row.Weights[button - 1]) < 0);
    }

    /// <summary>
    /// The order matters: the ID is added only once the stage is reached, and Add returns false if
    /// it was there before.
    /// </summary>
    private static bool Take(WishTreeRecord tree, WishTimesRewardConfig stage) => stage.WishTimes <= tree.Wishes && tree.Paid.Add(stage.ID);

    /// <summary>
    /// The assignment comes last and yields true, so the win is marked as paid only when it is
    /// unpaid and the player's own. A milestone without a winner gives false.
    /// </summary>
    private static bool TakeWon(Player player, WishTreeRecord tree, int stage) =>
        tree.Winners.GetValueOrDefault(stage) is { IsPaid: false } winner && winner.Uid == player.Uid && (winner.IsPaid = true);

    private static WishTreePersonRewardRsp PayOwn(Player player, WishTreePersonRewardReq request)
    {
        WishTreeRecord tree = Of(player);
        // An unknown stage, one not yet reached and one already claimed all get the same refusal.
        if (OwnStages(player).FirstOrDefault(stage => stage.ID == request.ID) is not { } stage || !Take(tree, stage))
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        return new WishTreePersonRewardRsp { TotalWishTimes = tree.Wishes, Rewards = { player.Give(stage.Rewards.Select(reward => WheelEvent.Promise(player, reward))) } };
    }

    private static WishTreeStaffRewardRsp PayWinner(Player player, WishTreeStaffRewardReq request)
    {
        WishTreeRecord tree = Of(player);
        // Success also means that the ID came from the table of milestones, because Settle fills
        // Winners from it; the First below depends on that.
        if (!TakeWon(player, tree, request.ID))
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        return new WishTreeStaffRewardRsp
        {
            Rewards = { player.Give(AllStages(player).First(stage => stage.ID == request.ID).Rewards.Select(reward => WheelEvent.Promise(player, reward))) },
        };
    }

    /// <summary>The free wish balls are sold at no price, once a day.</summary>
    public static void CheckSale(Player player, string pid, long times)
    {
        // Other products leave before the record is touched, so their sale does not depend on this
        // event.
        if (pid != FreeProduct)
            return;
        WishTreeRecord tree = Of(player);
        long today = player.World.Day();
        // Refuses a second purchase on the same day, and also any quantity other than one.
        if (tree.FreeDay == today || times != 1)
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        // The check itself uses up the day, so calling it again for the same sale would be
        // refused.
        tree.FreeDay = today;
    }
}
