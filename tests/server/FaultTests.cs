/*
 * Checks the server's faults themselves, seen from a plain TestClient without the game client's
 * retries. The first test sets a fault by text, sends one spin and looks at both the raw answer
 * and the player's energy, since a fault may strike before or after the command is carried out.
 * The second covers forms, account messages and files.
 */
namespace Snoutkin.Server.Tests;

public sealed class FaultTests : PlayerTest
{
    private long Energy => Test.Server.Change(Client.Uid, player => player.Amount(PropertyType.Energy));

    /// <summary>
    /// The flag says whether the command takes effect: a lost answer still costs energy, while an
    /// ignored or cut request costs none.
    /// </summary>
    [Theory]
    [InlineData("10007=refuse 5000", false)]
    [InlineData("10007=ignore", false)]
    [InlineData("10007=loseAnswer", true)]
    [InlineData("10007=late 0.3", true)]
    [InlineData("10007=twice", true)]
    [InlineData("10007=cut", false)]
    [InlineData("10007=rubbish", true)]
    [InlineData("*=garble", true)]
    public async Task ACommandGoesWrongInEveryWay(string setting, bool spun)
    {
        long energy = Energy;
        Test.Server.Faults.Read(setting);
        await Client.Send(CMD.GameSpinWheelReq, new GameSpinWheelReq { Bet = 1 });
        long start = Environment.TickCount64;
        string kind = setting.Split('=')[1].Split(' ')[0];
        // Where silence is expected a short wait is enough; the other kinds get the usual
        // patience.
        byte[]? first = await Client.Receive(kind is "ignore" or "loseAnswer" ? .8 : null);
        switch (kind)
        {
            case "ignore" or "loseAnswer" or "cut":
                Assert.Null(first);
                break;
            case "rubbish":
                // Rubbish is known by its length: 41 bytes, for example, leave 25 after the first
                // 16, and 25 % 16 is 9.
                Assert.NotEqual(0, (first!.Length - 16) % 16);
                break;
            case "twice":
                Assert.Equal(first, await Client.Receive());
                break;
            case "late":
                Assert.NotNull(first);
                // Ten milliseconds less than the delay of 0.3 seconds, as the tick count is coarse
                // and starts only after the sending.
                Assert.True(Environment.TickCount64 - start >= 290);
                break;
            default:
                Assert.NotNull(first);
                break;
        }
        Test.Server.Faults.Clear();
        // A lost answer gives no sign of when the spin was done, so the change is waited for.
        if (spun)
            Assert.True(SpinWait.SpinUntil(() => Energy != energy, TestClient.Patience));
        else
            Assert.Equal(energy, Energy);
    }

    [Fact]
    public async Task AFormAndAFileGoWrongToo()
    {
        Test.Server.Faults.Refuse("props/getAll", 7);
        Assert.Equal(7, (int)(await Client.Post("props/getAll"))["ret"]!);
        // Takes the place of the refusal above, and is used up after one request: the third post
        // works without a Clear.
        Test.Server.Faults.Set("props/getAll", new Fault(FaultKind.Cut), times: 1);
        await Assert.ThrowsAsync<HttpRequestException>(() => Client.Post("props/getAll"));
        Assert.Equal(0, (int)(await Client.Post("props/getAll"))["ret"]!);

        // The answer is made as usual and altered before it is sent, so a test can take out or set
        // a single field.
        Test.Server.Faults.Change("props/getAll", answer => answer.Remove("ret"));
        Assert.Null((await Client.Post("props/getAll"))["ret"]);
        Test.Server.Faults.Change<AccAppUpdateRsp>(reply => reply.ServerInfo = new ServerInfo { IsPause = true });
        Assert.True((await Client.Account("accsrv/app_update", new AccAppUpdateReq(), AccAppUpdateRsp.Parser)).ServerInfo.IsPause);

        Test.Server.Faults.Read("*=refuse 500");
        // A file has no field for a code, so the refusal reaches the caller as a failed HTTP
        // request.
        await Assert.ThrowsAsync<HttpRequestException>(() => Client.Get(Test.Server.Addresses.Content + "config/anything"));
        // An unknown kind is rejected while the setting is read, not when the command comes.
        Assert.Throws<FormatException>(() => Test.Server.Faults.Read("10007=explode"));
    }
}
