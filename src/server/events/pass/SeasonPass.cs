using Snoutkin.Protocol;

namespace Snoutkin.Server;

public sealed class SeasonPassRecord : RunRecord
{
    public long Medals { get; set; }
    public bool IsBought { get; set; }

    /// <summary>Levels whose reward was taken, of each track.</summary>
    public HashSet<int> Free { get; set; } = [];
    public HashSet<int> Gold { get; set; } = [];

    /// <summary>How often the gold track was offered on the day that is counted since 1970.</summary>
    public int Offers { get; set; }
    public long OfferDay { get; set; }
}

/// <summary>Good slots of the wheel give medals, medals open levels, and each level has a reward for all and one for those who bought the pass.</summary>
public sealed class SeasonPass : IFeature
{
    public const string Id = "passMedal";

    private const int OffersADay = 1;

    public void Register(Registry on)
    {
        on.Slot(Count);
        on.Always(Id, Calendar.FirstIsland, 28 * Calendar.Day);
        on.Sells(static (_, product) => product.BuyType == BuyType.PassMedal, static (player, _) => MayBuy(player), static (player, _) => Unlock(player));
        // Levels of the season are bought where they are counted.
        on.Sells(static (_, product) => product.BuyType == BuyType.PassMedalBoost, static (_, _) => false);
        on.Rest<SeasonPassRecord>(Id, static (player, record) => Take(player, record, Levels(player).Select(static level => new PassRewardInfo { ID = level.ID, FreeReward = true, PayReward = true })));
        on.Activity(ActivityPlace.Activity, static player => Events.Entry(player, Id, ActivityList.BottomLeft));
        on.Command<PassInfoReq, PassInfoRsp>(CMD.GamePassInfoReq, Info);
        on.Command<PassRewardReq, PassRewardRsp>(CMD.GamePassRewardReq, Claim);
        on.Command<PassQuickBuyReq, PassQuickBuyRsp>(CMD.GamePassQuickBuyReq, Boost);
    }

    private static SeasonPassRecord Of(Player player, RunningEvent run) => player.Record<SeasonPassRecord>(run);

    private static SeasonPassRecord Running(Player player) => Of(player, Events.Require(player, Id));

    private static List<SnoutkinPassRewardConfig> Levels(Player player) =>
        [.. player.World.Tables.Get<SnoutkinPassRewardConfigAry>("SnoutkinPassReward").Ary.OrderBy(static row => row.ID)];

    /// <summary>The level that medals go to, counted from 1, and how many lie on it. The last one keeps all that come.</summary>
    private static (int Level, long Medals) Working(List<SnoutkinPassRewardConfig> levels, long medals)
    {
        int done = 0;
        for (; done < levels.Count - 1 && medals >= levels[done].NeedMedal; done++)
            medals -= levels[done].NeedMedal;
        return (done + 1, medals);
    }

    public static void Count(Player player, WheelResultType slot, long bet)
    {
        if (Events.Running(player, Id) is not { } run)
            return;
        Of(player, run).Medals += SpinPoints.Medals(player.World.Tables.Get<SnoutkinPassChannelMedalConfigAry>("SnoutkinPassChannelMedal").Ary, SpinPoints.KindOf(slot), bet);
    }

    public static bool MayBuy(Player player) => Events.Running(player, Id) is { } run && !Of(player, run).IsBought;

    /// <summary>Also when the payment took longer than the season: the letter with what is left goes out once more then.</summary>
    public static void Unlock(Player player)
    {
        if (Events.Last(player, Id) is { } run)
            (Of(player, run).IsBought, run.IsSettled) = (true, false);
    }

    private static IEnumerable<PassLevelInfo> Taken(SeasonPassRecord record, List<SnoutkinPassRewardConfig> levels) =>
        levels.Select(row => new PassLevelInfo { ID = row.ID, FreeReceived = record.Free.Contains(row.ID), PayReceived = record.Gold.Contains(row.ID) });

    private static PassInfoRsp Info(Player player, PassInfoReq request)
    {
        SeasonPassRecord record = Running(player);
        List<SnoutkinPassRewardConfig> levels = Levels(player);
        (int level, long medals) = Working(levels, record.Medals);
        long today = player.World.Day();
        if (record.OfferDay != today)
            (record.OfferDay, record.Offers) = (today, 0);
        return new PassInfoRsp
        {
            CurrentLevel = level, CollectMedal = medals, NeedMedal = levels[level - 1].NeedMedal, PurchasePass = record.IsBought,
            // This flag asks for the offer's sake. A gift box has just been one, and who came today plays for the first time.
            PopTimes = !request.IsLogin ? record.Offers : IsNewcomer(player) || QuickGiftBox.IsOpen(player) ? OffersADay : record.Offers++,
            PopLimit = OffersADay,
            LevelInfo = { Taken(record, levels) },
        };
    }

    private static bool IsNewcomer(Player player) => player.World.Now - player.Record<AccountRecord>().Registered < Calendar.Day;

    /// <summary>Pays what is named, reached and not yet paid; the rest is passed over.</summary>
    private static PassRewardRsp Claim(Player player, PassRewardReq request)
    {
        List<Reward> due = Take(player, Running(player), request.Infos);
        return due.Count > 0 ? new PassRewardRsp { Rewards = { player.Give(due) } } : throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
    }

    private static List<Reward> Take(Player player, SeasonPassRecord record, IEnumerable<PassRewardInfo> infos)
    {
        List<SnoutkinPassRewardConfig> levels = Levels(player);
        (int working, long medals) = Working(levels, record.Medals);
        var due = new List<Reward>();
        foreach (PassRewardInfo info in infos)
        {
            if (levels.Find(row => row.ID == info.ID) is not { } level || (level.ID >= working && (level.ID > working || medals < level.NeedMedal)))
                continue;
            if (info.FreeReward && record.Free.Add(level.ID))
                due.AddRange(level.Rewards.Free);
            if (info.PayReward && record.IsBought && record.Gold.Add(level.ID))
                due.AddRange(level.Rewards.Pay);
        }
        return [.. due.Merge().Select(reward => WheelEvent.Promise(player, reward))];
    }

    /// <summary>Levels for diamonds. Medals that lie on the present one come along.</summary>
    private static PassQuickBuyRsp Boost(Player player, PassQuickBuyReq request)
    {
        SeasonPassRecord record = Running(player);
        List<SnoutkinPassRewardConfig> levels = Levels(player);
        (int working, long medals) = Working(levels, record.Medals);
        bool isComplete = working == levels.Count && medals >= levels[^1].NeedMedal;
        if (!record.IsBought || isComplete || request.Count < 1 || request.Count > levels.Count - working + 1)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        SnoutkinProductConfig product = Shop.Find(player, request.PID, isForMoney: false);
        if (product.BuyType != BuyType.PassMedalBoost)
            throw new Refusal((int)ERROR.ErrPayProductNotExist);
        player.Pay(PropertyType.Diamond, product.TakePrice * request.Count, ERROR.ErrPublicNotEnough);
        record.Medals += levels.Skip(working - 1).Take(request.Count).Sum(static row => row.NeedMedal);
        (working, medals) = Working(levels, record.Medals);
        return new PassQuickBuyRsp
        {
            Diamond = player.Amount(PropertyType.Diamond), CurrentLevel = working, CollectMedal = medals, NeedMedal = levels[working - 1].NeedMedal,
            LevelInfo = { Taken(record, levels) },
        };
    }
}
