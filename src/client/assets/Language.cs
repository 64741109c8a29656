namespace Snoutkin.Client;

/// <summary>The game's words in the player's language.</summary>
public sealed partial class Language
{
    public static string CurrentLanguage { get; set; } = "English";

    public static void Initialize() { }

    public static string GetText(string key, bool replaceWildcard = false) => key;
}
