/*
 * Talks in the world's, a clan's and a friend's chat, and checks what arrives, what is kept and
 * what a message costs. Start logs in a player with friends and returns once the world's room is
 * joined; Write types into the open chat window and sends. Message counts in MyChatMgr include the
 * player's own words, so each exchange with an answer adds two. Faults at props/use and a link
 * that can be cut show that a speaker is paid only for words that get through.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Talking with everybody, and with friends.</summary>
public sealed class ChatTests
{
    /// <summary>
    /// The caller's equip runs last, on a player who already has an island and friends.
    /// </summary>
    private static GameRun Start(Action<Player>? equip = null)
    {
        var game = GameRun.LoggedIn(equip: player =>
        {
            player.Record<IslandRecord>().Id = 2;
            GameRun.BringFriendsBack(player);
            equip?.Invoke(player);
        });
        game.Until("the chat is there", static () => MyChatMgr.Instance.IsJoinRoomSucc(MyChatMgr.RoomType.Global));
        return game;
    }

    /// <summary>
    /// Needs a chat window with its input field on screen, and does not wait for the message to
    /// arrive.
    /// </summary>
    private static void Write(GameRun game, string text)
    {
        game.Tap("Foot/Input");
        game.Type(text);
        game.Tap("Foot/Send");
    }

    [Fact]
    public void TheWorldAnswers()
    {
        using var game = Start();
        // No font has Lydian letters.
        Assert.Equal(("…", "𐤠 Hi"), (new ChatMsg { msg = "𐤠𐤡" }.Words, new ChatMsg { msg = "𐤠 Hi" }.Words));
        game.Seconds(3);
        game.SavePicture("chat-door");
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ChatCenter, JumpFormType.None, null));
        game.Seconds(2);
        // Sending uses up a speaker through props/use, so a refusal there must stop the message as
        // well.
        game.Server.Faults.Refuse("props/use", 7);
        Write(game, "Hello everybody!");
        game.Seconds(2);
        Assert.Equal(0, MyChatMgr.Instance.GetRoomChatCount(MyChatMgr.RoomType.Global));
        game.Server.Faults.Clear();
        // Nothing is typed again: the refused words must still be in the field.
        game.Tap("Foot/Send");
        game.Until("somebody answers", static () => MyChatMgr.Instance.GetRoomChatCount(MyChatMgr.RoomType.Global), 2);
        // The same 4 are left as after a single message in the tests below, so the refused try
        // cost nothing.
        Assert.Equal(4, Global.UserData.Speaker.Value);
        Write(game, "I have just finished my second airship, and now I wonder whether the totem or the garden should come next. What do you think?");
        // The counts add up: two from the first exchange and two from this one.
        game.Until("somebody answers again", static () => MyChatMgr.Instance.GetRoomChatCount(MyChatMgr.RoomType.Global), 4);
        game.Seconds(2);
        game.SavePicture("chat-world");

        // Messages are counted from 0, so 1 is the answer and not the player's own greeting.
        game.Tap("World/List/Content/InnerList/1/PlayerInfo/Button");
        game.Seconds(1);
        game.SavePicture("chat-menu");
        game.Tap("Report");
        game.Seconds(1);
        game.SavePicture("chat-report");
        game.Tap("Something else");
        game.Seconds(1);
        game.Tap("AccuseReasonPanel/Panel/Content/Input");
        game.Type("Too friendly");
        game.SavePicture("chat-reason");
        game.Tap("Submit");
        // Without a matching complaint Find gives null, the comparison is false and the wait goes
        // on. The reported message has to be kept too, not only the reason.
        game.Until("the report is there", () => game.Server.Change(Global.UserData.Uid, static player =>
            player.Record<ComplaintsRecord>().Complaints.Find(static complaint => complaint is { Reason: TipOffType.Other, Words: "Too friendly" })?.Message.Length > 0));
    }

    [Fact]
    public void AFriendAnswersAndTheTalkIsKept()
    {
        using var game = Start();
        game.Until("the friends are known", static () => GameFriendMgr.Instance.GetFriendDataList().Count, 4);
        int friend = GameFriendMgr.Instance.GetFriendDataList()[0].Uid;
        UIManager.Open(WinID.UIChatPrivate, friend);
        game.Seconds(2);
        Write(game, "Thank you for the energy!");
        // Until the talk exists the count is null, which is not 2.
        game.Until("the friend answers", () => MyChatMgr.Instance.GetPersonalChatByUID(friend)?.MsgCount, 2);
        game.Seconds(2);
        game.SavePicture("chat-private");
        // The answer came into the open window, so it counts as read.
        Assert.False(MyChatMgr.Instance.HasNewChat);

        // After a new login the talk has to be there without a word being sent.
        EventCenter.Invoke(EventNames.Logout);
        game.LogIn();
        game.Until("the talk is there again", () => MyChatMgr.Instance.GetPersonalChatByUID(friend)?.MsgCount, 2);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ChatCenter, JumpFormType.None, null));
        game.Seconds(2);
        game.Tap(UIManager.Instance.GetWinInstance(WinID.UIChatCenter)!.Node.GetAllInChildren<TabButton>()[1].Node);
        game.Seconds(2);
        game.SavePicture("chat-friends");
        // The chat is closed first, so that the next answer arrives unread.
        PhysicalBtnBack.OnClick();

        MyChatMgr.Instance.SendMessagePersonal("Are you there?", friend);
        game.Until("there is something to read", static () => MyChatMgr.Instance.HasNewChat);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.SendEnergy, JumpFormType.None, null));
        game.Seconds(4);
        game.SavePicture("chat-mark");
        // Just one row may carry the mark: that of the friend who answered, not all four.
        Assert.Single(UIManager.Instance.GetWinInstance(WinID.UIFriendPanel)!.Node.GetAllInChildren<FreeEnergyListItem>(), static row => row.Node.Find("RedMark")!.ActiveSelf);
        game.CheckLog();
    }

    [Fact]
    public void ALostConnectionComesBackAndCostsNothing()
    {
        // The factory is static and shared by the whole process, so it is kept here and put back
        // in the finally block.
        var make = WebSocketLink.Make;
        Action cut = static () => { };
        WebSocketLink.Make = (address, listener) =>
        {
            var link = make(address, listener);
            // Each new chat link replaces cut, so it acts on the latest one; links to other
            // addresses are passed on untouched.
            if (address.AbsolutePath == "/chat")
                cut = () =>
                {
                    link.Close();
                    // The listener is told by hand, so the client learns of the loss at once.
                    listener.OnClosed("");
                };
            return link;
        };
        try
        {
            // The replacement must be in place before the login makes its links. Inside the try,
            // the game also ends before the factory is put back.
            using var game = Start(static player => Clan.Found(player, "Truffles", 1, default, 0));
            CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ChatCenter, JumpFormType.None, null));
            game.Seconds(2);
            Write(game, "Hello!");
            game.Until("somebody answers", static () => MyChatMgr.Instance.GetRoomChatCount(MyChatMgr.RoomType.Global), 2);
            cut();
            Write(game, "Is anybody there?");
            game.Seconds(1);
            Assert.True(game.Sees("Is anybody there?"), "the words are still in the field");
            // Only the first message has been paid for; the one written on the dead link cost
            // nothing.
            Assert.Equal(4, Global.UserData.Speaker.Value);
            game.Until("the room is there again", static () => MyChatMgr.Instance.IsJoinRoomSucc(MyChatMgr.RoomType.Global), seconds: 30);
            game.Until("and the clan's", static () => MyChatMgr.Instance.IsJoinRoomSucc(MyChatMgr.RoomType.Union));
            // Joining again may bring the old messages once more, and they must not be added to
            // those already there.
            game.Until("nothing came twice", static () => MyChatMgr.Instance.GetRoomChatCount(MyChatMgr.RoomType.Global), 2);
            game.Tap("Foot/Send");
            game.Until("the words got through", static () => MyChatMgr.Instance.GetRoomChatCount(MyChatMgr.RoomType.Global), 4);
            game.Until("they can be read", () => game.Sees("World/List/Content/InnerList/3/Bubble"));
            game.Seconds(1);
            game.SavePicture("chat-again");
            // Sent straight to the manager, as typing would be too slow to count as flooding.
            for (int i = 0; i < 9; i++)
                MyChatMgr.Instance.SendMessageRoom(MyChatMgr.RoomType.Global, "!", null, "");
            game.Until("who floods the room has to be quiet", () => game.Sees("You can write again"));
        }
        finally
        {
            WebSocketLink.Make = make;
        }
    }

    [Fact]
    public void AClanHasItsOwnRoom()
    {
        using var game = GameRun.LoggedIn(equip: static player =>
        {
            var clan = Clan.Found(player, "Truffles", 1, default, 0);
            // A second member is needed, or nobody would answer in the clan's room.
            clan.Admit(Bots.Random(player.World, 1)[0]);
        });
        var chat = MyChatMgr.Instance;
        // The room's name is the server's to give, so it is read there.
        string room = game.Server.Change(Global.UserData.Uid, static player => Clan.Of(player)!.Room);
        game.Until("the world is there", () => chat.IsJoinRoomSucc(MyChatMgr.RoomType.Global));
        // A refused room gives no sign to wait for, so the test pauses and then looks.
        chat.JoinRoom(MyChatMgr.RoomType.Union, "family1");
        game.Seconds(2);
        Assert.False(chat.IsJoinRoomSucc(MyChatMgr.RoomType.Union), "another clan's room stays closed");
        chat.JoinRoom(MyChatMgr.RoomType.Union, room);
        game.Until("the own one opens", () => chat.IsJoinRoomSucc(MyChatMgr.RoomType.Union));
        chat.SendMessageRoom(MyChatMgr.RoomType.Union, "Hello clan!", null, "");
        // System messages are left out, so the two are the greeting and its answer.
        game.Until("the other member answers", () => chat.GetRoomMsgs(MyChatMgr.RoomType.Union).Count(static message => !message.isSystem), 2);
        // Words for the clan must not turn up in the world's room.
        Assert.Equal(0, chat.GetRoomChatCount(MyChatMgr.RoomType.Global));
    }

    [Fact]
    public void APlayerComesIntoATalk()
    {
        using var game = new GameRun(neighbours: true);
        game.LogIn();
        // The others keep talking, so an exact number could be passed between two looks.
        game.Until("the talk is there", static () => MyChatMgr.Instance.GetRoomChatCount(MyChatMgr.RoomType.Global) >= 10);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ChatCenter, JumpFormType.None, null));
        game.Seconds(3);
        game.SavePicture("chat-talk");
        // Seeing the last message means that the list opened at its newest end.
        Assert.True(game.Sees(MyChatMgr.Instance.GetRoomMsgs(MyChatMgr.RoomType.Global)[^1].msg), "the list shows its end");
    }

    [Fact]
    public void ASpeakerWhoseAnswerWasLostIsNotPaidTwice()
    {
        using var game = Start();
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ChatCenter, JumpFormType.None, null));
        game.Seconds(2);
        // The server takes the speaker, but two answers are lost, so the client has to repeat a
        // request that was already carried out.
        game.Faults.Set("props/use", new Fault(FaultKind.LoseAnswer), times: 2);
        Write(game, "Hello everybody!");
        game.Until("the words got through", static () => MyChatMgr.Instance.GetRoomChatCount(MyChatMgr.RoomType.Global) > 0, seconds: 40);
        // One message, one speaker: the repeats were not charged.
        Assert.Equal(4, Global.UserData.Speaker.Value);
    }
}
