namespace Snoutkin.Client;

/// <summary>A feature that a button, an icon or a message can lead to. The numbers stand in tables and messages.</summary>
public enum JumpType
{
    None = 0,
    Island = 1,
    Map = 2,
    Store = 3,
    SendEnergy = 4,
    Invite = 5,
    BadGuys = 6,
    Rank = 7,
    News = 8,
    Setting = 9,
    ActivityCenter = 10,
    MissionCenter = 11,
    IndentMission = 12,
    Pic = 13,
    SingleRecharge = 14,
    GuardCardExchange = 15,
    MagicTree = 16,
    Guard = 17,
    Clan = 18,
    ChatCenter = 19,
    SnoutAdventure = 20,
    BetCard = 21,
    LuckyPool = 22,
    MagicTreeExchange = 23,
    Tournament = 24,
    TournamentRankUp = 25,
    DailyPackage = 26,
    MultiPay = 27,
    Pet = 28,
    ClanMemberPanel = 29,
    GameUpdatePanel = 30,
    Pass = 31,
    HolidayPackage = 32,
    Dungeon = 33,
    ADGiftBox = 36,
    MultiStagePack = 37,
    QuickGiftBox = 38,
    WebShop = 39,
    WishTree = 40,
    BetBlast = 41,
    CoinMiner = 42,
    CardsBoom = 43,
    Puzzle = 44,
    SixStagePack = 45,
    Notice = 46,
    IslandDiscount = 47,
    SetBlast = 48,
    BuildMadness = 49,
    SVIP = 50,
    ClanChampionship = 51,
    SnoutkinParty = 52,
    ScratchCard = 53,
    PackCollect = 54,
    ThemePack = 55,
    TreasureDraw = 56,
    ShieldSkin = 57,
}

/// <summary>Where a jump comes from.</summary>
public enum JumpFormType
{
    None = 0,
    MainMenu = 1,
    MainEntrance = 2,
    QuickStore = 3,
    ActivityCenter = 4,
    Recharge = 5,
    ClanTask = 6,
    WheelEvent = 7,
    FreeEnergy = 8,
    PuzzleTask = 8,
    NewWheelEvent = 9,
}

/// <summary>Opens a feature's window with a parameter and hears when it closes.</summary>
public sealed class JumpHelperParams
{
    public JumpHelperParams() { }
    public JumpHelperParams(object? data, Action<object?>? callback) => (this.data, this.callback) = (data, callback);

    public object? data;
    public Action<object?>? callback;
}
