namespace Snoutkin.Client;

/// <summary>What a pet in its room thinks of.</summary>
public enum BubbleType { None = 0, ExpIcon = 1, EnergyIcon = 2, ToyIcon = 3 }
