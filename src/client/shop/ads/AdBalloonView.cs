/*
 * Flies a balloon across the screen in an endless loop and starts the BuildBall offer when it is
 * tapped. ShowView opens the window if the guide is over, the island is far enough and the offer
 * is open; after that a watcher shows or hides the button as the offer changes.
 */
namespace Snoutkin.Client;

/// <summary>The balloon over the island that offers a video for a reward.</summary>
public sealed class AdBalloonView : UIWin
{
    private const int FirstIsland = 4;
    private const float LegSeconds = 4, Margin = 50, Height = 200, Dip = 50;
    private const int Legs = 4;

    [Child("Ball")] private Node _ballTrans = null!;
    [Child("Ball/Button")] private Button _button = null!;

    private Tween? _tween;

    public static void ShowView()
    {
        if (!Global.IsNoviceGuide() && Global.UserData.IslandData.IslandId >= FirstIsland && SceneSubsidyMgr.Instance.IsTriggerEnable(SceneSubsidyNames.BuildBall))
            UIManager.Open(WinID.AdBalloonView);
    }

    public static void HideView() => UIManager.Instance.CloseWin(WinID.AdBalloonView);

    protected override void OnAwake()
    {
        base.OnAwake();
        // The watcher is called once right here, then at each change of the offer, so the button
        // needs no first state of its own.
        SceneSubsidyMgr.Instance.AddSceneSubsidyWatcher(SceneSubsidyNames.BuildBall, data => _button.Node.SetActive(data?.IsCanPopup() == true), _button.Node);
        _button.OnClick += static () => SceneSubsidyMgr.Instance.Trigger(SceneSubsidyNames.BuildBall);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        Fly();
    }

    protected override void OnWinDestroy()
    {
        base.OnWinDestroy();
        _tween?.Kill();
    }

    /// <summary>From right to left, up and down, and again.</summary>
    private void Fly()
    {
        _tween?.Kill();
        var start = new Vec2(Stage.CanvasWidth / 2f + Margin, Stage.CanvasHeight / 2f - Height);
        // On a canvas 1000 wide, x starts at 550 and each leg covers 1100 / 4 = 275, ending at
        // -550 after 16 seconds. Legs 1 and 3 end 50 off in height, 2 and 4 return.
        float step = (Stage.CanvasWidth + 2 * Margin) / Legs;
        _ballTrans.LocalPosition = start;
        _tween = Tween.Sequence(Enumerable.Range(1, Legs).Select(leg =>
            _ballTrans.LocalMoveTo(start - (leg * step, leg % 2 == 1 ? Dip : 0), LegSeconds, Ease.Linear))).OnEnd(Fly);
    }
}
