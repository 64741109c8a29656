/*
 * Pins the wire format of the newer protobuf messages against bytes written out by hand. Each row
 * of Worked goes through one test in both directions, so a changed field number, type or packing
 * fails on writing, on reading or on both. The last test feeds broken bytes to the same Read
 * extension and expects one kind of error for all of them.
 */
using Google.Protobuf;
using Tarnwick.Com.Orbelle.Proto;
using Kit = Tarnwick.Hubline.Proto;

namespace Snoutkin.Protocol.Tests;

/// <summary>
/// To add a row, work out the bytes from the schema and not from the output, or the row proves
/// nothing. In 08914E1009 the key 08 is field 1 as a varint; 91 4E is 17 + 78 * 128 = 10001; 10 is
/// field 2 and 09 its value. From field 16 on a key takes two bytes: 8001 is 128, which is 16 * 8.
/// </summary>
public class SchemaWireTests
{
    /// <summary>What servers and stored records hold: a field that changed its number, type or packing shows here.</summary>
    public static TheoryData<string, IMessage> Worked => new()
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
        { "08021001", new RecommendInfo { RecommendCount = 2, RefuseCount = 1 } },
        { "1001", new SnoutkinPartyDrawReq { Times = 1 } },
        { "250000003F", new GameFamilyListReq { Latitude = 0.5f } },
        { "800107", new GameFamilyInfoRsp { MemNum = 7 } },
        { "0A002A003200", new FamilyCompFamilyRankRsp { Head = new(), Self = new(), List = { new FamilyCompFamilyDetail() } } },
        { "48055001", new FamilyCompMemberDetail { Score = 5, Rank = 1 } },
        { "B00301", new GameMinerMapGetRsp { Total = 1 } },
        { "080512020102", new SnoutkinTreasureBetConfig { Bet = 5, Weights = { 1, 2 } } },
        { "E00301", new SnoutkinPriceConfig { TouchNGoIdr = 1 } },
        { "320161320162", new SnoutkinPriceConfig { ProductIds = { "a", "b" } } },
        { "083C", new SnoutkinPayCallbackUrlConfig { PayType = PayType.WebShop } },
        { "0A0012001200", new GamePropertyActivityListRsp { Head = new(), Activity = { new ModActActivityCenterDetail(), new ModActActivityCenterDetail() } } },
        { "0A0666616D696C7910032801", new FamilyInfo { Id = "family", Open = 3, Location = ActivityLocationType.Left } },
        { "28FEFFFFFFFFFFFFFFFF01", new ModActMinerMapGetRsp { Ret = -2 } },
        { "3A06080312021002", new ModActMinerMapGetRsp { Island = { [3] = new() { Level = 2 } } } },
        { "800103", new ModActGuessOpenRsp.Types.Data { ReviveDiamond = 3 } },
        { "900102", new OldFireRetStr.Types.D.Types.Data.Types.FireTarget.Types.SingleTarget { ShieldSkinId = 2 } },
        { "FA0103010001", new UserData { MiniShieldProtected = { true, false, true } } },
        { "2203010001", new DailySignInfo { RewardStatus = { true, false, true } } },
        { "08011204080210031A040802100A", new FamilyHelpMsgList { Timestamp = 1, HelpTimes = { [2] = 3 }, HelpTimestamps = { [2] = 10 } } },
        { "28FFFFFFFF0F", new FamilyMemberHelpMsg { Timestamp = uint.MaxValue } },
        { "1204080110021A00", new FriendRequest { RequestCount = { [1] = 2 }, RefuseRecommendList = { "" } } },
        { "220131220132", new WantedItem { AttackUID = { "1", "2" } } },
        { "22020506", new WantedMeItem { AttackUID = { 5, 6 } } },
        { "086510026001", new GuardCardItem { CardID = 101, Num = 2, IsNew = true } },
        { "720408031001", new GuardCard { OrbelleNewCardMap = { [3] = 1 } } },
        { "08661080A305", new FunctionCard { PropID = PropertyType.FireCard, Expire = 86400 } },
        { "0807100818013201543A0152", new GMAddRedeemTemplateReq { UniqueID = 7, CodeLen = 8, Limit = 1, Tips = "T", Rewards = "R" } },
        { "0807100818013201523A0154", new RedeemTemplateInfo { UniqueID = 7, CodeLen = 8, Limit = 1, Tips = "T", Rewards = "R" } },
        { "08031202723118642007281930023801", new InnerStarCompAddScoreReq { RoomID = 3, RoomIncrID = "r1", StartTime = 100, RobotID = 7, AddScore = 25, Rank = 2, SID = 1 } },
        { "0802100A180520013201393814", new InnerGameStarCompJoinRoomReq { RoomID = 2, StarTime = 10, ScoreInc = 5, SID = 1, IncID = "9", EndTime = 20 } },
        { "180262060A0275311807", new GMGetStarCompRoomInfoRsp { BotNum = 2, RankInfos = { new GMGetStarCompRoomInfoRsp.Types.RankInfo { UID = "u1", Score = 7 } } } },
        { "0A001028182D6003", new GMGuardCardTestRsp { Head = new(), CollectRateBefore = 40, CollectRateAfter = 45, OrbelleId = 3 } },
        { "0A027531120270311864", new GMLocalPayChargeReq { UID = "u1", Pid = "p1", PayType = PayType.Imitate } },
        { "320131", new GMPunishUserInfoRsp { PunishTime = "1" } },
        { "5003", new UserBaseCache { Build5 = 3 } },
        { "38AC02", new UserBeFiredReq { Build5 = 300 } },
        { "2001", new RankTribeRsp { Receive = true } },
        { "10FFFFFFFFFFFFFFFFFF01", new Kit.LogSrvVerifyDeviceIDRsp { VerifyResult = Kit.DeviceVerifyResult.DeviceVerifyReject } },
        { "0A031A0131", new Kit.AppConfigAry { Ary = { new Kit.AppConfig { AppVersionReq = "1" } } } },
        { "18032005", new Kit.ReportConfig { Proto = Kit.NetworkProto.Http, MaxCached = 5 } },
        { "10031805", new Kit.EventReportConfig { Proto = Kit.NetworkProto.Http, MaxCached = 5 } },
        { "A206020102", new Kit.DBSession { Nonce = ByteString.CopyFrom(1, 2) } },
        { "A80601", new Kit.TaskStatus { PKID = 1 } },
    };

    /// <summary>
    /// A plain number that is zero is left out, but a nested message that was set is written even
    /// when empty, as 0A00, and so is each empty element of a list. A map is a list of pairs: in
    /// 3A06080312021002 field 7 holds six bytes, the key 3 and a value of two bytes, whose field 2
    /// is 2. Negative numbers fill ten bytes, as -2 does.
    /// </summary>
    [Theory]
    [MemberData(nameof(Worked))]
    public void WritesTheAgreedBytesAndReadsThemBack(string bytes, IMessage message)
    {
        Assert.Equal(bytes, Convert.ToHexString(message.ToByteArray()));
        // The descriptor supplies the parser, since the row knows its message only as IMessage.
        // Generated messages compare by content, so a field read into the wrong place makes them
        // unequal.
        Assert.Equal(message, message.Descriptor.Parser.Read(Convert.FromHexString(bytes)));
    }

    [Fact]
    public void BytesThatAreNoMessageEndInOneClearError()
    {
        // In turn: five bytes announced and none there, a varint without an end, wire type 7,
        // which does not exist, one byte announced and missing, and field number zero.
        foreach (string bytes in new[] { "0A05", "FFFFFFFFFFFFFFFFFFFFFF", "0F", "0A01", "00" })
        {
            // Callers can rely on InvalidDataException here, the type ProtocolHelper also throws
            // for the older contracts, and need not know the library's own exception.
            var error = Assert.Throws<InvalidDataException>(() => GameLoginRsp.Parser.Read(Convert.FromHexString(bytes)));
            // Two hex digits make a byte, so 0A05 has to be reported as 2 bytes. Only the
            // beginning is compared; whatever detail follows is left open.
            Assert.StartsWith($"{bytes.Length / 2} bytes are no GameLoginRsp", error.Message);
        }
    }
}
