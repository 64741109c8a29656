/*
 * Fills the rules window once, in OnStart, by joining the language texts in the order of textArr
 * with values from the dungeon's config.
 */
namespace Snoutkin.Client;

/// <summary>How the dungeon works.</summary>
public sealed class DungeonHelpPopup : UIWin
{
    private const int Hour = 3600;

    /// <summary>Each heading before its text.</summary>
    private static readonly int[] textArr = [16, 15, 2, 1, 4, 3, 6, 5, 8, 7, 10, 9, 12, 11, 14, 13];

    [Child("Panel/Ribbon/Title")] private Text m_title = null!;
    [Child("Panel/Content/List/Content/Text")] private Text m_content = null!;

    protected override void OnStart()
    {
        string monster = Language.GetText("DUNGEON.MONSTER.NAME");
        m_title.Content = StringUtils.FormatLanguage("DUNGEON.STRATEGY.TITLE", monster);
        var rules = DungeonMgr.Instance.dungeonCfg;
        m_content.Content = string.Concat(textArr.Select(number =>
        {
            // Only text 9 takes the gun count and text 11 the name; the rest get the duration in
            // hours, so 7200 seconds give 2. Without a config the numbers are 0.
            object value = number switch
            {
                9 => rules?.recoverGunNum ?? 0,
                11 => monster,
                _ => (rules?.duration ?? 0) / Hour,
            };
            string text = Language.GetText("DUNGEON.HELP.CONTENT" + number, true);
            // An empty text adds no line break either.
            return text.Length == 0 ? "" : StringUtils.Format(text, value) + "\n";
        }));
    }
}
