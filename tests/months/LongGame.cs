/*
 * Simulates a player's life on a real server whose clock is turned by hand. Live starts the
 * server, Begin equips the player, and Play moves the clock from one sitting to the next; Sit then
 * alternates between batches of spins, habits, building and passing time. After Begin the player
 * is reached through Do, which books energy that came in between, while Track books what a single
 * activity brought. Islands, Sittings, Diary and Sources collect the results, which Report and the
 * goals read once Play is over.
 */
using System.Globalization;
using System.Text;
using Snoutkin.Engine;

namespace Snoutkin.Months;

/// <summary>An island from its first building to the way on.</summary>
public sealed record Finished(int Island, double Day, long Cost, long Energy, int Spins);

/// <param name="Came">Energy at the beginning, with the presents that lay there.</param>
/// <param name="Won">Energy that came while playing.</param>
public sealed record Sitting(double Day, long Came, long Won, long Left, double Minutes);

/// <summary>
/// Weeks of one player's life in minutes: the servers' own handlers are asked, the clock is turned, and everything that came in
/// is written down by where it came from. The player has just come from the guide to the second island.
/// </summary>
public sealed class LongGame(Style style, GameServer server, DrivenClock clock, long uid)
{
    public const string Wheel = "wheel", Waiting = "time and clan";

    private const int SpinsAtOnce = 15, FirstEnergy = 50;
    /// <summary>
    /// Assumed minutes of play: a batch of 15 spins with 3 battles takes 15 * .055 + 3 * .26 =
    /// 1.605 minutes, and the clock is moved on by that.
    /// </summary>
    private const double SpinMinutes = .055, BattleMinutes = .26;

    private const long FirstUid = 30001;

    /// <summary>
    /// A fixed Monday at midnight, so lives do not depend on the day of the run and the weeks of
    /// the report match those of the calendar.
    /// </summary>
    private static readonly DateTimeOffset s_begin = new(2026, 3, 16, 0, 0, 0, TimeSpan.Zero);

    private readonly DateTimeOffset _begin = clock.GetUtcNow();
    private readonly Purse _purse = new(style.Budget);
    /// <summary>
    /// Filled at the very end of Play; until then Left answers 0 for everything.
    /// </summary>
    private readonly Dictionary<PropertyType, long> _rest = [];
    /// <summary>
    /// The two "before" totals are those at the last finished island, so differences give the cost
    /// of one island. _left is the energy at the end of the last Do.
    /// </summary>
    private long _spent, _spentBefore, _left;
    private int _spins, _spinsBefore;

    /// <param name="goesOn">After the last island there are still seasons, voyages and neighbours.</param>
    public static async Task<LongGame> Live(Style style, int seed, int days, bool goesOn = false)
    {
        var clock = new DrivenClock(s_begin);
        DirectoryInfo folder = Directory.CreateTempSubdirectory("snoutkin-months-");
        try
        {
            // Port 0 lets the system choose a free port, and the folder is new, so lives do not
            // get in each other's way. The server is disposed before the finally block deletes its
            // folder.
            await using GameServer server = await GameServer.Start(new ServerOptions { DataFolder = folder.FullName, Port = 0, Delay = false, Seed = seed, Time = clock });
            var life = new LongGame(style, server, clock, FirstUid);
            life.Begin();
            // Play blocks its thread while it waits for the clock's timers, so it runs on the
            // thread pool.
            await Task.Run(() => life.Play(days, goesOn));
            return life;
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    public List<Finished> Islands { get; } = [];
    public List<Sitting> Sittings { get; } = [];
    public Diary Diary { get; } = new();

    /// <summary>Energy, coins and diamonds by where they came from; the coins in those of the first island.</summary>
    public Dictionary<string, (long Energy, double Coins, long Diamonds)> Sources { get; } = [];

    public long Spent => _spent;

    /// <summary>What of a thing had not been used when the time was over.</summary>
    public long Left(PropertyType type) => _rest.GetValueOrDefault(type);
    /// <summary>
    /// Set by MoveOn when asking for the next island no longer changes the island.
    /// </summary>
    public bool IsOver { get; private set; }

    /// <summary>What the guide leaves a player with.</summary>
    public void Begin() => server.Change(uid, player =>
    {
        AccountRecord account = player.Record<AccountRecord>();
        (account.Name, account.Registered) = ("Regular", player.World.Now);
        Newcomer.Equip(player);
        account.GuideComplete = true;
        player.Record<IslandRecord>().Id = 2;
        player.SetAmount(PropertyType.Money, 800_000);
        player.SetAmount(PropertyType.Energy, FirstEnergy);
        // Has to equal the energy just given, or the first Do would book the difference as energy
        // from waiting.
        _left = FirstEnergy;
    });

    public void Play(int days, bool goesOn)
    {
        // IsOver is looked at only between days, so the day on which the last island is finished
        // is still played to its end.
        for (int day = 0; day < days && (goesOn || !IsOver); day++)
            foreach (int hour in style.Hours)
            {
                DateTimeOffset next = _begin.AddDays(day).AddHours(hour);
                // Hours count from the beginning and not from the last sitting. If that one ran
                // past the next hour, the clock is not turned back and the player sits down again
                // at once.
                if (next > clock.GetUtcNow())
                    Pass(next - clock.GetUtcNow());
                Sit();
            }
        // The server is gone when Live returns, so the amounts are copied now.
        Do(hand =>
        {
            foreach (PropertyType type in Enum.GetValues<PropertyType>())
                _rest[type] = hand.Player.Amount(type);
            return true;
        });
    }

    /// <summary>What waits for its time is done before the player goes on.</summary>
    private void Pass(TimeSpan time)
    {
        clock.Advance(time);
        // Waits for timers set off by the turn, but at most 2000 real milliseconds; after that the
        // life goes on regardless.
        SpinWait.SpinUntil(() => clock.Ringing == 0, 2000);
    }

    /// <summary>
    /// Counts from 0 with fractions: noon of the first day is 0.5. Readers that show days add 1.
    /// </summary>
    private double Day => (clock.GetUtcNow() - _begin).TotalDays;

    private void Sit()
    {
        double day = Day, minutes = 0;
        long came = Do(hand =>
        {
            Come(hand);
            LookAround(hand, isComing: true);
            return hand.Energy;
        });
        long spent = _spent, left = came;
        // Patience is checked between batches only, so a sitting may run over it by up to one
        // batch.
        while (left > 0 && minutes < style.Patience)
        {
            double more = 0;
            left = Do(hand =>
            {
                more = Spin(hand);
                Neighbours.Pass(hand.Player);
                LookAround(hand, isComing: false);
                return hand.Energy;
            });
            minutes += more;
            Pass(TimeSpan.FromMinutes(more));
        }
        // What was won follows from the balance: 100 on coming, 130 spent and 0 left means 30 won.
        // Energy that refilled between two batches is included.
        Sittings.Add(new Sitting(day, came, left + _spent - spent - came, left, minutes));
    }

    private T Do<T>(Func<Hand, T> work) => server.Change(uid, player =>
    {
        var hand = new Hand(player);
        // Energy gained since the last Do can only come from outside the play: with 3 left then
        // and 40 now, 37 go to waiting. Changing the player without Do would put that change here
        // as well.
        Sources[Waiting] = (Sources.GetValueOrDefault(Waiting).Energy + hand.Energy - _left, 0, 0);
        T result = work(hand);
        _left = hand.Energy;
        return result;
    });

    private static void Come(Hand hand)
    {
        // Runs the features' login handlers for what they do to the player. The reply is thrown
        // away, but its parts are created because handlers may write into them.
        var reply = new GameLoginRsp { Profile = new UserProfile(), PetInfo = new LoginPetInfo(), RecommendInfo = new RecommendInfo() };
        foreach (Action<Player, GameLoginRsp> add in hand.World.Features.LoginReplies)
            add(hand.Player, reply);
        hand.Post("activity/list");
    }

    private void LookAround(Hand hand, bool isComing)
    {
        Diary.Look(hand, Day);
        if (isComing && style.WatchesFilms)
            Track(hand, "films", Habits.WatchFilms);
        // Besides on arrival, the purse is asked whenever energy has run out, which can prolong a
        // sitting.
        if (isComing || hand.Energy == 0)
            Track(hand, "shop", buyer => _purse.Shop(buyer, Day));
        if (style.PlaysEvents)
            foreach ((string name, When when, Action<Hand> play) in Habits.All)
                if (isComing || when == When.Often)
                    Track(hand, name, play);
        // Comes after the habits because Build spends coins until it is refused, and those that
        // play for coins would find little left.
        Build(hand);
        if (isComing)
            Protect(hand);
        Diary.Look(hand, Day);
    }

    private void Track(Hand hand, string name, Action<Hand> play)
    {
        (long energy, long coins, long diamonds) = (hand.Energy, hand.Coins, hand.Diamonds);
        // The factor by which coin amounts have grown for this player, taken before the play can
        // change it. At a factor of 2.5, 5 million coins are booked as 2 million, so early and
        // late gains can be added.
        double worth = Coins.Scale(hand.Player, 10_000) / 10_000.0;
        play(hand);
        (long Energy, double Coins, long Diamonds) sum = Sources.GetValueOrDefault(name);
        Sources[name] = (sum.Energy + hand.Energy - energy, sum.Coins + (hand.Coins - coins) / worth, sum.Diamonds + hand.Diamonds - diamonds);
    }

    /// <returns>How many minutes it took.</returns>
    private double Spin(Hand hand)
    {
        double minutes = 0;
        for (int i = 0; i < SpinsAtOnce && hand.Energy > 0; i++)
        {
            long bet = Bet(hand);
            _spent += bet;
            _spins++;
            minutes += SpinMinutes;
            // Spin and battle are booked together. A bet of 5 that brings 10 shows as + 5 here and
            // becomes 10 once the bet is added back below.
            Track(hand, Wheel, wheel =>
            {
                WheelResultType result = wheel.Ask<GameSpinWheelRsp>(CMD.GameSpinWheelReq, new GameSpinWheelReq { Bet = bet })!.ResultType;
                if (result is WheelResultType.Fire or WheelResultType.Steal)
                    minutes += BattleMinutes;
                if (result == WheelResultType.Fire)
                    Shoot(wheel);
                else if (result == WheelResultType.Steal)
                    wheel.Post("userweapon/steal", $"id={wheel.World.Dice.Next(3)}&time={wheel.World.Dice.Next()}");
            });
            // What the wheel gives back counts, not what it takes.
            Sources[Wheel] = Sources[Wheel] with { Energy = Sources[Wheel].Energy + bet };
            // Stands outside Track, so the cost of building is not held against the wheel.
            Build(hand);
        }
        return minutes;
    }

    private void Shoot(Hand hand)
    {
        Player target = hand.World.Player(hand.Player.Record<AttackRecord>().Target);
        // Above 0 the target is on a later island than the player, below 0 on an earlier one.
        Diary.Targets.Add(target.Record<IslandRecord>().Id - hand.Island);
        int part = target.Record<IslandRecord>().Parts.FindIndex(static part => part.Stands);
        hand.Post("userweapon/attack", $"id={part + 1}&puid={target.Uid}");
    }

    /// <summary>The highest that the bet button offers.</summary>
    private long Bet(Hand hand)
    {
        if (!style.RaisesBet || !Modules.IsOpen(hand.Player, "bet"))
            return 1;
        return Bets.Rows(hand.Player).Where(row => row.MinOrbelle <= hand.Island && row.MinStamina <= hand.Energy).Max(static row => row.Multiple);
    }

    /// <summary>Repairs first, then the cheapest next level, until the coins are gone.</summary>
    private void Build(Hand hand)
    {
        // After the last part is done the loop carries on with the new island and the coins that
        // remain. It ends when nothing is left to buy or a request is refused.
        while (BuildOne(hand))
            if (hand.Player.Record<IslandRecord>().Parts.TrueForAll(static part => part is { Level: IslandRecord.MaxLevel, Status: BuildingStatus.Normal }))
                MoveOn(hand);
    }

    private static SnoutkinOrbelleBuildConfig Prices(Hand hand) =>
        hand.World.Tables.Get<SnoutkinOrbelleBuildConfigAry>("SnoutkinOrbelleBuild").Ary.First(row => row.OrbelleID == hand.Island);

    private static bool BuildOne(Hand hand)
    {
        List<IslandPart> parts = hand.Player.Record<IslandRecord>().Parts;
        int broken = parts.FindIndex(static part => part.Status == BuildingStatus.Damage);
        // A refused repair gives false and so ends building, even if a new level could be paid
        // for.
        if (broken >= 0)
            return hand.Post("userorbelle/repair", $"id={broken + 1}") != null;
        var prices = Prices(hand).Build;
        // Price[level] is the price of the level after it, so finished parts are sorted out before
        // the index is used. A part at level 2 is weighed by Price[2] and bought as index 3. The
        // cast makes "none" null, since 0 is a valid part.
        if (Enumerable.Range(0, parts.Count).Where(i => parts[i].Level < IslandRecord.MaxLevel).OrderBy(i => prices[i].Price[parts[i].Level]).Cast<int?>().FirstOrDefault() is not { } next)
            return false;
        return hand.Post("userorbelle/buy", $"id={next + 1}&index={parts[next].Level + 1}") != null;
    }

    /// <summary>Small shields go to whatever has none.</summary>
    private static void Protect(Hand hand)
    {
        for (int part = 1; part <= 5 && hand.Player.Amount(PropertyType.MiniShield) > 0; part++)
            hand.Post("userorbelle/fix", "id=" + part);
    }

    private void MoveOn(Hand hand)
    {
        // Without this the finished last island would be noted again after each later repair.
        if (IsOver)
            return;
        // Must be written before the request below, as island and prices change with it. The cost
        // is the sum of the list prices, without repairs.
        Islands.Add(new Finished(hand.Island, Day, Prices(hand).Build.Sum(static part => part.Price.Sum()), _spent - _spentBefore, _spins - _spinsBefore));
        (_spentBefore, _spinsBefore) = (_spent, _spins);
        long before = hand.Island;
        Track(hand, "next island", static next => next.Post("userorbelle/next"));
        IsOver = hand.Island == before;
        // Opens modules as long as the stars suffice; it relies on each opening making
        // Modules.Next move on to another one.
        while (Modules.Next(hand.Player) is { } module && (int)module["starLimit"]! <= hand.Player.Record<IslandRecord>().Stars)
            hand.Post("action/funcActive", "func=" + module["mod"]);
    }

    /// <summary>What a maker of the game wants to see.</summary>
    public string Report()
    {
        var text = new StringBuilder();
        void Line(FormattableString line) => text.AppendLine(line.ToString(CultureInfo.InvariantCulture));
        Line($"island  day  cost(M)  energy  spins");
        foreach (Finished one in Islands)
            Line($"{one.Island,6} {one.Day + 1,5:0.0} {one.Cost / 1e6,8:0.0} {one.Energy,7} {one.Spins,6}");
        Line($"day {Day + 1:0.0}; {Spent} energy in {_spins} spins; {Sittings.Count} sittings of {Sittings.Average(static s => s.Minutes):0} minutes, in {Sittings.Count(static s => s.Left > 0)} energy was left");
        // On day index 13.9 this gives 13 / 7 + 1 = 2 weeks; weeks without a sitting are passed
        // over.
        for (int week = 0; week < (int)Day / 7 + 1; week++)
            if (Sittings.Where(s => (int)s.Day / 7 == week).ToList() is { Count: > 0 } those)
                Line($"week {week + 1}: came with {those.Average(static s => s.Came):0}, won {those.Average(static s => s.Won):0} while playing, left {those.Average(static s => s.Left):0}, {those.Average(static s => s.Minutes):0} minutes (longest {those.Max(static s => s.Minutes):0})");
        // Only sources with a gain make up the whole: 80, 20 and -30 are shown as 80 %, 20 % and
        // -30 %.
        double coins = Sources.Values.Sum(static sum => Math.Max(0, sum.Coins));
        // The energy share is measured against what was spent, not against the sum of the sources,
        // so the column need not add up to 100.
        foreach ((string name, (long energy, double worth, long diamonds)) in Sources.OrderByDescending(static source => source.Value.Energy))
            Line($"{name,-15} {energy,7} energy {100.0 * energy / Spent,5:0.0} %   {100 * worth / coins,5:0.0} % of the coins  {diamonds,5} diamonds");
        return text.Append(Diary).ToString();
    }
}
