/*
 * Pins the bytes of the older Pb contracts, which differ from the newer messages in that a member
 * is written once it was set, even to zero. ProtocolHelper does all the work here: it serializes,
 * reads, copies, prints and finds the result code. The tests cover that presence, fields nobody
 * knows, damaged input and the printed form.
 */
using Pb;
using ProtoBuf;

namespace Snoutkin.Protocol.Tests;

public class LegacyContractTests
{
    /// <summary>
    /// Found by reflection, so a new contract in the namespace is tested without being listed.
    /// </summary>
    private static readonly Type[] Contracts =
        [.. typeof(Rpc).Assembly.GetTypes().Where(t => t.Namespace == "Pb" && typeof(IExtensible).IsAssignableFrom(t))];

    private static string Hex(object message) => Convert.ToHexString(ProtocolHelper.Serialize(message)!);

    /// <summary>
    /// A key is the field number times eight plus the wire type. In 1000 the key 0x10 is field 2 as
    /// a varint, followed by the value 0. A206 is 34 + 6 * 128 = 802, which is field 100 with a
    /// length. A negative number fills ten bytes.
    /// </summary>
    public static TheoryData<string, object> Written => new()
    {
        { "1000", new Reward { Incr = 0 } },                                     // set, so it is written, whatever it holds
        { "0800", new Reward { Type = PropertyType.PropertyTypeInit } },
        { "0A00", new ResourceInfo { CdnHost = "" } },
        { "0800", new ServerInfo { IsPause = false } },
        { "0800", new RankRewardReq { type = RankType.RT_TRIBE } },
        { "08FFFFFFFF0F", new KeyValuePairIntInt { key = uint.MaxValue } },
        { "28FFFFFFFFFFFFFFFFFF01", new Reward { ID = -1 } },
        { "0A0133", new GuardCardCompleteReq { groupId = "3" } },
        { "A2060164", new AccPreLoginReq { DeviceID = "d" } },
        { "150000C03F1D0000803E", new PayRatio { tili = 1.5f, money = 0.25f } },
        { "2D00000000", new TribeCreateReq { latitude = 0 } },
        { "C20100", new userInfo { platInfo = new userInfoForPlat() } },
        { "0A00", new ReconnectRsp { Head = new RspHead() } },
        { "10071009", new UserMsgAssistReq { dstUID = { 7, 9 } } },              // one field for each element, never packed
        { "5200", new OrbelleConfig { price = { new OrbellePriceItem() } } },
        { "220022026F6B", new ActionConfig { device = { "", "ok" } } },
        { "12021000", new CommonRewardData { reward = { new CommonRewardItem { num = 0 } } } },
    };

    [Theory]
    [MemberData(nameof(Written))]
    public void WritesWhatWasSetAndReadsItBack(string bytes, object message)
    {
        Assert.Equal(bytes, Hex(message));
        // Comparing bytes again, and not just values, shows that reading also restores which
        // members were set.
        Assert.Equal(bytes, Hex(ProtocolHelper.Deserialize(message.GetType(), Convert.FromHexString(bytes))!));
    }

    [Fact]
    public void EveryContractStartsEmpty()
    {
        Assert.NotEmpty(Contracts);
        // A default that counted as set would turn up here as bytes.
        Assert.All(Contracts, type => Assert.Equal("", Hex(Activator.CreateInstance(type)!)));
    }

    [Fact]
    public void AMemberIsPresentFromItsSettingToItsReset()
    {
        var reward = new Reward();
        Assert.Equal((0L, false), (reward.Incr, reward.ShouldSerializeIncr()));
        reward.Incr = 0;
        // The copy must carry over that Incr was set, although its value equals the default.
        Assert.True(ProtocolHelper.Copy(reward)!.ShouldSerializeIncr());
        reward.ResetIncr();
        Assert.Equal("", Hex(reward));
        Assert.Null(new PassRewardConfig().reward);
        Assert.Equal("", new userInfoBasic().sex);
    }

    [Fact]
    public void UnknownFieldsComeBack()
    {
        // 0801 is field 1, 3005 is field 6 with 5, and 3A0161 is field 7 with one byte. The
        // unknown ones must survive reading and writing, or data from a newer sender would be
        // lost.
        byte[] bytes = Convert.FromHexString("080130053A0161");      // fields 6 and 7 are nobody's
        Assert.Equal("080130053A0161", Hex(ProtocolHelper.Deserialize<Reward>(bytes)!));
        Assert.Equal("4801", Hex(ProtocolHelper.Deserialize<PayItem>([0x48, 1])!));
    }

    /// <summary>
    /// 0x12 is field 2 with a length: two bytes follow, 5 and 10. Writing uses one field for each
    /// element, but reading has to take both forms.
    /// </summary>
    [Fact]
    public void ReadsPackedNumbersToo() =>
        Assert.Equal([5, 10], ProtocolHelper.Deserialize<TribeConfigRsp>([0x12, 2, 5, 10])!.stars);

    /// <summary>
    /// 0AFF01 announces 255 bytes and has none. The fourth case is a varint that runs on past the
    /// ten bytes allowed.
    /// </summary>
    [Theory]
    [InlineData("0A")]            // ends after a key
    [InlineData("0AFF01")]        // longer than the rest
    [InlineData("07")]            // no such wire type
    [InlineData("08FFFFFFFFFFFFFFFFFFFF01")]
    [InlineData("0C")]            // ends a group that never began
    public void BadBytesEndInOneClearError(string bytes)
    {
        var error = Assert.Throws<InvalidDataException>(() => ProtocolHelper.Deserialize<RpcHead>(Convert.FromHexString(bytes)));
        Assert.Contains("RpcHead", error.Message);
    }

    [Fact]
    public void TheResultCodeIsThatOfTheHead()
    {
        Assert.Equal(0, ProtocolHelper.GetRetCode(new TribeListRsp { Head = new RpcRspHead() }));
        Assert.Equal(156014, ProtocolHelper.GetRetCode(new TribeCreateRsp { Head = new RpcRspHead { Code = 156014 } }));
        // int.MinValue stands for no code at all: a head that was not set, a message without one,
        // or null. An empty head gives 0, so the two can be told apart.
        Assert.Equal(int.MinValue, ProtocolHelper.GetRetCode(new TribeListRsp()));
        Assert.Equal(int.MinValue, ProtocolHelper.GetRetCode(new TribeListReq()));
        Assert.Equal(int.MinValue, ProtocolHelper.GetRetCode(null));
    }

    [Fact]
    public void PrintsNestedContractsAndLists()
    {
        var request = new UserMsgDungeonAssistReq { modEnum = UserMsgMod.UserMsgModFruit, dstUID = { 7 } };
        Assert.Equal("{\n  modEnum:UserMsgModFruit\n  dstUID:[\n    [0]:7\n  ]\n}\n", ProtocolHelper.ToString(request.GetType(), request));
        // Neither data nor Msg is set, yet each keeps its line with nothing after the colon.
        var reply = new GuardCardCompleteRsp { ret = 1, Head = new RpcRspHead { Code = 3 } };
        Assert.Equal("{\n  ret:1\n  data:\n  Head:{\n    Code:3\n    Msg:\n  }\n}\n", ProtocolHelper.ToString(reply.GetType(), reply));
    }
}
