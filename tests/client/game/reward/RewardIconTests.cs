/*
 * Puts the icons, bars and bubbles of the "Rewards" template on the main scene's canvas and checks
 * the text they show, how far a bar fills and on which side a bubble opens. The tests go through
 * Make, which hangs a new board on the canvas and hands back one named node; its siblings are
 * reached through Parent. Much of the look is only saved as pictures, so the assertions beside
 * them cover a few exact points.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>Rewards as icons, in rows, on bars and in bubbles.</summary>
public sealed class RewardIconTests : MainSceneTest
{
    /// <summary>
    /// Leaving most out gives a fixed amount, because the larger of num and most becomes the upper
    /// end: 25 runs from 25 to 25, while 15,000 with most 30,000 is a range. The third positional
    /// argument is subKey, so Item("fruit", 1, 3) has sub key 3.
    /// </summary>
    private static RewardItemData Item(string key, long num = 1, int subKey = 0, long most = 0) => new(key, num, Math.Max(num, most), subKey);

    private Node Make(string template, string name)
    {
        var board = ShowTemplate(template);
        board.SetParent(Global.Canvas.Content.Node);
        return board.Find(name)!;
    }

    [Fact]
    public void EveryKindHasItsPicture()
    {
        var gallery = Make("Rewards", "Gallery");
        var template = gallery.Parent!.Find("Prize")!.Get<InnerTemplate>()!.Template;
        RewardItemData[] kinds =
        [
            Item("money", 15_000, most: 30_000), Item("tili", 25), Item("tmoney", 1_234_567), Item("petFeedExp", 3), Item("petFeedEnergy", 3), Item("tongjiling"),
            Item("tjl2"), Item("miniShield", 2), Item("guardCard", subKey: 101), Item("GuardCardRandom"), Item("guardCardBox"), Item("MagicCard", subKey: 4),
            Item("MagicCardDiamond"), Item("RandomDiamondCard"), Item("picFrame", subKey: 2), Item("shieldSkin", subKey: 3), Item("Piece4"), Item("pieceRandom"),
            Item("magicTreePiece", 2, 2), Item("seasonBox", subKey: 2), Item("luckyBox", subKey: 102), Item("TriggerActivity", subKey: 1), Item("FireCard", 2), Item("TenTimesGoldCard"),
            Item("snowBall", 12), Item("fruit", 1, 3), Item("wishTreeBall", 5), Item("scratchCard", 2), Item("nonsense"),
        ];
        // Icons are created in the order of the array, and the assertion below relies on it:
        // Children[0] must be the money range.
        foreach (var kind in kinds)
            template.Create<RewardPreviewItem>(gallery).SetItem(kind);
        gallery.Parent.Find("RewardRow")!.Get<RewardTipsView>()!.SetData([.. kinds[..5]]);
        ShowBar("ByValue", 45, 30, 60, 100);
        ShowBar("Evenly", 15, 10, 20, 60);
        Seconds(2);
        SavePicture("reward-icons");
        Assert.Equal("15K~30K", gallery.Children[0].Find("Num")!.Get<Text>()!.Content);

        void ShowBar(string name, int value, params int[] targets)
        {
            var bar = gallery.Parent!.Find(name)!.Get<RewardTargetProgressSlider>()!;
            bar.Init(targets.Select(static v => new RewardTargetData(v, new RewardData("tili", v))).ToList(),
                (mark, i) => mark.Find("Prize")!.Get<RewardPreviewItem>()!.SetItem(Item("tili", targets[i])));
            bar.SetValue(value);
        }
    }

    /// <summary>Evenly spaced marks when the first prize stands near the beginning, otherwise by value.</summary>
    [Theory]
    [InlineData(15, 0.5f, 10, 20, 60)]
    [InlineData(5, 0.1667f, 10, 20, 60)]
    [InlineData(70, 1, 10, 20, 60)]
    [InlineData(45, 0.45f, 30, 60, 100)]
    [InlineData(10, 0.6667f, 10, 10, 60)]
    public void AValueFillsTheBarUpToItsMark(int value, float fill, params int[] targets)
    {
        var bar = Make("Rewards", "ByValue").Get<RewardTargetProgressSlider>()!;
        // Targets 10, 20, 60 stand evenly at 1/3, 2/3 and 1, so 15 fills 0.5 and 5 fills half of
        // the first third. Targets 30, 60, 100 go by value, so 45 fills 0.45. With 10, 10, 60 a
        // value of 10 reaches the second of the equal marks, 2/3. A value of 70, beyond the last
        // target, stops at 1.
        bar.Init(targets.Select(static v => new RewardTargetData(v)).ToList(), null);
        bar.SetValue(value);
        Assert.Equal(fill, bar.SliderValue, 3);
    }

    /// <summary>The bubble stands where there is room, and inside the screen.</summary>
    [Theory]
    [InlineData("top", 40, 1100)]
    [InlineData("right", 610, 500)]
    [InlineData("middle", 320, 500)]
    public void ATapExplainsTheReward(string name, float x, float y)
    {
        var board = Make("Rewards", "Gallery").Parent!;
        var icon = board.Find("Prize")!.Get<InnerTemplate>()!.Template.Create<RewardPreviewItem>(board);
        icon.Node.Position = Screens.ScreenToWorld((x, y));
        icon.SetItem(Item("TriggerActivity", subKey: 4));
        Seconds(.5f);
        Tap((x, y));
        Until("it is explained", () => Sees("Triangle"));
        Seconds(1);
        SavePicture("reward-tip-" + name);
        var box = Get("PreviewDetailTips_SetBlast/Container");
        var (left, right) = (Screens.LocalToScreen(box, box.Rect.Min), Screens.LocalToScreen(box, box.Rect.Max));
        // The limits leave one unit of slack, so a bubble that touches the edge still passes.
        Assert.InRange(left.X, -1, 640);
        Assert.InRange(right.X, 0, 641);
        Assert.InRange(right.Y, 0, 1141);
        Tap((320, 200));
        Until("it is gone", () => !Sees("Triangle"));
    }

    [Theory]
    [InlineData(320, 500, CommonRewardTipsDirection.Top)]
    [InlineData(320, 1000, CommonRewardTipsDirection.Down)]
    [InlineData(600, 500, CommonRewardTipsDirection.Left)]
    [InlineData(100, 500, CommonRewardTipsDirection.Right)]
    public void ABubbleOpensWhereThereIsRoom(float x, float y, CommonRewardTipsDirection side)
    {
        var board = Make("Rewards", "Gallery").Parent!;
        var container = board.Find("RewardTips")!.Get<CommonRewardTipsViewContainer>()!;
        var box = new Node("Box", board) { SizeDelta = 60, Position = Screens.ScreenToWorld((x, y)) };
        var data = new CommonRewardTipsData((x, y), box, [Item("money", 5_000), Item("tili", 20), Item("guardCardBox", 2)]);
        container.Node.SetActive(true);
        var view = container.Node.Find("View")!.Get<CommonRewardTipsView>()!;
        // The direction passed here is Top in all four cases, so any other answer has to come from
        // GetDirection looking at the position in data. A box at x 600 gets Left, one at x 100
        // gets Right, and one high up at y 1000 gets Down.
        view.ShowRewardTips(3, CommonRewardTipsDirection.Top);
        Assert.Equal(side, view.GetDirection(data));
        // Switched off again so that Show has to bring the container up by itself.
        container.Node.SetActive(false);

        container.Show(data);
        Seconds(.5f);
        SavePicture("reward-bubble-" + side);
        EventCenter.Invoke(EventNames.HideRewardTipsEvent);
        Frame();
        Assert.False(Sees("Rewards/Num"));
    }
}
