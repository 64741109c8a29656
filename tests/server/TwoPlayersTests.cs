/*
 * Plays two logged-in clients against one server and checks what a request of one player changes
 * for the other. The base class supplies the server, the first client and Change, which edits or
 * reads the first player's state inside the server. Befriend and InEvent write their state
 * straight into the records; the tests then send requests and read the outcome from the answers or
 * through Change. Friendship and events have to be in place before the request that depends on
 * them.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server.Tests;

/// <summary>What two real players do to each other. The inhabitants hide it: they say yes to everything, and take part in every event.</summary>
public sealed class TwoPlayersTests : PlayerTest
{
    private TestClient _friend = null!;

    public override async Task InitializeAsync()
    {
        // The base set-up has to finish first, since the second login needs Test.Server.
        await base.InitializeAsync();
        _friend = await TestClient.LoggedIn(Test.Server, device: "other");
    }

    /// <summary>
    /// Friendship is stored on both sides, so each player's list gets the other's uid; one entry
    /// alone would leave it half made.
    /// </summary>
    private void Befriend() => Change(player =>
    {
        Friends.Of(player).Friends.Add(_friend.Uid);
        Friends.Of(player.World.Player(_friend.Uid)).Friends.Add(player.Uid);
    });

    private void InEvent(string id) => Change(player =>
    {
        foreach (Player one in (Player[])[player, player.World.Player(_friend.Uid)])
            Events.Start(one, id, 86400);
    });

    private static async Task<int> Ret(Task<JObject> answer) => (int)(await answer)["ret"]!;

    [Fact]
    public async Task WhoWasRefusedMayAskAgain()
    {
        // The sign covers both uids and the source word, so the word that is signed and the "src"
        // that is sent must change together.
        Task<int> Ask() => Ret(Client.Post(URLs.UserFriendRelationAdd, ("fuid", _friend.Uid), ("src", "search"),
            ("sign", FriendSign.Of(Client.Uid, _friend.Uid, "search", DeploymentKeys.Current.AddFriendSecret))));
        Assert.Equal(0, await Ask());
        // The first request is still open, so a second is refused until the friend rejects the
        // first.
        Assert.NotEqual(0, await Ask());
        Assert.Equal(0, await Ret(_friend.Post(URLs.UserFriendRelationReject, ("fuid", Client.Uid))));
        Assert.Equal(0, await Ask());
    }

    [Fact]
    public async Task AnOpenOfferEndsWithTheFriendship()
    {
        Befriend();
        InEvent(CoinMiner.Id);
        Change(static player => player.SetAmount(PropertyType.MiningBaby1, 1));
        // Making the offer takes the piece out of the player's hands, 1 to 0. When the friend ends
        // the friendship it comes back, 0 to 1, and the offer leaves the list.
        await Client.Ask<GameMiningExchangeRsp>(CMD.GameMiningExchangeReq,
            new GameMiningExchangeReq { FUid = $"{_friend.Uid}", PropId = PropertyType.MiningBaby1, ExpId = PropertyType.MiningBaby2 });
        Assert.Equal(0, Change(static player => player.Amount(PropertyType.MiningBaby1)));
        Assert.Equal(0, await Ret(_friend.Post(URLs.UserFriendRelationDel, ("fuid", Client.Uid))));
        Assert.Equal(1, Change(static player => player.Amount(PropertyType.MiningBaby1)));
        Assert.Empty((await Client.Ask<GameMiningMsgRsp>(CMD.GameMiningMsgReq, new GameMiningMsgReq())).List);
    }

    [Fact]
    public async Task AShotAtAFriendsTreeIsNews()
    {
        Befriend();
        InEvent(MagicTree.Id);
        Change(static player => player.SetAmount(PropertyType.SnowBall, 5));
        Assert.Equal(0, await Ret(Client.Post(URLs.MagicTreeShot, ("target", _friend.Uid), ("boxId", 3))));
        JToken news = (await _friend.Post(URLs.MagicTreeGetNewsData))["data"]![0]!;
        Assert.Equal((Client.Uid, 2), ((long)news["uid"]!, (int)news["type"]!));
    }

    /// <summary>What is sent to somebody without the event would be lost, and nobody can follow a call to it.</summary>
    [Fact]
    public async Task WhoseEventDoesNotRunIsLeftAlone()
    {
        // They are friends here, so a missing friendship cannot be the reason for the refusal
        // below.
        Befriend();
        Change(static player =>
        {
            Events.Start(player, MagicTree.Id, 86400);
            Events.Start(player, Dungeon.Id, 86400);
            Dungeon.Begin(player);
        });
        await Client.Post(URLs.MagicTreeInfo);
        // Set after the info call, so the count is exactly one whatever that call did. The refused
        // gift must leave it at one.
        Change(static player => player.SetAmount(PropertyType.MagicTreeBaby1, 1));
        Assert.Equal(-2, await Ret(Client.Post(URLs.MagicTreeSendProp, ("target", _friend.Uid), ("picId", 1))));
        Assert.Equal(1, Change(static player => player.Amount(PropertyType.MagicTreeBaby1)));

        var call = new Pb.UserMsgDungeonAssistReq { modEnum = Pb.UserMsgMod.UserMsgModDungeonAssist };
        call.dstUID.Add(_friend.Uid);
        await Client.PostRpc(new Pb.Rpc { Head = new Pb.RpcHead { Cmd = (int)Pb.CMD.CMD_DUNGEON_ASSIST_REQ }, Body = ProtocolHelper.Serialize(call) });
        Assert.Empty(Change(player => player.World.Player(_friend.Uid).Record<MessagesRecord>().Messages));
    }
}
