/*
 * Holds the string codes from which report lines are built. A table name opens a line and is also
 * posted as the form's type field. ReportData_UserAction has columns for three module levels and
 * an action type, and ReportDataBase looks up the payment codes. A line carries the bare number
 * and not the constant's name, so a code in use must keep its meaning. The values are compile-time
 * constants: an assembly that uses them must be rebuilt after a change.
 */
namespace Snoutkin.Client;

// The codes by which the data centre knows places, actions and ways to pay.

/// <summary>Tables of the data centre.</summary>
public static class ReportTableName
{
    public const string T_Client_Showad_New = "t_client_showad_new";
    /// <summary>
    /// ReportData_UserAction hands this name to its base class, so it heads those lines and becomes
    /// the type field of their requests.
    /// </summary>
    public const string T_User_Action = "t_user_action";
    public const string T_Novice_Step = "t_novice_step";
}

/// <summary>What a record without a type of its own stands for.</summary>
public static class ReportAction
{
    public const string None = "0";
    public const string Click = "1";
}

/// <summary>The part of the game.</summary>
public static class ReportModule1
{
    /// <summary>
    /// None is the text 0 and not an empty string, so a level without a place still fills its
    /// column.
    /// </summary>
    public const string None = "0";
    public const string Action = "1";
    public const string Activity = "2";
    public const string QuickPay = "3";
    public const string Store = "4";
    public const string AD = "5";
    public const string MainUI = "6";
    /// <summary>
    /// The guard card has a code on two levels: 7 here and 17 in ReportModule2.
    /// </summary>
    public const string GuardCard = "7";
}

/// <summary>The feature.</summary>
public static class ReportModule2
{
    public const string None = "0";
    public const string SpineWheel = "1";
    public const string Build = "2";
    public const string Pet = "3";
    public const string MagicTree = "4";
    public const string Dungeon = "5";
    public const string LuckPool = "6";
    public const string IndentMission = "7";
    public const string BetCard = "8";
    public const string BadGuys = "9";
    public const string GiftPack = "10";
    public const string Bet = "11";
    public const string SnoutAdventure = "12";
    public const string Pass = "13";
    public const string Clan = "14";
    public const string Chat = "15";
    public const string Miner = "16";
    public const string GuardCard = "17";
    public const string Recharge = "18";
    public const string ADGiftBox = "19";
    public const string BindingLogin = "20";
    /// <summary>
    /// This is 21 as a feature, while the action type of the same name is 29.
    /// </summary>
    public const string WebShop = "21";
    public const string TreasureHunt = "22";
    public const string WishTree = "23";
    public const string WheelEventLimitTime = "24";
    public const string BetBlast = "25";
    public const string CoinMiner = "26";
    public const string Puzzle = "27";
    public const string SeasonCard = "28";
    public const string SetBlast = "29";
    public const string BuildMadness = "30";
    /// <summary>
    /// SVIP is 31 on this level and 24 in ReportModule3. Taking the constant from the wrong class
    /// still compiles, as they are plain strings, but names something else: 24 on this level is
    /// WheelEventLimitTime.
    /// </summary>
    public const string SVIP = "31";
    public const string ClanChampionship = "32";
    public const string SnoutkinParty = "33";
    public const string ScratchCard = "34";
    public const string TreasureDraw = "35";
}

/// <summary>The window or offer inside it.</summary>
public static class ReportModule3
{
    public const string None = "0";
    public const string DailyGift = "1";
    public const string NewBigItem = "2";
    public const string BigItem = "3";
    public const string MultiPayPack = "4";
    public const string HolidayPackage = "5";
    public const string MultiStagePack = "6";
    /// <summary>
    /// Activity is 7 on this level but 2 in ReportModule1.
    /// </summary>
    public const string Activity = "7";
    /// <summary>
    /// LuckPool is 8 here and 6 in ReportModule2; MagicTree likewise is 11 here and 4 there.
    /// </summary>
    public const string LuckPool = "8";
    public const string FreeEnergy = "9";
    public const string NoviceGuide = "10";
    public const string MagicTree = "11";
    public const string MagicTreeFriendsUI = "12";
    public const string Share = "13";
    public const string QuickStore = "14";
    public const string TradeSystem = "15";
    public const string Invite = "16";
    public const string Login = "17";
    public const string Setting = "18";
    public const string Fire = "19";
    public const string QuickGiftBox = "20";
    public const string ChooseOnePackage = "21";
    public const string SnoutkinBank = "22";
    public const string SixStagePack = "23";
    public const string SVIP = "24";
    public const string SnoutkinPartyPackage = "25";
    public const string ThemePack = "26";
}

/// <summary>What the player did.</summary>
public static class ReportActionType
{
    /// <summary>
    /// Shares its value with ReportAction.Click, but this class has no None: an action has to be
    /// named.
    /// </summary>
    public const string Click = "1";
    public const string Exposure = "2";
    public const string Tigger = "3";
    /// <summary>
    /// The numbers jump from 3 to 16 here and later from 23 to 25, so a new code cannot be found by
    /// counting the entries.
    /// </summary>
    public const string Entrance = "16";
    public const string Buy = "17";
    public const string Trade = "18";
    public const string Finish = "19";
    public const string Join = "20";
    public const string EnterStore = "21";
    public const string BuySucc = "22";
    public const string ExtSucc = "23";
    public const string BindingSucc = "25";
    public const string GuessSuccuess = "26";
    public const string GuessFail = "27";
    public const string GuessRevive = "28";
    public const string WebShop = "29";
    public const string SendGuardCard = "30";
}

/// <summary>How the player logs in.</summary>
public static class ReportLoginType
{
    /// <summary>
    /// Zero is a real answer here, a guest, and not the lack of one as in the classes with a None.
    /// </summary>
    public const string Guest = "0";
    public const string Facebook = "1";
    public const string Apple = "2";
}

/// <summary>Where an account was linked.</summary>
public static class ReportBindingType
{
    public const string None = "0";
    public const string BindingView = "1";
    public const string ConfirmBindingView = "2";
}

/// <summary>Ways to pay.</summary>
public static class ReportLocalPayChannel
{
    /// <summary>
    /// The codes leave out 9 and 17. The map in ReportDataBase ties them to PayChannelType by name,
    /// so neither their order nor the gaps matter to the lookup.
    /// </summary>
    public const string Mol_PSMS = "8";
    public const string Mol_Truewallet = "10";
    public const string Coda_Maxis = "11";
    public const string Coda_Digi = "12";
    public const string Coda_Celcom = "13";
    public const string Coda_Umobile = "14";
    public const string Coda_Boost = "15";
    public const string Coda_TouchNGo = "16";
    public const string Coda_Telkomsel = "18";
    public const string Coda_Indosat = "19";
    public const string Coda_XL = "20";
    public const string Coda_TriIndonesia = "21";
    public const string Coda_GOPAY = "22";
    public const string Coda_OVO = "23";
    public const string Coda_DANA = "24";
    public const string Coda_ShopeePay = "25";
    /// <summary>
    /// Applepay and Googlepay both map to this code, so the channel column alone does not tell them
    /// apart.
    /// </summary>
    public const string Offical = "3001";
}
