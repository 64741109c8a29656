namespace Snoutkin.Client;

/// <summary>Pictures and figures of the pets, in the order of their numbers.</summary>
public sealed class PetCommonAssets : Component
{
    private const int Pets = 5;

    [FromTemplate] private List<Sprite> _petIcons = [];

    /// <summary>First the skills that the player uses, then those that work by themselves.</summary>
    [FromTemplate] private List<Sprite> _petSkillIcons = [];
    [FromTemplate] private List<Sprite> _petToyIcons = [];
    [FromTemplate] private List<Sprite> _petToyIconShadows = [];
    [Child("Elephant")] private Template _elephant = null!;
    [Child("Dog")] private Template _dog = null!;
    [Child("Cat")] private Template _cat = null!;
    [Child("Bear")] private Template _bear = null!;
    [Child("Dragon")] private Template _dragon = null!;
    [Child("Egg")] private Template _petEggPrefab = null!;

    [FromTemplate] public Sprite? MagicSticksSprite { get; private set; }
    [FromTemplate] public Sprite? MuppetSprite { get; private set; }

    public static bool IsNotVaildPetId(int petId) => petId is < 1 or > Pets;

    private static Sprite? Get(List<Sprite> pictures, int petId, int skip = 0) =>
        IsNotVaildPetId(petId) ? null : pictures.ElementAtOrDefault(petId - 1 + skip);

    public Sprite? GetPetIcon(int petId) => Get(_petIcons, petId);
    public Sprite? GetPetSkillIcon(int petId, bool isAuto) => Get(_petSkillIcons, petId, isAuto ? Pets : 0);
    public Sprite? GetPetToyIcon(int toyId) => Get(_petToyIcons, toyId);

    /// <summary>For a toy that the player does not have yet.</summary>
    public Sprite? GetPetToyShadowIcon(int toyId) => Get(_petToyIconShadows, toyId);

    public Template? GetPetPrefab(int petId) => petId switch
    {
        PetIds.Elephant => _elephant,
        PetIds.Dog => _dog,
        PetIds.Cat => _cat,
        PetIds.Bear => _bear,
        PetIds.Dragon => _dragon,
        _ => null,
    };

    /// <summary>The elephant is the biggest of them.</summary>
    public static float SizeOf(int petId) => petId == PetIds.Elephant ? 1.1f : 1;

    public Template GetPetEggPrefab() => _petEggPrefab;
}
