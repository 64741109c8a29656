/*
 * Gives the pets their fixed numbers and keeps the state of one pet, which ParseData fills from
 * server replies and SetCurEnergy changes on the spot.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

public static class PetIds
{
    public const int Elephant = 1;
    public const int Dog = 2;
    public const int Cat = 3;
    public const int Bear = 4;
    public const int Dragon = 5;
}

/// <summary>One of the player's pets.</summary>
public sealed class PetData(int id)
{
    public int Id { get; } = id;
    public bool IsUnlock { get; private set; }

    /// <summary>It sleeps in the ice and helps nobody.</summary>
    public bool IsFreeze { get; private set; }
    public int CurEnergy { get; private set; }
    public int MaxEnergy { get; private set; }

    public void ParseData(JToken? json)
    {
        IsUnlock = true;
        // The old value is passed as the default, so a reply without the field leaves the energy
        // as it was.
        CurEnergy = JsonUtils.GetInt(json, "currentEnergy", CurEnergy);
        MaxEnergy = JsonUtils.GetInt(json, "maxEnergy", MaxEnergy);
        // Only a status of 0 freezes; a reply without one counts as 1 and thaws the pet.
        IsFreeze = JsonUtils.GetInt(json, "status", 1) == 0;
    }

    public void SetCurEnergy(int energy)
    {
        // Never above the maximum: 12 with a maximum of 10 becomes 10.
        CurEnergy = Math.Min(energy, MaxEnergy);
        EventCenter.Invoke(EventNames.PetRefreshPetEntrance);
    }
}
