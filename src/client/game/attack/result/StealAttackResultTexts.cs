/*
 * Builds the rich text for the result panel. Of picks the raid or the attack sentence by event
 * type and payload; an attack's text consists of a bounty line, if any, the deed and the reward.
 * Deed chooses among the pet's possible contributions and falls back on Event, which tells of the
 * hit or the defence. Small and Large wrap words and sums in size and colour tags.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>One sentence about an attack or a raid, with what it has brought.</summary>
public static class StealAttackResultTexts
{
    /// <summary>
    /// Type and payload must agree; anything else yields an empty text.
    /// </summary>
    public static string Of(StealAttackResultData data) => data switch
    {
        { EventType: WheelEventType.Steal, StealResultData: { } raid } => OfRaid(raid),
        { EventType: WheelEventType.Attack, AttackResultData: { } attack } => OfAttack(attack),
        _ => "",
    };

    private static string Small(string text) => $"<size=26><color=#0268B2>{text}</color></size>";
    private static string Large(long amount) => $"<size=36><color=#d87a0a><b>{StringUtils.FormatNumberWithSplit(amount)}</b></color></size>";
    private static string Say(string key, params object?[] args) => StringUtils.FormatLanguage(key, args);
    private static string Status(bool isDestroyed) => Language.GetText(isDestroyed ? "Attack.Result.Status.Destroyed" : "Attack.Result.Status.Damaged");
    /// <summary>
    /// Part types count from 1, so type 1 reads element 0. Type 0 or one past the end gives an
    /// empty name instead of an exception.
    /// </summary>
    private static string PartName(int type) => Language.GetArray("Island.PartNameArray").ElementAtOrDefault(type - 1) ?? "";

    /// <summary>
    /// The sentence gets an empty argument for the amount, because the sum is appended after it in
    /// larger type.
    /// </summary>
    private static string OfRaid(StealResultData raid) =>
        Small(Say(raid.IsFindCashKing ? "StealResult.GotCashking" : "StealResult.MissCashking", "")) + Large(raid.TargetOf(raid.StealIndex).MoneyValue);

    private static string OfAttack(AttackResultData attack) => Bounty(attack) + Small(Deed(attack)) + Large(attack.AttackRewardMoney);

    /// <summary>
    /// A bounty below 1 adds nothing, not even the line break. Otherwise it takes a line of its own
    /// above the deed.
    /// </summary>
    private static string Bounty(AttackResultData attack) => attack.TongjiRewardMoney < 1 ? "" : Small(Say(attack.IsDefensedByPet
        ? "Attack.Result.Wanted.Pet.GetExtraMoney" : "Attack.Result.Wanted.Normal.GetExtraMoney", "")) + Large(attack.TongjiRewardMoney) + "\n";

    /// <summary>
    /// The first case that fits wins: no pet, a pet that breaks through, a second building hit,
    /// extra money. A pet that did none of these reads like an attack without one.
    /// </summary>
    private static string Deed(AttackResultData attack)
    {
        string reward = Say("Attack.Result.GetReward", "");
        if (attack.AttackPetId < 1)
            return Event(attack) + reward;
        string pet = Language.GetText("Pet.PetName." + attack.AttackPetId.ToString(CultureInfo.InvariantCulture));
        if (attack.IsPenetrate)
            return attack.IsBlocked
                ? Say("Attack.Result.MiniShieldDefenseDedaduz", pet, "")
                : Say("Attack.Result.DedaduzAttack", pet, Status(attack.IsDestroyed), PartName((int)attack.IslandPartType), "");
        // Damaged takes precedence: if both flags are set, the negation is false and the text says
        // damaged; destroyed is said only when the damaged flag is off.
        if (attack.IsAnotherBuildingDamaged || attack.IsAnotherBuildingDestroyed)
            return Say("Attack.Reulst.Format.AttackAnotherBuilding", Event(attack),
                Say("Attack.Result.AttackAnotherBuilding", pet, Status(!attack.IsAnotherBuildingDamaged), PartName(attack.AnotherBuilding)), reward);
        if (attack.AttackPetAddMoney >= 1)
            return Say("Attack.Result.Format.GetExtraMoney", Event(attack),
                Say("Attack.Result.GetExtraMoney", pet, StringUtils.FormatNumberWithSplit(attack.AttackPetAddMoney)), reward);
        return Event(attack) + reward;
    }

    private static string Event(AttackResultData attack)
    {
        // Filled in only when a pet defended; otherwise the sentence gets an empty word in that
        // place.
        string anonymity = attack.IsDefensedByPet ? Language.GetText("Attack.Result.Anonymity") : "";
        return attack.IsBlocked
            ? Say("Attack.Result.Event.Defense", Language.GetText(Defender(attack)), anonymity)
            : Say("Attack.Result.Event.Attack", anonymity, Status(attack.IsDestroyed), PartName((int)attack.IslandPartType));
    }

    /// <summary>
    /// Tested in order, so a defending pet is named even if there was a mini shield, and the
    /// ordinary shield is what remains.
    /// </summary>
    private static string Defender(AttackResultData attack) => attack switch
    {
        { DefensePetId: >= 1 } => "Attack.Result.ObjectName.Pet",
        { HasMiniShield: true } => "Attack.Result.ObjectName.MiniShield",
        _ => "Attack.Result.ObjectName.Shield",
    };
}
