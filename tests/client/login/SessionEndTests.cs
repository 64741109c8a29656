/*
 * Ends a session, or gives up a sign-in, at an awkward moment and checks that money, prizes, music
 * and energy are right afterwards. GameRun.LoggedIn starts with a player whom equip has prepared.
 * SignInAgain lets the server send a ReLogin notice, waits until the client is back in its login
 * state and logs in once more. Server.Change reaches the player on the server, to alter him or to
 * read the amount the client should show.
 */
using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The server ends the session in the middle of an event, and the player signs in again; or somebody only looks at the way to sign in.</summary>
public sealed class SessionEndTests
{
    private static void SignInAgain(GameRun game)
    {
        // The notice is addressed by the current id, so it has to be sent while the session still
        // exists.
        game.Server.Change(Global.UserData.Uid, static player => player.World.Notify(player.Uid, new Newtonsoft.Json.Linq.JObject { ["msgType"] = SocketMessageType.ReLogin }));
        game.Until("the session is over", static () => Global.GameStatus == GameStatus.Login, seconds: 20);
        // The status changes at once, but the way back to the login window takes a while longer.
        game.Seconds(6);
        game.LogIn();
        game.Seconds(5);
    }

    [Fact]
    public void CountersBeginAnew()
    {
        using var game = GameRun.LoggedIn(equip: static player =>
        {
            Events.Start(player, "scratchCard", 86400);
            player.SetAmount(PropertyType.ScratchCard, 50);
            player.Record<ScratchGuideRecord>().HasPlayed = true;
        });
        // Waits for the cards as well as for the event, since without them there would be nothing
        // to play.
        game.Until("the event is there", static () => ActivityCenterMgr.Instance.GetActivityData("scratchCard") is ScratchCardData { OwnCardCount: > 0 }, seconds: 30);
        game.Seconds(3);
        ActivityCenterMgr.Instance.GetActivityData("scratchCard")!.OnEntranceClick();
        game.Until("the window is open", () => game.Find("UIScratchCard/PlayMulti") != null);
        game.Seconds(1);
        game.Tap("UIScratchCard/PlayMulti");
        // Short on purpose: the session has to end while the play is still going on.
        game.Seconds(1.5f);
        SignInAgain(game);
        // ValueOnShow is what the player sees. Anything left over from the interrupted play would
        // set it apart from the amount on the server.
        Assert.Equal(game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Money)), Global.UserData.Money.ValueOnShow);
    }

    [Fact]
    public void APrizeAtTheEndCountsInTheNextSession()
    {
        using var game = GameRun.LoggedIn(equip: static player => player.SetAmount(PropertyType.Diamond, 100));
        game.Seconds(2);
        int uid = Global.UserData.Uid;
        EventCenter.Invoke(EventNames.Logout);
        // The prize is delivered after the logout, so the old session can't show it. The next one
        // has to count it in: 100 + 3 = 103.
        game.Server.Change(uid, static player => player.Deliver([new Reward { PropID = PropertyType.Diamond, Incr = 3 }]));
        game.Seconds(6);
        game.LogIn();
        game.Until("all diamonds are shown", static () => Global.UserData.Diamond.ValueOnShow, 103L);
    }

    [Fact]
    public void TheDungeonsMusicEnds()
    {
        using var game = GameRun.LoggedIn(equip: static player =>
        {
            player.Record<ModulesRecord>().Open.AddRange(["bet", "family", "miner", "dungeon", "magicTree", "pic"]);
            Events.Start(player, "dungeon", 86400);
        });
        game.Until("the event is there", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.Dungeon) is DungeonEntranceData, seconds: 30);
        game.Seconds(2);
        ActivityCenterMgr.Instance.GetActivityData(ActivityName.Dungeon)!.OnEntranceClick();
        // The cave can be visible before it takes input, so both are waited for.
        game.Until("the cave is open", () => game.Sees("Home/Main") && GameStateMgr.Instance.InputEnabled, seconds: 30);
        SignInAgain(game);
        // The player never left the cave by its own exit, so the end of the session and the new
        // login have to bring the game's music back.
        Assert.Equal(AudioNames.GameBackground, AudioPlayer.Instance.MusicHeard);
    }

    /// <summary>The way to save the progress, and back before anybody has signed in.</summary>
    [Fact]
    public void ASignInThatIsGivenUpStopsNothing()
    {
        using var game = GameRun.LoggedIn(energy: 10);
        game.Seconds(3);
        EventCenter.Invoke(EventNames.BindAccount, new BindingAccountParams(LoginType.Facebook, ["7"]));
        game.Until("the page is there", () => game.Sees("FacebookSignIn/Panel/CloseButton"));
        game.Seconds(.5f);
        game.Key(Key.Escape);
        game.Until("the page has gone", () => !game.Sees("FacebookSignIn"));
        // Nothing in this test gives energy, so a value above 10 means that the refill over time
        // is still running. It is slow, hence the limit of more than an hour.
        game.Until("energy comes back", static () => Global.UserData.Energy.Value > 10, seconds: 4000);
    }
}
