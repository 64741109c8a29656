/*
 * Fixes the strings that tie the client to the servers' entries, and the numbers for the places on
 * screen. The id of an entry ends up in ActivityData.ID, where it is compared with these constants
 * and joined into keys for texts, icons and saved values, such as "Activity.Name." + ID. Changing
 * a value cuts the activity off from its entry and its texts, while renaming a constant touches
 * only code.
 */
namespace Snoutkin.Client;

/// <summary>The ids of all activities, as servers and tables write them.</summary>
public static class ActivityName
{
    /// <summary>
    /// ActivityFeature registers ActivityEntranceData for this id.
    /// </summary>
    public const string ActivityEntrance = "activity";
    public const string MissionEntrance = "mission";
    public const string FriendEntrance = "friend";
    public const string UnlockEntrance = "unlock";
    public const string ChatEntrance = "chat";
    public const string GiftEntrance = "gift";
    public const string Invite = "invite";
    /// <summary>
    /// Values need not resemble their names: this one is "fruit", Clan is "family" and BetCard is
    /// "guess". Search logs and tables for the value.
    /// </summary>
    public const string IndentMission = "fruit";
    public const string Pic = "pic";
    /// <summary>
    /// Starts with a capital, as GuardMagicCard and PurpleMagicCard do, while the other ids start
    /// in lower case. C# string comparison tells the two apart, so keep the spelling.
    /// </summary>
    public const string SingleRecharge = "SingleRecharge";
    public const string GoldCardExchange = "guardCardLegendary";
    public const string GuardCardExchange = "guardCardExchange";
    /// <summary>
    /// PreloadSkinHandler sends a valid skin of this id through MagicTreeAssetsMgr instead of the
    /// general skin download.
    /// </summary>
    public const string MagicTree = "magicTree";
    public const string Recharge = "recharge";
    public const string MultiPay = "multiPay";
    public const string DailyCheckIn = "loginReward";
    public const string Guard = "guard";
    public const string Clan = "family";
    public const string BetCard = "guess";
    public const string TiliBottle = "tiliBottle";
    public const string SnoutAdventure = "snoutAdventure";
    public const string LuckPool = "luckyPool";
    public const string StarComp = "starComp";
    public const string WheelEvent = "wheelEvent";
    public const string Pass = "passMedal";
    public const string HolidayPackage = "holidayPackage";
    public const string Dungeon = "dungeon";
    public const string GuardMagicCard = "GuardMagicCard";
    public const string ADGiftBox = "adGiftBox";
    public const string MultiStagePack = "multiStagePack";
    public const string BindingFB = "bindingFB";
    public const string QuickGiftBox = "quickGiftBox";
    public const string WebShop = "webshop";
    public const string RecallFriend = "recall";
    public const string TreasureHunt = "treasureHunt";
    public const string PurpleMagicCard = "PurpleMagicCard";
    public const string DailyPackage = "dailyPackage";
    public const string ChooseOnePackage = "oneOfThreePackage";
    public const string WishTree = "wishTree";
    public const string WheelEventLimitTime = "wheelEventLimitTime";
    public const string BetBlast = "betBlast";
    public const string CoinMiner = "mining";
    public const string SnoutkinBank = "snoutkinBank";
    public const string CardsBoom = "cardsBoom";
    public const string Puzzle = "puzzle";
    public const string SeasonCard = "season";
    public const string SixStagePack = "sixPack";
    /// <summary>
    /// The centre labels this tab's button with "ActivityCenter.Button.Read" instead of
    /// "ActivityCenter.Go".
    /// </summary>
    public const string Notice = "notice";
    public const string IslandDiscount = "islandDiscount";
    public const string ClanLimitTime = "familyLimitScore";
    public const string CardRecovery = "cardRecovery";
    public const string BuildMadness = "buildingScore";
    public const string SetBlast = "setBlast";
    public const string SVIP = "svip";
    public const string ClanChampionship = "familyComp";
    public const string NewWheelEvent = "wheelScore";
    public const string WheelEventPassStage = "accumulate";
    public const string SnoutkinParty = "snoutkinParty";
    public const string SnoutkinPartyPackage = "snoutkinPartyPackage";
    public const string ScratchCard = "scratchCard";
    public const string PackCollect = "packCollect";
    public const string ThemePack = "themePack";
    public const string TreasureDraw = "treasureDraw";
}

/// <summary>Where an activity shows. 0 to 9 are the places that servers and tables name.</summary>
public enum ActivityPosition
{
    /// <summary>
    /// Also what a new record holds until its Position is set.
    /// </summary>
    Default = 0,
    TopLeft = 1,
    TopRight = 2,
    /// <summary>
    /// For a record placed here ActivityGuide leads through the activity centre first.
    /// </summary>
    ActivityPanel = 3,
    MissionPanel = 4,
    BottomRight = 5,
    BottomLeft = 6,
    TopLeftInner = 7,
    TopRightInner = 8,
    Custom = 9,
    /// <summary>
    /// Kept outside 0 to 9, so it cannot collide with a place that an entry names.
    /// </summary>
    PackCollect = 100,
}
