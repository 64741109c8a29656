/*
 * Checks two things that other players see of an account: what is left of it after its deletion,
 * and which names it may take. The requests go through TestClient as a player would send them,
 * while Server.Change prepares the world and reads the result on the server's side.
 */
namespace Snoutkin.Server.Tests;

public sealed class FarewellTests
{
    [Fact]
    public async Task WhoDeletesTheAccountStaysNobodysFriend()
    {
        await using TestServer test = await TestServer.Start();
        using TestClient leaver = await TestClient.LoggedIn(test.Server), friend = await TestClient.LoggedIn(test.Server, device: "another");
        // The leaver founds the clan, so the deletion has to settle who is chief. Only the id is
        // kept, and the clan is looked up anew afterwards.
        long clan = test.Server.Change(leaver.Uid, player =>
        {
            Player other = player.World.Player(friend.Uid);
            Friends.Join(player, other);
            Clan founded = Clan.Found(player, "Farewell", 1, default, 0);
            founded.Admit(other);
            return founded.Id;
        });
        Assert.Equal(0, (await leaver.Ask<GameIOSAccountDelRsp>(CMD.GameDeleteIosAccountReq, new GameIOSAccountDelReq())).Head.Code);
        // The old session must not open anything once the account is gone.
        Assert.NotEqual(0, (int)(await leaver.Post("props/getAll"))["ret"]!);
        test.Server.Change(friend.Uid, player =>
        {
            Assert.DoesNotContain(leaver.Uid, Friends.Of(player).Friends);
            Assert.Equal([friend.Uid], Clan.Find(player.World, clan)!.Record.Members.Keys);
            Assert.Equal(friend.Uid, Clan.Find(player.World, clan)!.Chief);
        });
    }

    [Fact]
    public async Task NamesCanBeSeen()
    {
        await using TestServer test = await TestServer.Start();
        using TestClient player = await TestClient.LoggedIn(test.Server);
        // A null means refused, and the former name stays. Invisible characters and outer spaces
        // are dropped, so "Anna" remains of the third; nothing visible remains of the fourth, and
        // the last fails for its markup.
        foreach (var (name, kept) in new[] { ("Ann", "Ann"), ("小猪", "小猪"), ("\u202EAnna \u200B", "Anna"), ("\u200B\u3164 \u2800", null), ("<b>Ann", null) })
        {
            string before = Name();
            // The name is on both sides only so that a failure shows which one it was.
            Assert.Equal((name, kept != null), (name, (int)(await player.Post("userinfo/update", ("name", name)))["ret"]! == 0));
            Assert.Equal(kept ?? before, Name());
        }

        string Name() => test.Server.Change(player.Uid, static one => one.Record<AccountRecord>().Name);
    }
}
