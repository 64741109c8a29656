/*
 * Builds the text for a pet's automatic skill: the toy's bonus is added to the pet's own value,
 * and the sum is cut to one decimal and printed.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Tells what the skill that works by itself is worth, together with the pet's toy.</summary>
public static class PetSkillTexts
{
    /// <summary>
    /// The sum is cut, not its parts: 1.25 and 0.5 make 1.75, which becomes 1.7.
    /// </summary>
    public static float ValueOf(PetData pet, PetToyData? toy) => Floor(pet.CurSkillInfo + ToyValue(toy));

    public static string Auto(PetData pet, PetToyData? toy)
    {
        float now = ValueOf(pet, toy);
        // Below the top level the text also gives the next level's value, reckoned with the toy as
        // it is now.
        string text = pet.Level < pet.MaxLevel
            ? StringUtils.FormatLanguage("Pet.Skill.Auto.Info." + pet.Id, Plain(now), Plain(Floor(pet.NextSkillInfo + ToyValue(toy))))
            : StringUtils.Format(Language.GetText("Pet.Skill.Auto.Info.Cur") + "\n" + Language.GetText("Pet.Toy.Info.Max"), Plain(now));
        return toy is { Level: > 0 } ? text + "\n" + StringUtils.FormatLanguage("Pet.Skill.Auto.Toy.Info", Plain(toy.CurSkillInfo)) : text;
    }

    private static float ToyValue(PetToyData? toy) => toy is { Level: > 0 } ? toy.CurSkillInfo : 0;

    /// <summary>To one decimal, never up.</summary>
    private static float Floor(float value) => MathF.Floor(value * 10) / 10;

    public static string Plain(float value) => value.ToString(CultureInfo.InvariantCulture);
}
