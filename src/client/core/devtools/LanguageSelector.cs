/*
 * Lists the languages of the current platform, stores a choice in Language.CurrentLanguage and
 * then quits the game.
 */
namespace Snoutkin.Client;

/// <summary>Lets testers choose a language. The next start speaks it.</summary>
public sealed class LanguageSelector : Component
{
    [Child("Languages")] private ToolDropdown _languages = null!;
    [Child("Close")] private Button _closeBtn = null!;

    protected override void Awake()
    {
        _closeBtn.OnClick += Close;
        var names = SupportedLanguages.CurPlatformLangList;
        _languages.SetOptions(names);
        // IndexOf gives -1 for a language outside the list, and Select then shows the first row.
        // Select doesn't call OnValueChanged, so filling the list can't quit the game.
        _languages.Select(names.IndexOf(Language.CurrentLanguage));
    }

    protected override void OnEnable() => _languages.OnValueChanged = OnChosen;
    protected override void OnDisable() => _languages.OnValueChanged = null;

    private static void OnChosen(int index)
    {
        Language.CurrentLanguage = SupportedLanguages.CurPlatformLangList[index];
        Utils.QuitGame();
    }

    private void Close()
    {
        Node.Destroy();
        GameDebuger.Instance?.CloseLangSelector();
    }
}
