/*
 * Pays players for watched films at the places in s_scenes, with a daily limit for each place. A
 * client asks for the list, reports an offer through the pop command and then claims the goods
 * through the reward command. The counts are reached through Of, which first moves the player's
 * AdvertsRecord on to the current day. Reward pays only while a place has more offers than films,
 * so a pop that counts has to come first. Goods that are no plain property come from other
 * features, such as Puzzle, CardFlip and Pets.
 */
namespace Snoutkin.Server;

public sealed class AdvertsRecord
{
    /// <summary>The day, counted since 1970, that the counts belong to.</summary>
    public long Day { get; set; }

    /// <summary>How often each place has made its offer, and how often a film was watched there.</summary>
    public Dictionary<int, int> Shown { get; set; } = [];
    public Dictionary<int, int> Watched { get; set; } = [];
}

/// <summary>Rewards for films, at a few places and a few times a day.</summary>
public sealed class Adverts : IFeature
{
    /// <summary>
    /// Id is the key of the counts in AdvertsRecord, so a changed id would lose touch with the
    /// counts already kept. The type Init marks a place whose reward is not a property with an
    /// amount; Amount is then 0.
    /// </summary>
    private sealed record Scene(int Id, string Name, PropertyType Type, long Amount, int Limit);

    /// <summary>Where players with an account may also tell others about the game instead of watching a film.</summary>
    private static readonly HashSet<string> s_shared = ["tiliBottle", "snowBallNotEnough", "dungeonGunNotEnough"];

    private const int MayWatch = 1, MayShare = 2;

    /// <summary>Shown as a snack, which a pet eats at once.</summary>
    private const string TiredPets = "petMagic";
    private const string MoreFinishes = "pieceAddFinishNum", NewTasks = "pieceTaskFlush";

    /// <summary>
    /// The ids need no order, since Find searches by value, but they must be unique and stay clear
    /// of 50 and 51, which GiftBoxes.Scenes adds to the same list.
    /// </summary>
    private static readonly Scene[] s_scenes =
    [
        new(1, "tiliBottle", PropertyType.Energy, 6, 5), new(2, "buildBall", PropertyType.Money, 600_000, 5), new(3, "signBoard", PropertyType.Energy, 5, 1),
        new(4, "miningPickaxe", PropertyType.MiningItemShovel, 3, 3), new(5, "miningBoom", PropertyType.MiningItemBomb, 1, 2),
        new(6, "miningFireworks", PropertyType.MiningItemMissile, 1, 2), new(7, "mingTradeNum", PropertyType.Init, 0, 2),
        new(8, TiredPets, PropertyType.PetSnacks, 1, 3),
        new(9, "wishTreeBall", PropertyType.WishTreeBall, 2, 3), new(10, MoreFinishes, PropertyType.Init, 0, 1), new(11, NewTasks, PropertyType.Init, 0, 2),
        new(12, "scratchCard", PropertyType.ScratchCard, 1, 3), new(13, CardFlip.Film, PropertyType.Init, 0, 3),
        new(14, "xmasTree", PropertyType.SnowBall, 3, 3), new(15, "snowBallNotEnough", PropertyType.SnowBall, 3, 2),
        new(24, "treasureDraw", PropertyType.TreasureDrawBell, 2, 3),
        new(16, "dungeon", PropertyType.Cannonball, 3, 3), new(17, "dungeonGunNotEnough", PropertyType.Cannonball, 5, 2),
        new(22, Party.Film, PropertyType.SnoutkinPartyCoin, 1, 3),
    ];

    public void Register(Registry on)
    {
        on.Command<AdvertisingListReq, AdvertisingListRsp>(CMD.GameAdListReq, static (player, _) =>
            new AdvertisingListRsp { List = { s_scenes.Select(scene => Info(player, scene)), GiftBoxes.Scenes } });
        on.Command<AdvertisingPopReq, AdvertisingPopRsp>(CMD.GameAdPopReq, static (player, request) =>
        {
            Scene scene = Find(request.SceneID);
            // A check only reads the counts. Any other pop adds an offer, and each offer allows
            // one film as long as the limit leaves room.
            if (!request.IsCheck)
                Of(player).Shown[scene.Id] = Of(player).Shown.GetValueOrDefault(scene.Id) + 1;
            return new AdvertisingPopRsp { Info = Info(player, scene) };
        });
        on.Command<AdvertisingRewardReq, AdvertisingRewardRsp>(CMD.GameAdRewardReq, Reward);
    }

    /// <summary>
    /// The first call on a new day turns the counts over: a place with an unused offer keeps
    /// exactly one, and no film counts as watched. Yesterday's 3 offers and 1 film become 1 and 0;
    /// 2 offers and 2 films leave nothing.
    /// </summary>
    private static AdvertsRecord Of(Player player)
    {
        AdvertsRecord adverts = player.Record<AdvertsRecord>();
        long today = player.World.Day();
        if (adverts.Day == today)
            return adverts;
        adverts.Day = today;
        // A film that runs over midnight pays too.
        adverts.Shown = adverts.Shown.Where(shown => shown.Value > adverts.Watched.GetValueOrDefault(shown.Key)).ToDictionary(static shown => shown.Key, static _ => 1);
        // This has to follow the comparison above, which still needs yesterday's films.
        // ToDictionary has run the query by now, so clearing cannot change its result.
        adverts.Watched.Clear();
        return adverts;
    }

    private static Scene Find(int id) => Array.Find(s_scenes, scene => scene.Id == id) ?? throw new Refusal((int)ERROR.ErrInvalidParam);

    /// <summary>
    /// Reads the counts at the moment of the call, so whoever changes them must do so before
    /// building the answer.
    /// </summary>
    private static AdvertisingSceneInfo Info(Player player, Scene scene) => new()
    {
        SceneID = scene.Id, Name = scene.Name, AdLevel = 1, CanWatch = true, Auth = s_shared.Contains(scene.Name) ? MayWatch | MayShare : MayWatch, DailyPopLimit = -1, DailyRewardLimit = scene.Limit,
        DailyPopTimes = Of(player).Shown.GetValueOrDefault(scene.Id), DailyRewardTimes = Of(player).Watched.GetValueOrDefault(scene.Id),
        Rewards = { scene.Type == PropertyType.Init ? [] : [new Reward { PropID = scene.Type, Incr = scene.Amount }] },
    };

    /// <summary>A film counts once for each offer.</summary>
    private static AdvertisingRewardRsp Reward(Player player, AdvertisingRewardReq request)
    {
        Scene scene = Find(request.SceneID);
        AdvertsRecord adverts = Of(player);
        int watched = adverts.Watched.GetValueOrDefault(scene.Id);
        // With a limit of 5, 2 offers and 2 films, the claim is refused until another pop makes it
        // 3 offers.
        if (watched >= scene.Limit || watched >= adverts.Shown.GetValueOrDefault(scene.Id))
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        // Counted before the branches below, so that the Info in each answer already includes this
        // film.
        adverts.Watched[scene.Id] = watched + 1;
        if (scene.Name is MoreFinishes or NewTasks)
            return Puzzle.PayFilm(player, Info(player, scene), isForTasks: scene.Name == NewTasks);
        if (scene.Name == CardFlip.Film)
        {
            CardFlip.ReviveForFilm(player);
            return new AdvertisingRewardRsp { Info = Info(player, scene) };
        }
        // Without a running party the film is still paid: control falls through to the end, which
        // gives the scene's own coin.
        if (scene.Name == Party.Film && Events.Running(player, Party.Id) != null)
            return new AdvertisingRewardRsp { Info = Info(player, scene), SnoutkinParty = Party.DrawForFilm(player) };
        // The puzzle and card places are of type Init too but have returned above, so only
        // mingTradeNum arrives here. A new Init place needs its own branch before this one, or it
        // would pay in mining trades.
        if (scene.Type == PropertyType.Init)
            return new AdvertisingRewardRsp { Info = Info(player, scene), MiningTradeNum = CoinMiner.AllowMoreTrades(player) };
        // The snack in the scene only appears in Info; Pets.Wake takes the place of giving it.
        if (scene.Name == TiredPets)
            return new AdvertisingRewardRsp { Info = Info(player, scene), Pet = Pets.Wake(player, isForRaid: request.Param == "steal") };
        // Only coins are scaled for the player: 6 energy stay 6.
        long amount = scene.Type == PropertyType.Money ? Coins.Scale(player, scene.Amount) : scene.Amount;
        return new AdvertisingRewardRsp { Info = Info(player, scene), Rewards = { player.Give(scene.Type, amount) } };
    }
}
