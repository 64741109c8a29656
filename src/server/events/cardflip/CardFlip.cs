using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>Where a player stands between tickets and prizes; the numbers are those that clients know.</summary>
public enum CardFlipStatus { Collecting = 0, Ready = 1, Joker = 2, Revived = 3, Finished = 4 }

public sealed class CardFlipRecord : RunRecord
{
    public int Tickets { get; set; }

    /// <summary>Games that were played to their end.</summary>
    public int Round { get; set; }
    public CardFlipStatus Status { get; set; }
    public int Level { get; set; } = 1;

    /// <summary>The card that was turned last, counted from 0.</summary>
    public int LastCard { get; set; }
    public int Revivals { get; set; }
    public List<FlipPrize> Won { get; set; } = [];
}

/// <param name="Id">Which one, for things that come in kinds.</param>
public sealed record FlipPrize(PropertyType Type, long Amount, long Id = 0);

/// <summary>
/// Attacks, raids and energy on the wheel give tickets; enough of them open a game. On every level one of four cards is turned:
/// three have prizes, the fourth is the joker, who stops the game until the player pays him off. Lucky levels have no joker.
/// </summary>
public sealed class CardFlip : IFeature
{
    public const string Id = "guess";

    /// <summary>The place where a film brings the player back into the game.</summary>
    public const string Film = "guess";

    /// <summary>Clients leave the board when they read this code.</summary>
    private const int IsOver = 110003;

    private const int TicketsForAGame = 100, Cards = 4, LuckyEvery = 4, RevivalPrice = 15;

    /// <summary>Of a hundred; a joker's share is a quarter of what is left face down.</summary>
    private static readonly int[] s_chances = [20, 35, 45];

    /// <summary>For each level the best prize first. A lucky level has a fourth in the joker's place.</summary>
    private static readonly FlipPrize[][] s_levels =
    [
        [Energy(5), Coins(400_000), Coins(200_000)],
        [Coins(500_000), Energy(4), Coins(250_000)],
        [Energy(8), Coins(500_000), Energy(4)],
        [Box(1), Energy(5), Coins(400_000), Gems(3)],
        [Coins(1_000_000), Energy(6), Coins(500_000)],
        [Gems(10), Coins(600_000), Energy(5)],
        [Energy(8), Coins(900_000), Energy(5)],
        [Box(2), Gems(15), Coins(1_200_000), Energy(8)],
        [Coins(2_000_000), Energy(10), Coins(1_000_000)],
        [Box(3), Energy(25), Coins(3_000_000)],
    ];

    private static FlipPrize Energy(long amount) => new(PropertyType.Energy, amount);
    private static FlipPrize Coins(long amount) => new(PropertyType.Money, amount);
    private static FlipPrize Gems(long amount) => new(PropertyType.Diamond, amount);
    private static FlipPrize Box(long kind) => new(PropertyType.GuardCardBox, 1, kind);

    private static readonly (string Slot, WheelResultType Result, int Tickets)[] s_sources =
        [("fire", WheelResultType.Fire, 3), ("steal", WheelResultType.Steal, 3), ("tili", WheelResultType.Energy, 1)];

    public void Register(Registry on)
    {
        on.Slot(Count);
        on.Rest<CardFlipRecord>(Id, TakeRest, "Mail.CardFlip");
        on.Always(Id, Calendar.FlipIsland, 2 * Calendar.Day);
        on.Activity(ActivityPlace.Right, static player => Events.Entry(player, Id));
        on.Form(URLs.GuessGetInfo, static (player, _) => Answer(player, Running(player)));
        on.Form(URLs.GuessOpenCard, Turn);
        on.Form(URLs.GuessRevive, Revive);
        on.Form(URLs.GuessExitGame, Leave);
    }

    private static CardFlipRecord Of(Player player, RunningEvent run)
    {
        CardFlipRecord last = player.Record<CardFlipRecord>();
        return player.Record<CardFlipRecord>(run, game =>
        {
            // A full ticket still opens its game.
            if (last.Status == CardFlipStatus.Ready)
                (game.Tickets, game.Status) = (last.Tickets, last.Status);
        });
    }

    private static List<Reward> TakeRest(Player player, CardFlipRecord game)
    {
        if (game.Won.Count == 0)
            return [];
        List<Reward> rest = PrizesOf(player, game);
        Clear(game);
        return rest;
    }

    private static List<Reward> PrizesOf(Player player, CardFlipRecord game) =>
        [.. game.Won.Select(prize => WheelEvent.Promise(player, new Reward { PropID = prize.Type, Incr = prize.Amount, ID = prize.Id }))];

    private static void Clear(CardFlipRecord game)
    {
        (game.Status, game.Level, game.LastCard, game.Revivals) = (CardFlipStatus.Collecting, 1, 0, 0);
        game.Won.Clear();
    }

    private static CardFlipRecord Running(Player player) =>
        Events.Running(player, Id) is { } run ? Of(player, run) : throw new Refusal(IsOver);

    public static void Count(Player player, WheelResultType slot, long bet)
    {
        if (Events.Running(player, Id) is not { } run || Of(player, run) is not { Status: CardFlipStatus.Collecting } game)
            return;
        game.Tickets = SpinPoints.Tickets(game.Tickets, TicketsForAGame, bet * Array.Find(s_sources, source => source.Result == slot).Tickets);
        if (game.Tickets == TicketsForAGame)
            game.Status = CardFlipStatus.Ready;
    }

    private static bool IsLucky(int level) => level % LuckyEvery == 0;
    private static int Price(CardFlipRecord game) => RevivalPrice * (game.Revivals + 1);

    private static JObject Answer(Player player, CardFlipRecord game) => new() { ["data"] = State(player, game) };

    private static JObject State(Player player, CardFlipRecord game)
    {
        int lucky = (game.Level / LuckyEvery + 1) * LuckyEvery;
        return new JObject
        {
            ["status"] = (int)game.Status,
            ["round"] = game.Round,
            ["tickets"] = game.Tickets,
            ["openTickets"] = TicketsForAGame,
            ["levels"] = game.Level,
            ["maxLevels"] = s_levels.Length,
            ["curIsSpecial"] = IsLucky(game.Level) ? 1 : 0,
            ["nextSpeicalLevel"] = lucky <= s_levels.Length ? lucky : 0,
            ["reviveDiamond"] = Price(game),
            ["openPos"] = game.LastCard,
            ["maxReward"] = ToJson(player, s_levels[game.Level - 1][0]),
            ["totalReward"] = new JArray(game.Won.Select(prize => ToJson(player, prize))),
            ["eventCfg"] = new JObject(s_sources.Select(static source => new JProperty(source.Slot, new JObject { ["tickets"] = source.Tickets }))),
        };
    }

    private static JObject ToJson(Player player, FlipPrize prize) => new()
    {
        ["Key"] = PropertyNames.GetPropertyName(prize.Type),
        ["Num"] = prize.Type == PropertyType.Money ? Server.Coins.Scale(player, prize.Amount) : prize.Amount,
        ["Param"] = prize.Id,
    };

    private static JObject Turn(Player player, Form form)
    {
        CardFlipRecord game = Running(player);
        int card = (int)form.Number("pos");
        bool hasMetJoker = game.Status == CardFlipStatus.Revived;
        if (game.Status is not (CardFlipStatus.Ready or CardFlipStatus.Revived) || card is < 0 or >= Cards || (hasMetJoker && card == game.LastCard))
            throw new Refusal((int)ERROR.ErrInvalidParam);
        game.LastCard = card;
        // The first card always wins: nobody collects tickets for nothing.
        if (!hasMetJoker && game.Level > 1 && !IsLucky(game.Level) && player.World.Dice.Next(Cards) == 0)
        {
            game.Status = CardFlipStatus.Joker;
            return Answer(player, game);
        }
        FlipPrize[] prizes = s_levels[game.Level - 1];
        int won = Draw(player.World.Dice);
        Win(game, prizes[won]);
        if (game.Level == s_levels.Length)
            game.Status = CardFlipStatus.Finished;
        else
            (game.Level, game.Status) = (game.Level + 1, CardFlipStatus.Ready);
        JObject answer = Answer(player, game);
        answer["data"]!["lootRewards"] = new JArray(prizes.Select(prize => ToJson(player, prize)));
        answer["data"]!["winRewardIdx"] = won;
        return answer;
    }

    private static int Draw(Random dice)
    {
        int left = dice.Next(s_chances.Sum());
        return Array.FindIndex(s_chances, chance => (left -= chance) < 0);
    }

    private static void Win(CardFlipRecord game, FlipPrize prize)
    {
        int at = game.Won.FindIndex(won => won.Type == prize.Type && won.Id == prize.Id);
        if (at < 0)
            game.Won.Add(prize);
        else
            game.Won[at] = prize with { Amount = game.Won[at].Amount + prize.Amount };
    }

    private static JObject Revive(Player player, Form form)
    {
        CardFlipRecord game = Running(player);
        if (game.Status != CardFlipStatus.Joker)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        player.Pay(PropertyType.Diamond, Price(game), ERROR.ErrPublicNotEnough);
        GoOn(game);
        return new JObject { ["data"] = new JObject { ["tmoney"] = player.Amount(PropertyType.Diamond) } };
    }

    private static void GoOn(CardFlipRecord game) => (game.Status, game.Revivals) = (CardFlipStatus.Revived, game.Revivals + 1);

    /// <summary>For a film that was watched.</summary>
    public static void ReviveForFilm(Player player)
    {
        if (Running(player) is { Status: CardFlipStatus.Joker } game)
            GoOn(game);
    }

    /// <summary>Pays what was won, also when the event has ended on the board. Who has not turned a card yet keeps the tickets.</summary>
    private static JObject Leave(Player player, Form form)
    {
        CardFlipRecord game = Events.Last(player, Id) is { } run ? Of(player, run) : throw new Refusal(IsOver);
        if (game.Won.Count == 0)
            return Answer(player, game);
        List<Reward> rewards = PrizesOf(player, game);
        Clear(game);
        (game.Tickets, game.Round) = (0, game.Round + 1);
        JObject answer = Answer(player, game);
        answer["data"]!["reward"] = player.Give(rewards).ToJson();
        return answer;
    }
}
