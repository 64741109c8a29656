namespace Snoutkin.Client;

/// <summary>The comic that opens a new player's game.</summary>
public sealed class CGPanel : Component;
