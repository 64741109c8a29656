namespace Snoutkin.Client;

/// <summary>What the update dialog says.</summary>
public sealed class GameUpdatePanelParams;
