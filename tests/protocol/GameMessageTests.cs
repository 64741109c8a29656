using Google.Protobuf;
using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Protocol.Tests;

public class GameMessageTests
{
    public static TheoryData<string, IMessage> Written => new()
    {
        { "08914E1009", new PacketHead { Cmd = 10001, Seq = 9 } },
        { "0A00", new Packet { Head = new PacketHead() } },
        { "0801", new GameSpinWheelReq { Bet = 1, CardID = 0 } },                              // zeros stay at home
        { "C00301", new AttackTargetItem { ShieldSkinID = 1 } },
        { "12030305" + "0A", new TribeConfigRsp { Stars = { 3, 5, 10 } } },                   // numbers in a list are packed
        { "2D0000003F", new GameFamilyCreateReq { Latitude = 0.5f } },
        { "0A0A6D6F6E65795F636F73741003", new TaskTribeTriggerReq { Type = "money_cost", Num = 3 } },
        { "42004A00", new FamilyCompRankInfoRsp { Members = { new FamilyCompMemberDetail() }, Familys = { new FamilyCompFamilyDetail() } } },
        { "0A00", new CommonConfigAry { Ary = { new CommonConfig() } } },
    };

    [Theory]
    [MemberData(nameof(Written))]
    public void WritesWhatIsNotZeroAndReadsItBack(string bytes, IMessage message)
    {
        Assert.Equal(bytes, Convert.ToHexString(message.ToByteArray()));
        Assert.Equal(message, message.Descriptor.Parser.ParseFrom(Convert.FromHexString(bytes)));
    }

    [Fact]
    public void UnknownFieldsComeBack()
    {
        byte[] bytes = [0x08, 1, 0xF8, 0x7F, 5];
        Assert.Equal(bytes, RspHead.Parser.ParseFrom(bytes).ToByteArray());
    }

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
        Assert.Equal("""{"name": "", "nick":"", "Name" : "", "modName": "pet", "TitleParams": ""}""", MessageLog.WithoutNames("""{"name": "A\"nn", "nick":"Bob", "Name" : "\\", "modName": "pet", "TitleParams": [ "Ann" ]}"""));
        Assert.Equal("GameCheckIDCardAuthReq (10 bytes)", MessageLog.Describe(new GameCheckIDCardAuthReq { Name = "Ann", ID = "123" }));
    }
}
