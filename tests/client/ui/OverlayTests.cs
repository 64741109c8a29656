/*
 * Checks what lies over the game's windows: toasts, tips, loading covers, clouds, masks and a
 * spinner. The constructor lays the ground, then a test shows an overlay, lets time pass with
 * Seconds, Frames or Until, and looks at what is left under the Info, Top or Popup canvas. Covers
 * are also judged by whether input is on again. Some tests destroy the overlay's nodes in
 * mid-show, as a logout does, and expect the next call to work all the same.
 */
using System.Collections;
using Snoutkin.Content;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class OverlayTests : InterfaceTest
{
    private static bool InputIsOn => GameStateMgr.Instance.InputEnabled;

    public OverlayTests() => ShowGround();

    /// <summary>
    /// A missing node gives an empty text instead of an error, so the waits in TimeOf can poll this
    /// before a toast comes and after it has gone.
    /// </summary>
    private string Toast => Find("Panel/Mask/Text")?.Get<Text>()?.Content ?? "";

    /// <summary>How long a toast stands, from the first to the last moment on the screen.</summary>
    private float TimeOf(string message)
    {
        Until($"\"{message}\" is there", () => Toast == message);
        double start = GameTime.Now;
        // Only the text is watched, so two equal toasts in a row would be measured as one long
        // one.
        Until($"\"{message}\" is gone", () => Toast != message);
        return (float)(GameTime.Now - start);
    }

    [Fact]
    public void ToastsHurryWhenOthersWait()
    {
        foreach (string text in (string[])["one", "two", "two", "three"])
            TopTip.Show(text);
        // Each toast that waits cuts the expected hold to a quarter: 2 seconds with none waiting,
        // .5 with one, .125 with two. The second "two" must be dropped, or "one" would have three
        // behind it and "two" would stand longer.
        Assert.Equal(.5f + .125f, TimeOf("one"), .08f);
        Assert.Equal(.5f + .5f, TimeOf("two"), .08f);
        Assert.Equal(.5f + 2, TimeOf("three"), .08f);
    }

    [Fact]
    public void AToastRunsItsActionOnceAndALongOneScrolls()
    {
        int taps = 0;
        TopTip.Show("Tap here", 2, () => taps++);
        Until("it is there", () => Sees("Tap here"));
        Seconds(.3f);
        SavePicture("toast");
        Tap("Panel/Click");
        Tap("Panel/Click");
        Assert.Equal(1, taps);

        const string news = "A very long piece of news that runs on and on across the whole bar until everybody has read it to the end";
        TopTip.Show(news);
        Until("the next one is there", () => Toast == news);
        // Taken as soon as the toast is there, before it has scrolled far; 1.6 seconds later the
        // text must be over 50 further left.
        float start = Find("Mask/Text")!.AnchoredPosition.X;
        Seconds(1.6f);
        Assert.True(Find("Mask/Text")!.AnchoredPosition.X < start - 50);
        SavePicture("toast-long");
    }

    [Fact]
    public void ToastsGoOnAfterALogoutTookTheirPlaceAway()
    {
        TopTip.Show("before");
        Until("it is there", () => Toast == "before");
        // Kills the tweens that would have ended the toast and destroys its node. "after" must
        // still come and stand the full .5 + 2 seconds, so the lost toast may not block the queue
        // or count as waiting.
        Tween.KillAll();
        Global.Canvas.Info.Node.DestroyChildren();
        TopTip.Show("after");
        Assert.Equal(2.5f, TimeOf("after"), .1f);
    }

    [Fact]
    public void ANoticeKeepsOnlyItsLastAction()
    {
        string done = "";
        BottomTip.Show("Marina attacked your island", () => done = "first");
        Seconds(.2f);
        // Comes while the first notice is still up. One node must remain, and its button must run
        // this action and not the first.
        BottomTip.Show("Marina attacked your island and broke the lighthouse. Take revenge?", () => done = "second");
        Seconds(1);
        Assert.Single(Global.Canvas.Info.Node.Children);
        SavePicture("bottom-tip");
        Tap("Confirm");
        Seconds(.4f);
        Assert.Equal(("second", 0), (done, Global.Canvas.Info.Node.Children.Count));
    }

    [Fact]
    public void TheThiefRunsAcrossTheScreen()
    {
        BottomTip.Show("Marina raided your island!");
        // No frame runs between the two calls, so Show must have put the tip under the canvas by
        // the time it returns.
        Global.Canvas.Info.Node.GetInChildren<BottomTip>()!.ShowAnimByStole();
        Seconds(.2f);
        SavePicture("thief-runs");
        Seconds(2);
        Assert.Single(Global.Canvas.Info.Node.Children);
    }

    [Fact]
    public void ASecondTipTakesTheFirstOnesPlace()
    {
        PopupTip.Show("This item is still locked");
        Seconds(1);
        SavePicture("popup-tip");
        PopupTip.Show("Not today");
        Seconds(.5f);
        Assert.Equal("Not today", TextOf("Content"));
        // Together with the half second above, this makes 2 seconds after the second call; by then
        // neither tip may be left.
        Seconds(1.5f);
        Assert.Empty(Global.Canvas.Info.Node.Children);
    }

    [Fact]
    public void TheLoadingMaskIsOneAndGoesWithWhatItWaitsFor()
    {
        var window = new Node("Window", Stage.Root).Add<CoroutineBehaviour>();
        bool hasCome = false;
        // Two waits for the same window share one mask: a coroutine of 30 seconds with a text, and
        // a condition without one. The text must survive the second call.
        UILoading.ShowLoading(window, Wait(30), new UILoadingData(UILoadingType.LoadAsset, "Fetching new cards: 40 %"));
        UILoading.ShowLoading(window, () => hasCome);
        Until("it is there", () => UILoading.Instance != null);
        Assert.Equal("Fetching new cards: 40 %", UILoading.Instance!.GetContentText()!.Content);
        Seconds(1);
        SavePicture("loading-mask");
        // Meets just the second wait. The 30 seconds of the first are not over, so the mask has to
        // stay.
        hasCome = true;
        Seconds(1);
        Assert.NotNull(UILoading.Instance);
        // Switching the window off ends its waits, and the mask must be gone at once, since no
        // frame runs before the check.
        window.Node.SetActive(false);
        Assert.Empty(Global.Canvas.Top.Node.Children);

        window.Node.SetActive(true);
        UILoading.ShowLoading(window, static () => false);
        // The condition is never met, so the mask can go only by a time limit of its own, which
        // must lie within 25 seconds.
        Until("an answer that does not come holds nobody for ever", () => UILoading.Instance == null, seconds: 25);

        static IEnumerator Wait(float seconds)
        {
            yield return Yielders.GetWaitForSeconds(seconds);
        }
    }

    [Fact]
    public void TheFullCoverGivesInputBackHoweverItEnds()
    {
        // Show must turn input off in its first step, because the check follows before any frame
        // has run.
        CoroutineProxy.Start(LoadingFullScreen.Show());
        Assert.False(InputIsOn);
        Until("it is there", () => Sees("Skeleton"));
        Seconds(.4f);
        SavePicture("loading-full");
        bool isHidden = false;
        CoroutineProxy.Start(LoadingFullScreen.Hide(() => isHidden = true));
        Seconds(.4f);
        Assert.Equal((true, true, 0), (isHidden, InputIsOn, Global.Canvas.Top.Node.Children.Count));

        // Hidden while it loads, and taken away by a logout.
        CoroutineProxy.Start(LoadingFullScreen.Show());
        // Starts before a frame has passed since Show, so Hide must cope with a cover that is not
        // there yet; otherwise the cover would appear later and keep input off.
        CoroutineProxy.Start(LoadingFullScreen.Hide());
        Seconds(1);
        Assert.Equal((true, 0), (InputIsOn, Global.Canvas.Top.Node.Children.Count));
        CoroutineProxy.Start(LoadingFullScreen.Show());
        Until("it is there again", () => Sees("Skeleton"));
        // Hide is not called here: the loss of the node alone has to give input back within two
        // frames.
        Global.Canvas.Top.Node.DestroyChildren();
        Frames(2);
        Assert.True(InputIsOn);
    }

    [Fact]
    public void CloudsCloseWaitAndPart()
    {
        var steps = new List<string>();
        ScreenTransitionCloud.ShowCloud(() => steps.Add("covered"));
        // Asked for while the clouds are still closing, so it has to wait its turn. The callbacks
        // share one list, and its length tells the later waits how far things have come.
        ScreenTransitionCloud.HideCloud(() => steps.Add("parting"));
        Until("they are there", () => Sees("Skeleton"));
        SavePicture("clouds-closing");
        Until("covered", () => steps.Contains("covered"));
        Until("parting", () => steps.Count == 2);
        Until("gone", () => Global.Canvas.Top.Node.Children.Count == 0);

        ScreenTransitionCloud.ShowCloud(() => steps.Add("again"));
        Until("covered again", () => steps.Count == 3);
        SavePicture("clouds-closed");
        // Destroys closed clouds that nobody has told to part. The next ShowCloud must build new
        // ones and still call back, which brings the list to four steps.
        Global.Canvas.Top.Node.DestroyChildren();
        Frames(2);
        ScreenTransitionCloud.ShowCloud(() => steps.Add("after a logout"));
        Until("a new session has clouds too", () => steps.Count == 4);
    }

    [Fact]
    public void EveryPressOnAButtonIsHeard()
    {
        var button = BuiltContent.ReadTemplate("Buttons", "<Use block=\"Button\" name=\"Go\" text=\"Go\"/>"u8.ToArray()).Create(Global.Canvas.Popup.Node);
        Frame();
        // The result of Play serves as a running number. The last call must give 6 more than this
        // one: itself and five sounds from the gestures in between.
        int sounds = AudioPlayer.Play("none");
        var place = PlaceOf(button);
        Press(place);
        MoveTo(place + (0, 400));
        MoveTo(place);
        Release(place);
        Tap("Go");
        // The tap on the switched-off button is part of the count too.
        button.Get<Button>()!.Interactable = false;
        Tap("Go");
        Assert.Equal(sounds + 6, AudioPlayer.Play("none"));
    }

    [Fact]
    public void TheBlackMaskGoesWithTheLastWhoAskedForIt()
    {
        var node = new Node("Mask", Global.Canvas.Popup.Node);
        var image = node.Add<Image>();
        var mask = node.Add<BlackMask>();
        BlackMask.Active(true);
        BlackMask.Active(true);
        // Two have asked and one has let go, so one request is left and the mask must still be at
        // its full .8.
        BlackMask.Active(false);
        Seconds(.4f);
        Assert.Equal((true, .8f), (mask.visible, MathF.Round(image.Alpha, 2)));
        BlackMask.Active(false);
        // One release more than there were requests: 2 - 3 must stop at 0. Were the count to fall
        // to -1, the single request at the end would bring it just to 0 and show nothing.
        BlackMask.Active(false);
        Seconds(.8f);
        Assert.Equal((0, false), (image.Alpha, image.Enabled));
        BlackMask.Active(true);
        Assert.True(mask.visible);
    }

    [Fact]
    public void ASpinnerShowsOnlyInALongWait()
    {
        var node = BuiltContent.ReadTemplate(Path.Combine(Folders.Repository, "tests/client/ui/Templates/Notices.xml")).Create(Global.Canvas.Popup.Node);
        Get<MsgBubble>("Bubble").PlayAppearAnim(.1f);
        Seconds(.5f);
        Assert.False(Sees("Spinner/Coin"));
        Assert.Equal(Vec2.One, Find("Bubble")!.Scale);
        // Switching the node off and on must start the wait again. The coin is still hidden .7
        // seconds later, though 1.2 have passed since the node was made, and is there after .9.
        node.SetActive(false);
        node.SetActive(true);
        Seconds(.7f);
        Assert.False(Sees("Spinner/Coin"));
        Seconds(.2f);
        Assert.True(Sees("Spinner/Coin"));
        SavePicture("spinner-and-bubble");
    }

    [Fact]
    public void TheCoverOfALogoutHoldsInputOff()
    {
        var cover = Global.Assets.LogoutLoadingPrefab!.Create(Global.Canvas.Top.Node);
        Seconds(.5f);
        Assert.False(InputIsOn);
        SavePicture("logout-loading");
        // The cover holds input off as long as it exists, so destroying it must be enough to turn
        // input on.
        cover.Destroy();
        Frame();
        Assert.True(InputIsOn);
    }

    [Fact]
    public void ATapAnywhereClosesATip()
    {
        int taps = 0;
        var tip = new Node("Tip", Global.Canvas.Top.Node) { AnchoredPosition = (180, -300), SizeDelta = (100, 100) };
        var mask = tip.Add<TipMask>();
        mask.SetOnClickCallback(() => taps++);
        mask.SetStatus(true);
        Seconds(.2f);
        Tap(new Vec2(20, 1120));
        // The same point is tapped with the mask on and then off; the count stays at 1 because the
        // callback may run only while the mask is on.
        mask.SetStatus(false);
        Tap(new Vec2(20, 1120));
        Assert.Equal(1, taps);
    }
}
