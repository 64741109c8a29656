/*
 * Keeps the player's countable belongings in one dictionary, keyed by property name. The named
 * getters are short ways into GetUserPropertyData, which creates an entry on first use, so none of
 * them gives null. The login, Recount and the screens thus share one object for each key, and a
 * total written by one is seen by the others. The dictionary belongs to this UserData: after a
 * logout the new record starts with its own.
 */
namespace Snoutkin.Client;

// What the player has.
public sealed partial class UserData
{
    /// <summary>
    /// Holds only what has been set or asked for so far. Reading it directly can miss a property
    /// that GetUserPropertyData would give as 0.
    /// </summary>
    public Dictionary<string, UserPropertyData> UserPropertyDict { get; } = [];

    /// <summary>A property that nobody has asked for before starts at 0.</summary>
    public UserPropertyData GetUserPropertyData(string key)
    {
        // The new object is stored as well as returned. Without that, every call would hand out a
        // fresh one and a value written to it would be lost. Recount passes the server's own keys
        // here, so a key without a getter below gets an entry too.
        if (!UserPropertyDict.TryGetValue(key, out var property))
            UserPropertyDict[key] = property = new UserPropertyData(null, key);
        return property;
    }

    public UserPropertyData Money => GetUserPropertyData(PropertyNames.Money);
    /// <summary>
    /// IsWheelEnergyFull compares this with the wheel's maximum. While the wheel turns, Recount
    /// sets only the real value of energy, money and shields and leaves the shown one until later.
    /// </summary>
    public UserPropertyData Energy => GetUserPropertyData(PropertyNames.Energy);
    public UserPropertyData Diamond => GetUserPropertyData(PropertyNames.Diamond);
    /// <summary>
    /// Not the same as the inherited StarNum, a plain number that the login copies from here.
    /// </summary>
    public UserPropertyData Star => GetUserPropertyData(PropertyNames.Star);
    /// <summary>
    /// The constant is spelled differently from the getter; PlayerFeature and Recount use the same
    /// constant, so the three have to change together.
    /// </summary>
    public UserPropertyData Shield => GetUserPropertyData(PropertyNames.Shiled);
    public UserPropertyData WantedSmall => GetUserPropertyData(PropertyNames.WantedSmall);
    public UserPropertyData WantedLarge => GetUserPropertyData(PropertyNames.WantedLarge);
    /// <summary>
    /// An amount like the others, apart from the flag IsVip, which is what the end of a VIP time
    /// clears.
    /// </summary>
    public UserPropertyData Vip => GetUserPropertyData(PropertyNames.Vip);
    public UserPropertyData PetFeedExp => GetUserPropertyData(PropertyNames.PetFeedExp);
    public UserPropertyData PetFeedEnergy => GetUserPropertyData(PropertyNames.PetFeedEnergy);
    public UserPropertyData MiniShield => GetUserPropertyData(PropertyNames.MiniShield);
    public UserPropertyData Speaker => GetUserPropertyData(PropertyNames.Speaker);
    public UserPropertyData Summon => GetUserPropertyData(PropertyNames.Summon);
    /// <summary>
    /// Stored under the key DungeonGun, so search for that name to find its other uses.
    /// </summary>
    public UserPropertyData Shell => GetUserPropertyData(PropertyNames.DungeonGun);
    public UserPropertyData MagicBottle => GetUserPropertyData(PropertyNames.MagicBottle);
    public UserPropertyData SnowBall => GetUserPropertyData(PropertyNames.SnowBall);
    public UserPropertyData Refresh => GetUserPropertyData(PropertyNames.Refresh);
    public UserPropertyData PowerfulPic => GetUserPropertyData(PropertyNames.PowerfulPic);
    public UserPropertyData Water => GetUserPropertyData(PropertyNames.Water);
    public UserPropertyData Dart => GetUserPropertyData(PropertyNames.Dart);
    public UserPropertyData GoldShield => GetUserPropertyData(PropertyNames.GoldShield);
    public UserPropertyData WishBall => GetUserPropertyData(PropertyNames.WishBall);
    public UserPropertyData Activeness => GetUserPropertyData(PropertyNames.Activeness);
    public UserPropertyData Donuts => GetUserPropertyData(PropertyNames.Donuts);
    public UserPropertyData Fuel => GetUserPropertyData(PropertyNames.Fuel);
    public UserPropertyData Saw => GetUserPropertyData(PropertyNames.Saw);
    public UserPropertyData PassMedal => GetUserPropertyData(PropertyNames.PassMedal);
    public UserPropertyData PowerBaby => GetUserPropertyData(PropertyNames.PowerBaby);
    public UserPropertyData WishTreeBall => GetUserPropertyData(PropertyNames.WishTreeBall);
    public UserPropertyData MineBomb => GetUserPropertyData(PropertyNames.MineBomb);
    public UserPropertyData MineShovel => GetUserPropertyData(PropertyNames.MineShovel);
    public UserPropertyData MineFirework => GetUserPropertyData(PropertyNames.MineFirework);
    /// <summary>
    /// Each of the six pieces has its own key and is counted separately.
    /// </summary>
    public UserPropertyData MinePiece1 => GetUserPropertyData(PropertyNames.MinePiece1);
    public UserPropertyData MinePiece2 => GetUserPropertyData(PropertyNames.MinePiece2);
    public UserPropertyData MinePiece3 => GetUserPropertyData(PropertyNames.MinePiece3);
    public UserPropertyData MinePiece4 => GetUserPropertyData(PropertyNames.MinePiece4);
    public UserPropertyData MinePiece5 => GetUserPropertyData(PropertyNames.MinePiece5);
    public UserPropertyData MinePiece6 => GetUserPropertyData(PropertyNames.MinePiece6);
    public UserPropertyData SnoutkinPartyCoin => GetUserPropertyData(PropertyNames.SnoutkinPartyCoin);
}
