/*
 * Explains the competition in a window whose main button only closes it, while the help button
 * opens the tips node on top.
 */
namespace Snoutkin.Client;

/// <summary>Invites to the competition: the first points take part.</summary>
public sealed class UITournamentEntryPanel : UIWin
{
    [Child("Panel/Go")] private Button _goBtn = null!;
    [Child("Panel/Content/Help")] private Button _helpBtn = null!;
    [Child("Panel/Content/RichText")] private RichText _descText = null!;
    [Child("Tips")] private Node _helpGo = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        _goBtn.OnClick += CloseWithoutParam;
        _helpBtn.OnClick += () => _helpGo.SetActive(true);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _descText.Content = StringUtils.FormatLanguage("Tournament.EnterPanel.Tip", TournamentMgr.SocialIcon);
        // The node keeps its state between openings, so help that was left open is hidden again
        // here.
        _helpGo.SetActive(false);
    }
}
