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
    public bool IsUnlock { get; set; }
    public bool IsFreeze { get; set; }
    public int CurEnergy { get; private set; }
    public int MaxEnergy { get; set; }

    public void SetCurEnergy(int energy)
    {
        CurEnergy = Math.Min(energy, MaxEnergy);
        EventCenter.Invoke(EventNames.PetRefreshPetEntrance);
    }
}
