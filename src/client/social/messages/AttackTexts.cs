/*
 * Builds a language key from the details of an attack and fills the names into the sentence found
 * under it. KeyOf chooses by the message's class and by whether tName is filled; the helpers then
 * test the details from the most special to the plainest, and the first match decides. The keys
 * are lookup strings, so their uneven spellings have to stay as they are in the language table.
 */
namespace Snoutkin.Client;

/// <summary>Finds the sentence that tells of an attack: who it was, what helped, and what was hit.</summary>
internal static class AttackTexts
{
    private const string Prefix = "MessageCenter.";
    private const int Damaged = 1, Destroyed = 2;

    public static string Of(AttackMessageData attack)
    {
        string text = Language.GetText(Prefix + KeyOf(attack));
        return text.Replace("{tName}", attack.tName).Replace("{buildName}", PartName(attack.buildingId)).Replace("{building2}", PartName(attack.anotherBuilding))
            .Replace("{name}", attack.name);
    }

    /// <summary>
    /// Part numbers start at 1: number 3 reads element 2. Zero, or a number beyond the array, gives
    /// an empty text.
    /// </summary>
    private static string PartName(int number) => Language.GetArray("Island.PartNameArray").ElementAtOrDefault(number - 1) ?? "";

    internal static string KeyOf(AttackMessageData attack) => attack switch
    {
        MessageData_AttackDefense defense => defense.tName.Length > 0 ? OfHuntedDefense(defense) : OfDefense(defense),
        MessageData_PetDefense => attack.tName.Length > 0 ? "BadGuys.Attack" : OfPet(attack),
        MessageData_AttackDestroy => OfHit(attack, "Destroyed"),
        _ => OfHit(attack, "Damage"),
    };

    /// <summary>The part of a key that names the bear's work; null when no bear was there.</summary>
    private static string? Bear(AttackMessageData attack) => attack.anotherBuilding < 1 ? null : attack.damageType switch
    {
        Damaged => "Bear1",
        Destroyed => "Bear2",
        _ => null,
    };

    private static string OfDefense(MessageData_AttackDefense attack)
    {
        bool isFriend = attack.isFriend;
        // A friend's attack on a mini shield, with a second building and damage type 2, gives
        // "Defense.ByMiniShield.ForFrdBear2". With a damage type other than 1 or 2, Bear is null
        // and the tests below decide.
        if (Bear(attack) is { } bear)
            return $"Defense.{(attack.mini ? "ByMiniShield" : "ByShield")}.For{(isFriend ? "Frd" : "")}{bear}";
        if (!attack.mini)
            return attack.IsAnonymous ? "Defense.ByShield.ForAnonymity" : isFriend ? "Defense.ByShield.ForFriend" : "Defense.ByShield";
        // Only reached for the mini shield; the full one has returned above without a look at the
        // Quillon.
        if (attack.IsWithQuillon)
            return "Defense.ByMiniShield.ForQuillon";
        return attack.IsAnonymous ? "Defense.ByMiniShield.For.Anonymity" : isFriend ? "Defense.ByMiniShield.For.Friends" : "Defense.ByMiniShield";
    }

    private static string OfHuntedDefense(MessageData_AttackDefense attack)
    {
        if (attack.anotherBuilding > 0)
            return "Attack.WithBear";
        return attack.mini && attack.IsWithQuillon ? "FllowWarrant.Attack.WithQuillon" : Hunted(attack);
    }

    private static string Hunted(AttackMessageData attack) => attack.IsAnonymous ? "FllowWarrant.Attack.Anonymity" : "FllowWarrant.Attack";

    private static string OfHit(AttackMessageData attack, string result)
    {
        // Without bear or Quillon the key comes from Hunted and leaves out the result, so damaged
        // and destroyed share one sentence.
        if (attack.tName.Length > 0)
            return attack.anotherBuilding > 0 ? result + ".FllowWarrant.ByBear" : attack.IsWithQuillon ? result + ".FllowWarrant.ByQuillon" : Hunted(attack);
        // The stem takes a suffix: a friend's bear with damage type 1 makes
        // "Damage.ByFriendBear1", a stranger's "Damage.ByBear1". A stranger without any helper
        // gets ".BySomeBody" instead of the bare stem.
        string by = result + (attack.isFriend ? ".ByFriend" : ".By");
        if (Bear(attack) is { } bear)
            return by + bear;
        if (attack.IsWithQuillon)
            return by + "Quillon";
        return attack.IsAnonymous ? result + ".ByAnonymity" : attack.isFriend ? by : result + ".BySomeBody";
    }

    private static string OfPet(AttackMessageData attack)
    {
        // Here the bear's work is spelled out: "Bear1" from a friend becomes
        // "PetDefense.BearDamaged.Friend". Whoever is no friend gets the anonymous sentence.
        if (Bear(attack) is { } bear)
            return $"PetDefense.Bear{(bear == "Bear2" ? "Destroy" : "Damaged")}.{(attack.isFriend ? "Friend" : "Anonymity")}";
        if (attack.IsWithQuillon)
            return "PetDefense.Quillon.Skill";
        return attack.IsAnonymous ? "PetDefense.Anonymity" : attack.isFriend ? "PetDefense.Friend" : "PetDefense.SomeBody";
    }
}
