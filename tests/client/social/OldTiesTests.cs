/*
 * Ends a membership or a friendship in the running client and checks that names, marks, talks and
 * open windows go with it. InAClan logs in a member of a given rank and OpenClan jumps to the
 * clan's window. The tests change the server's world, send the client a notice of it, and wait
 * until the client's own state has followed before they look at what is shown. Player is the
 * client's copy and has to be told apart from the server's player inside the Change calls.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>After a friendship or a membership has ended, nothing of it stays behind.</summary>
public sealed class OldTiesTests
{
    private static UserData Player => Global.UserData;

    /// <summary>
    /// The two modules are opened along with the admission, before the client logs in. First throws
    /// if the world has no clan of that name.
    /// </summary>
    private static GameRun InAClan(ClanRank rank, long energy = 50) => GameRun.LoggedIn(energy, equip: player =>
    {
        player.Record<ModulesRecord>().Open.AddRange(["bet", "family"]);
        Clan.All(player.World).First(static clan => clan.Record.Name == "Sunny Sailors").Admit(player, rank);
    });

    private static void OpenClan(GameRun game, string? tab)
    {
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.Clan, JumpFormType.None, tab));
        // The window appears before its content, so the loading sign has to be gone as well before
        // anything is read.
        game.Until("the clan's window is there", () => game.Sees("UIClanMainPanel") && !game.Sees("CommonAssestLoading"));
        game.Seconds(1);
    }

    [Fact]
    public void TheNextClanShowsNothingOfTheLast()
    {
        using var game = InAClan(ClanRank.ViceChief);
        OpenClan(game, "1");
        Assert.Equal("Sunny Sailors", game.TextOf("ClanChatRoomView/Head/Name"));
        // The handler is called directly, as if somebody had applied. A vice chief gets the mark,
        // and it is left standing on purpose, so that the next clan can show it was cleared.
        ClanMgr.Instance.OnNewApplyHandler(new JObject());
        Assert.True(ClanMgr.Instance.HadNewApply);
        game.Tap("UIClanMainPanel/Panel/CloseButton");
        game.Seconds(1);
        ClanMgr.Instance.DoQuitClan(Player.FamilyId, null);
        // The old membership has to be over in the client before the next clan admits the player,
        // or its arrival could be mixed up with the departure.
        game.Until("the player has left", static () => Player.FamilyId, 0);
        game.Server.Change(Player.Uid, static player =>
        {
            Clan next = Clan.All(player.World).First(static clan => clan.Record.Name == "Merry Corals");
            next.Admit(player);
            // Admit changes the server only; the client learns of its new clan through this
            // notice.
            player.World.Notify(player.Uid, new JObject { ["msgType"] = "100002", ["tribeID"] = next.Id });
        });
        game.Until("the next clan has taken the player in", static () => ClanMgr.Instance.SelfClanData?.name, "Merry Corals");
        OpenClan(game, "1");
        Assert.Equal("Merry Corals", game.TextOf("ClanChatRoomView/Head/Name"));
        // A member cannot answer those who ask.
        ClanMgr.Instance.OnNewApplyHandler(new JObject());
        // Fails if the mark survived the change of clan, and also if a plain member can still
        // receive it.
        Assert.False(ClanMgr.Instance.HadNewApply);
    }

    [Theory]
    [InlineData(ModuleType.UserData, PropertyType.Energy, "tili")]
    [InlineData(ModuleType.Mining, PropertyType.MiningBaby2, "minePiece2")]
    public void WhatTheClanGivesCountsBeforeItsWindowWasOpen(ModuleType module, PropertyType gift, string key)
    {
        // Starts without energy, so that 10 at the end is exactly the gift.
        using var game = InAClan(ClanRank.Member, energy: 0);
        game.Seconds(2);
        game.Server.Change(Player.Uid, player =>
        {
            // Give books the gift on the server, and the notice carries the same 10 as an
            // increment. The client has to add it though the clan's window was never opened.
            player.Give(gift, 10);
            player.World.Notify(player.Uid, new JObject
            {
                ["msgType"] = "10000", ["module"] = (int)module, ["item"] = new JObject { ["propID"] = (int)gift, ["incr"] = 10 },
            });
        });
        game.Until("it is there", () => Player.GetUserPropertyData(key).Value, 10L);
    }

    [Fact]
    public void WhoeverIsSentAwayHearsOfItWhenNothingElseIsOpen()
    {
        using var game = InAClan(ClanRank.Member);
        UIManager.Open(WinID.StorePopup);
        game.Seconds(2);
        game.Server.Change(Player.Uid, static player => player.World.Notify(player.Uid, new JObject { ["msgType"] = "100004" }));
        game.Until("the player has left", static () => Player.FamilyId, 0);
        // Time enough for the message to appear over the shop, if it did not wait for the shop to
        // close.
        game.Seconds(5);
        Assert.False(game.Sees("Sunny Sailors sails on"));
        UIManager.Instance.CloseWin(WinID.StorePopup);
        game.Until("it is told", () => game.Sees("Sunny Sailors sails on"));
    }

    [Fact]
    public void AFriendWhoHasGoneTakesTheTalkAlong()
    {
        using var game = GameRun.LoggedIn(equip: static player =>
        {
            player.Record<ModulesRecord>().Open.AddRange(["bet", "pet"]);
            GameRun.BringFriendsBack(player);
        });
        game.Until("the chat is there", static () => MyChatMgr.IsChatLoginSucc && GameFriendMgr.Instance.IsFriendDataReady);
        // The ids are copied first, because the friend list shrinks as friends are deleted.
        int[] friends = [.. GameFriendMgr.Instance.GetFriendDataList().Take(2).Select(static friend => friend.Uid)];
        foreach (int friend in friends)
            for (int i = 0; i < 2; i++)
                game.Server.Change(Player.Uid, player => player.World.Whisper(friend, player.Uid, "Ahoy!"));
        // Two friends with two messages each.
        game.Until("both talks are there", static () => MyChatMgr.Instance.PersonalChatList.Sum(static talk => talk.MsgCount), 4);
        Assert.True(IsDoorMarked());

        UIManager.Open(WinID.UIChatPrivate, friends[0]);
        game.Until("the first talk is open", () => game.Sees("UIChatPrivate/Panel"));
        // Opening the first talk reads only that one; two messages of the other friend still mark
        // the door.
        Assert.True(IsDoorMarked());
        CoroutineProxy.Start(AddFriendMgr.Instance.SendDelFriendRequest(friends[0], null));
        game.Until("it closes with the friendship", () => !game.Sees("UIChatPrivate/Panel"));
        Assert.Null(MyChatMgr.Instance.GetPersonalChatByUID(friends[0]));
        Assert.True(IsDoorMarked());
        CoroutineProxy.Start(AddFriendMgr.Instance.SendDelFriendRequest(friends[1], null));
        // The second talk was never opened, so its unread messages must vanish with the friendship
        // and take the mark along.
        game.Until("there is nothing to read", () => !IsDoorMarked());
        Assert.Empty(MyChatMgr.Instance.PersonalChatList);

        static bool IsDoorMarked() => ActivityCenterMgr.Instance.GetActivityData(ActivityName.ChatEntrance)!.IsNotice;
    }
}
