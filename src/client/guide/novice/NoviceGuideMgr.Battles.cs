/*
 * Builds the replies and the broadcast for attacks and raids that the novice guide plays without
 * the server. Rivals come from the roles in GuideConfig, with the language file as fallback for
 * names, while islands and some sums are drawn at random on each call. The methods read the
 * player's money, energy and island but do not write to them: winnings travel as a new total
 * inside the reply. GetUnderAttackData is the one case in which the player is the victim; the
 * guide's underAttack step raises it as a server push.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// Attacks and raids against players whom the server has lent, and one of theirs.
public sealed partial class NoviceGuideMgr
{
    /// <summary>
    /// TargetIslands is the highest island on which a random target can stand; SpareKing is an
    /// index into the roles.
    /// </summary>
    private const int TargetIslands = 5, SpareKing = 2;
    private const long SpareKingMoney = 412_000;

    /// <summary>Nothing is pointed at any more: the player raids other neighbours than the guide has led to.</summary>
    private bool IsOnHisOwn => JsonUtils.GetBool(ParametersOf(GetCurrentStepData()), "allCanClick");

    /// <summary>
    /// An index past the end gives null and no exception, which lets RivalName fall back to the
    /// language list.
    /// </summary>
    private static JToken? Rival(int index) =>
        JsonUtils.GetArray(JsonUtils.GetJson(GuideConfig.Instance.rolesData, "data"), "roles").ElementAtOrDefault(index);

    /// <summary>Without the server's list they still have names and faces.</summary>
    private static string RivalName(int index) =>
        JsonUtils.GetString(Rival(index), "name", Language.GetArray("Newbie.Guide.Rival").ElementAtOrDefault(index) ?? "");

    private static void ShowAs(JObject player, int rival)
    {
        player["name"] = RivalName(rival);
        player["fbpic"] = JsonUtils.GetString(Rival(rival), "fbpic");
        // Without a picture of its own the rival gets a number counted from 1: rival 0 shows "1".
        player["cur_pic"] = JsonUtils.GetString(Rival(rival), "cur_pic", (rival + 1).ToString());
    }

    private JObject GetWheelFireData()
    {
        var revenge = JObject.FromObject(new
        {
            uid = 1100553, cur_flag = "2", isAgree = 1, isInstallKakao = 1, star = 30, sex = "f", type = 0, building = 0, stealMoney = 0,
            attack = 0, steal = 0, familyId = 90213, familyName = "Tusker", familyIcon = 1, flag = 1,
        });
        ShowAs(revenge, 0);
        var target = JObject.FromObject(new
        {
            uid = 3000005, cur_flag = "25", sex = "m", picFrameId = 0, star = 4, flag = 1, friend = Array.Empty<int>(), fireFdsExtMoney = 2000000, starComp = 0,
            fireTargetCfg = new { stranger = 100, serverFriend = 100, revenge = 0, friend = 0, orbelleId = 2 },
        });
        ShowAs(target, 1);
        // The target carries the stars of its island, so the two agree; the 4 set above is only a
        // placeholder until the next line.
        var island = CreateRandomTarget();
        (target["orbelle"], target["star"]) = (island, island["star"]);
        target["revenge"] = new JObject { ["tongji"] = new JArray(), ["list"] = new JArray(revenge) };
        return new JObject
        {
            ["ret"] = 0,
            ["data"] = new JObject { ["tili"] = Player.Energy.realValue, ["fireTarget"] = target, ["rewardType"] = "fire", ["rewardId"] = $"{AttackSlot}", ["time"] = "0" },
        };
    }

    /// <summary>An island that stands, with the stars that belong to it: there is something to shoot at.</summary>
    private static JObject CreateRandomTarget()
    {
        // The upper bound of Next is exclusive, hence the + 1: islands 1 to 5 can come up. Levels
        // are drawn the same way from 1 to MaxLevel, so no part is missing.
        int island = Random.Shared.Next(1, TargetIslands + 1);
        int[] levels = [.. Enumerable.Range(0, IslandData.PartCount).Select(static _ => Random.Shared.Next(1, IslandPartData.MaxLevel + 1))];
        // Stars count the earlier islands as finished: on island 3 they are 2 * PartCount *
        // MaxLevel plus the sum of the levels drawn, on island 1 just that sum.
        return JObject.FromObject(new
        {
            cur_orbelle = island,
            building = levels.Select(static level => new { lv = level, st = (int)IslandPartSt.Normal, mi = 0 }),
            star = IslandData.PartCount * IslandPartData.MaxLevel * (island - 1) + levels.Sum(),
            shield = 0,
        });
    }

    /// <summary>The first shot hits.</summary>
    private static JObject CreateAttackData() => JObject.FromObject(new
    {
        ret = 1, nuMenEnergy = 1, reward = AttackReward, tongjiReward = 0, siteuid = 0, srcname = "", count = 0, maxFire = 1,
        money = Player.Money.realValue + AttackReward, attackPetId = 0, hasShield = 0, shield = 0,
    });

    /// <summary>
    /// Nothing is random here: it is island 2 with each part at level 1, whoever is asked for.
    /// </summary>
    private static JObject CreateUserOrbelleGetData() => JObject.FromObject(new
    {
        ret = 0, familyId = 0, familyName = "", familyIcon = 0,
        orbelle = new { cur_orbelle = 2, building = Enumerable.Repeat(new { lv = 1, st = 0 }, IslandData.PartCount), star = 30 },
        picFrameId = 0, oldpet = 0, friSrc = 2, broken = 0,
    });

    /// <summary>
    /// These three islands are only for show on the wheel. CreateStealData draws its own entries,
    /// and what the raid pays is settled there.
    /// </summary>
    private JObject GetWheelStealData() => new()
    {
        ["ret"] = 0,
        ["data"] = new JObject
        {
            ["tili"] = Player.Energy.realValue,
            ["stealTarget"] = new JArray(Enumerable.Range(0, 3).Select(static _ => new JObject { ["orbelle"] = CreateRandomTarget() })),
            ["rewardType"] = "steal",
            ["rewardId"] = $"{StealSlot}",
            ["time"] = "0",
        },
    };

    /// <summary>In the raid that the guide leads to, the cash king is found on whichever island is chosen. In the next one he sleeps on any.</summary>
    private JObject CreateStealData(WebForm form)
    {
        var king = Player.WheelInfoData.CashkingData;
        // Without a king all three islands hold 0. The others hold less than he does, by 1000 to
        // 5000 and by 30000 to 50000, but not below 0: with 20000 the second gets 15000 to 19000
        // and the third 0.
        long money = king?.Money ?? 0;
        var (one, other) = IsOnHisOwn ? (0, 1) : (4, 5);
        JObject[] islands =
        [
            RaidEntry(3, true, "25", money),
            RaidEntry(one, false, "6", Math.Max(0, money - Random.Shared.Next(1000, 5001))),
            RaidEntry(other, false, "12", Math.Max(0, money - Random.Shared.Next(30000, 50001))),
        ];
        islands[0]["isFriend"] = false;
        // The king's place was filled with rival 3; the wheel's own cash king goes over it, so the
        // raid shows the same face as the wheel.
        if (king != null)
            (islands[0]["name"], islands[0]["fbpic"], islands[0]["cur_pic"]) = (king.Name, king.HeadUrl, king.HeadDefaultId);
        // An id outside the list is pulled to the nearest end: -1 becomes 0 and 7 becomes 2.
        int chosen = Math.Clamp(Field(form, "id"), 0, islands.Length - 1);
        // The king starts at index 0 and trades places with whoever is at the throne. On his own
        // the player finds him one time in three.
        int throne = IsOnHisOwn ? Random.Shared.Next(islands.Length) : chosen;
        (islands[0], islands[throne]) = (islands[throne], islands[0]);
        bool isFound = chosen == throne;
        // Read after the swap, since that decides who lives where: if 0 is chosen and the throne
        // is 2, index 0 now holds the third entry and pays that one's money.
        long total = Player.Money.realValue + JsonUtils.GetLong(islands[chosen], "money");
        return new JObject
        {
            ["ret"] = 0,
            ["data"] = new JObject
            {
                ["siteuid"] = 0, ["count"] = 0, ["maxSteal"] = 1, ["king"] = isFound, ["money"] = total, ["isChanged"] = isFound ? 1 : 0,
                ["nextTarget"] = isFound ? NextKing(robbed: king?.Name) : null,
                ["stealInfo"] = new JArray(islands),
                ["isShare"] = isFound ? 1 : 0,
            },
            ["money"] = total,
        };
    }

    /// <summary>Whoever has just been robbed is not the richest any more.</summary>
    private static JToken? NextKing(string? robbed)
    {
        var next = JsonUtils.GetJson(JsonUtils.GetJson(GuideConfig.Instance.rolesData, "data"), "nextCashKing")?.DeepClone();
        // The spare king steps in only if the next one bears the robbed king's name and the roles
        // have an entry for him; otherwise the next one stays.
        if (JsonUtils.GetString(next, "name") != robbed || Rival(SpareKing)?.DeepClone() is not JObject other)
            return next;
        // Written to a clone; without it the sum would end up in the shared roles and in later
        // replies.
        other["money"] = SpareKingMoney;
        return other;
    }

    private static JObject RaidEntry(int rival, bool isKing, string flag, long money)
    {
        var entry = JObject.FromObject(new { king = isKing, cur_flag = flag, picFrameId = 0, money, isAgree = 1, isInstallKakao = 1 });
        ShowAs(entry, rival);
        return entry;
    }

    /// <summary>As the broadcast brings it: somebody has damaged a part of the player's island.</summary>
    /// <param name="id">The part's type.</param>
    public static JObject GetUnderAttackData(int id)
    {
        var island = CurrentIsland(shields: 0);
        // Part types count from 1 and the array from 0, so type 3 is found at index 2.
        foreach (var part in Player.IslandData.PartDataList)
            island["building"]![(int)part.Type - 1]!["mi"] = part.IsMiProtected ? 1 : 0;
        // Only the island in the message is damaged, not the player's own data. If he has no part
        // of this type, the message still goes out with its id, but no part is marked broken.
        if (Player.IslandData.GetIslandBuildPartItem(id) is { } hit)
            island["building"]![(int)hit.Type - 1]!["st"] = (int)IslandPartSt.Broken;
        return new JObject { ["msgType"] = SocketMessageType.UserAttack, ["name"] = RivalName(0), ["id"] = id, ["result"] = "damage", ["orbelle"] = island };
    }
}
