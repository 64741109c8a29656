using Newtonsoft.Json.Linq;
using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Server.Tests;

public sealed class FarewellTests
{
    [Fact]
    public async Task WhoDeletesTheAccountStaysNobodysFriend()
    {
        await using TestServer test = await TestServer.Start();
        using TestClient leaver = await TestClient.LoggedIn(test.Server), friend = await TestClient.LoggedIn(test.Server, device: "another");
        long clan = test.Server.Change(leaver.Uid, player =>
        {
            Player other = player.World.Player(friend.Uid);
            Friends.Join(player, other);
            Clan founded = Clan.Found(player, "Farewell", 1, default, 0);
            founded.Admit(other);
            return founded.Id;
        });
        Assert.Equal(0, (await leaver.Ask<GameIOSAccountDelRsp>(CMD.GameDeleteIosAccountReq, new GameIOSAccountDelReq())).Head.Code);
        Assert.NotEqual(0, (int)(await leaver.Post("props/getAll"))["ret"]!);
        test.Server.Change(friend.Uid, player =>
        {
            Assert.DoesNotContain(leaver.Uid, Friends.Of(player).Friends);
            Assert.Equal([friend.Uid], Clan.Find(player.World, clan)!.Record.Members.Keys);
            Assert.Equal(friend.Uid, Clan.Find(player.World, clan)!.Chief);
        });
    }

    [Theory]
    [InlineData("Ann", "Ann")]
    [InlineData("小猪", "小猪")]
    [InlineData("\u202EAnn \u200B", "Ann")]
    [InlineData("\u200B\u3164 \u2800", null)]
    [InlineData("<b>Ann", null)]
    public async Task NamesCanBeSeen(string name, string? kept)
    {
        await using TestServer test = await TestServer.Start();
        using TestClient player = await TestClient.LoggedIn(test.Server);
        JObject answer = await player.Post("userinfo/update", ("name", name));
        Assert.Equal(kept != null, (int)answer["ret"]! == 0);
        if (kept != null)
            Assert.Equal(kept, test.Server.Change(player.Uid, static one => one.Record<AccountRecord>().Name));
    }
}
