namespace Snoutkin.Client;

/// <summary>The notice that runs in at the bottom.</summary>
public sealed class BottomTip : Component;
