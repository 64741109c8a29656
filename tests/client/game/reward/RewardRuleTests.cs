/*
 * Checks the rules behind reward data: how records and JSON are read, how equal items are merged,
 * and how a player's value differs from the value on show. Building a RewardDisplayInfo applies
 * the server's totals to Global.UserData but holds the gain back from the counters until
 * ResumeProperty releases it. Several tests depend on that order of calls. The last two check
 * plain calculations for flying coins and item positions.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>How rewards are read, put together and counted, without any window.</summary>
public sealed class RewardRuleTests : ClientTest
{
    /// <summary>
    /// xUnit creates the class anew for each test case, so the shared user data starts empty and no
    /// total leaks from one test into the next.
    /// </summary>
    public RewardRuleTests() => Global.UserData = new UserData();

    private static RewardItemData Item(string key, long num = 1, int subKey = 0) => new(key, num, num, subKey);

    private static RewardItemData Box(string key, int subKey, int contents)
    {
        var box = Item(key, 1, subKey);
        box.InnerRewardList.AddRange(Enumerable.Range(0, contents).Select(static i => Item("guardCard", 1, 100 + i)));
        return box;
    }

    /// <summary>
    /// Writes an item as key:subKey×amount, followed by the number of things inside if there are
    /// any: "luckyBox:5×2(6)" is two boxes holding six things together.
    /// </summary>
    private static string Describe(RewardData data) => string.Join(' ', data.GetRewardItemList().Select(static item =>
        $"{item.PropertyName}:{item.SubKey}×{item.Num}" + (item.InnerRewardList.Count > 0 ? $"({item.InnerRewardList.Count})" : "")));

    [Fact]
    public void EqualCardsAndBoxesAreShownTogether()
    {
        // Cards merge by sub key, so 1 and 2 of sub key 4 give 3. Boxes merge in groups of at most
        // ten: 23 become 10, 10 and 3, with 30, 30 and 9 cards inside. Items that are not merged
        // come first, in their old order.
        var given = new RewardData([Item("MagicCard", 1, 4), Item("tili", 5), Item("MagicCard", 2, 4), Item("MagicCard", 1, 5), Item("money", 9),
            .. Enumerable.Range(0, 23).Select(static _ => Box("guardCardBox", 2, 3)), Box("luckyBox", 5, 4), Box("luckyBox", 5, 2)]);
        Assert.Equal("tili:0×5 money:0×9 MagicCard:4×3 MagicCard:5×1 guardCardBox:2×10(30) guardCardBox:2×10(30) guardCardBox:2×3(9) luckyBox:5×2(6)",
            Describe(RewardMgr.RecountRewardData(given)));
        // The input must stay as it was: its first card still counts 1, though the result shows 3.
        Assert.Equal(1, given.GetRewardByIndex(0)!.Num);
    }

    [Fact]
    public void AFrameIsShownAndNotTheEnergyThatItBecame()
    {
        var energy = new RewardItemData(JObject.Parse("""{"PropID":21,"Incr":30,"Total":80,"OriginReward":[{"PropID":62,"ID":5,"Incr":1}]}"""));
        var info = new RewardDisplayInfo(new RewardData(energy));
        RewardMgr.ReplaceReward(info.RewardData!.GetRewardItemList(), info);
        Assert.Equal("picFrame:5×1", Describe(info.RewardData));
        // Value takes the total of 80 at once, while the value on show stays at 0 until
        // ResumeProperty is called.
        Assert.Equal((80, 0), (Global.UserData.Energy.Value, Global.UserData.Energy.ValueOnShow));
        info.ResumeProperty();
        Assert.Equal(80, Global.UserData.Energy.ValueOnShow);
    }

    /// <summary>A reward that the client made up itself knows no total: it must not empty the player's purse.</summary>
    [Fact]
    public void OnlyTheServersTotalsCount()
    {
        var records = new[] { new Reward { PropID = PropertyType.Money, Incr = 300, Total = 5_300 }, new Reward { PropID = PropertyType.LuckyBox, ID = 3, Incr = 1, Total = 4 } };
        var info = new RewardDisplayInfo(records);
        // The lucky box has a total too, but only the money gets an entry.
        Assert.Equal([KeyValuePair.Create("money", 5_300L)], info.RealValueDict);
        Assert.Empty(new RewardDisplayInfo(new RewardData(Item("tili", 30))).RealValueDict);
        // The older form keeps gains and totals in separate lists. The unknown type "nobody" is
        // dropped, and the total lies beyond the range of int, so it must be read as a long.
        var old = new RewardDisplayInfo(JObject.Parse("""{"reward":[{"type":"money","num":5},{"type":"nobody","num":5}],"amount":[{"type":"money","num":9000000000}]}"""));
        Assert.Equal(("money:0×5", 9_000_000_000), (Describe(old.RewardData!), Global.UserData.Money.realValue));
    }

    [Fact]
    public void WhatIsInALuckyBoxCounts()
    {
        var energy = new Reward { PropID = PropertyType.Energy, Incr = 15, Total = 95 };
        new RewardDisplayInfo([new Reward { PropID = PropertyType.LuckyBox, ID = 201, Incr = 1, Total = 1, InnerReward = { energy } }]).ResumeProperty();
        Assert.Equal((95, 95), (Global.UserData.Energy.Value, Global.UserData.Energy.ValueOnShow));
    }

    /// <summary>A prize can be shown long after its answer; what was taken away since stays taken away.</summary>
    [Fact]
    public void ATotalThatIsShownLateDoesNotUndoANewerOne()
    {
        var money = Global.UserData.Money;
        money.Value = 1_000;
        // Both answers are made before the value falls to 600, and that order matters. The first
        // holds back 1,500 − 1,000 = 500, so after the fall 600 − 500 = 100 is on show. The second
        // is older than the 600: it neither raises the value to 1,600 nor holds back its own 100.
        var (first, second) = (new RewardData([new Reward { PropID = PropertyType.Money, Incr = 500, Total = 1_500 }]), new RewardData([new Reward { PropID = PropertyType.Money, Incr = 100, Total = 1_600 }]));
        var early = new RewardDisplayInfo(first);
        Assert.Equal((1_500, 1_000), (money.Value, money.ValueOnShow));
        money.Value = 600;
        var late = new RewardDisplayInfo(second);
        Assert.Equal((600, 100), (money.Value, money.ValueOnShow));
        early.ResumeProperty();
        late.ResumeProperty();
        Assert.Equal((600, 600), (money.Value, money.ValueOnShow));
    }

    /// <summary>
    /// Money adds up to 150 and the piece keeps its sub key, while the FireCard is left out of the
    /// collection.
    /// </summary>
    [Fact]
    public void ManyRewardsAreCollectedOnceForEachKind() => Assert.Equal("money:0×150 Piece:3×1",
        Describe(new RewardData(MultipleRewardPopup.MergeForCollection([Item("money", 100), Item("FireCard"), Item("money", 50), Item("Piece", 1, 3)]))));

    [Theory]
    [InlineData(4_999, 7, 12)]
    [InlineData(5_000, 10, 18)]
    [InlineData(99_999, 28, 35)]
    [InlineData(250_000, 107, 107)]
    [InlineData(int.MaxValue, 700, 700)]
    public void MoreCoinsFlyForMoreMoney(int amount, int least, int most)
    {
        // A new step begins exactly at 5,000: 4,999 gives 7 to 12 coins, 5,000 gives 10 to 18. For
        // the two largest amounts least and most are equal.
        var config = CommonAnimationHelper.GetConfigData(amount, 0, null);
        Assert.Equal((least, most), (config.MinCoinNum, config.MaxCoinNum));
    }

    /// <summary>
    /// The index counts from 1. A short row is centred, so a single item lies at 0 and the first of
    /// two at −68. With five items the fourth ends the upper row at (198, 68) and the fifth begins
    /// the lower one at (−198, −68).
    /// </summary>
    [Theory]
    [InlineData(1, 1, 0, 0)]
    [InlineData(1, 2, -68, 0)]
    [InlineData(3, 3, 148, 0)]
    [InlineData(4, 5, 198, 68)]
    [InlineData(5, 5, -198, -68)]
    [InlineData(9, 12, -198, -142)]
    [InlineData(13, 13, -198, 0)]
    public void FindsLieInRowsOfFour(int index, int count, float x, float y) =>
        Assert.Equal(new Vec2(x, y), AutoDropRewardPopup.GetTargetPosition(index, count));
}
