/*
 * Plays the settings as a player does: Open logs in and shows the panel, then the tests tap nodes
 * by name or path, type, and wait until the expected words are on the screen. TapAndWait is for a
 * tap that opens another window. Refusals and lost answers are arranged before the tap that is to
 * meet them.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The settings, and help for players, in the running game.</summary>
public sealed class SettingsTests
{
    /// <summary>
    /// The caller owns the game it gets and has to dispose of it.
    /// </summary>
    private static GameRun Open()
    {
        var game = GameRun.LoggedIn();
        game.Seconds(2);
        UIManager.Open(WinID.SettingPanelPopup);
        game.Until("the settings are open", static () => UIManager.Instance.IsWinShowing(WinID.SettingPanelPopup));
        game.Seconds(1);
        return game;
    }

    /// <summary>
    /// Waits for the window itself and then one second more, so that the next tap or picture does
    /// not meet it half open.
    /// </summary>
    private static void TapAndWait(GameRun game, string what, WinID id)
    {
        game.Tap(what);
        game.Until($"{id} is open", () => UIManager.Instance.IsWinShowing(id));
        game.Seconds(1);
    }

    [Fact]
    public void SwitchesAreKept()
    {
        using var game = Open();
        game.SavePicture("settings");
        game.Tap("Music/Switch");
        game.Tap("Vibration/Switch");
        game.Tap("Vibration/Switch");
        game.Seconds(1);
        game.SavePicture("settings-off");
        Assert.False(AudioPlayer.Instance.IsMusicOn);
        // The fallback is 1, so a 0 proves that a value was really stored.
        Assert.Equal(0, UserPrefs.GetInt(PrefsKeys.SettingVibrationSwitchValue, 1));
        game.Tap("Music/Switch");
        // Three frames are too few for the switch to finish its slide before the window is closed.
        game.Frames(3);
        game.Tap("Panel/CloseButton");
        game.Seconds(1);
        Assert.True(AudioPlayer.Instance.IsMusicOn, "a slide that the closing window cut short still counts");
        game.CheckLog();
    }

    [Fact]
    public void CodesAreOpenedOnceAndTheButtonComesBack()
    {
        using var game = Open();
        TapAndWait(game, "GiftCode", WinID.SettingGiftCodePopup);
        game.SavePicture("settings-code");
        // The tap gives the field the focus; Type has no other way to know where the letters
        // belong.
        game.Tap("Content/Input");
        game.Type("nonsense");
        game.Tap("Content/Exchange");
        game.Until("the code is refused", () => game.Sees("This code doesn't exist."));
        // Waits separately for the button, which may come back later than the message.
        game.Until("the button is back", () => game.Get<Button>("Content/Exchange").Enabled);
        game.CheckLog();
    }

    [Fact]
    public void APresentThatCameWithoutAWordIsNoUsedCode()
    {
        using var game = Open();
        TapAndWait(game, "GiftCode", WinID.SettingGiftCodePopup);
        game.Tap("Content/Input");
        game.Type("OINK");
        // The server carries out the request but its answer is lost, both for the first attempt
        // and for the repeat.
        game.Faults.Set("code/rewardV4", new Fault(FaultKind.LoseAnswer), times: 2);
        game.Tap("Content/Exchange");
        // 40 seconds leave room for both attempts to run out.
        game.Until("no answer has come", () => game.Sees("That didn't work. Please try again."), seconds: 40);
        game.Until("the button is back", () => game.Get<Button>("Content/Exchange").Enabled);
        game.Tap("Content/Exchange");
        // The code was used up by the attempts whose answers were lost. The server therefore has
        // to say that the reward is the player's already, and not that the code is unknown.
        game.Until("the player knows that it is his", () => game.Sees("You already have this reward."));
    }

    [Fact]
    public void AQuestionIsAskedAndItsAnswerFound()
    {
        using var game = Open();
        TapAndWait(game, "About", WinID.SettingAboutPopup);
        game.SavePicture("settings-about");
        UIManager.Instance.CloseWin(WinID.SettingAboutPopup);
        game.Seconds(1);
        TapAndWait(game, "Doors/Help", WinID.SettingFeedbackPopup);
        game.SavePicture("help-questions");
        game.Tap("Answers");
        game.Until("there is none", () => game.Sees("You haven't asked us anything yet."));
        game.SavePicture("help-none");
        game.Tap("Ask us");
        game.Seconds(1);
        game.Tap("New/Input");
        game.Type("My garden sings at night");
        game.Tap("Send");
        // Without a subject nothing is sent. The words are not typed again below, so they must
        // outlast this refusal.
        game.Until("the player is told what is missing", () => game.Sees("First choose what it is about."));
        game.Tap("New/Issue");
        game.Seconds(1);
        game.SavePicture("help-issues");
        game.Tap("An idea for the game");
        game.Tap("Send");
        game.Until("the words have arrived", () => game.VisibleTexts().Exists(static text => text.StartsWith("Thank you!", StringComparison.Ordinal)));
        game.Seconds(1);
        game.SavePicture("help-asked");
        game.Tap("Answers");
        // Either the shortened question or its subject is enough to show that the list has
        // arrived.
        game.Until("the conversation is listed", () => game.Sees("My garden sings.....") || game.VisibleTexts().Contains("An idea for the game"));
        game.Seconds(1);
        game.SavePicture("help-history");
        TapAndWait(game, "An idea for the game", WinID.FeedbackDetailPopup);
        // These words come from the server's reply, not from the question.
        game.Until("the answer is there", () => game.VisibleTexts().Exists(static text => text.Contains("Snoutkin too")));
        game.Seconds(1);
        game.SavePicture("help-detail");
        game.CheckLog();
    }

    [Fact]
    public void AnAccountIsDeletedEvenIfTheWindowHasClosed()
    {
        using var game = Open();
        // The server refuses the deletion, so after four seconds the player must still be in the
        // game.
        game.Server.Faults.Refuse((int)CMD.GameDeleteIosAccountReq, 3);
        TapAndWait(game, "Delete", WinID.UICommonDialog);
        game.SavePicture("settings-delete");
        game.Tap("UICommonDialog/Panel/Content/Confirm");
        game.Seconds(4);
        Assert.Equal(GameStatus.Playing, Global.GameStatus);
        // The refusal has to be lifted before the second try, or that would fail in the same way.
        game.Server.Faults.Clear();
        TapAndWait(game, "Delete", WinID.UICommonDialog);
        game.Tap("UICommonDialog/Panel/Content/Confirm");
        // Closes the panel right after the confirmation, while the deletion may still be on its
        // way; its end must not depend on the window.
        UIManager.Instance.CloseWin(WinID.SettingPanelPopup);
        game.Until("the player is back at the login, with nothing to continue", () => game.Sees("BtnGuest") && game.Sees("PLAY AS GUEST"), seconds: 60);
    }
}
