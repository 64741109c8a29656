using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>What the player sees of a grant, from the first window to the counters.</summary>
public sealed class RewardWindowTests : MainSceneTest
{
    public RewardWindowTests() => LoadWholeScene();

    private static RewardItemData Item(string key, long num, int subKey = 0) => new(key, num, num, subKey);

    private static bool IsShowing(WinID id) => UIManager.Instance.IsWinShowing(id);

    [Fact]
    public void SeveralRewardsSpringOutOfABox()
    {
        bool isDone = false;
        new RewardDisplayInfo(new RewardData([Item("money", 50_000), Item("tili", 25), Item("tmoney", 40), Item("miniShield", 1), Item("petFeedExp", 1)]))
            .SetCompleteCallback(() => isDone = true).Display();
        Until("the box is there", static () => IsShowing(WinID.RewardDisplayBox));
        Seconds(2);
        SavePicture("reward-box");
        Tap("Mascot");
        Seconds(.4f);
        SavePicture("reward-box-opening");
        Until("everything is out", () => Sees("Confirm"));
        Seconds(1);
        SavePicture("reward-box-open");
        Tap("Confirm");
        Seconds(.6f);
        SavePicture("reward-collect");
        Seconds(.5f);
        SavePicture("reward-collect2");
        Until("everything has arrived", () => isDone);
        Assert.False(RewardMgr.Instance.IsDisplayingReward);
    }

    [Fact]
    public void ASingleRewardHopsUntilItIsTaken()
    {
        new RewardDisplayInfo(new RewardData(Item("tili", 30))).Display();
        Until("it is there", static () => IsShowing(WinID.SingleRewardPopup));
        Seconds(2);
        SavePicture("reward-single");
        Tap("Confirm");
        Seconds(.9f);
        SavePicture("reward-single-collect");
        Until("it is over", static () => !RewardMgr.Instance.IsDisplayingReward);
    }

    [Fact]
    public void ManyRewardsComePageByPage()
    {
        var items = Enumerable.Range(1, 7).Select(i => Item("Piece" + i, i)).Append(Item("FireCard", 2)).ToList();
        new RewardDisplayInfo(new RewardData(items)) { IsMultipleRewardAnimat = true }.Display();
        Until("they are there", static () => IsShowing(WinID.MultipleRewardPopup));
        Seconds(1.9f);
        SavePicture("reward-pages");
        Until("it is over", static () => !RewardMgr.Instance.IsDisplayingReward);
    }
}
