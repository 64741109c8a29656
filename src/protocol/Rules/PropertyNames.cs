/*
 * Ties the text keys of properties to their protocol numbers and tells which keys are known.
 * GetPropertyName goes from number to key through a dictionary built once from s_names, while
 * GetPropertyType scans s_names itself and stops at the first match. A second list,
 * s_propertyNames, holds the keys counted as a player's own; it overlaps the number table, but
 * neither contains the other. IsKnown accepts a key found in either, so a new key must be entered
 * in at least one of them to be recognised. Keys are compared exactly, upper and lower case
 * included.
 */
using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Protocol;

/// <summary>
/// The words for everything a player can own or receive. Web replies use these keys, messages the numbers of
/// <see cref="PropertyType"/>.
/// </summary>
public static class PropertyNames
{
    /// <summary>
    /// These are compile-time constants: another assembly that uses one keeps the old text until it
    /// is rebuilt.
    /// </summary>
    public const string Money = "money";
    /// <summary>
    /// Listed as a player's own but without a number, so IsKnown accepts it while GetPropertyType
    /// gives Init.
    /// </summary>
    public const string Money2 = "money2";
    /// <summary>
    /// The key differs from the constant's name: "tili" leads to number 21, while the text "Energy"
    /// is not found. SpinPoints.Energy holds the same text in a constant of its own.
    /// </summary>
    public const string Energy = "tili";
    public const string Diamond = "tmoney";
    public const string Star = "star";
    /// <summary>
    /// The capital letter and the spelling belong to the key; only this exact text leads to number
    /// 20.
    /// </summary>
    public const string Shiled = "Shiled";
    public const string WantedSmall = "tongjiling";
    public const string WantedLarge = "tjl2";
    public const string Vip = "vip1";
    public const string PetFeedExp = "petFeedExp";
    public const string PetFeedEnergy = "petFeedEnergy";
    public const string MiniShield = "miniShield";
    public const string Speaker = "speaker";
    public const string Summon = "summon";
    public const string DungeonGun = "dungeongun";
    public const string MagicBottle = "magicBottle";
    public const string SnowBall = "snowBall";
    /// <summary>
    /// Known only through s_propertyNames, as are "water" and "wishBall": none of the three has a
    /// number.
    /// </summary>
    public const string Refresh = "refresh";
    public const string PowerfulPic = "powerfulPic";
    public const string Water = "water";
    public const string Dart = "dart";
    public const string GoldShield = "goldShield";
    public const string WishBall = "wishBall";
    public const string PicFrame = "picFrame";
    public const string PowerBaby = "powerBaby";
    public const string Activeness = "activeness";
    public const string Donuts = "donuts";
    public const string Fuel = "fuel";
    public const string Saw = "saw";
    public const string PassMedal = "passMedal";
    /// <summary>
    /// The plain key has number 16 and is not among the player's own; the four numbered ones below
    /// are, with 45 to 48.
    /// </summary>
    public const string IndentProp = "fruit";
    public const string IndentProp1 = "fruit_1";
    public const string IndentProp2 = "fruit_2";
    public const string IndentProp3 = "fruit_3";
    public const string IndentProp4 = "fruit_4";
    public const string TreasureHuntScore = "treasureHuntScore";
    public const string MoneyCard = "moneyCard";
    /// <summary>
    /// Only this key of the group has a number, 55. Those with a suffix are known through
    /// s_propertyNames alone, so GetPropertyType gives Init for them.
    /// </summary>
    public const string LuckyBox = "luckyBox";
    public const string LuckyBox_101 = "luckyBox_101";
    public const string LuckyBox_102 = "luckyBox_102";
    public const string LuckyBox_103 = "luckyBox_103";
    public const string LuckyBox_201 = "luckyBox_201";
    public const string LuckyBox_202 = "luckyBox_202";
    public const string LuckyBox_203 = "luckyBox_203";
    public const string LuckyBox_204 = "luckyBox_204";
    /// <summary>
    /// The key is the bare "MagicCard", number 37; the purple and diamond kinds are separate keys
    /// with numbers 56 and 115.
    /// </summary>
    public const string GuardMagicCard = "MagicCard";
    public const string GuardCard = "guardCard";
    public const string GuardCardBox = "guardCardBox";
    public const string SeasonBox = "seasonBox";
    public const string PurpleMagicCard = "MagicCardPurple";
    public const string GuardCardRandom = "GuardCardRandom";
    public const string GuardCardBoxShow = "GuardCardBoxShow";
    public const string RandomDiamondCard = "RandomDiamondCard";
    public const string MagicCardDiamond = "MagicCardDiamond";
    /// <summary>
    /// Not to be confused with "wishBall": this one has number 64.
    /// </summary>
    public const string WishTreeBall = "wishTreeBall";
    public const string MineBomb = "mineBomb";
    public const string MineShovel = "mineShovel";
    public const string MineFirework = "mineFirework";
    /// <summary>
    /// The plain key is number 97 and is known by that alone; pieces 1 to 6 are numbers 68 to 73
    /// and also count as the player's own.
    /// </summary>
    public const string MinePiece = "minePiece";
    public const string MinePiece1 = "minePiece1";
    public const string MinePiece2 = "minePiece2";
    public const string MinePiece3 = "minePiece3";
    public const string MinePiece4 = "minePiece4";
    public const string MinePiece5 = "minePiece5";
    public const string MinePiece6 = "minePiece6";
    /// <summary>
    /// In neither table, so IsKnown gives false for it.
    /// </summary>
    public const string ScoreIcon = "ScoreIcon";
    /// <summary>
    /// The plain key is number 96, and pieces 1 to 9 are numbers 83 to 91, so piece n has number 82
    /// + n.
    /// </summary>
    public const string PuzzlePiece = "Piece";
    public const string PuzzlePiece1 = "Piece1";
    public const string PuzzlePiece2 = "Piece2";
    public const string PuzzlePiece3 = "Piece3";
    public const string PuzzlePiece4 = "Piece4";
    public const string PuzzlePiece5 = "Piece5";
    public const string PuzzlePiece6 = "Piece6";
    public const string PuzzlePiece7 = "Piece7";
    public const string PuzzlePiece8 = "Piece8";
    public const string PuzzlePiece9 = "Piece9";
    /// <summary>
    /// This key and the next begin with a small letter, unlike the pieces above. The score is
    /// number 82; the random piece has no number.
    /// </summary>
    public const string PuzzlePieceScore = "pieceScore";
    public const string PuzzlePieceRandom = "pieceRandom";
    public const string ClanLimitTimeScore = "clanLimitTimeScore";
    /// <summary>
    /// Neither this key, number 95, nor pieces 1 to 6, numbers 38 to 43, are in s_propertyNames;
    /// their numbers alone make them known.
    /// </summary>
    public const string MagicTreePiece = "magicTreePiece";
    public const string MagicTreePiece1 = "magicTreePiece1";
    public const string MagicTreePiece2 = "magicTreePiece2";
    public const string MagicTreePiece3 = "magicTreePiece3";
    public const string MagicTreePiece4 = "magicTreePiece4";
    public const string MagicTreePiece5 = "magicTreePiece5";
    public const string MagicTreePiece6 = "magicTreePiece6";
    public const string TriggerActivity = "TriggerActivity";
    public const string ClanCompScore = "ClanCompScore";
    public const string ClanCompTicket = "ClanCompTicket";
    /// <summary>
    /// This card and the five after it have numbers 102 to 107 in the order written here, and do
    /// not count as the player's own.
    /// </summary>
    public const string FireCard = "FireCard";
    public const string StealCard = "StealCard";
    public const string ShieldCard = "ShieldCard";
    public const string TwoTimesGoldCard = "TwoTimesGoldCard";
    public const string FiveTimesGoldCard = "FiveTimesGoldCard";
    public const string TenTimesGoldCard = "TenTimesGoldCard";
    public const string SnoutkinPartyCoin = "SnoutkinPartyCoin";
    public const string ScratchCard = "scratchCard";
    /// <summary>
    /// The order here is not that of the numbers: the currency is 111, the trophy 113 and the lamp
    /// 112. All three are known by number only.
    /// </summary>
    public const string TreasureDrawCurrency = "treasureDrawBell";
    public const string TreasureDrawTrophy = "treasureDrawTrophy";
    public const string TreasureDrawLamp = "treasureDrawLamp";
    public const string ShieldSkin = "shieldSkin";

    /// <summary>
    /// GetPropertyNames hands out this very list, so a caller that adds or removes a key also
    /// changes what IsKnown accepts. Keys known only by number, such as "fruit" or "FireCard", are
    /// left out, because entering them here would make them count as the player's own.
    /// </summary>
    private static readonly List<string> s_propertyNames =
    [
        Money, Energy, Diamond, Shiled, Star, WantedSmall, WantedLarge, Vip, PetFeedExp, PetFeedEnergy, MiniShield,
        Speaker, Summon, DungeonGun, MagicBottle, SnowBall, Refresh, PowerfulPic, PowerBaby, Water, Dart, GoldShield,
        WishBall, PicFrame, Activeness, Donuts, Fuel, Saw, PassMedal, IndentProp1, IndentProp2, IndentProp3, IndentProp4,
        GuardCardBox, GuardMagicCard, TreasureHuntScore, MoneyCard, GuardCard, PurpleMagicCard, Money2, GuardCardRandom,
        RandomDiamondCard, MagicCardDiamond, LuckyBox, LuckyBox_101, LuckyBox_102, LuckyBox_103, LuckyBox_201,
        LuckyBox_202, LuckyBox_203, LuckyBox_204, GuardCardBoxShow, WishTreeBall, MineBomb, MineShovel, MineFirework,
        MinePiece1, MinePiece2, MinePiece3, MinePiece4, MinePiece5, MinePiece6, PuzzlePiece1, PuzzlePiece2, PuzzlePiece3,
        PuzzlePiece4, PuzzlePiece5, PuzzlePiece6, PuzzlePiece7, PuzzlePiece8, PuzzlePiece9, PuzzlePieceScore,
        PuzzlePieceRandom, SeasonBox, ClanLimitTimeScore, ClanCompScore, ClanCompTicket, SnoutkinPartyCoin, ScratchCard,
        ShieldSkin,
    ];

    // Two numbers mean the same thing; the way back finds the first.
    private static readonly (int Type, string Name)[] s_names =
    [
        (1, WantedSmall), (2, WantedLarge), (3, MiniShield), (4, PetFeedExp), (5, SnowBall), (6, MagicBottle),
        (7, PetFeedEnergy), (8, Summon), (9, DungeonGun), (10, Speaker), (11, Vip), (12, Dart), (15, PowerBaby),
        (16, IndentProp), (17, PassMedal), (18, Money), (19, Diamond), (20, Shiled), (21, Energy), (23, Fuel), (24, Saw),
        (25, Donuts), (30, GoldShield), (35, PowerfulPic), (37, GuardMagicCard), (38, MagicTreePiece1),
        (39, MagicTreePiece2), (40, MagicTreePiece3), (41, MagicTreePiece4), (42, MagicTreePiece5), (43, MagicTreePiece6),
        (45, IndentProp1), (46, IndentProp2), (47, IndentProp3), (48, IndentProp4), (49, Star), (50, GuardCardBox),
        (52, GuardCardRandom), (53, GuardCard), (54, TreasureHuntScore), (55, LuckyBox), (56, PurpleMagicCard),
        (57, GuardCardBoxShow), (62, PicFrame), (63, Activeness), (64, WishTreeBall), (65, MineShovel), (66, MineBomb),
        (67, MineFirework), (68, MinePiece1), (69, MinePiece2), (70, MinePiece3), (71, MinePiece4), (72, MinePiece5),
        (73, MinePiece6), (81, PowerfulPic), (82, PuzzlePieceScore), (83, PuzzlePiece1), (84, PuzzlePiece2),
        (85, PuzzlePiece3), (86, PuzzlePiece4), (87, PuzzlePiece5), (88, PuzzlePiece6), (89, PuzzlePiece7),
        (90, PuzzlePiece8), (91, PuzzlePiece9), (92, SeasonBox), (93, TriggerActivity), (94, ClanLimitTimeScore),
        (95, MagicTreePiece), (96, PuzzlePiece), (97, MinePiece), (99, ClanCompScore), (100, ClanCompTicket),
        (102, FireCard), (103, StealCard), (104, ShieldCard), (105, TwoTimesGoldCard), (106, FiveTimesGoldCard),
        (107, TenTimesGoldCard), (108, SnoutkinPartyCoin), (109, ScratchCard), (111, TreasureDrawCurrency),
        (112, TreasureDrawLamp), (113, TreasureDrawTrophy), (114, RandomDiamondCard), (115, MagicCardDiamond),
        (116, ShieldSkin),
    ];

    /// <summary>
    /// Must stay below s_names, because static fields are initialized in the order they are written
    /// and this one reads that table. ToDictionary throws on a number entered twice, which would
    /// make the class's methods fail from their first use; a repeated key does no harm. Both 35 and
    /// 81 lead to "powerfulPic" here, yet GetPropertyType turns that key back into 35.
    /// </summary>
    private static readonly Dictionary<int, string> s_nameByType = s_names.ToDictionary(entry => entry.Type, entry => entry.Name);

    /// <summary>The key of a number; a number without one gives the name it has in the protocol.</summary>
    public static string GetPropertyName(PropertyType type) => s_nameByType.GetValueOrDefault((int)type) ?? type.ToString();

    /// <summary>The number of a key, <see cref="PropertyType.Init"/> for a key that has none.</summary>
    public static PropertyType GetPropertyType(string key) => (PropertyType)Array.Find(s_names, entry => entry.Name == key).Type;

    /// <summary>Whatever has a number can be given, whether players own it for long or not.</summary>
    public static bool IsKnown(string key) => s_propertyNames.Contains(key) || GetPropertyType(key) != PropertyType.Init;

    /// <summary>The keys that count as a player's own properties.</summary>
    public static List<string> GetPropertyNames() => s_propertyNames;
}
