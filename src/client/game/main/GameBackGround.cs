using System.Collections;

namespace Snoutkin.Client;

/// <summary>
/// The sea and the sky behind everything, wider than the screen: the wheel's part at 0, the island's at -1030.
/// Before it drifts a band of clouds, which the map pulls along.
/// </summary>
public sealed class GameBackGround : Component
{
    private const string TemplatePath = "Assets/GameBackground/GameBg";
    private const float CloudWith = 1023.5f, IslandX = -1030, LeftEnd = -1280, RightMargin = 20;
    private const float ToIslandSeconds = 1.2f, ToWheelSeconds = 0.8f, MapSeconds = 0.75f, MapDrop = 120;

    private static GameBackGround? s_instance;

    [FromTemplate] private Sprite? _hiSpeedSprite = null;
    [Child("Panel/Content/CloudNode")] private Node _cloudNodeTrans = null!;
    // The left one of the two and the right one; a wrap of the band exchanges them.
    [Child("Panel/Content/CloudNode/Cloud1")] private Node _cloud1 = null!;
    [Child("Panel/Content/CloudNode/Cloud2")] private Node _cloud2 = null!;
    [Child("Panel/Content/Island/Mascot")] private Node _swimmer = null!;
    private ShakeAnimator _shakeAnim = null!;
    private readonly GameState _swimmerVisible = new(true, "SwimmerVisible");
    private Vec2 _cloudNodeOriginPosition, _cloud1OriginLocalPosition, _cloud2OriginLocalPosition;

    public static GameBackGround? Instance => s_instance.IsAlive() ? s_instance : null;

    public static IEnumerator LoadAssetAndCreate()
    {
        var request = GameAssetsManager.LoadAsset<Template>(TemplatePath);
        yield return Wait.Until(request.IsLoadComplete);
        if (request.GetAsset(0) is Template template)
            template.Create(Global.Canvas.Scene.Node);
        else
            Debug.LogError("[GameBackGround] there is no background: " + TemplatePath);
    }

    protected override void Awake()
    {
        Instance?.Node.Destroy();
        s_instance = this;
        _shakeAnim = Node.GetOrAdd<ShakeAnimator>();
        _cloudNodeOriginPosition = _cloudNodeTrans.LocalPosition;
        (_cloud1OriginLocalPosition, _cloud2OriginLocalPosition) = (_cloud1.LocalPosition, _cloud2.LocalPosition);
    }

    public IEnumerator PlaySwitchWheelToIslandAnimat(Action? completeCallback)
    {
        _cloud2.SetActive(true);
        ShowHiSpeed(ToIslandSeconds);
        yield return PlayTweenAnimat(ToIslandSeconds, IslandX);
        _cloud1.SetActive(false);
        completeCallback?.Invoke();
    }

    public void PlaySwitchWheelToIslandAnimatImmediately(Action? completeCallback)
    {
        _cloud2.SetActive(true);
        Node.LocalPosition = (IslandX, Node.LocalPosition.Y);
        _cloud1.SetActive(false);
        completeCallback?.Invoke();
    }

    public IEnumerator PlaySwitchIslandToWheelAnimat(Action? completeCallback)
    {
        _cloud1.SetActive(true);
        ShowHiSpeed(ToWheelSeconds);
        yield return PlayTweenAnimat(ToWheelSeconds, 0);
        _cloud2.SetActive(false);
        completeCallback?.Invoke();
    }

    public IEnumerator PlaySwitchToMap(Action? completeCallback)
    {
        yield return _cloudNodeTrans.LocalMoveTo(_cloudNodeOriginPosition - (0, MapDrop), MapSeconds, Ease.OutSine);
        completeCallback?.Invoke();
    }

    public IEnumerator PlayMapBack(Action? completeCallback)
    {
        Utils.DelayCall(ResetCloudPosition, 0.35f);
        yield return _cloudNodeTrans.LocalMoveTo(_cloudNodeOriginPosition, MapSeconds, Ease.OutSine);
        completeCallback?.Invoke();
    }

    /// <summary>Flies over in an arc. The curve starts anew from wherever the last frame has led to, which makes it soft at the start.</summary>
    public IEnumerator PlayTweenAnimat(float time, float destPosX)
    {
        var start = Node.LocalPosition;
        float height = 960 / Global.CanvasSize.Y * 1024;
        Vec2[] way = [start, start + (0, height), (destPosX, start.Y + height), (destPosX, start.Y)];
        yield return Tween.Value(0, 1, time, t =>
        {
            way[0] = Node.LocalPosition;
            Node.LocalPosition = Bezier.GetPoint(way[0], way[1], way[2], way[3], t);
        }, Ease.InOutSine, Node);
        Node.LocalPosition = way[^1];
    }

    /// <summary>Pulls the endless band of clouds; the image that leaves on one side comes back on the other.</summary>
    public void MoveClouds(float distance)
    {
        _cloud1.AnchoredPosition += (distance, 0);
        _cloud2.AnchoredPosition += (distance, 0);
        _cloud1.SetActive(true);
        _cloud2.SetActive(true);
        var scene = Global.Canvas.Scene.Node;
        if (distance > 0 && scene.WorldToLocal(_cloud2.Position).X > Global.CanvasSize.X + RightMargin)
            _cloud2.LocalPosition = (_cloud1.LocalPosition.X - CloudWith, _cloud2.LocalPosition.Y);
        else if (distance < 0 && scene.WorldToLocal(_cloud1.Position).X < LeftEnd)
            _cloud1.LocalPosition = (_cloud2.LocalPosition.X + CloudWith, _cloud1.LocalPosition.Y);
        else
            return;
        _cloud2.SetAsFirstSibling();
        _cloud1.SetAsLastSibling();
        (_cloud1, _cloud2) = (_cloud2, _cloud1);
    }

    public void ResetCloudPosition() =>
        (_cloud1.LocalPosition, _cloud2.LocalPosition) = (_cloud1OriginLocalPosition, _cloud2OriginLocalPosition);

    /// <summary>Speed lines that flicker over the scene, behind whatever talks to the player.</summary>
    public void ShowHiSpeed(float time)
    {
        var lines = new Node("HiSpeed", Global.Canvas.Top.Node) { Scale = 1.25f };
        lines.SetAsFirstSibling();
        var image = lines.Add<Image>();
        (image.Sprite, image.RaycastTarget) = (_hiSpeedSprite, false);
        image.SetNativeSize();
        var flicker = Tween.Sequence(Tween.Call(() => lines.Rotation -= 8), Tween.Wait(0.03f)).Loop();
        Utils.DelayCall(() =>
        {
            flicker.Kill();
            lines.Destroy();
        }, time);
    }

    /// <summary>The snoutkin that swims before the island; there is only one of it.</summary>
    public void ShowSwimmer(bool show, GameStateChannel channel)
    {
        _swimmerVisible.SetValue(show, channel);
        _swimmer.SetActive(_swimmerVisible);
    }

    public void Shake() => _shakeAnim.ShakeUpAndDown();
}
