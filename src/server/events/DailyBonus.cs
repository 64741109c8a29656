/*
 * Gives a player one gift for each world day on which they check in, from a row of seven, and
 * boxes once enough days of a round of thirty have added up. Both counts and the opened boxes live
 * in DailyBonusRecord. The detail page and the check-in fetch it through Of, which begins a
 * finished row or round anew; opening a box reads the record as it stands. Even asking whether
 * today is done can write to the record.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

public sealed class DailyBonusRecord
{
    /// <summary>Days of the week's row that were taken.</summary>
    public int Count { get; set; }

    /// <summary>The day, counted since 1970, of the last check-in.</summary>
    public long Last { get; set; }

    /// <summary>Days of this round of thirty.</summary>
    public int Sum { get; set; }
    /// <summary>
    /// Positions in s_boxDays, counted from 0, not days and not the client's rewardId, which counts
    /// from 1.
    /// </summary>
    public HashSet<int> Opened { get; set; } = [];
}

/// <summary>A present for each day on which the player comes, and boxes for many days.</summary>
public sealed class DailyBonus : IFeature
{
    private const int Round = 30;

    /// <summary>
    /// Saved records hold positions in this array, so a new order would change which boxes count as
    /// opened.
    /// </summary>
    private static readonly int[] s_boxDays = [8, 15, 22, 30];
    /// <summary>
    /// Count is the index of the next gift. Money is given here before Coins.Scale.
    /// </summary>
    private static readonly (PropertyType Type, string Name, long Amount, int Picture)[] s_days =
    [
        (PropertyType.Energy, "tili", 15, 101), (PropertyType.Money, "money", 1_000_000, 1), (PropertyType.Energy, "tili", 20, 102),
        (PropertyType.Money, "money", 1_500_000, 2), (PropertyType.Energy, "tili", 25, 103), (PropertyType.Money, "money", 2_500_000, 3),
        (PropertyType.Energy, "tili", 40, 105),
    ];

    public void Register(Registry on)
    {
        on.Activity(ActivityPlace.Left, static player => new JObject { ["id"] = "mission", ["state"] = new JObject { ["dailyTask"] = IsDone(player) ? 0 : 1 } });
        on.Detail("loginReward", Detail);
        on.Form("dailybonus/reward", CheckIn);
        on.Form("dailybonus/getSumReward", OpenBox);
    }

    private static long Today(Player player) => player.World.Day();

    /// <summary>A clock that was ahead once costs today's gift, not all until that day.</summary>
    private static bool IsDone(Player player)
    {
        DailyBonusRecord bonus = player.Record<DailyBonusRecord>();
        // With Last at 105 and today 103, Last becomes 103: today counts as done and day 104 is
        // free again.
        bonus.Last = Math.Min(bonus.Last, Today(player));
        return bonus.Last == Today(player);
    }

    /// <summary>A full row starts again on the next day, as the round of boxes does.</summary>
    private static DailyBonusRecord Of(Player player)
    {
        DailyBonusRecord bonus = player.Record<DailyBonusRecord>();
        if (IsDone(player))
            return bonus;
        // A full row has Count 7, one past the last gift, so it must go back to 0 before CheckIn
        // uses it as index.
        if (bonus.Count >= s_days.Length)
            bonus.Count = 0;
        // A box still closed holds the round at 30 so that it can be opened; check-ins until then
        // add nothing to Sum.
        if (bonus.Sum >= Round && bonus.Opened.Count == s_boxDays.Length)
        {
            bonus.Sum = 0;
            bonus.Opened.Clear();
        }
        return bonus;
    }

    private static JObject Detail(Player player)
    {
        DailyBonusRecord bonus = Of(player);
        return new JObject
        {
            ["count"] = bonus.Count,
            ["isReward"] = IsDone(player) ? 1 : 0,
            ["sumRewardList"] = Boxes(bonus),
            ["rewardList"] = new JArray(s_days.Select(day => new JObject
            {
                [day.Name] = new JObject { ["num"] = Amount(player, day.Type, day.Amount), ["img"] = day.Picture },
            })),
        };
    }

    private static long Amount(Player player, PropertyType type, long amount) => type == PropertyType.Money ? Coins.Scale(player, amount) : amount;

    /// <summary>
    /// Status is 1 for opened, 0 for ready and -1 for too early: Sum 16 with the first box opened
    /// gives 1, 0, -1, -1.
    /// </summary>
    private static JObject Boxes(DailyBonusRecord bonus) => new()
    {
        ["sumDays"] = bonus.Sum,
        ["status"] = new JArray(s_boxDays.Select((days, i) => bonus.Opened.Contains(i) ? 1 : bonus.Sum >= days ? 0 : -1)),
    };

    private static JObject CheckIn(Player player, Form form)
    {
        DailyBonusRecord bonus = Of(player);
        if (IsDone(player))
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        (PropertyType type, _, long amount, _) = s_days[bonus.Count];
        (bonus.Count, bonus.Last, bonus.Sum) = (bonus.Count + 1, Today(player), Math.Min(Round, bonus.Sum + 1));
        return Answer(new JObject { ["sumRewardList"] = Boxes(bonus) }, [player.Give(type, Amount(player, type, amount))]);
    }

    private static JObject OpenBox(Player player, Form form)
    {
        DailyBonusRecord bonus = player.Record<DailyBonusRecord>();
        int box = (int)form.Number("rewardId") - 1;
        // Add comes last because it marks the box as opened; a request refused for its number or
        // for too few days leaves no mark.
        if (box < 0 || box >= s_boxDays.Length || bonus.Sum < s_boxDays[box] || !bonus.Opened.Add(box))
            throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        return Answer(new JObject { ["sumDays"] = bonus.Sum },
            [
                player.Give(PropertyType.Energy, 15 * (box + 1)), player.Give(PropertyType.Money, Coins.Scale(player, 1_000_000 * (box + 1))),
                player.Give(PropertyType.SeasonBox, 1, SeasonBoxes.Usual),
            ]);
    }

    private static JObject Answer(JObject data, List<Reward> rewards)
    {
        data["reward"] = rewards.ToJson();
        return new JObject { ["data"] = data };
    }
}
