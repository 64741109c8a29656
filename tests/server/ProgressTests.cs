/*
 * Follows a player's progress through the client's requests: building and repairing, moving to the
 * next island, ending the tutorial, opening features, daily gifts, shield skins and the management
 * tool. Change sets up states that would take long to play for, then the answers and later logins
 * show what the server made of them. Many requests are sent twice on purpose, because a client may
 * repeat one, and the second must neither charge nor pay again. A ret or Head.Code of 0 means
 * success.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server.Tests;

/// <summary>What a player builds, unlocks and is given.</summary>
public sealed class ProgressTests : PlayerTest
{
    /// <summary>
    /// Takes the part's number counted from 1, as the requests do, and returns its level and status
    /// from the array that counts from 0.
    /// </summary>
    private static int[] Part(JObject answer, int part)
    {
        JToken json = answer["orbelle"]!["building"]![part - 1]!;
        return [(int)json["lv"]!, (int)json["st"]!];
    }

    [Fact]
    public async Task BuildingTakesThePriceOfTheNamedLevelOnce()
    {
        Change(player => player.SetAmount(PropertyType.Money, 100_000));
        // Here id names the part and index the level wanted. Level 1 costs 33,000, so 67,000 of
        // the 100,000 remain.
        JObject built = await Client.Post("userorbelle/buy", ("id", 1), ("index", 1));
        Assert.Equal([1, 0], Part(built, 1));
        Assert.Equal((67_000, 1), ((long)built["money"]!, (long)built["orbelle"]!["star"]!));
        // A second tap names the same level.
        Assert.Equal(67_000, (long)(await Client.Post("userorbelle/buy", ("id", 1), ("index", 1)))["money"]!);
        // Level 3 cannot be had while the part is at level 1. Level 2 is the right next step but
        // costs more than the 67,000 left.
        Assert.NotEqual(0, (int)(await Client.Post("userorbelle/buy", ("id", 1), ("index", 3)))["ret"]!);
        Assert.Equal((int)ERROR.ErrGameMoneyInsufficient, (int)(await Client.Post("userorbelle/buy", ("id", 1), ("index", 2)))["ret"]!);

        Change(player => player.Record<IslandRecord>().Parts[0].Status = BuildingStatus.Damage);
        // A repair names the level after the present one, here 2 for a damaged part at level 1. It
        // costs 41,000 and only clears the status; the level stays 1.
        JObject mended = await Client.Post("userorbelle/repair", ("id", 1), ("index", 2));
        Assert.Equal([1, 0], Part(mended, 1));
        Assert.Equal(67_000 - 41_000, (long)mended["money"]!);

        Change(player =>
        {
            player.SetAmount(PropertyType.Money, 50_000);
            // A destroyed part starts again from level 0, so the repair names level 1, costs the
            // 33,000 of a first build and leaves 17,000 of the 50,000.
            player.Record<IslandRecord>().Parts[0] = new IslandPart { Status = BuildingStatus.Destroy };
        });
        JObject anew = await Client.Post("userorbelle/repair", ("id", 1), ("index", 1));
        Assert.Equal([1, 0], Part(anew, 1));
        Assert.Equal(17_000, (long)anew["money"]!);
    }

    [Fact]
    public async Task AFinishedIslandOpensTheNextOneOnce()
    {
        // With parts still unfinished the request changes nothing and answers with island 1.
        Assert.Equal(1, (int)(await Client.Post("userorbelle/next"))["data"]!["orbelle"]!["cur_orbelle"]!);
        Change(player => player.Record<IslandRecord>().Parts.ForEach(part => part.Level = 5));
        JToken next = (await Client.Post("userorbelle/next"))["data"]!;
        // The stars of the finished island are kept, five parts of five levels making 25, while
        // the buildings of the new island begin at 0.
        Assert.Equal((2, 25, 0), ((int)next["orbelle"]!["cur_orbelle"]!, (int)next["orbelle"]!["star"]!, (int)next["orbelle"]!["building"]![0]!["lv"]!));
        Assert.Equal(2, next["reward"]!["newReward"]!.Count());
        Assert.Equal((60_000, 10), ((long)next["orbelleConfig"]!["price"]![0]![0]!, next["zhuanpan"]!["info"]!.Count()));
        // The answer may have been lost: the present is told again, not given again.
        JToken again = (await Client.Post("userorbelle/next"))["data"]!;
        Assert.Equal((2, next["reward"]!.ToString()), ((int)again["orbelle"]!["cur_orbelle"]!, again["reward"]!.ToString()));
        // Once something stands on the new island the client must have seen the answer, so the
        // present is no longer told.
        Change(player => player.Record<IslandRecord>().Parts[0].Level = 1);
        Assert.Empty((await Client.Post("userorbelle/next"))["data"]!["reward"]!["newReward"]!);
    }

    [Fact]
    public async Task TheEndOfTheTutorialIsTakenOverOnceAndWithinBounds()
    {
        Change(player => player.Record<AccountRecord>().GuideComplete = false);
        Assert.Equal(6, (await Client.Post("guideV2/getRoles"))["data"]!["roles"]!.Count());
        // Each entry of buildings begins with the level of one part. The last one claims 9, beyond
        // the highest level of 5, to see that it is cut down.
        Task<JObject> Report(int step, int complete, long money) => Client.Post("guideV2/report", ("step", step), ("curOrbelle", 1),
            ("buildings", "3_0_0,2_1_0,0_2_0,5_0_0,9_9_0"), ("money", money), ("tili", 33), ("isComplete", complete));
        // Only the middle report may count in the end: the first is not complete, and the third
        // comes after completion, so its single coin must not replace the 1,200,000.
        await Report(3, 0, 1);
        await Report(56, 1, 1_200_000);
        await Report(57, 1, 1);
        using TestClient back = await TestClient.LoggedIn(Test.Server, Client.PreLogin.GuestToken);
        Assert.True(back.Login.IsGuideComplete);
        // From "3_0_0,2_1_0,0_2_0,5_0_0,9_9_0" come the levels 3, 2, 0, 5 and 5.
        Assert.Equal([3L, 2, 0, 5, 5], back.Login.OrbelleInfo.Buildings.Select(part => part.Lv));
        Assert.Equal([1_200_000, 33], back.Login.UserProps.Where(prop => prop.PropID is PropertyType.Money or PropertyType.Energy).Select(prop => prop.Num));
    }

    [Fact]
    public async Task FeaturesOpenOneAfterAnotherWithTheirStars()
    {
        JToken list = (await Client.Post("activity/list"))["data"]!;
        Assert.Equal("bet", (string)list["unlock"]!["mod"]!);
        Assert.Contains(list["right"]!, entry => (string)entry["id"]! == "unlock");
        // The feature is listed as the next one, but a player on the first island has not earned
        // it yet.
        Assert.NotEqual(0, (int)(await Client.Post("action/funcActive", ("func", "bet")))["ret"]!);
        Change(player => player.Record<IslandRecord>().Id = 3);
        JObject opened = await Client.Post("action/funcActive", ("func", "bet"));
        // The answer names the feature that comes after the one just opened; only the opened one
        // appears in UnlockFuncs at the next login.
        Assert.Equal((0, "pet"), ((int)opened["ret"]!, (string)opened["data"]!["mod"]!));
        using TestClient back = await TestClient.LoggedIn(Test.Server, Client.PreLogin.GuestToken);
        Assert.Equal(["bet"], back.Login.UnlockFuncs);
    }

    [Fact]
    public async Task DailyGiftsComeOnceADay()
    {
        Assert.Equal(0, (int)(await Client.Post("gameInfo/login"))["isDiligent"]!);
        // Eight days away make the player both due for the daily gift and a returning one. The new
        // login comes after the clock was moved, so it sees the absence.
        Time.Advance(TimeSpan.FromDays(8));
        using TestClient later = await TestClient.LoggedIn(Test.Server, Client.PreLogin.GuestToken);
        JObject data = await later.Post("gameInfo/login");
        Assert.Equal((1, 1), ((int)data["isDiligent"]!, (int)data["isBackUser"]!));
        JObject gift = await later.Post("userprotect/diligent");
        // 15 energy are given and 65 is the new balance, so the player had 50.
        Assert.Equal(("tili", 15, 65), ((string)gift["data"]!["reward"]![0]!["type"]!, (int)gift["data"]!["reward"]![0]!["num"]!, (int)gift["data"]!["amount"]![0]!["num"]!));
        Assert.Equal((int)ERROR.ErrCodeRewardAlreadyRewarded, (int)(await later.Post("userprotect/diligent"))["ret"]!);
        Assert.Equal(0, (int)(await later.Post("userprotect/backuser"))["ret"]!);
        Assert.Equal(0, (int)(await later.Post("gameInfo/login"))["isBackUser"]!);
        // Upper and lower case make no difference to a code: "OINK" is the same as "oink", which
        // was just used, and so gets 1. An unknown code gets -1.
        foreach ((string code, int answer) in new[] { ("oink", 0), ("OINK", 1), ("no", -1) })
            Assert.Equal(answer, (int)(await later.Post("code/rewardV4", ("code", code)))["ret"]!);
    }

    [Fact]
    public async Task ExactlyOneShieldSkinIsWornAndStagesPayOnce()
    {
        ShieldSkinInfoRsp info = await Client.Ask<ShieldSkinInfoRsp>(CMD.ShieldSkinInfoReq, new ShieldSkinInfoReq());
        // Status 3 marks the skin being worn, and Single fails if there is none or more than one.
        Assert.Equal(1, Assert.Single(info.ShieldSkins, skin => skin.Status == 3).ID);
        Assert.NotEqual(0, (await Client.Ask<ShieldSkinWearRsp>(CMD.ShieldSkinWearReq, new ShieldSkinWearReq { ID = 2 })).Head.Code);
        // Puts skin 2 into the record directly; the same request that was just refused now
        // succeeds, and skin 1 is taken off by it.
        Change(player => player.Record<ShieldSkinsRecord>().Owned[2] = 1);
        ShieldSkinWearRsp worn = await Client.Ask<ShieldSkinWearRsp>(CMD.ShieldSkinWearReq, new ShieldSkinWearReq { ID = 2 });
        Assert.Equal((2, info.ShieldSkins.Count), (Assert.Single(worn.ShieldSkins, skin => skin.Status == 3).ID, worn.ShieldSkins.Count));
        ShieldSkinRewardRsp paid = await Client.Ask<ShieldSkinRewardRsp>(CMD.ShieldSkinRewardReq, new ShieldSkinRewardReq());
        Assert.Equal((1, 70L), (Assert.Single(paid.ReceivedLevelRewards).Level, Assert.Single(paid.MergeRewards).Total));
        // Asking again is no error, but the stage is already paid and nothing is left to give.
        Assert.Empty((await Client.Ask<ShieldSkinRewardRsp>(CMD.ShieldSkinRewardReq, new ShieldSkinRewardReq())).MergeRewards);
    }

    [Fact]
    public async Task TheManagementToolGivesWhatATestNeeds()
    {
        // Sends one management command and returns its code. Without a uid it is meant for the
        // client's own player.
        async Task<int> Manage(int group, int operation, string parameters, string? uid = null) => (await Client.Ask<ManageToolRsp>(CMD.GameManageToolReq,
            new ManageToolReq { ModCmd = group, ActCmd = operation, Uids = uid ?? Client.PreLogin.UID, Params = parameters })).Head.Code;
        Assert.Equal(0, await Manage(1, (int)PropertyType.Money, "1000000"));
        // The amount is added, not set: the player already had 200,000.
        Assert.Equal(1_200_000, Test.Server.Change(Client.Uid, player => player.Amount(PropertyType.Money)));
        Assert.Equal(0, await Manage(2, 1, "islandDiscount 60"));
        // 20 % off 130,000.
        Assert.Equal(1_200_000 - 104_000, (long)(await Client.Post("userorbelle/buy", ("id", 5), ("index", 1)))["money"]!);
        // Presents are pairs of a name and a number. The energy starts at 50 and 7 make it 57; of
        // the two shieldSkin entries one leaves the skin and the other turns into 120 energy, as
        // the skin is owned by then, which gives 177.
        Assert.Equal(0, await Manage(4, 1, "tili 7 shieldSkin:3 120"));
        Assert.Equal(0, await Manage(4, 1, "shieldSkin:3 120"));
        Assert.Equal((177L, true), Test.Server.Change(Client.Uid, player => (player.Amount(PropertyType.Energy), player.Record<ShieldSkinsRecord>().Owned.ContainsKey(3))));
        // In turn a name without a number, a negative amount, an unknown name and a skin whose id
        // is no number.
        foreach (string nonsense in (string[])["tili", "tili -5", "gold 5", "shieldSkin:x 1"])
            Assert.NotEqual(0, await Manage(4, 1, nonsense));
        Assert.NotEqual(0, await Manage(1, (int)PropertyType.Money, "many"));
        Assert.NotEqual(0, await Manage(1, (int)PropertyType.Money, "1", uid: "12345"));
        using TestClient other = await TestClient.LoggedIn(Test.Server, device: "another");
        // Even a player who exists is refused when somebody else's client names him.
        Assert.NotEqual(0, await Manage(1, (int)PropertyType.Money, "1", uid: other.PreLogin.UID));
    }
}
