/*
 * Handles the news that somebody attacked the player's island or raided the coins. Each handler
 * takes the server's JSON, first brings Global.UserData up to date and then shows a sentence with
 * a sound. For an attack, DescribeAttack picks the sentence from the result, the kind of defence
 * and the pet, and WithSecondPart extends it when a second building was hit. The state is written
 * before the text is made, so it is right even when no notice appears.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// The player's island was attacked, or its coins were raided.
public sealed partial class PushEventMgr
{
    private enum DefenseType { Shield = 1, Pet = 2, MiniShield = 3 }
    private enum ResultType { Defense = 1, Damage = 2, Destroy = 3 }
    private enum AnotherDamageType { Damage = 1, Destroy = 2 }

    private const int AnonymousPet = 1, DedaduzPet = 5;
    private const string Texts = "Attack.Result.";

    internal static void UnderAttackHandler(JObject json)
    {
        NativeInterface.Vibrate();
        UpdateIsland(JsonUtils.GetJson(json, "orbelle"));
        if (DescribeAttack(json) is not { } notice)
            return;
        AudioPlayer.Play(AudioNames.UnderAttack);
        ShowNotice(notice);
    }

    private static void UpdateIsland(JToken? island)
    {
        // News without an island object leaves shield, stars and buildings as they are.
        if (island is not JObject)
            return;
        var player = Global.UserData;
        int shield = JsonUtils.GetInt(island, "shield");
        // Only a drop counts as a broken shield: going from 3 to 2 stores 2 and raises the event,
        // while an equal or higher number changes nothing here.
        if (shield < player.Shield.Value)
        {
            player.Shield.realValue = shield;
            EventCenter.Invoke(EventNames.ShieldAttackBroken);
        }
        player.Star.Value = JsonUtils.GetInt(island, "star");
        player.IslandData.RefreshWithJsonData(island);
        // Comes after shield, stars and buildings are written, so that listeners read the new
        // island.
        EventCenter.Invoke(EventNames.IslandDataUpdateEvent);
    }

    /// <summary>None for a part that no island has.</summary>
    internal static string? DescribeAttack(JObject json)
    {
        int pet = JsonUtils.GetInt(json, "attackPetId");
        // In news of a defence it is the player's own pet, which hides nobody.
        bool isOwnPet = (DefenseType)JsonUtils.GetInt(json, "dfType") == DefenseType.Pet;
        // With attackPetId 1 the attacker is anonymous, unless dfType is 2: then the pet is the
        // defender's and the attacker's name is shown.
        string attacker = pet == AnonymousPet && !isOwnPet ? Language.GetText(Texts + "AnonymityPlayer") : JsonUtils.GetString(json, "name");
        if (PartName(JsonUtils.GetInt(json, "id")) is not { } part)
            return null;
        // Any text other than "defense" and "damage" counts as destroyed.
        var result = JsonUtils.GetString(json, "result") switch
        {
            "defense" => ResultType.Defense,
            "damage" => ResultType.Damage,
            _ => ResultType.Destroy,
        };
        string sentence = result == ResultType.Defense
            ? DescribeDefense((DefenseType)JsonUtils.GetInt(json, "dfType"), pet, attacker)
            : StringUtils.FormatLanguage(Texts + (pet == DedaduzPet ? "Event.UnderAttackDedaduz" : "Event.UnderAttack"),
                attacker, StatusName(result == ResultType.Damage), part);
        return WithSecondPart(sentence, json, pet) + "!";
    }

    /// <summary>
    /// A dfType outside the listed values is told as an ordinary shield.
    /// </summary>
    private static string DescribeDefense(DefenseType defense, int pet, string attacker) => defense switch
    {
        DefenseType.Pet => StringUtils.FormatLanguage(Texts + "Event.UnderAttackDefensePet", PetName(pet), attacker),
        DefenseType.MiniShield => StringUtils.FormatLanguage(Texts + "Event.UnderAttackDefense", Language.GetText(Texts + "ObjectName.MiniShield"), attacker),
        _ => StringUtils.FormatLanguage(Texts + "Event.UnderAttackDefense", Language.GetText(Texts + "ObjectName.Shield"), attacker),
    };

    /// <summary>
    /// Needs both a pet and a known second part; otherwise the sentence comes back unchanged. A
    /// damageType of 1 reads as damaged, any other as destroyed.
    /// </summary>
    private static string WithSecondPart(string sentence, JObject json, int pet) =>
        pet >= 1 && PartName(JsonUtils.GetInt(json, "anotherBuilding")) is { } part
            ? StringUtils.FormatLanguage("Attack.Reulst.Format.AttackAnotherBuilding", sentence, StringUtils.FormatLanguage(Texts + "AttackAnotherBuilding",
                PetName(pet), StatusName((AnotherDamageType)JsonUtils.GetInt(json, "damageType") == AnotherDamageType.Damage), part), "")
            : sentence;

    /// <summary>
    /// Ids count from 1, the array from 0: id 1 gives the first name, while 0 or an id past the end
    /// gives null, which callers take as no part.
    /// </summary>
    private static string? PartName(int id) => Language.GetArray("Island.PartNameArray").ElementAtOrDefault(id - 1);
    private static string PetName(int pet) => Language.GetText("Pet.PetName." + pet);
    private static string StatusName(bool isOnlyDamaged) => Language.GetText(Texts + (isOnlyDamaged ? "Status.Damaged" : "Status.Destroyed"));

    internal static void UnderStoleHandler(JObject json)
    {
        // The server sends the new total, so the loss is not subtracted here.
        Global.UserData.Money.Value = JsonUtils.GetLong(json, "curMoney");
        string name = JsonUtils.GetString(json, "name");
        long stolen = JsonUtils.GetLong(json, "stealMoney");
        AudioPlayer.Play(AudioNames.UnderStole);
        // The amount is named only when coins were lost and the pet saved none. With stealMoney
        // 500 and petSubMoney 0 the text says 500; with petSubMoney 200, or with nothing stolen,
        // it is the pet's sentence, without a number.
        ShowNotice(JsonUtils.GetLong(json, "petSubMoney") <= 0 && stolen != 0
            ? StringUtils.FormatLanguage("Steal.Result.Event.UnderStole", name, stolen)
            : StringUtils.FormatLanguage("Steal.Result.Event.UnderStolePet", name), isRaid: true);
    }
}
