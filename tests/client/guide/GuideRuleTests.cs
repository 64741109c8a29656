/*
 * Checks the rules of guides with small guides of its own and without a server. Forced, Hint and
 * Pointing are started through GuideMgr, and the first two write into a shared list whose order
 * shows who ran when. ShowTarget registers a node as the pet button, which Pointing and the mask
 * test aim at. Further tests set the step of the novice guide directly, to see where it resumes
 * and what raids it answers with.
 */
using System.Collections;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>Who runs when several guides want to, where a guide goes on, and what the mask lets through.</summary>
public sealed class GuideRuleTests : InterfaceTest
{
    /// <summary>
    /// Stays until PuzzleOpen is raised, so a test decides when it ends, or leaves the event out to
    /// see what a stuck guide does.
    /// </summary>
    private sealed class Forced(List<string> story, GuideID id = GuideID.Puzzle) : ForceGuideBase(id)
    {
        protected override IEnumerator MainGuide()
        {
            story.Add("forced begins");
            yield return WaitForGuideEventTrue(GuideEvent.PuzzleOpen);
            story.Add("forced ends");
        }
    }

    /// <summary>
    /// Its condition is never true, so it cannot end by itself: only another guide or a logout
    /// takes it away.
    /// </summary>
    private sealed class Hint(List<string> story) : OptionalGuideBase(GuideID.Spin)
    {
        protected override IEnumerator MainGuide()
        {
            story.Add("hint begins");
            yield return Wait.Until(static () => false);
        }

        protected override void OnGuideExit() => story.Add("hint gives way");
    }

    /// <summary>
    /// Waits for the button to be registered before it shows the finger, which is the step that a
    /// stale registration could mislead.
    /// </summary>
    private sealed class Pointing() : ForceGuideBase(GuideID.Puzzle)
    {
        protected override IEnumerator MainGuide()
        {
            yield return WaitForFingerTargetRegister(GuideTargetID.PetButton);
            yield return ShowFinger(GuideTargetID.PetButton, 0, "", 0);
        }
    }

    [Fact]
    public void AHintGivesWayAndOthersWaitForTheirTurn()
    {
        var story = new List<string>();
        var guides = GuideMgr.Instance;
        guides.StartGuide(new Hint(story));
        Seconds(.5f);
        // Raised while no forced guide runs yet. Had it been remembered, the forced guide would
        // end at once and the check for its id would fail.
        guides.InvokeEvent(GuideEvent.PuzzleOpen);
        guides.StartGuide(new Forced(story));
        // The second guide has the same id as the running one and leaves no line in the story:
        // "forced begins" is expected once.
        guides.StartGuide(new Forced(story));
        Seconds(.5f);
        Assert.True(guides.IsGuideingById(GuideID.Puzzle), "an event from before its time must not end a guide");
        guides.StartGuide(new Hint(story));
        guides.InvokeEvent(GuideEvent.PuzzleOpen);
        Until("the hint has its turn", () => guides.IsOptionalGuideingById(GuideID.Spin));
        Seconds(.5f);
        // The first hint is pushed out by the forced guide; the second one, started meanwhile,
        // begins only after "forced ends".
        Assert.Equal(["hint begins", "hint gives way", "forced begins", "forced ends", "hint begins"], story);

        EventCenter.Invoke(EventNames.Logout);
        Frames(3);
        Assert.Equal((false, null), (GuideMgr.Instance.IsGuiding(), UIGuide.Instance));
    }

    [Fact]
    public void AGuideThatShowsNothingLetsThePlayerGo()
    {
        // Nobody raises the event that this guide waits for, and it shows nothing. It must still
        // run after 20 seconds and be gone before 35.
        GuideMgr.Instance.StartGuide(new Forced([]));
        Seconds(20);
        Assert.True(GuideMgr.Instance.IsGuiding());
        Until("the mask is gone", () => !GuideMgr.Instance.IsGuiding() && UIGuide.Instance == null, seconds: 15);
    }

    /// <summary>The window of the last time has taken its button along; the new one is still on its way.</summary>
    [Fact]
    public void TheHandWaitsForTheButtonOfTheNewWindow()
    {
        // Registers a target and destroys it, which leaves an entry for a node that is dead. The
        // hand must wait for the second target and point at it within two seconds.
        ShowTarget().Destroy();
        GuideMgr.Instance.StartGuide(new Pointing());
        Seconds(1);
        ShowTarget();
        Until("the hand points at it", static () => UIGuide.Instance is { IsAsking: true }, seconds: 2);
    }

    /// <summary>
    /// The node is 100 by 50, lies at (120, -200) from the middle of the screen and has a hit area,
    /// so that taps can find it. It stays registered as the pet button until another takes its
    /// place.
    /// </summary>
    private static Node ShowTarget()
    {
        var target = new Node("Target", Global.Canvas.Content.Node) { SizeDelta = (100, 50), LocalPosition = (120, -200) };
        target.Add<HitArea>();
        GuideMgr.Instance.SetTarget(GuideTargetID.PetButton, target, GuideTargetType.UI);
        return target;
    }

    [Fact]
    public void TapsReachTheHoleAlone()
    {
        var target = ShowTarget();
        var load = CoroutineProxy.Start(UIGuide.Initialize());
        Until("the overlay is there", () => load.IsDone);
        // The hole is cut around the registered target, so that has to exist first.
        UIGuide.Instance!.ShowMask(false, GuideTargetID.PetButton, 0);
        // The target reaches from 70 to 170 across and from -225 to -175 in height. So 60 is ten
        // to the left of it and -170 is five above it, and both meet the mask.
        Assert.Equal(("Target", "Left", "Top"), (HitAt(120, -200), HitAt(60, -200), HitAt(120, -170)));

        // The hole has to follow a target that moves, and one frame is enough for it. The old
        // place now lies under the lower part of the mask.
        target.LocalPosition = (-120, 300);
        Frame();
        Assert.Equal(("Target", "Bottom"), (HitAt(-120, 300), HitAt(120, -200)));
        var frame = UIGuide.Instance.Node.Find("Mask/Hole/Frame")!;
        // The frame keeps its size and is scaled to the target: 50 / 190 turns 190 into 50 and 380
        // into 100.
        Assert.Equal((new Vec2(380, 190), 50 / 190f), (frame.Size, frame.Scale.X));

        // With clicks off the frame itself catches the tap, and even the hole lets nothing
        // through.
        UIGuide.Instance.SetMaskCanClick(false);
        Assert.Equal("Frame", HitAt(-120, 300));
    }

    /// <summary>
    /// Takes a place counted from the middle of the screen, as LocalPosition is here, and adds half
    /// the screen for the hit test. Null means that nothing was hit.
    /// </summary>
    private static string? HitAt(float x, float y) => HitTest.At(new Vec2(x, y) + Screens.Size / 2)?.Name;

    /// <summary>A spin or a battle begins anew; what follows a battle does not repeat it.</summary>
    [Theory]
    [InlineData(5, 5)]
    [InlineData(15, 14)]
    [InlineData(23, 20)]
    [InlineData(24, 25)]
    [InlineData(38, 38)]
    public void GoesOnWhereThePlayerLeft(int left, int resumed)
    {
        // Progress is kept on the device, so it is wiped before and after, or other tests would
        // find it.
        DevicePrefs.DeleteAll();
        LogIn(1);
        NoviceGuideMgr.Instance.GuideStep = left;
        // Another player on the same device begins at step 1, and the first one must still find
        // his own step afterwards.
        LogIn(2);
        Assert.Equal(1, NoviceGuideMgr.Instance.GuideStep);
        LogIn(1);
        Assert.Equal(resumed, NoviceGuideMgr.Instance.GuideStep);
        DevicePrefs.DeleteAll();
    }

    /// <summary>Only the raid that the guide leads to always finds the cash king.</summary>
    [Fact]
    public void TheNextRaidIsAmongOtherNeighbours()
    {
        LogIn(1);
        Global.UserData.WheelInfoData = new WheelInfoData(null);
        // Fifty raids each are enough to see both outcomes in the free ones, while all the guided
        // ones must find the king.
        var (guided, free) = (Raids(step: 28), Raids(step: 42));
        Assert.All(guided, static raid => Assert.True(raid.IsFindCashKing));
        Assert.Contains(free, static raid => raid.IsFindCashKing);
        Assert.Contains(free, static raid => !raid.IsFindCashKing);
        // Kings are left out of the names, since they may turn up in both lists.
        Assert.Empty(Neighbours(guided).Intersect(Neighbours(free)));

        static List<StealResultData> Raids(int step)
        {
            NoviceGuideMgr.Instance.GuideStep = step;
            // The answer comes from the novice guide itself, which replies to the request by its
            // address; no server is asked.
            return [.. Enumerable.Range(0, 50).Select(static _ =>
                new StealResultData(NoviceGuideMgr.Instance.GetRespondResultByUrl("userweapon/steal", new WebForm { { "id", 1 } })["_d"]!["data"], 1, null))];
        }

        static IEnumerable<string> Neighbours(List<StealResultData> raids) =>
            raids.SelectMany(static raid => raid.TargetPlayerDataList).Where(static player => !player.IsCashKing).Select(static player => player.Name).Distinct();
    }

    /// <summary>
    /// Logging in means here: fresh user data for this id, and then the progress that was kept for
    /// it.
    /// </summary>
    private static void LogIn(int uid)
    {
        Global.UserData = new UserData { Uid = uid, IslandData = new IslandData(null, isSelf: true) };
        NoviceGuideMgr.Instance.RestoreGuideProgress();
    }
}
