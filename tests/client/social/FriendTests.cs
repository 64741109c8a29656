/*
 * Plays friendship in the running client: gifts of energy, requests, the search, proposals and the
 * end of a friendship. Open prepares a day of gifts in the server's record and jumps to their
 * window; tests that need another start log in by themselves. Results are read from the client's
 * managers and, where both sides must agree, from the server. Several tests refuse or delay an
 * answer to see that the client neither loses gifts nor brings back what is gone.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Friends and their gifts in the running game.</summary>
public sealed class FriendTests
{
    /// <summary>
    /// Needs at least four friends. The first two have a gift waiting, the fourth has already been
    /// sent one and the third has neither, so that taking and sending both have something to do.
    /// The parameter taken says how many gifts the player has had today.
    /// </summary>
    private static GameRun Open(long energy, int taken = 0)
    {
        var game = GameRun.LoggedIn(energy, equip: player =>
        {
            long[] friends = [.. Friends.Of(player).Friends];
            var gifts = player.Record<EnergyGiftsRecord>();
            gifts.Day = player.World.Now / 86400;
            gifts.Waiting = [friends[0], friends[1]];
            gifts.Sent = [friends[3]];
            gifts.Taken = taken;
        });
        game.Seconds(2);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.SendEnergy, JumpFormType.None, null));
        // Either sign will do, a friend's row or the button for taking gifts; the pause after it
        // lets the window come to rest.
        game.Until("the friends are there", () => game.Sees("FreeEnergy/List/Content/Friend") || game.Sees(Language.GetText("Friend.FreeEnergy.Get")));
        game.Seconds(1.5f);
        return game;
    }

    [Fact]
    public void GiftsAreTakenAndSent()
    {
        using var game = Open(energy: 20);
        game.SavePicture("friends");
        // The first attempt is refused and must leave the energy at 20. The same button has to
        // work once the fault is cleared, so a refusal must not mark the gifts as taken.
        game.Server.Faults.Refuse("userfriend/get", 7);
        game.Tap("Collect and send all");
        game.Seconds(2);
        Assert.Equal(20, Global.UserData.Energy.Value);
        game.Server.Faults.Clear();
        game.Tap("Collect and send all");
        game.Until("two friends and the game have given", static () => Global.UserData.Energy.Value, 27L);
        game.Seconds(1);
        game.SavePicture("friends-done");
        Assert.Equal(27, game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Energy)));
        // One gift was sent beforehand and the tap sends the other three: 1 + 3 = 4, each friend
        // once.
        Assert.Equal(4, game.Server.Change(Global.UserData.Uid, static player => player.Record<EnergyGiftsRecord>().Sent.Count));
    }

    /// <summary>Whoever has had enough is told so, and nothing of a bad line.</summary>
    [Fact]
    public void GiftsHaveADailyLimit()
    {
        // 50 gifts taken is the daily limit itself, so even the first tap must be turned down,
        // with that number in the message.
        using var game = Open(energy: 20, taken: 50);
        game.Tap(Language.GetText("Friend.FreeEnergy.Get"));
        game.Until("the limit is told", () => game.Sees(StringUtils.FormatLanguage("Friend.FreeEnergy.FreeEnergyLimitTip", 50)));
        game.CheckLog();
    }

    [Fact]
    public void RequestsAreAnsweredAndPlayersFound()
    {
        using var game = Open(energy: 50);
        int friends = GameFriendMgr.Instance.GetFriendDataList().Count;
        game.Tap("Find friends");
        game.Seconds(1);
        game.SavePicture("friends-find");
        game.Tap("Accept");
        game.Until("there is one more", static () => GameFriendMgr.Instance.GetFriendDataList().Count, friends + 1);
        // The newest friend is the last in the list. The uid is kept to find the same player among
        // the rows for gifts, which have to be brought up to date without a reload.
        int newcomer = GameFriendMgr.Instance.GetFriendDataList()[^1].Uid;
        game.Until("who is new can be given something at once", () => FreeEnergyMgr.Instance.GetFreeEnergyData().GetFreeEnergyItemDataList()
            .Exists(row => row.FriendData.Uid == newcomer && row is { IsCanSend: true, IsAlreadySend: false }));
        game.Tap("AddFriend/Search/InputField");
        game.Type("1");
        game.Seconds(.5f);
        game.Tap("SearchButton");
        game.Until("there is nobody", () => game.Sees("No player found."));
        game.SavePicture("friends-nobody");
    }

    /// <summary>Somebody is proposed now and then; who has refused often enough is left alone for the day.</summary>
    [Fact]
    public void FriendsAreProposed()
    {
        using var game = new GameRun(neighbours: true);
        game.LogIn();
        int friends = GameFriendMgr.Instance.GetFriendDataList().Count;
        game.Until("somebody is proposed", () => game.Sees("FriendsNoticePanel/Container"), seconds: 600);
        game.Seconds(1);
        game.SavePicture("friend-proposed");
        game.Tap("Container/Add");
        game.Until("there is a new friend", static () => GameFriendMgr.Instance.GetFriendDataList().Count, friends + 1, seconds: 30);
        // The accepted proposal counts as one asked.
        Assert.Equal(1, game.Server.Change(Global.UserData.Uid, static player => player.Record<ProposalsRecord>().Asked));
        for (int i = 0; i < 3; i++)
        {
            // Checked before each of the three refusals and once more after the last: two refusals
            // must still allow a proposal, the third ends them.
            Assert.True(FriendsNoticeMgr.Instance.CanRecommend());
            game.Until("the next is proposed", () => game.Sees("FriendsNoticePanel/Container"), seconds: 900);
            game.Seconds(1);
            game.Tap("Container/Ignore");
            game.Seconds(2);
        }
        Assert.False(FriendsNoticeMgr.Instance.CanRecommend());
    }

    /// <summary>Whenever events are asked for anew, the gifts are, too. That may take a while.</summary>
    [Fact]
    public void GiftsAreThereWhileTheyAreAskedForAnew()
    {
        using var game = Open(energy: 20);
        game.Faults.Set("userfriend/list", new Fault(FaultKind.Late, 2), times: 1);
        // Asks for the list again with its answer held back, so that the tap half a second later
        // falls between question and answer.
        CoroutineProxy.Start(FreeEnergyMgr.Instance.LoadFreeEnergyList(null));
        game.Seconds(.5f);
        game.Tap("Collect and send all");
        game.Until("two friends and the game have given", static () => Global.UserData.Energy.Value, 27L);
        // Long enough for the late answer to have come. It may still list the gifts as waiting,
        // and they must not be offered again.
        game.Seconds(5);
        Assert.False(FreeEnergyMgr.Instance.IsFreeEnergyNotice(), "what was taken does not come back");
    }

    /// <summary>The list is kept in a file as well, and nobody tells a player who is away.</summary>
    [Fact]
    public void WhoHasEndedItMeanwhileIsNoFriendAnyMore()
    {
        using var game = GameRun.LoggedIn();
        game.Until("the friends are known", static () => GameFriendMgr.Instance.GetFriendDataList().Count, 4);
        // Kept before the logout, because the server is changed while the player is away.
        int uid = Global.UserData.Uid;
        game.LogOut();
        game.Server.Change(uid, static player => Friends.Of(player).Friends.RemoveAt(0));
        game.LogIn();
        game.Until("one has gone", static () => GameFriendMgr.Instance.GetFriendDataList().Count, 3);
    }

    [Fact]
    public void AnOldListBringsNobodyBack()
    {
        using var game = GameRun.LoggedIn(equip: static player =>
        {
            List<long> friends = Friends.Of(player).Friends;
            // Fills the list up to 60, leaving out those who are friends already. ToList finishes
            // the query, which reads the list of friends itself, before AddRange changes that
            // list.
            friends.AddRange(Bots.All(player.World).Select(static bot => bot.Uid).Except(friends).Take(60 - friends.Count).ToList());
        });
        game.Until("the friends are known", static () => GameFriendMgr.Instance.GetFriendDataList().Count, 60);
        List<object?> gone = [];
        EventCenter.AddListener(EventNames.DelFriendEvent, gone.Add);
        game.Faults.Set("userfriend/all", new Fault(FaultKind.Late, 2), times: 1);
        // Starts a refresh whose answer is late. The friend is removed in the meantime, so the old
        // list must not restore that friend: 60 - 1 = 59.
        EventCenter.Invoke(EventNames.RefreshGameFriend);
        game.Seconds(.5f);
        int uid = GameFriendMgr.Instance.GetFriendDataList()[0].Uid;
        CoroutineProxy.Start(AddFriendMgr.Instance.SendDelFriendRequest(uid, null));
        game.Seconds(5);
        Assert.Equal(59, GameFriendMgr.Instance.GetFriendDataList().Count);
        // Whoever has moved up to the first page meanwhile has not gone.
        Assert.All(gone, other => Assert.Equal(uid, other));
    }
}
