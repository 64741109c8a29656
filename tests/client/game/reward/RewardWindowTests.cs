/*
 * Drives the reward windows in the fully loaded main scene, without a server. Most tests build a
 * RewardDisplayInfo, call Display and wait for the window that the kind and number of items or a
 * flag selects; then they tap it through until RewardMgr reports that nothing is displayed.
 * Dropped items go through AutoDropRewardMgr instead, and the last tests look at where collected
 * things fly. The pauses before pictures pick a moment of an animation, so a changed timing
 * changes the pictures.
 */
using Snoutkin.Engine;
using Snoutkin.Protocol;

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
        // The button appears only after the last item has sprung out, so seeing it stands for the
        // end of the opening.
        Until("everything is out", () => Sees("Confirm"));
        Seconds(1);
        SavePicture("reward-box-open");
        Tap("Confirm");
        Seconds(.6f);
        SavePicture("reward-collect");
        Seconds(.5f);
        SavePicture("reward-collect2");
        Until("everything has arrived", () => isDone);
        // Checked right after the callback was noticed: the manager must be free by then, so that
        // whoever is called back can display something new.
        Assert.False(RewardMgr.Instance.IsDisplayingReward);
    }

    /// <summary>A title of the feature's own takes the place of the usual one; who wants to share says so once.</summary>
    [Theory]
    [InlineData("treasure", "Welcome back!", false)]
    [InlineData("thanks", null, true)]
    public void TheBoxWearsWhatItsGiverWants(string name, string? title, bool isFbReward)
    {
        int shares = 0;
        new RewardDisplayInfo(new RewardData(Item("tili", 40)))
        {
            // A lone item would normally come in the SingleRewardPopup; this flag brings the box
            // instead.
            IsForcePlyBoxAnimat = true, titleStr = title, isFbReward = isFbReward,
        }.SetIsPlaySpecialBox(!isFbReward).SetShareCallback(() => shares++).Display();
        Until("the box waits", static () => IsShowing(WinID.RewardDisplayBox));
        Seconds(1.5f);
        Tap("Mascot");
        Until("it is open", () => Sees("Confirm"));
        Tap("Share");
        Seconds(.5f);
        SavePicture("reward-box-" + name);
        // Without a title only the words for isFbReward are looked for. The comparison also
        // demands that "THANK YOU!" is absent when the giver has set a title of its own.
        Assert.Equal((title != null, isFbReward), (title != null && Sees(title), Sees("THANK YOU!")));
        Tap("Confirm");
        Until("it is over", static () => !RewardMgr.Instance.IsDisplayingReward);
        // Counted only after the show has ended, so a second call caused by Confirm or by closing
        // would be caught as well.
        Assert.Equal(1, shares);
    }

    [Fact]
    public void ASingleRewardHopsUntilItIsTaken()
    {
        new RewardDisplayInfo(new RewardData(Item("tili", 30))).Display();
        Until("it is there", static () => IsShowing(WinID.SingleRewardPopup));
        Seconds(2);
        SavePicture("reward-single");
        Tap("Confirm");
        Seconds(1.2f);
        SavePicture("reward-single-collect");
        Until("it is over", static () => !RewardMgr.Instance.IsDisplayingReward);
    }

    [Theory]
    [InlineData("money", 50_000)]
    [InlineData("tmoney", 40)]
    [InlineData("snowBall", 12)]
    [InlineData("FireCard", 1)]
    public void EveryKindOfPrizeIsCarried(string key, long num)
    {
        new RewardDisplayInfo(new RewardData(Item(key, num))).Display();
        Until("it is there", static () => IsShowing(WinID.SingleRewardPopup));
        Seconds(2);
        SavePicture("reward-carried-" + key);
        // The spot holds several pictures, and the first active one is the prize being carried.
        var prize = Get("SingleRewardPopup/Panel/Item/Spot").Children.First(static picture => picture.ActiveSelf);
        // Whatever the size of the picture, its longer side must be scaled to between 300 and 400.
        Assert.InRange(Math.Max(prize.Width, prize.Height) * prize.Scale.Y, 300, 400);
        // Half the scaled height below the centre is the lower edge. It may sink up to 50 under
        // the spot but not float above it: a height of 300 with the centre at 130 ends at −20.
        Assert.InRange(prize.LocalPosition.Y - prize.Height * prize.Scale.Y / 2, -50, 0);
    }

    /// <summary>Things without a counter on the screen are the player's at once, so the same window is asked for while it still goes.</summary>
    [Fact]
    public void OneShowFollowsTheOther()
    {
        var seen = new List<string>();
        string[] keys = ["water", "dart", "saw"];
        // All three are displayed at once without waiting, so two of them have to queue behind the
        // first.
        foreach (string key in keys)
            new RewardDisplayInfo(new RewardData(Item(key, 2))).SetCompleteCallback(() => seen.Add(key)).Display();
        for (int i = 0; i < keys.Length; i++)
        {
            // The three shows use the same window, so its being open does not tell whose turn it
            // is; the item inside does.
            Until($"{keys[i]} is shown", () => IsShowing(WinID.SingleRewardPopup) && Get<RewardPreviewItem>("SingleRewardPopup/Panel/Item").RewardItemData!.PropertyName == keys[i]);
            // A tap while input is still locked would have no effect, and the wait for the next
            // name would then run out.
            Until("input is there", static () => GameStateMgr.Instance.InputEnabled);
            Seconds(.5f);
            Tap("Confirm");
            Until("it is taken", () => seen.Count == i + 1);
        }
        Until("the screen is free", static () => !RewardMgr.Instance.IsDisplayingReward && GameStateMgr.Instance.InputEnabled);
        Assert.Equal(keys, seen);
    }

    [Fact]
    public void ManyRewardsComePageByPage()
    {
        var items = Enumerable.Range(1, 7).Select(i => Item("Piece" + i, i)).Append(Item("FireCard", 2)).ToList();
        // The flag selects the window that goes from page to page. Nothing is tapped: eight items
        // must pass and the show must end by itself.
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
            // The value is raised before the drop is reported. The counter must not follow yet,
            // which the check for 0 on show confirms later.
            Player.GetUserPropertyData(item.PropertyName).realValue += item.Num;
            AutoDropRewardMgr.Instance.OnDropReward(item);
        }
        Until("it falls down", static () => IsShowing(WinID.AutoDropRewardPopup));
        Seconds(1.1f);
        SavePicture("reward-drop");
        Until("all have landed", () => Sees("Claim"));
        Seconds(1);
        SavePicture("reward-dropped");
        // The two snowBall drops are joined to 8 in the place of the first, and the dart with
        // amount 0 is left out, so seven drops make five entries.
        Assert.Equal(["8", "2", "1", "1", "4"], Get("Rewards").Children.Select(static item => item.FindDeep("Num")!.Get<Text>()!.Content));
        Assert.Equal(0, Player.GetUserPropertyData("snowBall").ValueOnShow);
        // What drops meanwhile is shown next.
        Player.GetUserPropertyData("fuel").realValue += 2;
        AutoDropRewardMgr.Instance.OnDropReward(Item("fuel", 2));
        Tap("Claim");
        Until("the counters follow", static () => Player.GetUserPropertyData("snowBall").ValueOnShow == 8);
        // The button alone could still belong to the first round. Exactly one active entry shows
        // that the late drop has taken over the window.
        Until("the late one has landed", () => Sees("Claim") && Get("Rewards").Children.Count(static item => item.IsActive) == 1);
        Seconds(1);
        Tap("Claim");
        Until("its counter follows", static () => Player.GetUserPropertyData("fuel").ValueOnShow == 2);
    }

    [Fact]
    public void TheListOfUsefulThingsForgetsWhatIsOver()
    {
        var card = Item("MagicCard", 2, 4);
        // 3,725 seconds are 1 hour, 2 minutes and 5 seconds. The other card ends after 3 seconds,
        // and the third has no end at all.
        card.SetExpireTimestamp(3725);
        var late = Item("MagicCardPurple", 1, 4);
        late.SetExpireTimestamp(3);
        Open(WinID.UIRewardJumpList, new List<RewardJumpInfo> { new(card), new(late), new(Item("MagicCardDiamond", 1)) });
        SavePicture("reward-jump-list");
        // Whole seconds are shown, and one may have just ended.
        Assert.Contains(VisibleTexts(), static text => text is "01:02:05" or "01:02:04");
        Assert.Equal(3, VisibleTexts().Count(static text => text == "Use"));
        Seconds(4);
        // After four seconds the short-lived card must have left the open list by itself; the long
        // one and the one without an end remain.
        Assert.Equal(2, VisibleTexts().Count(static text => text == "Use"));
        Tap("Use");
        Seconds(1);
        Assert.False(IsShowing(WinID.UIRewardJumpList));
    }

    /// <summary>The store has purses of its own, and opens over events that have them too.</summary>
    [Fact]
    public void WhatIsWonFliesToTheCounterOfTheWindowOnTop()
    {
        Node ofTheEvent = new("Event", Stage.Root), ofTheStore = new("Store", Stage.Root);
        var collecting = CommonAnimationHelper.Instance;
        collecting.RegisterDynamicTarget(PropertyNames.Money, ofTheEvent);
        collecting.RegisterDynamicTarget(PropertyNames.Money, ofTheStore);
        // Of two targets for the same key, the one registered last wins as long as it is active.
        // Once it is switched off the earlier one counts again, without having been registered
        // anew.
        Assert.Same(ofTheStore, collecting.GetTarget(PropertyNames.Money));
        ofTheStore.SetActive(false);
        Assert.Same(ofTheEvent, collecting.GetTarget(PropertyNames.Money));
    }

    [Fact]
    public void PointsOfAnEventFlyToItsEntrance()
    {
        var goal = Get("Left/StarInfo");
        int arrived = 0;
        var flight = CoroutineProxy.Start(CommonAnimationHelper.Instance.PlayAddScoreFlyAnimat("starComp", 12, goal, () => arrived++, null, 0, 0.2f, 8));
        Seconds(1.3f);
        SavePicture("reward-score-fly");
        Seconds(1.4f);
        SavePicture("reward-score-arriving");
        // The count is final only when the routine has ended; by then the callback must have run
        // nine times.
        Until("all have arrived", () => flight.IsDone);
        Assert.Equal(9, arrived);
    }
}
