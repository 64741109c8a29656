namespace Snoutkin.Client;

/// <summary>The text of the game's windows.</summary>
public class OText : Text;
