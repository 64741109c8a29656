namespace Snoutkin.Client;

/// <summary>Pictures and clips that all pets share.</summary>
public sealed class PetCommonAssets : Component;
