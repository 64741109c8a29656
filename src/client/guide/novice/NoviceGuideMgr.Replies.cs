/*
 * Answers the guide's game requests on the client, in the shape of a server reply.
 * GetRespondResultByUrl picks a builder by url, raises RequestComplete and wraps the body. The
 * builders below read the player's live amounts and island and write nothing back, so a reply
 * holds new totals that take effect only when somebody applies it. Build and repair start from
 * GetCurrentIslandData and overwrite just the fields their action changes; the move to the next
 * island is mostly fixed data.
 */
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// What the server would say. Every answer is worked out from what the player has at that moment.
public sealed partial class NoviceGuideMgr
{
    private const int AttackReward = 100_000, NextEnergy = 40, NextMoney = 500_000;

    private static UserData Player => Global.UserData;

    public JObject GetRespondResultByUrl(string gameUrl, WebForm form)
    {
        Debug.Log($"GetRespondResultByUrl: \"{gameUrl}\"");
        JObject? body = gameUrl switch
        {
            "zhuanpan/play" => CreateWheelPlayData(),
            "userorbelle/buy" => CreateBuildIslandData(form),
            "userorbelle/repair" => CreateRepairIslandData(form),
            "userweapon/attack" => CreateAttackData(),
            "userorbelle/get" => CreateUserOrbelleGetData(),
            "userweapon/steal" => CreateStealData(form),
            "userorbelle/next" => CreateNextOrbelleData(),
            _ => null,
        };
        // A null body becomes ret -1 and raises no event. Otherwise the body is finished first, so
        // what a listener changes no longer alters this reply.
        if (body != null)
            GuideMgr.Instance.InvokeEvent(GuideEvent.RequestComplete);
        return Wrap(body ?? new JObject { ["ret"] = -1 });
    }

    private static JObject Wrap(JObject body) => new() { ["_t"] = 1595814412.038384, ["_s"] = new JArray(), ["_d"] = body };

    /// <summary>
    /// The first field of that name counts. A value that is no int, such as "2.5", reads as 0.
    /// </summary>
    private static int Field(WebForm form, string name) =>
        int.TryParse(form.FirstOrDefault(field => field.Key == name).Value, CultureInfo.InvariantCulture, out int value) ? value : 0;

    public JObject GetCurrentIslandData() => JObject.FromObject(new
    {
        ret = 0,
        money = Player.Money.realValue,
        globalRank = "0",
        nuMenEnergy = 0,
        orbelle = CurrentIsland(Player.Shield.realValue),
    });

    /// <summary>
    /// The order of PartDataList becomes the order of building, and build and repair look a part up
    /// there by its type less one. The list must therefore run by type, starting at 1.
    /// </summary>
    private static JObject CurrentIsland(long shields) => JObject.FromObject(new
    {
        cur_orbelle = Player.IslandData.IslandId,
        building = Player.IslandData.PartDataList.Select(static part => new { lv = part.Lv, st = (int)part.St, mi = 0 }),
        star = Player.Star.realValue,
        shield = shields,
        mini_s = 0,
        mini_c = 0,
        mini_m = 3,
        mini_m_d = 5,
        mini_d_s = 0,
        like = 0,
    });

    private JObject CreateBuildIslandData(WebForm form)
    {
        // The reply is made before the part is checked: an id that matches no part returns the
        // island unchanged, still with ret 0.
        var (reply, part) = (GetCurrentIslandData(), PartOf(form));
        if (part == null)
            return reply;
        // Types count from 1, the array from 0: a part of type 3 at level 2 sets building[2].lv to
        // 3.
        reply["orbelle"]!["building"]![(int)part.Type - 1]!["lv"] = part.Lv + 1;
        reply["orbelle"]!["star"] = Player.Star.realValue + 1;
        // Money stops at 0: 50000 held against a price of 60000 leaves 0, not -10000.
        reply["money"] = Math.Max(0, Player.Money.realValue - part.GetLevelBuyPrice(Field(form, "index")));
        return reply;
    }

    private JObject CreateRepairIslandData(WebForm form)
    {
        var (reply, part) = (GetCurrentIslandData(), PartOf(form));
        if (part == null)
            return reply;
        // Only the state is reset; level and stars stay as they were read.
        reply["orbelle"]!["building"]![(int)part.Type - 1]!["st"] = (int)IslandPartSt.Normal;
        reply["money"] = Math.Max(0, Player.Money.realValue - part.GetLevelRepairPrice(Field(form, "index")));
        return reply;
    }

    private static IslandPartData? PartOf(WebForm form) => Player.IslandData.GetIslandBuildPartItem(Field(form, "id"));

    /// <summary>
    /// The same gain is told several ways that have to agree: amount holds totals, reward the bare
    /// gain, newReward both, and the wheel's tili the energy total again. With 10 energy left,
    /// amount says 50, reward 40 and the wheel 50.
    /// </summary>
    private static JObject CreateNextOrbelleData() => JObject.FromObject(new
    {
        ret = 0,
        data = new
        {
            orbelleConfig = new
            {
                buildingLength = 5,
                buildingNum = 5,
                shield = new { max = 3 },
                price = new int[][]
                {
                    [60000, 150000, 255000, 390000, 540000],
                    [95000, 170000, 276000, 412000, 585000],
                    [120000, 193000, 293000, 438000, 635000],
                    [180000, 210000, 318000, 463000, 692000],
                    [240000, 250000, 368000, 520000, 785000],
                },
                repairRate = .5,
                tiliRate = 1,
                tili = new { max = 50, recover = 6, time = 3600 },
                maxHP = 2,
                moneyRate = 1,
            },
            orbelle = new
            {
                cur_orbelle = 2,
                building = Enumerable.Repeat(new { lv = 0, st = 0, mi = 0 }, IslandData.PartCount),
                star = 25,
                shield = "1",
                mini_s = 1,
                mini_c = 0,
                mini_m = 3,
                mini_m_d = 5,
                mini_d_s = 0,
            },
            reward = new
            {
                amount = new[]
                {
                    new { type = "tili", num = Player.Energy.realValue + NextEnergy },
                    new { type = "money", num = Player.Money.realValue + NextMoney },
                },
                reward = new[] { new { type = "tili", num = NextEnergy }, new { type = "money", num = NextMoney } },
                newReward = new[]
                {
                    Present(PropertyType.Energy, NextEnergy, Player.Energy.realValue),
                    Present(PropertyType.Money, NextMoney, Player.Money.realValue),
                },
            },
            zhuanpan = new
            {
                info = NextWheel.Select(static (slot, index) => new { id = index + 1, slot.type, slot.value }),
                maxTili = 50,
                tili = Player.Energy.realValue + NextEnergy,
                time = 0,
                recover = 6,
                addRecover = 0,
                stealTarget = new
                {
                    isChanged = 0, isvip1 = 0, isvvip = 0, name = RivalName(3), cur_pic = "13", cur_flag = "24", fbpic = "", picFrameId = 0, money = "709100",
                },
                superZhuanPanPlay = 1,
                superPlay = 0,
            },
            markflag = 2,
            payHabbit = new { type = false, tili = 0, payer = false, tiliGift = 0 },
        },
    });

    /// <summary>
    /// Min and Max are equal because the gift is fixed. The amount held without the gift comes in
    /// as before: 100000 money and a gift of 500000 give Total 600000.
    /// </summary>
    private static object Present(PropertyType kind, int amount, long before) =>
        new { PropID = (int)kind, Min = amount, Max = amount, Incr = amount, Total = before + amount };

    /// <summary>
    /// Ids come from the position, from 1 on, so reordering the slots renumbers them. Steal, tili,
    /// shield and fire stand at 2, 4, 7 and 9, the numbers that StealSlot, EnergySlot, ShieldSlot
    /// and AttackSlot hold.
    /// </summary>
    private static readonly (string type, string value)[] NextWheel =
    [
        ("money", "11000"), ("steal", "1"), ("money", "84000"), ("tili", "10"), ("money", "17000"),
        ("money", "167000"), ("shield", "1"), ("money", "51000"), ("fire", "1"), ("money", "334000"),
    ];
}
