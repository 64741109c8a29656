/*
 * Plays with players' cards in a running game and compares what the window shows, what
 * Global.UserData holds and what the server has saved. Start logs a player in, Open brings up a
 * window, and Account reads the server's record of that player. Tests choose by tapping or by
 * invoking the events directly. A chosen name, portrait or flag is sent when the window closes, so
 * tests close it before they look at the server, while "Put on" sends a frame at once. Faults
 * delay, refuse or lose answers to bring about awkward orders of events.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Players' cards in the running game.</summary>
public sealed class ProfileTests
{
    private static GameRun Start(Action<Player>? equip = null)
    {
        var game = GameRun.LoggedIn(equip: equip);
        // The login window can outlast the login, and the tests must not tap before it is gone.
        game.Until("the login window is gone", static () => !UIManager.Instance.IsWinShowing(WinID.UILoginLayer), seconds: 30);
        game.Seconds(2);
        return game;
    }

    private static UIWin Open(GameRun game, WinID id, object? param = null)
    {
        UIManager.Open(id, param);
        // GetWinInstance below counts on the window being there, so this must come first.
        game.Until($"{id} is open", () => UIManager.Instance.IsWinShowing(id));
        game.Seconds(1);
        return UIManager.Instance.GetWinInstance(id)!;
    }

    /// <summary>
    /// Goes through Change with a function that changes nothing and hands the record out. The id
    /// comes from the client's model, so a login must have come before.
    /// </summary>
    private static AccountRecord Account(GameRun game) => game.Server.Change(Global.UserData.Uid, static player => player.Record<AccountRecord>());

    [Fact]
    public void WhatIsChosenIsSavedWhenTheWindowCloses()
    {
        using var game = Start();
        game.Tap("MenuButton");
        game.Seconds(1);
        game.Tap("ProfileButton");
        game.Until("the server has answered", () => game.Sees("0/5"));
        game.Seconds(1);
        game.SavePicture("profile");
        game.Tap("Content/Edit");
        game.Until("the frames are there", () => game.Sees("List/Content/Frame"));
        game.SavePicture("profile-frames");
        game.Tap("NameRow/Input");
        game.Type("Captain Zuri");
        game.Tap("Portraits");
        game.Seconds(1);
        game.SavePicture("profile-heads");
        // Portraits are numbered from 0, so the child at 10 is picture 10.
        Node item = UIManager.Instance.GetWinInstance(WinID.UserProfilePanel)!.Node.FindDeep("Heads")!.Children[10];
        game.Tap(item);
        game.Tap("Flags");
        game.Seconds(1);
        game.SavePicture("profile-flags");
        // Flags are numbered from 1, so the child at 4 is flag 5.
        game.Tap(UIManager.Instance.GetWinInstance(WinID.UserProfilePanel)!.Node.FindDeep("Flags")!.Children[4]);
        game.Tap("Panel/CloseButton");
        // Closing has only sent the request; the client and the record are compared after the
        // server has handled it.
        game.Until("the server has saved it", () => Account(game).Name == "Captain Zuri");
        game.Seconds(2);
        var user = Global.UserData;
        Assert.Equal(("Captain Zuri", 10, 5), (user.Name, user.HeadDefaultId, user.FlagId));
        var saved = Account(game);
        Assert.Equal(("Captain Zuri", 10, 5), (saved.Name, saved.Picture, saved.Flag));
        game.SavePicture("menu-new-name");
        game.CheckLog();
    }

    [Fact]
    public void WhatIsChosenIsSavedWhenTheGameIsClosed()
    {
        using var game = Start();
        Open(game, WinID.UserProfilePanel);
        game.Tap("Content/Edit");
        game.Until("the frames are there", () => game.Sees("List/Content/Frame"));
        // The event carries the place in the list, which is saved as flag 5.
        EventCenter.Invoke(EventNames.SelectedItemEvent, new SelectedItemData(WidgetItemType.Flag, 4));
        game.Tap("NameRow/Input");
        game.Type("Zoya");
        // The window is still open here, so quitting itself must send the choices.
        Stage.Quit();
        // The stage has last words as long as the request is under way, and they must end within 3
        // seconds.
        game.Until("the server has answered", static () => !Stage.HasLastWords, seconds: 3);
        Assert.Equal(("Zoya", 5), (Account(game).Name, Account(game).Flag));
    }

    /// <summary>All screens have shown the choices before the server was asked.</summary>
    [Fact]
    public void WhatTheServerRefusesDisappearsAgain()
    {
        using var game = Start();
        var user = Global.UserData;
        (string name, int head, int flag) = (user.Name, user.HeadDefaultId, user.FlagId);
        game.Server.Faults.Refuse("userinfo/update", 1);
        // The frame has a request of its own, so it needs a refusal of its own.
        game.Server.Faults.Refuse((int)CMD.PictureFrameChangeReq, 1);
        var told = new List<string>();
        EventCenter.AddListener(EventNames.UserNameChangeEvent, value => told.Add($"name {value}"));
        EventCenter.AddListener(EventNames.AvatarChangeEvent, value => told.Add($"head {value}"));
        EventCenter.AddListener(EventNames.PicFrameChangeEvent, value => told.Add($"frame {value}"));
        Open(game, WinID.UserProfilePanel);
        EventCenter.Invoke(EventNames.UserNameChangeEvent, "Captain Zuri");
        // Takes a portrait other than the present one, or there would be nothing to take back.
        EventCenter.Invoke(EventNames.SelectedItemEvent, new SelectedItemData(WidgetItemType.Avatar, head == 3 ? 4 : 3));
        EventCenter.Invoke(EventNames.SelectedItemEvent, new SelectedItemData(WidgetItemType.PicFrame, 1));
        // Drops the events of the choices themselves, so that only those of the way back are
        // compared.
        told.Clear();
        game.Tap("Panel/CloseButton");
        game.Seconds(3);
        Assert.Equal((name, head, flag, 0), (user.Name, user.HeadDefaultId, user.FlagId, user.PicFrameId));
        // Each refused choice is announced once with its old value, so that the screens return to
        // it.
        Assert.Equal([$"name {name}", $"head {head}", "frame 0"], told);
        Assert.Contains(game.Lines, static l => l.Text.EndsWith("toast: " + Language.GetText("UserProfile.EditPanel.Refused")));
    }

    /// <summary>The window is opened again before the server has answered; the first portrait has the number 0.</summary>
    [Fact]
    public void AHastySecondLookKeepsWhatWasChosen()
    {
        // Begins with 7, so that choosing 0 is a real change and must not pass for "nothing
        // chosen".
        using var game = Start(static player => player.Record<AccountRecord>().Picture = 7);
        game.Faults.Set("userinfo/update", new Fault(FaultKind.Late, .5));
        Open(game, WinID.UserProfilePanel);
        EventCenter.Invoke(EventNames.UserNameChangeEvent, "Captain Zuri");
        EventCenter.Invoke(EventNames.SelectedItemEvent, new SelectedItemData(WidgetItemType.Avatar, 0));
        game.Tap("Panel/CloseButton");
        // Not by way of Open, which waits a second: the answer is only half a second late and
        // would be there by then.
        UIManager.Open(WinID.UserProfilePanel);
        game.Seconds(2);
        // Nothing new was chosen, so this second closing must not write old values over the saved
        // ones.
        game.Tap("Panel/CloseButton");
        game.Seconds(2);
        var saved = Account(game);
        Assert.Equal(("Captain Zuri", 0), (saved.Name, saved.Picture));
        Assert.Equal(("Captain Zuri", 0), (Global.UserData.Name, Global.UserData.HeadDefaultId));
    }

    [Fact]
    public void ClosingWithoutAChoiceAsksForNothing()
    {
        using var game = Start();
        // A request that was sent all the same would get no answer, and the 15 seconds below give
        // it time to show up as a failure.
        game.Server.Faults.Ignore("userinfo/update");
        Open(game, WinID.UserProfilePanel);
        game.Lines.Clear();
        game.Tap("Panel/CloseButton");
        game.Seconds(15);
        Assert.Empty(game.Failures);
    }

    [Fact]
    public void AFrameIsPutOnAtOnceAndItsArtIsFetched()
    {
        using var game = Start(static player =>
        {
            foreach (long id in (long[])[10, 11, 12, 40, 41])
                player.Record<PictureFramesRecord>().Owned[id] = 0;
        });
        Open(game, WinID.UserProfilePanel);
        game.Tap("Content/Edit");
        game.Until("the frames are there", () => game.Sees("List/Content/Frame"));
        game.Seconds(2);
        var frames = UIManager.Instance.GetWinInstance(WinID.UserProfilePanel)!.Node.FindDeep("List")!;
        // Scrolls down so that the entry to be tapped is in view.
        frames.Get<ScrollView>()!.NormalizedPosition = (0, .2f);
        game.Seconds(1);
        game.SavePicture("profile-frames-remote");
        // In this list the place and the number agree: the entry at 11 is frame 11, one of those
        // given above.
        game.Tap(frames.Find("Content")!.Children[11]);
        game.Seconds(1);
        game.SavePicture("profile-frame-chosen");
        game.Tap("Put on");
        game.Until("the frame is worn", static () => Global.UserData.PicFrameId, 11);
        Assert.Equal("In use", game.TextOf("Action"));
        // The window is still open, so the frame was saved by the button and not by closing.
        Assert.Equal(11, Account(game).Frame);
        game.CheckLog();
    }

    [Fact]
    public void AnotherPlayerIsLookedAt()
    {
        using var game = Start();
        Open(game, WinID.OtherUserProfilePanel, new PlayerBaseData { Uid = 20005, Name = "Somebody" });
        // The window was given only id and name; it waits for the server's answer before the
        // picture is taken.
        game.Until("the server has answered", () => game.Sees("ID: 20005"));
        game.SavePicture("profile-other");
        game.Tap("See island");
        game.Seconds(4);
        game.SavePicture("profile-other-island");
        game.CheckLog();
    }

    [Fact]
    public void StarsOpenTheNextFeature()
    {
        // Enough stars for the next feature, so its button can be tapped.
        using var game = Start(static player => player.Record<IslandRecord>().ExtraStars = 30);
        game.Tap("unlock/Panel/Button");
        game.Seconds(1);
        game.SavePicture("unlock");
        game.Tap("Panel/CloseButton");
        // The feature counts as unlocked only after its window has been closed.
        game.Until("it is open", static () => ModuleUnlockMgr.Instance.IsUnlocked(UnlockModuleName.Bet));
        game.Seconds(2);
        game.SavePicture("unlocked");
        game.CheckLog();
    }

    /// <summary>Whether the answer about the other frame is there already or not.</summary>
    [Theory]
    [InlineData(4)]
    [InlineData(.3f)]
    public void TheFrameThatWasChosenLastIsWorn(float pause)
    {
        using var game = Start(static player =>
        {
            foreach (long id in (long[])[1, 2])
                player.Record<PictureFramesRecord>().Owned[id] = 0;
            player.Record<AccountRecord>().Frame = 1;
        });
        Open(game, WinID.UserProfilePanel);
        game.Tap("Content/Edit");
        game.Until("the frames are there", () => game.Sees("List/Content/Frame"));
        game.Seconds(1);
        // Only the first change is answered late. After a pause of .3 the player chooses again
        // while that answer is still out; after 4 it has long arrived.
        game.Faults.Set((int)CMD.PictureFrameChangeReq, new Fault(FaultKind.Late, 1.5), times: 1);
        Choose(2);
        game.Tap("Put on");
        game.Seconds(pause);
        // Frame 1 is chosen without "Put on", so closing the window must see to it. It is also the
        // one worn at the start: whoever compares only with that would find no change and leave
        // frame 2 on the server.
        Choose(1);
        game.Seconds(4);
        game.Tap("Panel/CloseButton");
        game.Seconds(3);
        Assert.Equal((1, 1), (Global.UserData.PicFrameId, (int)Account(game).Frame));

        void Choose(int id)
        {
            var frames = UIManager.Instance.GetWinInstance(WinID.UserProfilePanel)!.Node.FindDeep("List")!.Find("Content")!;
            // The entries stand in the order of picFrameDataList, so the place of the id there is
            // the place of the node.
            game.Tap(frames.Children[UserInfoMgr.Instance.picFrameDataList.FindIndex(frame => frame.Id == id)]);
        }
    }

    [Fact]
    public void ALateAnswerLeavesTheCardAsThePlayerHasChosen()
    {
        using var game = Start();
        // The card opens without its data, and the name is changed during these 3 seconds.
        game.Faults.Set("userinfo/getData", new Fault(FaultKind.Late, 3), times: 1);
        Open(game, WinID.UserProfilePanel);
        EventCenter.Invoke(EventNames.UserNameChangeEvent, "Zoya");
        game.Until("the answer is there", () => game.Sees("1/30"));
        // The answer still carries the old name and must not write it over the new one.
        Assert.Contains("Zoya", game.VisibleTexts());
    }

    [Fact]
    public void StatisticsComeAlsoWhenTheirFirstAnswerWasLost()
    {
        using var game = Start(static player => player.Record<StatisticsRecord>().Counts["steal_total"] = 321);
        // Two answers are lost, so only a third request can bring the numbers; the 40 seconds
        // leave room for the waiting in between.
        game.Faults.Set("userTj/get", new Fault(FaultKind.LoseAnswer), times: 2);
        Open(game, WinID.StatisticsPanel);
        game.Until("the raids are counted", () => game.Sees("321"), seconds: 40);
    }
}
