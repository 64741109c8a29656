/*
 * Takes pictures of what guides draw, without running a real guide. The comic is started through
 * its panel; mask, finger, dialog, drag hand and appearing scenes are called one after another on
 * the overlay itself. Each is hidden or has ended before the next is shown, so that a picture
 * holds one effect only.
 */
using System.Collections;

namespace Snoutkin.Client.Tests;

/// <summary>Everything that guides put on the screen, once each.</summary>
public sealed class GuidePictureTests : MainSceneTest
{
    [Fact]
    public void TheOpeningComic()
    {
        Global.UserData.Guide = 0;
        CGPanel.Show();
        Seconds(4);
        SavePicture("guide/comic-1");
        Tap("Next");
        Seconds(4);
        SavePicture("guide/comic-2");
        // The test taps once only; after the second picture it just waits for the comic to end.
        Until("the comic is over", () => NoviceGuideMgr.Instance.IsCGComplete);
    }

    [Fact]
    public void MaskFingerAndMascotOverTheGame()
    {
        LoadWholeScene();
        // The overlay exists only once Initialize has run, so Instance is read after it.
        Run(GuideConfig.Instance.InitData());
        Run(UIGuide.Initialize());
        var overlay = UIGuide.Instance!;
        overlay.ShowMask(false, GuideTargetID.PlayButton, .6f);
        overlay.ShowFinger(GuideTargetID.PlayButton, 0);
        Seconds(.4f);
        SavePicture("guide/finger");
        overlay.HideFinger();
        overlay.ShowTopMask(GuideTargetID.Money, GuideTargetID.PlayButton);
        // Started and not run to its end, because the picture is taken while the dialog stands.
        CoroutineProxy.Start(overlay.ShowDialogBlock(GuideConfig.Instance.GetDialogConfigItem(1)!));
        Seconds(1);
        SavePicture("guide/dialog");
        overlay.HideDialog();
        overlay.HideTopMask();
        overlay.ShowDrag((-180, -200), (180, 100), 0);
        Seconds(1.3f);
        SavePicture("guide/drag");
        overlay.HideDrag();
        // Each animation is pictured part of the way through, after its own number of seconds, and
        // must be done before the next one starts.
        foreach (var (name, steps, seconds) in new (string, IEnumerator, float)[]
            { ("wheel-appears", overlay.PlayWheelAppearAnimation(), 1.6f), ("build-button-appears", overlay.PlayBuildButtonAppear(), .3f), ("island-appears", overlay.PlayIslandAppear(), .5f) })
        {
            var show = CoroutineProxy.Start(steps);
            Seconds(seconds);
            SavePicture("guide/" + name);
            Until(name + " ends", () => show.IsDone);
        }
        overlay.Hide();
        // The overlay is looked for one frame after Hide, when it must be gone.
        Frame();
        Assert.Null(UIGuide.Instance);
    }
}
