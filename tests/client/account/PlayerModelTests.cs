/*
 * Checks the player's model on the client: amounts and their events, what is read from logins and
 * summaries, the end of a membership, and the helpers that name and sort. Each test has a new
 * UserData, which is also the global one, and begins with empty device preferences, because these
 * outlast a model. Hear writes the named events into one list, and ToldBy runs an action and
 * returns only what that action caused. This lets the tests compare whole sequences, including
 * their order.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Client.Tests;

public sealed class PlayerModelTests : ClientTest
{
    private readonly List<(string Event, object? Value)> _told = [];
    private readonly UserData _user = Global.UserData = new UserData();

    /// <summary>
    /// The field initializers have run by now, so the model was made before the preferences were
    /// emptied.
    /// </summary>
    public PlayerModelTests() => DevicePrefs.DeleteAll();

    public override void Dispose()
    {
        Global.UserData = new UserData();
        DevicePrefs.DeleteAll();
        base.Dispose();
    }

    private void Hear(params string[] events)
    {
        foreach (string name in events)
            EventCenter.AddListener(name, value => _told.Add((name, value)));
    }

    private List<(string, object?)> ToldBy(Action action)
    {
        // The list is shared by all listeners, so it is emptied first and handed out as a copy,
        // which the next call cannot clear.
        _told.Clear();
        action();
        return [.. _told];
    }

    [Fact]
    public void ScreensHearOfAnAmountOnceAndCanBeMadeToWait()
    {
        Hear(EventNames.BeforePropertyChanged, EventNames.MoneyChanged);
        _user.Money.Value = 100;
        // The first event carries the difference, 250 - 100 = 150, and the second the new amount.
        Assert.Equal([("BeforePropertyChanged", 150L), ("MoneyChanged", 250L)], ToldBy(() => _user.Money.Value = 250));
        // Setting the same amount still announces a difference of 0, but screens hear of no
        // change.
        Assert.Equal([("BeforePropertyChanged", 0L)], ToldBy(() => _user.Money.Value = 250));

        // Setting realValue tells nobody: Value is 300 at once, while ValueOnShow stays at 250
        // until ResumeValue.
        Assert.Empty(ToldBy(() => _user.Money.realValue = 300));
        Assert.Equal((300, 250), (_user.Money.Value, _user.Money.ValueOnShow));
        // The difference is 0 here because Value was 300 already; only the shown amount catches
        // up. A second call finds nothing left to show.
        Assert.Equal([("BeforePropertyChanged", 0L), ("MoneyChanged", 300L)], ToldBy(_user.Money.ResumeValue));
        Assert.Equal([("BeforePropertyChanged", 0L)], ToldBy(_user.Money.ResumeValue));
    }

    [Theory]
    [InlineData("Shiled", "ShieldChanged")]
    [InlineData("powerBaby", "PassMedalChanged")]
    [InlineData("minePiece3", "MinePieceNumChange")]
    [InlineData("fruit_2", "OnIndentMissionNumChange")]
    [InlineData("wishTreeBall", "WishTreeBallNumChange")]
    [InlineData("shield", "")]
    [InlineData("picFrame", "")]
    public void EveryPropertyHasItsEvent(string key, string expected)
    {
        // Keys count exactly as they are written: "Shiled" has an event, while "shield" gets a
        // property whose event name is empty.
        var property = _user.GetUserPropertyData(key);
        Assert.Equal((0, expected), (property.Value, property.ChangeValueEventName));
        // A second request must give the same object, or amounts would be split between two
        // copies.
        Assert.Same(property, _user.GetUserPropertyData(key));
    }

    [Fact]
    public void APropertyCanBeAskedForInsideEveryEvent()
    {
        // Starts at -1, so that a 0 proves that the listener ran and could read Diamond while the
        // setter of Money was still at work.
        long seen = -1;
        EventCenter.AddListener(EventNames.BeforePropertyChanged, _ => seen = _user.Diamond.Value);
        _user.Money.Value = 5;
        Assert.Equal(0, seen);
        Assert.Empty(Failures);
    }

    [Theory]
    [InlineData("""{"isvip1":"true","sex":"m","familyIcon":"0","cur_pic":"7"}""", true, SexClassify.Sex.male, 1, 7)]
    [InlineData("""{"isvip1":true,"sex":"f","familyIcon":"","cur_pic":"x"}""", true, SexClassify.Sex.female, 1, 0)]
    [InlineData("""{"isvip1":"1","familyIcon":12}""", true, SexClassify.Sex.female, 12, 0)]
    [InlineData("""{"isvip1":2,"sex":""}""", false, SexClassify.Sex.female, 1, 0)]
    [InlineData("""{"isvip1":"false","cur_pic":3}""", false, SexClassify.Sex.female, 1, 3)]
    public void ASummaryIsReadAsTheServerWritesIt(string json, bool isVip, SexClassify.Sex sex, int clanIcon, int head)
    {
        // The same field comes as text, number or boolean: "true", true and "1" make a member, 2
        // does not. An icon of "0" or "" and a missing flag become 1, a picture that is no number
        // becomes 0, and a missing or empty sex is read as female.
        var player = new PlayerBaseData(JObject.Parse(json));
        Assert.Equal((isVip, sex, clanIcon, head, 1), (player.IsVip, player.Sex, player.FamilyIcon, player.HeadDefaultId, player.FlagId));
    }

    [Fact]
    public void ALoginFillsTheModel()
    {
        NewNode("Managers").Add<GameManager>().InitMgr();
        // Listens only after the managers are set up, so that the list holds nothing but the
        // events of the login.
        Hear(EventNames.PicFrameChangeEvent, EventNames.SVIPValueChange, EventNames.StarChanged);
        _user.LoginTimeStamp = 1_700_000_000;
        _user.ParsePB(new GameLoginRsp
        {
            UID = "10042", MtKey = "one", SKey = "two", IsGuideComplete = true,
            Profile = new UserProfile { Name = "Zuri", Avatar = "7", AvatarFrame = 3, CurFlag = 0, FamilyIcon = 0, IsSvip = true },
            OrbelleInfo = new OrbelleInfo { CurOrbelle = 4, Star = 60, Buildings = { new BuildingInfo { Lv = 5 }, new BuildingInfo { Lv = 2, Status = BuildingStatus.Damage } } },
            UserProps =
            {
                new UserPropsWithExpire { PropID = PropertyType.Money, Num = 5_000_000_000 }, new UserPropsWithExpire { PropID = PropertyType.Shield, Num = 2 },
                new UserPropsWithExpire { PropID = PropertyType.Energy, Num = 40 }, new UserPropsWithExpire { PropID = PropertyType.Trumpet, Num = 9 },
            },
        });
        // An avatar of "7" is a number, so it goes to HeadDefaultId and leaves HeadUrl empty. The
        // flag and the clan icon arrive as 0 and become 1.
        Assert.Equal((10042, "Zuri", 7, "", 1, 1, 1), (_user.Uid, _user.Name, _user.HeadDefaultId, _user.HeadUrl, _user.FlagId, _user.FamilyIcon, _user.Guide));
        // Five thousand million does not fit into 32 bits, so amounts must stay long all the way.
        // The stars come from the island's message, not from the list of properties, and the 9
        // trumpets must not turn up in Speaker.
        Assert.Equal((5_000_000_000, 2, 40, 60, 0), (_user.Money.Value, _user.Shield.Value, _user.Energy.Value, _user.Star.Value, _user.Speaker.Value));
        // Parts are counted from 1: the second building is the damaged one, and part 5, which the
        // message does not have, is at level 0.
        Assert.Equal((4, 5, true, 0), (_user.IslandData.IslandId, _user.IslandData.GetIslandPartData(1).Lv, _user.IslandData.GetIslandPartData(2).IsBroken, _user.IslandData.GetIslandPartData(5).Lv));
        Assert.Equal([("PicFrameChangeEvent", 3), ("SVIPValueChange", true), ("StarChanged", 60L)], _told);
        Assert.Equal((5, 1), (_user.MaxShieldCount, _user.BetData.CurMultiple));
        Seconds(90.1f);
        // The server's time runs on from the login stamp in whole seconds: 90.1 seconds add 90.
        Assert.Equal(1_700_000_090, _user.ServerTime);

        _user.ParsePB(new GameLoginRsp { UID = "10042", Profile = new UserProfile { Avatar = "https://example.com/a.png" } });
        // An address goes to HeadUrl, and the number from the first login stays.
        Assert.Equal((7, "https://example.com/a.png"), (_user.HeadDefaultId, _user.HeadUrl));
    }

    [Fact]
    public void TheWebLoginBringsTheWheel()
    {
        _user.LoginRspJson = JObject.Parse("""
            {"isDiligent":"1","BRODACAST_URL":["ws://a","ws://b"],"chat":{"token":"x"},
             "zhuanpan":{"maxTili":50,"tili":40,"recover":5,"time":60,"info":[{"id":3,"type":"money","value":1000},{"id":4,"type":"fire"}],"stealTarget":{"name":"Bruno","cur_pic":"12","money":900}}}
            """);
        _user.ParseJson();
        var wheel = _user.WheelInfoData;
        Assert.Equal((true, false, 2), (_user.IsDiligent, _user.IsBackUser, _user.SocketUrlList.Count));
        // Energy is 40 of 50, so it is not full. The index of an item is its place in the list,
        // counted from 0, and not its id.
        Assert.Equal((false, 2, 1, "Bruno", 12), (_user.IsWheelEnergyFull, wheel.GetCurrentItems().Count, wheel.items[1].Index, wheel.CashkingData!.Name, wheel.CashkingData.HeadDefaultId));
        // The message gives 60 seconds, but the model keeps a point in time in milliseconds.
        Assert.Equal(Noon.ToUnixTimeMilliseconds() + 60_000, wheel.NextEnergyRecoverTime);
        // Emptied so that the 0 below shows that an update without "info" puts no items in here.
        wheel.GetLastItems().Clear();
        wheel.UpdateWheelData(JObject.Parse("""{"maxTili":40,"tili":40,"time":0}"""));
        // Now 40 of 40 is full, and a time of 0 leaves the earlier point in time as it was.
        Assert.Equal((true, 0, Noon.ToUnixTimeMilliseconds() + 60_000), (_user.IsWheelEnergyFull, wheel.GetLastItems().Count, wheel.NextEnergyRecoverTime));
    }

    [Fact]
    public void PricesComeFromTheIslandsRow()
    {
        var row = new SnoutkinOrbelleBuildConfig { RepairRatio = { 2500, 3000 }, Build = { new SnoutkinOrbelleBuildPrice { Price = { 100, 200, 300 } } } };
        // The ratio is in ten-thousandths, 2500 / 10000 = 0.25, and only the first of the two is
        // used. Without a row the record is an empty object.
        Assert.Equal("""{"price":[[100,200,300]],"repairRate":0.25}""", UserData.CreatePriceRecord(row).ToString(Newtonsoft.Json.Formatting.None));
        Assert.Equal("{}", UserData.CreatePriceRecord(null).ToString());
    }

    /// <summary>A renewed membership must not end with the old one.</summary>
    [Fact]
    public void AMembershipEndsOnce()
    {
        int ends = 0;
        EventCenter.AddListener(EventNames.VipExpired, _ => ends++);
        // The expiry is counted from now: this one would end at second 100.
        _user.Vip.PropertyDetail = JObject.Parse("""{"vip1_expire":100}""");
        Seconds(50);
        // Renewed at second 50, so the end moves to 150.
        _user.Vip.PropertyDetail = JObject.Parse("""{"vip1_expire":100}""");
        _user.Vip.Value = 1;
        // What is left is under two minutes and still counts as one day.
        Assert.Equal(1, ((PropertyDetail_Vip)_user.Vip.DetailObject!).RemainDay);
        Seconds(70);
        // Second 120: the old end at 100 has passed without an event.
        Assert.Equal(0, ends);
        Seconds(40);
        // Second 160: the new end has come, and it is told once.
        Assert.Equal(1, ends);
    }

    [Fact]
    public void TheGuestIsAskedOnceToLinkAnAccount()
    {
        Assert.False(_user.newguestShowBind);
        UserPrefs.SetString("newguest_showbind0", "2");
        // This model has given its answer already and keeps it, although the preference has
        // changed since.
        Assert.False(_user.newguestShowBind);
        var next = Global.UserData = new UserData();
        // A new model reads the preference and says yes only at the first reading.
        Assert.Equal([true, false], [next.newguestShowBind, next.newguestShowBind]);
        // That it has asked is kept in the preferences, so the next model says no from the start.
        Assert.False((Global.UserData = new UserData()).newguestShowBind);
    }

    /// <summary>
    /// Some keys take their kind after an underscore and others directly; kind 0 leaves the key as
    /// it is.
    /// </summary>
    [Theory]
    [InlineData("seasonBox", 2, "seasonBox_2")]
    [InlineData("minePiece", 4, "minePiece4")]
    [InlineData("money", 0, "money")]
    public void KindsHaveKeysOfTheirOwn(string key, int kind, string expected) => Assert.Equal(expected, PropertyUtils.GetPropertyName(key, kind));

    /// <summary>
    /// Only a number behind a single underscore is a kind; a second underscore, no number or other
    /// text gives 0.
    /// </summary>
    [Theory]
    [InlineData("luckyBox_101", 101)]
    [InlineData("lucky_box_101", 0)]
    [InlineData("luckyBox", 0)]
    [InlineData("luckyBox_x", 0)]
    public void KeysTellTheirKind(string key, int expected) => Assert.Equal(expected, PropertyUtils.GetSubKey(key));

    [Fact]
    public void EveryPropertyHasAName()
    {
        foreach (string key in PropertyNames.GetPropertyNames())
            Assert.NotEqual("", _user.GetUserPropertyData(key).NameForShop);
        // A frame of kind 7 goes by the general name for frames.
        Assert.Equal(Language.GetText("Store.PropertyName.picFrame"), PropertyUtils.GetShopProductName("picFrame", 7));
    }

    [Fact]
    public void NamesThatBeginWithTheSearchComeFirst()
    {
        // The letter case does not count in the search: "bOb" begins with "bo", the others have it
        // further in.
        PlayerBaseData[] players = [new() { Name = "Abo" }, new() { Name = "bOb" }, new() { Name = "Rabob" }];
        Array.Sort(players, new SortNick("bo"));
        Assert.Equal(["bOb", "Abo", "Rabob"], players.Select(p => p.Name));
    }

    /// <summary>The older web form would drop a kind that it does not know: the player gets it and sees nothing.</summary>
    [Theory]
    [InlineData(PropertyNames.FireCard)]
    [InlineData(PropertyNames.TreasureDrawCurrency)]
    public void EveryPrizeIsShown(string property) =>
        Assert.Equal(1, new RewardData(new JArray(new JObject { ["type"] = property, ["num"] = 1 })).RewardCount);
}
