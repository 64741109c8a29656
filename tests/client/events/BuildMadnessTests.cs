/*
 * Tests the event in which building earns points and points climb a ladder of prizes. OnTheIsland
 * logs in a player with a chosen score and goes to the island, and Build buys one part there. The
 * client's score and awardLevel then show how far the ladder has been climbed and paid, also after
 * refusals, lost answers, a closed window or a new session.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The builders' days: what is built fills a ladder that pays.</summary>
public sealed class BuildMadnessTests
{
    private static BuildMadnessMgr Madness => BuildMadnessMgr.Instance;

    /// <summary>
    /// The score is stored together with the number of the running event, so the event has to be
    /// started before the record is filled. The test goes on only when the client has both the
    /// event's data and its levels, as the two may arrive apart.
    /// </summary>
    private static GameRun OnTheIsland(long score)
    {
        var game = GameRun.LoggedIn(coins: 50_000_000, equip: player =>
        {
            player.Record<IslandRecord>().Id = 3;
            Events.Start(player, BuildMadness.Id, 86400);
            var record = player.Record<BuildMadnessRecord>();
            (record.Run, record.Score) = (Events.Running(player, BuildMadness.Id)!.Run, score);
        });
        game.Until("the event is known", static () => Madness.buildMadnessData != null && Madness.levelDataList.Count > 0);
        game.Key(Key.Right);
        game.Until("the build button is there", () => game.Sees("UIBuildButton"));
        game.Seconds(2);
        return game;
    }

    private static void Build(GameRun game, string part)
    {
        // The panel may still be open from the part before. Its button is tapped only if the part
        // is not in sight.
        if (!game.Sees(part + "/Button"))
            game.Tap("UIBuildButton/Button");
        game.Until("the part is for sale", () => game.Sees(part + "/Button"));
        game.Seconds(1);
        game.Tap(part + "/Button");
        game.Seconds(6);
    }

    /// <summary>
    /// Each part here brings 10 points. The first leaves the score at 10 without a prize, the
    /// second reaches 20 and pays level 1, and the third makes 30 with the window closed again.
    /// </summary>
    [Fact]
    public void WhatIsBuiltFillsLevelsThatPay()
    {
        using var game = OnTheIsland(score: 0);
        game.SavePicture("madness-island");
        Build(game, "101");
        Assert.Equal(10, Madness.buildMadnessData!.score);
        game.SavePicture("madness-first");
        Build(game, "102");
        game.Until("the level opens the event", static () => UIManager.Instance.IsWinOpened(WinID.BuildMadnessPopup));
        game.Seconds(1);
        game.SavePicture("madness-window");
        game.TakeRewards();
        game.Seconds(2);
        game.SavePicture("madness-paid");
        Assert.Equal((20, 1), (Madness.buildMadnessData!.score, Madness.buildMadnessData.awardLevel));
        // The prize must have reached the client in full, no more and no less than the server has
        // given.
        Assert.Equal(game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Energy)), Global.UserData.Energy.Value);
        game.Tap("BuildMadnessPopup/Panel/CloseButton");
        game.Seconds(1);
        Build(game, "103");
        Assert.Equal(30, Madness.buildMadnessData!.score);
        game.CheckLog();
    }

    /// <summary>
    /// The request for the score is refused once. The 10 points must still arrive within 40
    /// seconds, without another building to bring them.
    /// </summary>
    [Fact]
    public void ARefusalDoesNotKeepThePointsBack()
    {
        using var game = OnTheIsland(score: 0);
        game.Faults.Set((int)CMD.GameBuildingScoreInfoReq, new Fault(FaultKind.Refuse, 5002), times: 1);
        Build(game, "101");
        game.Until("the points of the building are known", static () => Madness.buildMadnessData!.score, 10, seconds: 40);
    }

    /// <summary>Several levels are climbed one by one; a window that closes meanwhile keeps no prize back.</summary>
    [Fact]
    public void LevelsAreClimbedOneByOne()
    {
        // A score of 120 is enough for three levels, none of them paid yet. The first prize is
        // taken by hand, and the window is closed once the second has been asked for.
        using var game = OnTheIsland(score: 120);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.BuildMadness, JumpFormType.None, null));
        game.TakeRewards();
        game.Until("the second level has been asked for", static () => Madness.buildMadnessData!.awardLevel, 2);
        game.Tap("BuildMadnessPopup/Panel/CloseButton");
        game.Seconds(3);
        // What the player sees has to match the server although the window closed in the middle of
        // a prize. Coins and energy are both compared, through ValueOnShow.
        foreach (var type in (PropertyType[])[PropertyType.Money, PropertyType.Energy])
            Assert.Equal(game.Server.Change(Global.UserData.Uid, player => player.Amount(type)), Global.UserData.GetUserPropertyData(Snoutkin.Protocol.PropertyNames.GetPropertyName(type)).ValueOnShow);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.BuildMadness, JumpFormType.None, null));
        game.TakeRewards();
        game.Seconds(3);
        game.SavePicture("madness-higher");
        // Climbing the rest pays the third level and leaves the score as it was: prizes do not use
        // up points.
        Assert.Equal((120, 3), (Madness.buildMadnessData!.score, Madness.buildMadnessData.awardLevel));
        game.CheckLog();
    }

    /// <summary>
    /// The answer to the first claim is lost. The marker must nevertheless move on to the second
    /// prize, whose label is 65, without the window being opened again.
    /// </summary>
    [Fact]
    public void TheClimbGoesOnAfterALostAnswer()
    {
        using var game = OnTheIsland(score: 120);
        game.Faults.Set((int)CMD.GameBuildingScoreAwardReq, new Fault(FaultKind.LoseAnswer), times: 1);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.BuildMadness, JumpFormType.None, null));
        game.Until("the bar is at the second prize", () => game.TextOf("List/Content/Marker"), "65", seconds: 60);
    }

    /// <summary>The session ended with the event's window open.</summary>
    [Fact]
    public void TheNextSessionIsLedToTheEventToo()
    {
        // Starting at 10, a single part makes 20 and reaches the first level.
        using var game = OnTheIsland(score: 10);
        Build(game, "101");
        game.Until("the level opens the event", static () => UIManager.Instance.IsWinOpened(WinID.BuildMadnessPopup));
        // Kept for the change on the server that is made while nobody is logged in.
        int uid = Global.UserData.Uid;
        game.LogOut();
        // Puts the ladder back to 10 points with nothing paid, so the next part crosses the same
        // level again. The second session then has to open the event as the first did, with
        // nothing remembered from the window left open.
        game.Server.Change(uid, static player =>
        {
            var record = player.Record<BuildMadnessRecord>();
            (record.Score, record.Paid) = (10, 0);
        });
        game.LogIn();
        game.Until("the event is known", static () => Madness.buildMadnessData != null && Madness.levelDataList.Count > 0);
        game.Key(Key.Right);
        game.Until("the build button is there", () => game.Sees("UIBuildButton"));
        game.Seconds(2);
        // Another part is needed, because 101 was already built in the first session.
        Build(game, "102");
        game.Until("the level opens the event again", static () => UIManager.Instance.IsWinOpened(WinID.BuildMadnessPopup));
    }
}
