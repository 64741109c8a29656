namespace Snoutkin.Client;

/// <summary>The building event gained score.</summary>
public sealed record BuildMadnessParams(int score, Action? callback);
