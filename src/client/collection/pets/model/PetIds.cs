namespace Snoutkin.Client;

/// <summary>A pet's toy has the pet's own number.</summary>
public static class PetIds
{
    public const int Elephant = 1;
    public const int Dog = 2;
    public const int Cat = 3;
    public const int Bear = 4;
    public const int Dragon = 5;
}
