using System.Text;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server.Tests;

public sealed class ServedTablesTests
{
    /// <summary>Some are made anew whenever another player looks, or another day begins: out of what was written, not out of the last result.</summary>
    [Fact]
    public async Task NoTableGrowsWithLoginsAndDays()
    {
        var time = new ManualTime();
        await using TestServer test = await TestServer.Start(time: time, neighbours: true);
        string[] tokens = ["", ""];
        Dictionary<string, int>? first = null, last = null;
        var seen = new HashSet<string>();
        for (int day = 0; day < 4; day++)
        {
            for (int login = 0; login < 4; login++)
            {
                using TestClient client = await TestClient.LoggedIn(test.Server, tokens[login % 2], device: $"{login % 2}");
                tokens[login % 2] = client.PreLogin.GuestToken;
                test.Server.Change(client.Uid, static player => (player.Record<AccountRecord>().GuideComplete, player.Record<IslandRecord>().Id) = (true, 12));
                await client.Post("activity/list");
                last = await Sizes(client, seen);
                first ??= last;
            }
            time.Advance(TimeSpan.FromDays(1));
        }
        Assert.True(first!.Count > 50);
        // The island post has more to tell on some days.
        Assert.Equal([], last!.Where(table => table.Value > first[table.Key] + 1000).Select(table => $"{table.Key}: {first[table.Key]} to {table.Value}"));

        // Whoever learnt of the tables a while ago may ask for them only now.
        using TestClient late = await TestClient.LoggedIn(test.Server, tokens[0], device: "0");
        foreach (string address in seen)
            await late.Get(address);
    }

    private static async Task<Dictionary<string, int>> Sizes(TestClient client, HashSet<string> seen)
    {
        AccAppUpdateRsp update = await client.Account("accsrv/app_update", new AccAppUpdateReq { Version = "10.0.0" }, AccAppUpdateRsp.Parser);
        string root = update.ResourceInfo.CdnHost + update.ResourceInfo.ResourcePath;
        JObject record = JObject.Parse(Encoding.UTF8.GetString(await client.Get($"{root}config/{update.ResourceInfo.ConfigMD5}")));
        var sizes = new Dictionary<string, int>();
        foreach (JProperty table in record.Properties())
        {
            string address = $"{root}config/{(string?)table.Value}";
            sizes[table.Name] = (await client.Get(address)).Length;
            seen.Add(address);
        }
        return sizes;
    }
}
