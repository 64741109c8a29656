/*
 * Chooses its question anew at each opening; the Stay button closes the window, the Quit button
 * ends the game.
 */
namespace Snoutkin.Client;

/// <summary>Asks whether the player really wants to go.</summary>
public sealed class QuitGameDialog : UIWin
{
    /// <summary>Cancels the game, not the question: this one quits.</summary>
    [Child("Panel/Content/Quit")] private readonly Button _cancelBtn = null!;
    [Child("Panel/Content/Stay")] private readonly Button _confirmBtn = null!;
    [Child("Panel/Content/Question")] private readonly Text _content = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        _confirmBtn.OnClick += CloseWithoutParam;
        _cancelBtn.OnClick += OnConfirmBtnClicked;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        SetContent();
    }

    /// <summary>
    /// With energy left, say 5, the player reads the EnergyRemain text; at 0 he reads the
    /// ExitConfirmTip text.
    /// </summary>
    private void SetContent() => _content.Content = Language.GetText(
        Global.UserData.Energy.Value > 0 ? "Settings.QuitGame.EnergyRemain" : "Settings.QuitGame.ExitConfirmTip", true);

    private static void OnConfirmBtnClicked() => Utils.QuitGame();
}
