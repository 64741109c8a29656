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

    [Fact]
    public void WhatDropsBesideOtherThingsComesAllTogether()
    {
        foreach (var item in (RewardItemData[])[Item("snowBall", 5), Item("water", 2), Item("snowBall", 3), Item("dart", 0), Item("fruit", 1, 2), Item("donuts", 1), Item("saw", 4)])
        {
            Player.GetUserPropertyData(item.PropertyName).realValue += item.Num;
            AutoDropRewardMgr.Instance.OnDropReward(item);
        }
        Until("it falls down", static () => IsShowing(WinID.AutoDropRewardPopup));
        Seconds(1.1f);
        SavePicture("reward-drop");
        Until("all have landed", () => Sees("Claim"));
        Seconds(1);
        SavePicture("reward-dropped");
        Assert.Equal(["8", "2", "1", "1", "4"], Get("Rewards").Children.Select(static item => item.FindDeep("Num")!.Get<Text>()!.Content));
        Assert.Equal(0, Player.GetUserPropertyData("snowBall").ValueOnShow);
        Tap("Claim");
        Until("the counters follow", static () => Player.GetUserPropertyData("snowBall").ValueOnShow == 8);
    }

    [Fact]
    public void TheListOfUsefulThingsForgetsWhatIsOver()
    {
        var card = Item("MagicCard", 2, 4);
        card.SetExpireTimestamp(3725);
        var late = Item("MagicCardPurple", 1, 4);
        late.SetExpireTimestamp(3);
        Open(WinID.UIRewardJumpList, new List<RewardJumpInfo> { new(card), new(late), new(Item("MagicCardDiamond", 1)) });
        SavePicture("reward-jump-list");
        Assert.Contains("01:02:05", VisibleTexts());
        Assert.Equal(3, VisibleTexts().Count(static text => text == "Use"));
        Seconds(4);
        Assert.Equal(2, VisibleTexts().Count(static text => text == "Use"));
        Tap("Use");
        Seconds(1);
        Assert.False(IsShowing(WinID.UIRewardJumpList));
    }
}
