/*
 * Plays sharing, inviting, calling friends back and moving from a guest to an account through the
 * real windows of a client, with a test server behind it. A test starts a GameRun, taps nodes by
 * their path and waits with Until for what should follow, since answers take time. What the client
 * shows is then held against what the server has stored, which Posts fetches, or against the web
 * pages that Read loads. Faults set on a request let it be refused, lost or late, and CheckLog
 * closes most of the runs.
 */
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Showing others what has happened, and what they say to it.</summary>
public sealed class ShareTests : IDisposable
{
    /// <summary>
    /// The runs that are given her begin with an account. AGuestIsLedToAnAccountAndBack starts
    /// without a person and is a guest until she is chosen there.
    /// </summary>
    private static FacebookTestClient.Person Ada => FacebookTestClient.Persons[0];

    /// <summary>
    /// Host.Current is static, and the first test points it at the window of its own game. xUnit
    /// calls this after each test, so the next one doesn't meet the window of a run that is already
    /// disposed.
    /// </summary>
    public void Dispose() => Host.Current = new Host();

    /// <summary>
    /// Asks the server's record, not the client, so a post that the client merely believes in isn't
    /// counted. The player is the one logged in now, so it must be called while somebody is.
    /// </summary>
    private static List<SharedPost> Posts(GameRun game) => game.Server.Change(Global.UserData.Uid, static player => player.Record<SharedPostsRecord>().Posts);

    /// <summary>
    /// Needs a full address, as the client has no base address. The status isn't looked at: an
    /// error page comes back as text too, and it is the caller's Contains that fails then.
    /// </summary>
    private static string Read(string address)
    {
        using var web = new HttpClient();
        using var reader = new StreamReader(web.Send(new HttpRequestMessage(HttpMethod.Get, address)).Content.ReadAsStream());
        return reader.ReadToEnd();
    }

    [Fact]
    public void AnAttackIsPostedWithItsPicture()
    {
        using var run = new BattleRun(WheelResultType.Fire, person: Ada);
        var game = run.Game;
        Host.Current = game.Window;
        game.Until("the targets are shown", () => game.Sees("BtnBuilding"), seconds: 40);
        game.Seconds(1.5f);
        game.Tap("BtnBuilding");
        game.Until("the result can be shared", () => game.Sees("Container/Share"), seconds: 20);
        game.Seconds(1);
        game.SavePicture("share-attack-result");
        game.Tap("Container/Share");
        game.Until("the page is there", () => game.Sees("FacebookSharePage/Panel"));
        game.Seconds(1);
        game.SavePicture("share-attack");

        // A lost post stays for another try.
        game.Faults.Set("platform/post", new Fault(FaultKind.Refuse, 1), times: 1);
        // This tap uses up the single refusal. The page has to stay open with nothing stored, so
        // that the same button can send the post again below.
        game.Tap("Content/Post");
        game.Seconds(2);
        Assert.True(game.Sees("FacebookSharePage/Panel"));
        Assert.Empty(Posts(game));
        game.Tap("Content/Post");
        game.Until("everybody can see it", () => game.Sees(Language.GetText("Feed.success")));
        game.SavePicture("share-attack-done");
        Assert.False(game.Sees("FacebookSharePage/Panel"));
        // Single also proves that the refused try left nothing behind. The post's key is needed
        // again below, where it picks the post's web page.
        var post = Assert.Single(Posts(game));
        Assert.Equal(32, post.Key.Length);
        Assert.NotEmpty(post.Picture);
        run.BackAtTheWheel();
        // The refusal was provoked, so the lines about it are taken out before CheckLog looks at
        // the rest.
        game.Lines.RemoveAll(static line => line.Text.Contains("platform/post"));
        game.CheckLog();

        // The others have read it, and so can anybody who has the link.
        UIManager.Open(WinID.UIChatCenter);
        game.Until("the post is in the world's talk", () => game.Sees(post.Title + " " + post.Text));
        game.Seconds(60);
        game.SavePicture("share-talk");
        // After a minute the room has to hold more than one entry, so the post doesn't stand
        // alone, but no more than four, so the talk isn't flooded.
        Assert.InRange(MyChatMgr.Instance.GetRoomChatCount(MyChatMgr.RoomType.Global), 2, 4);
        string page = Read($"{game.Server.Address}shareNew/share?type=46&_lan=en-us&time={post.Key}");
        // The page carries the text encoded for HTML, so the expected text is encoded as well.
        // Compared raw, an ampersand or a quotation mark in it would make the test fail.
        Assert.Contains(System.Net.WebUtility.HtmlEncode(post.Text), page);
        Assert.Contains(post.Picture, page);
    }

    /// <summary>Where RATE US and FIND CODES lead.</summary>
    [Fact]
    public void TheBrowserFindsItsPages()
    {
        using var game = new GameRun();
        // The server's address ends with a slash, so paths are added without one. The run has to
        // stay open while its pages are read.
        Assert.Contains("OINK", Read(game.Server.Address + "news"));
        Assert.Contains("<h1>Thank you!</h1>", Read(game.Server.Address + "store/apps/details?id=snoutkin"));
    }

    [Fact]
    public void LeavingThePageSharesNothing()
    {
        using var game = GameRun.LoggedIn(person: Ada, equip: GameRun.BringFriendsBack);
        FriendShareResult? result = null;
        // The callback is the one place that fills the result, so null means that nobody has been
        // told yet. It must be set back to null before another share, or the wait after it would
        // be met by the old answer.
        void Share(ShareWay way) => PlatformSocialMgr.Instance.Share(new ShareParam(ShareType.Common, ShareOpenType.Default, way, ended => result = ended));
        Share(ShareWay.Either);
        game.Until("the page is there", () => game.Sees("FacebookSharePage/Panel"));
        game.Until("the picture is there", () => game.Sees("Content/Picture"));
        game.SavePicture("share-common");
        game.Tap("Content/Save");
        // There is no wait here: the file must be written by the time Tap returns, and the folder
        // must have been empty before.
        Assert.Single(Directory.GetFiles(DataFolder.File("Pictures")));
        game.Tap("Content/Copy");
        Assert.Contains("shareNew/share?type=33", Host.Current.Clipboard);
        game.Key(Key.Escape);
        // Leaving by Escape is an answer too: the callback hears Cancel. While the result is null
        // the flag is null as well, which doesn't match, so the wait goes on.
        game.Until("it was given up", () => result?.Flag, ShareResultFlag.Cancel);
        Assert.Empty(Posts(game));

        // A card for one friend.
        result = null;
        // This way leads to the list of friends and not to the page for a post, so a friend is
        // picked before Send.
        Share(ShareWay.ShareAll);
        game.Until("the friends are listed", () => game.Sees("FacebookPeoplePage/0"));
        game.Seconds(1);
        game.Tap("FacebookPeoplePage/0");
        game.SavePicture("share-card");
        game.Tap("Content/Send");
        game.Until("the card is there", () => result?.Flag, ShareResultFlag.Succ);
        game.Until("the friend answers", static () => MyChatMgr.Instance.PersonalChatCount > 0, seconds: 80);
        game.CheckLog();
    }

    [Fact]
    public void InvitedPeopleComeAndPay()
    {
        using var game = GameRun.LoggedIn(energy: 10, person: Ada);
        game.Seconds(6);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.Invite, JumpFormType.None, null));
        game.Until("people can be invited", () => game.Sees("MissionCenterInviteView/Facebook"));
        game.Seconds(1);
        game.SavePicture("invite");
        game.Tap("MissionCenterInviteView/Facebook");
        game.Until("there are people", () => game.Sees("Nora Quill"));
        game.Seconds(1);
        foreach (string person in (string[])["Nora Quill", "Theo Marsh", "Ivy Lantern"])
            game.Tap(person);
        game.SavePicture("invite-people");
        game.Tap("Content/Send");
        game.TakeRewards();
        // Three people in one sending raise the energy from 10 to 15. ThreeInvitationsADayPay gets
        // the same five for one person, so the sending is paid and not the head.
        game.Until("the invitation has paid", static () => Global.UserData.Energy.Value, 15L);

        // Somebody is curious.
        int friends = GameFriendMgr.Instance.GetFriendDataList().Count;
        // The count was taken after the reward, so a neighbour from before doesn't end the wait.
        // An invited person takes their time, hence the long limit.
        game.Until("there is a new neighbour", () => GameFriendMgr.Instance.GetFriendDataList().Count > friends, seconds: 700);
        game.SavePicture("invite-arrived");
        UIManager.Open(WinID.MessageCenterPanel);
        game.Seconds(3);
        game.SavePicture("invite-message");
        game.CheckLog();
    }

    [Fact]
    public void ThreeInvitationsADayPay()
    {
        using var game = GameRun.LoggedIn(energy: 10, person: Ada);
        game.Seconds(6);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.Invite, JumpFormType.None, null));
        // The energy expected after each round, starting from 10: three sendings bring five each,
        // and the fourth leaves it at 25.
        foreach (long energy in (long[])[15, 20, 25, 25])
        {
            // From the second round on the view can be back in sight while input is still off, so
            // both are awaited before the tap.
            game.Until("people can be invited", () => game.Sees("MissionCenterInviteView/Facebook") && GameStateMgr.Instance.InputEnabled);
            game.Seconds(1);
            game.Tap("MissionCenterInviteView/Facebook");
            game.Until("there are people", () => game.Sees("FacebookPeoplePage/0"));
            game.Seconds(1);
            game.Tap("FacebookPeoplePage/0");
            game.Tap("Content/Send");
            // In the fourth round 25 is not below 25, so no reward is waited for. The pause and
            // the check after it then show that nothing was added.
            if (Global.UserData.Energy.Value < energy)
                game.TakeRewards();
            game.Seconds(3);
            Assert.Equal(energy, Global.UserData.Energy.Value);
        }
        game.SavePicture("invite-enough");
        game.CheckLog();
    }

    [Fact]
    public void AbsentFriendsAreCalledBack()
    {
        // Somebody must be away for the list to have a row. Up to seven absent bots become
        // friends, and Except leaves out those who already are, so nobody is listed twice.
        using var game = GameRun.LoggedIn(energy: 10, person: Ada, equip: static player =>
            Friends.Of(player).Friends.AddRange(Bots.All(player.World).Where(CallBacks.IsAway).Select(static bot => bot.Uid).Except(Friends.Of(player).Friends).Take(7)));
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.MissionCenter, JumpFormType.None, UIMissionCenterPanelTabId.RecallFriend));
        game.Until("friends can be called", () => game.Sees("MissionCenterRecallFriendsView/0"));
        game.Seconds(1);
        game.SavePicture("recall");
        game.Tap("Content/Help");
        game.Until("it is explained", () => game.Sees("RecallFriendsHelpPanel/Panel"));
        game.Seconds(1);
        game.SavePicture("recall-help");
        game.Tap("RecallFriendsHelpPanel/CloseButton");
        game.Seconds(1);
        game.Tap("Content/All");
        game.SavePicture("recall-all");
        game.Tap("Content/Recall");
        game.Until("the calls have paid", static () => Global.UserData.Energy.Value, 20L);
        game.SavePicture("recall-done");
        game.CheckLog();
    }

    /// <summary>Films and shares take turns; a share that is given up brings nothing, and can be tried again.</summary>
    [Fact]
    public void AShareCanTakeAFilmsPlace()
    {
        using var game = GameRun.LoggedIn(energy: 10, person: Ada);
        game.Until("the offers are known", static () => SceneSubsidyMgr.Instance.GetSceneSubsidyData(SceneSubsidyNames.TiliBottle) != null, seconds: 20);
        var bottle = SceneSubsidyMgr.Instance.GetSceneSubsidyData(SceneSubsidyNames.TiliBottle)!;
        // The count decides whose turn it is: raised by one, it makes the Trigger below offer a
        // share instead of a film. The data is there to be changed only once the offers are known,
        // hence the wait before it.
        bottle.PopCount++;
        SceneSubsidyMgr.Instance.Trigger(SceneSubsidyNames.TiliBottle);
        game.Until("sharing is offered", () => game.Sees("SceneSubsidyShareView/Panel"));
        game.Seconds(1);
        game.SavePicture("subsidy-share");
        game.Tap("SceneSubsidyShareView/Facebook");
        game.Until("the page is there", () => game.Sees("FacebookSharePage/Panel"));
        game.Key(Key.Escape);
        game.Seconds(1);
        // Giving up must neither pay nor close the offer: the energy is still 10 and the panel is
        // still there for the second try, which brings it to 16.
        Assert.Equal((10L, true), (Global.UserData.Energy.Value, game.Sees("SceneSubsidyShareView/Panel")));
        game.Tap("SceneSubsidyShareView/Facebook");
        game.Until("the page is there", () => game.Sees("FacebookSharePage/Panel"));
        game.Seconds(1);
        game.Tap("Content/Post");
        game.TakeRewards();
        game.Until("it has paid", static () => Global.UserData.Energy.Value, 16L);
        Assert.False(game.Sees("SceneSubsidyShareView/Panel"));
        game.CheckLog();
    }

    [Fact]
    public void AGuestIsLedToAnAccountAndBack()
    {
        using var game = GameRun.LoggedIn();
        // Kept from the guest's time, to show later that the account was tied to this player and
        // didn't bring another one.
        int uid = Global.UserData.Uid;
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.Invite, JumpFormType.None, null));
        game.Until("an account is offered", () => game.Sees("UIGuideFacebookLogin/Panel"));
        game.Seconds(1);
        game.Tap("UIGuideFacebookLogin/CloseButton");
        game.Seconds(1);
        // Declining leaves a guest, and nothing may be left on the screen that blocks taps.
        Assert.True(Global.IsGuest && GameRun.CanTap);

        PlatformSocialMgr.Instance.Share(new ShareParam(ShareType.Common, ShareOpenType.Default, ShareWay.Either));
        game.Until("an account is offered again", () => game.Sees("UIGuideFacebookLogin/Panel"));
        game.Seconds(1);
        // Must be in place before the button is tapped. It chooses Ada at once, so no window has
        // to be answered.
        FacebookUtils.Client = new FacebookTestClient { Ask = static choose => choose(Ada) };
        game.Tap("Content/BtnFacebook");
        // The name alone would also fit a new player called Ada, and the number alone would fit
        // the guest before the change, so all three are asked for together.
        game.Until("the same player is back with an account", () => !Global.IsGuest && Global.UserData.Uid == uid && Global.UserData.Name == Ada.Name, seconds: 90);
        game.UntilInGame();
        PlatformSocialMgr.Instance.Share(new ShareParam(ShareType.Common, ShareOpenType.Default, ShareWay.Either));
        game.Until("now it can be shared", () => game.Sees("FacebookSharePage/Panel"), seconds: 20);
    }

    /// <summary>Whatever happens to the answer, a post is there once and whoever shared it hears how it went.</summary>
    [Fact]
    public void ALateOrLostAnswerNeitherDoublesNorLosesAPost()
    {
        using var game = GameRun.LoggedIn(person: Ada);
        FriendShareResult? result = null;
        // Clears the result first, so that each wait below hears the answer to its own share.
        void OpenPage()
        {
            result = null;
            PlatformSocialMgr.Instance.Share(new ShareParam(ShareType.Common, ShareOpenType.Default, ShareWay.Either, ended => result = ended));
            game.Until("the page is there", () => game.Sees("FacebookSharePage/Panel"));
            game.Seconds(1);
        }

        OpenPage();
        // The answer to the first try never arrives, yet the callback must hear of success and the
        // server must hold one post, not two.
        game.Faults.Set("platform/post", new Fault(FaultKind.LoseAnswer), times: 1);
        game.Tap("Content/Post");
        game.Until("it is shared", () => result?.Flag, ShareResultFlag.Succ, seconds: 60);
        Assert.Single(Posts(game));

        // The page is left while the answer is on its way.
        OpenPage();
        game.Faults.Set("platform/post", new Fault(FaultKind.Late, 3), times: 1);
        game.Tap("Content/Post");
        game.Seconds(.5f);
        game.Key(Key.Escape);
        game.Seconds(.5f);
        // One second after the tap the answer is still out. Escape here must not report Cancel, as
        // it does in LeavingThePageSharesNothing, because the post is already on its way.
        Assert.Null(result);
        game.Until("it is shared all the same", () => result?.Flag, ShareResultFlag.Succ);
        Assert.Equal(2, Posts(game).Count);

        OpenPage();
        // Logging out takes the open page away without calling back: the result stays null,
        // neither Succ nor Cancel.
        EventCenter.Invoke(EventNames.Logout);
        game.Until("the login window is back", () => game.Sees("BtnGuest"), seconds: 60);
        Assert.False(game.Sees("FacebookSharePage/Panel"));
        Assert.Null(result);
    }
}
