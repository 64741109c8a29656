/*
 * Walks the way of a client through a real server: the update answer, the downloaded tables, the
 * guest login and the first requests after it. Other tests dispose the server and run it again on
 * the same TestServer to see what survives, or start servers on a port that is taken or already
 * open. The guest token from PreLogin ties the logins together: whoever sends it again is the same
 * player.
 */
using Newtonsoft.Json.Linq;
using System.Text;

namespace Snoutkin.Server.Tests;

public sealed class LoginRoadTests
{
    [Fact]
    public async Task AGuestGetsAllTheWayIntoTheGameAndComesBackAsTheSamePlayer()
    {
        await using TestServer test = await TestServer.Start();
        using var first = new TestClient(test.Server);

        AccAppUpdateRsp update = await first.Account("accsrv/app_update", new AccAppUpdateReq { Version = "10.0.0" }, AccAppUpdateRsp.Parser);
        // The root has to end in a slash, because the paths below are appended to it without one.
        string root = update.ResourceInfo.CdnHost + update.ResourceInfo.ResourcePath;
        Assert.EndsWith("cdn/", root);
        // Tables are fetched in two steps: this record maps a name such as "RemoteBundle.bytes" to
        // the name under which the table lies in config/.
        JObject record = JObject.Parse(Encoding.UTF8.GetString(await first.Get($"{root}config/{update.ResourceInfo.ConfigMD5}")));
        foreach (string table in new[] { "RemoteBundle", "I18NVersionLocal", "SnoutkinOrbelleBuild", "SnoutkinOrbelle", "SnoutkinBetMultiple", "SnoutkinBetMultipleBlastNew", "SnoutkinIslandDiscount", "SnoutkinClientGeneral" })
            Assert.NotEmpty(await first.Get($"{root}config/{record[table + ".bytes"]}"));
        var islands = SnoutkinOrbelleBuildConfigAry.Parser.ParseFrom(await first.Get($"{root}config/{record["SnoutkinOrbelleBuild.bytes"]}"));
        // Each island row needs five build entries, matching the five buildings expected in the
        // login answer below, and a single repair ratio.
        Assert.All(islands.Ary, row => Assert.Equal((5, 1), (row.Build.Count, row.RepairRatio.Count)));

        using TestClient guest = await TestClient.LoggedIn(test.Server);
        Assert.NotEqual("", guest.Login.Profile.Name);
        Assert.Equal(5, guest.Login.OrbelleInfo.Buildings.Count);
        Assert.True(guest.Login.IsRegister);
        JObject data = await guest.Post("gameInfo/login");
        Assert.Equal(0, (int)data["ret"]!);
        Assert.Equal(10, data["zhuanpan"]!["info"]!.Count());
        // The same energy reaches the client by two roads, the JSON answer and the login message,
        // and both must tell one number.
        Assert.Equal((long)data["zhuanpan"]!["tili"]!, guest.Login.UserProps.Single(prop => prop.PropID == PropertyType.Energy).Num);
        Assert.Equal(50, (long)(await guest.Post("props/getAll", ("guide", 1)))["data"]!["tili"]!);
        GameHeartbeatRsp beat = await guest.Ask<GameHeartbeatRsp>(CMD.GameHeartbeatReq, new GameHeartbeatReq());
        // The heartbeat carries only the bare hash while the update names the whole file: a hash
        // of "abc" belongs to "config_md5_abc.json".
        Assert.Equal(update.ResourceInfo.ConfigMD5, $"config_md5_{beat.Md5}.json");

        using TestClient again = await TestClient.LoggedIn(test.Server, guest.PreLogin.GuestToken);
        Assert.Equal(guest.PreLogin.UID, again.PreLogin.UID);
        Assert.False(again.Login.IsRegister);
        // The player stays the same, but the AES key is made anew for each login.
        Assert.NotEqual(guest.PreLogin.AesKey, again.PreLogin.AesKey);
        using TestClient other = await TestClient.LoggedIn(test.Server);
        Assert.NotEqual(guest.PreLogin.UID, other.PreLogin.UID);
    }

    /// <summary>Clients ask for it once, at the login, and keep it when their session is renewed.</summary>
    [Fact]
    public async Task TheKeyToTheChatHoldsWhenTheServersWereStartedAnew()
    {
        await using TestServer test = await TestServer.Start();
        string guest = "";
        // Logs in with the token that the call before left in guest, so the calls must run one
        // after another. It reads test.Server each time and thus reaches the server that is
        // running then.
        async Task<string> Key(string device)
        {
            using TestClient client = await TestClient.LoggedIn(test.Server, guest, device);
            guest = client.PreLogin.GuestToken;
            return (string)(await client.Post("gameInfo/login"))["chat"]!["token"]!;
        }
        string first = await Key("phone");
        // Same player, other device: the chat token has to differ, so it depends on the device as
        // well as on the player.
        Assert.NotEqual(first, await Key("another"));
        await test.Server.DisposeAsync();
        await test.Run();
        Assert.Equal(first, await Key("phone"));
    }

    [Fact]
    public async Task WhatWasAnsweredIsStillThereAfterARestart()
    {
        await using TestServer test = await TestServer.Start();
        using TestClient guest = await TestClient.LoggedIn(test.Server);
        GameSpinWheelRsp spin = await guest.Ask<GameSpinWheelRsp>(CMD.GameSpinWheelReq, new GameSpinWheelReq { Bet = 1 });
        Assert.Equal(0, spin.Head.Code);

        await test.Server.DisposeAsync();
        await test.Run();
        using TestClient back = await TestClient.LoggedIn(test.Server, guest.PreLogin.GuestToken);
        // The balance told in the spin's answer must come back at the login after the restart, so
        // the outcome has to be stored by the time the server is disposed.
        Assert.Equal(spin.RemainMoney, back.Login.UserProps.Single(prop => prop.PropID == PropertyType.Money).Num);
    }

    [Fact]
    public async Task AnotherPortIsTakenWhenTheUsualOneIsInUse()
    {
        await using TestServer first = await TestServer.Start();
        string folder = Directory.CreateTempSubdirectory("snoutkin-test-").FullName;
        int taken = new Uri(first.Server.Address).Port;
        // The inner block disposes the second server before its data folder is deleted.
        await using (GameServer second = await GameServer.Start(new ServerOptions { DataFolder = folder, Port = taken }))
            Assert.NotEqual(taken, new Uri(second.Address).Port);
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>The game opens its window beside the start of the servers.</summary>
    [Fact]
    public async Task WhoComesBeforeTheServersAreReadyGetsHisAnswer()
    {
        string folder = Directory.CreateTempSubdirectory("snoutkin-test-").FullName;
        // The port is open and its address known before a GameServer exists, so the request below
        // is neither refused nor answered yet.
        ServerPort port = ServerPort.Open(0);
        using var client = new HttpClient();
        Task<HttpResponseMessage> early = client.GetAsync(port.Addresses.Web + "privacy");
        // Gives a wrong early answer or a refusal 50 ms to show up; the request must still be
        // waiting after that.
        await Task.Delay(50);
        Assert.False(early.IsCompleted);
        await using (GameServer server = await GameServer.Start(new ServerOptions { DataFolder = folder }, port))
        {
            Assert.Equal(port.Addresses.Web, server.Address);
            // Awaited inside the block, since the server that answers is gone once the block ends.
            Assert.True((await early).IsSuccessStatusCode);
        }
        Directory.Delete(folder, recursive: true);
    }
}
