namespace Snoutkin.Client;

/// <summary>The ball that the player chose. What is in it does not depend on that.</summary>
public enum PetToySelectType { Left = 0, Middle = 1, Right = 2 }
