namespace Snoutkin.Client;

/// <summary>How the album works, in three pictures.</summary>
public sealed class UIGuardCardRulePanel : UIWin
{
}
