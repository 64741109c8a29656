namespace Snoutkin.Client;

/// <summary>Base of all windows.</summary>
public abstract class UIWin : Component;
