/*
 * Keeps the string keys by which a place that offers a reward is known. The share manager
 * translates the ids of its settings table into them, the bottle on the main screen looks up and
 * triggers its offer by one, and the video window builds text keys from the name that its data
 * carries. What gets compared and looked up is the value, and it often differs from the
 * identifier, so a value can't be changed to match its constant without cutting the link to
 * settings and texts that use it.
 */
namespace Snoutkin.Client;

/// <summary>The places of the game that can offer something for a video or a share.</summary>
public static class SceneSubsidyNames
{
    public const string Dungeon = "dungeon";
    public const string ZpMaxMoney = "zpMaxMoney";
    public const string ZpMinMoney = "zpMinMoney";
    public const string BuildBall = "buildBall";
    public const string SignBoard = "signBoard";
    public const string CatchSnout = "catchSnout";
    public const string TiliBottle = "tiliBottle";
    /// <summary>
    /// The value is "xmasTree": a search for the identifier alone misses data that uses this key.
    /// </summary>
    public const string MagicTree = "xmasTree";
    public const string PetEnergyNotEnough = "petMagic";
    public const string SnowBallNotEnough = "snowBallNotEnough";
    public const string DungeonGunNotEnough = "dungeonGunNotEnough";
    public const string WantedFire = "wantedFire";
    public const string StealCk = "stealCk";
    public const string FireDefense = "fireDefense";
    public const string DestoryStrangerBuilding = "destoryStrangerBuilding";
    public const string FindIsland = "findIsland";
    public const string WishTreeBall = "wishTreeBall";
    public const string CoinMinerShovel = "miningPickaxe";
    public const string CoinMinerBomb = "miningBoom";
    public const string CoinMinerFireworks = "miningFireworks";
    public const string CoinMinerExchangeNotEnough = "mingTradeNum";
    public const string GuessRevive = "guess";
    public const string MallGuardCardBox1 = "mallGuardCardBox1";
    public const string MallGuardCardBox2 = "mallGuardCardBox2";
    public const string MallGuardCardBox3 = "mallGuardCardBox3";
    public const string ADGiftBox1 = "adGiftBox1";
    public const string ADGiftBox2 = "adGiftBox2";
    public const string PuzzleExchangeRewardNum = "pieceAddFinishNum";
    public const string PuzzleTaskFlushNum = "pieceTaskFlush";
    public const string SnoutkinPartyLotteryNum = "snoutkinPartyLotteryNum";
    public const string ScratchCard = "scratchCard";
    public const string TreasureDraw = "treasureDraw";
}
