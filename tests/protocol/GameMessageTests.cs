/*
 * Checks the text forms of messages: the library's own for each message class, and the shortened
 * one that MessageLog writes, which leaves out keys, addresses and names.
 */
using Google.Protobuf;
using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Protocol.Tests;

public class GameMessageTests
{
    /// <summary>Also loads the descriptors of all schema files, which nothing but the text form needs.</summary>
    [Fact]
    public void EveryMessageHasATextForm()
    {
        var messages = typeof(Packet).Assembly.GetTypes().Where(t => t.IsClass && typeof(IMessage).IsAssignableFrom(t)).ToList();
        Assert.NotEmpty(messages);
        Assert.All(messages, type => Assert.Equal("{ }", Activator.CreateInstance(type)!.ToString()));
    }

    [Fact]
    public async Task SecretsStayOutOfTheLog()
    {
        await ProtocolWarmUp.Start();
        Assert.Equal("""RspHead { "Code": 3 }""", MessageLog.Describe(new RspHead { Code = 3 }));
        Assert.Equal("""GameLoginReq { "Lang": "en_us" }""", MessageLog.Describe(new GameLoginReq { SessionKey = "key", Mac = "00:11", Lang = "en_us" }));
        Assert.Equal("""PayOrderRsp { "orderId": "7-1" }""", MessageLog.Describe(new PayOrderRsp { OrderId = "7-1", TxnId = 12345, CallBackUrl = "pays too" }));
        // The whole key has to match, so modName keeps its value. An escaped quote does not end a
        // name, and a list is replaced by an empty string.
        Assert.Equal("""{"name": "", "nick":"", "Name" : "", "modName": "pet", "TitleParams": ""}""", MessageLog.WithoutNames("""{"name": "A\"nn", "nick":"Bob", "Name" : "\\", "modName": "pet", "TitleParams": [ "Ann" ]}"""));
        // Only type and size remain: two fields, each with a key, a length and three letters, make
        // 10 bytes.
        Assert.Equal("GameCheckIDCardAuthReq (10 bytes)", MessageLog.Describe(new GameCheckIDCardAuthReq { Name = "Ann", ID = "123" }));
    }
}
