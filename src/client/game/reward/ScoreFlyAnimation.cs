/*
 * Flies icons to the entrance of an event. For ScoreFlyAnimation, SetImage sets the picture, layer
 * and starting point, and PlayFly then moves the icon from there along two curves, ending in
 * Arrive, which plays the hit and reports back. The shape of the way alternates through a static
 * counter shared by all icons. ScoreIconFlyAnimation is a simpler icon that moves itself to the
 * canvas, flies to a registered entrance and destroys itself.
 */
namespace Snoutkin.Client;

/// <summary>One icon of an event's points: shown with "+N" or small, then flown along drawn curves to its entrance.</summary>
public sealed class ScoreFlyAnimation : Component
{
    /// <summary>Seconds that the large icon flies.</summary>
    public const float FlyDuration = 0.6f;

    private const string ANI_APPEAR = "Appear", ANI_FADE = "Fade";
    private const string MoveX = "moveX{0}", MoveY = "moveY{0}", Scale = "scale", LastScale = "lastScale";
    private const int FirstOrder = 32, OtherOrder = 31;

    /// <summary>
    /// Shared by all instances, so icons sent one after another take different ways. It is 0 or 1
    /// and forms the end of the curve names.
    /// </summary>
    private static int s_moveType;

    [Child("Icon")] private Node _iconTran = null!;
    [Child("Icon")] private Group _iconTranCanvasGroup = null!;
    [Child("Icon")] private Canvas _iconCanvas = null!;
    [Child("Icon/Image")] private Image _iconImage = null!;
    [Child("Icon/Num")] private Text _addNumText = null!;
    [Child("Arrive")] private Node _arriveEffectGo = null!;
    [Child("Trail")] private Node _trailEffectGo = null!;
    [FromTemplate] private ClipPlayer? _showAnim = null;
    private readonly Dictionary<string, Curve> _dictCurve = [];
    private Vec2 _startPos = (0, 50);

    protected override void Awake()
    {
        _arriveEffectGo.SetActive(false);
        Node.Scale = 1;
        Node.Position = _startPos;
    }

    /// <param name="isFirst">The large icon with the number, over all others.</param>
    public void SetImage(Sprite? icon, bool isFirst, Vec2 startPos, int addNum)
    {
        (_startPos, Node.Position) = (startPos, startPos);
        // Undoes what Arrive left behind, the shown effect here and the transparent image through
        // the white colour below, so one icon can fly several times.
        _arriveEffectGo.SetActive(false);
        (_iconImage.Sprite, _iconImage.Color) = (icon, Color.White);
        _iconImage.SetNativeSize();
        _iconCanvas.SortingOrder = GameCanvasSortOrder.Popup + (isFirst ? FirstOrder : OtherOrder);
        _addNumText.Node.SetActive(isFirst);
        if (isFirst)
        {
            _iconImage.Node.Scale = 1;
            Node.SetAsLastSibling();
            _addNumText.Content = addNum < 1 ? "" : StringUtils.Format("+{0}", addNum);
        }
        else
        {
            // Just below the topmost sibling: with five children, this one included, it gets index
            // 3 and stays under the large icon at 4. Max covers an icon that is the only child.
            Node.SiblingIndex = Math.Max(0, Node.Parent!.Children.Count - 2);
        }
        Node.SetActive(true);
    }

    public void PlayIconAppearAni() => _showAnim?.Play(ANI_APPEAR);

    public void SetIconTranState(bool isIconShow)
    {
        _iconTran.SetActive(isIconShow);
        _iconTranCanvasGroup.Alpha = isIconShow ? 1 : 0;
    }

    /// <param name="onComplete">Once, whatever becomes of the icon.</param>
    /// <param name="isLast">The large icon: with a trail, and it lingers a second after its arrival.</param>
    public void PlayFly(Vec2 endPosition, float duration, Action? onComplete, bool isLast, bool isScaleAni, bool isLastDelay,
        Curve? curveX = null, Curve? curveY = null)
    {
        if (_showAnim == null)
        {
            // Without an animation player there is no flight, but the caller is still told, so it
            // does not wait for an end that never comes.
            onComplete?.Invoke();
            return;
        }
        if (isLast)
            _showAnim.Play(ANI_FADE);
        _trailEffectGo.SetActive(isLast);
        _addNumText.Node.SetActive(false);
        Node.Position = _startPos;
        var (across, up) = CurvesFor(endPosition, curveX, curveY);
        // Switched after CurvesFor has read it, so the next flight of any icon gets the other
        // shape.
        s_moveType = (s_moveType + 1) % 2;
        string scale = isLast ? LastScale : Scale;
        float progress = 0;
        Tween.Value(0, 1, duration, t =>
        {
            if (isScaleAni)
                _iconImage.Node.Scale = Evaluate(scale, progress);
            progress = t;
            // Each axis goes its own share of the way. From (0, 50) to (200, 450), curve values of
            // 0.25 and 0.5 give (50, 250).
            Node.Position = _startPos + (endPosition - _startPos) * new Vec2(Evaluate(across, progress), Evaluate(up, progress));
        }, Ease.InCubic, Node).OnGone(() => Arrive(endPosition, onComplete, isLast && isLastDelay));
    }

    /// <summary>Two shapes of the way take turns; upwards and downwards they are mirrored.</summary>
    private (Curve Across, Curve Up) CurvesFor(Vec2 end, Curve? curveX, Curve? curveY)
    {
        // Curves from the caller count only as a pair; if one is missing, both come from the
        // record.
        var a = curveX != null && curveY != null ? curveX : CurveOf(StringUtils.Format(MoveX, s_moveType));
        var b = curveX != null && curveY != null ? curveY : CurveOf(StringUtils.Format(MoveY, s_moveType));
        // For a target above the start the two curves change places between the axes; at equal
        // height they do not.
        return end.Y > _startPos.Y ? (b, a) : (a, b);
    }

    private void Arrive(Vec2 end, Action? onComplete, bool lingers)
    {
        // The flight can also end because the icon was destroyed. Then only the callback is run,
        // since the nodes may no longer be touched.
        if (!this.IsAlive())
        {
            onComplete?.Invoke();
            return;
        }
        AudioPlayer.PlayAt(AudioNames.PointHit, Node);
        _iconImage.Alpha = 0;
        _arriveEffectGo.SetActive(true);
        // Set exactly, whatever the curves give at their ends.
        Node.Position = end;
        // The extra second needs both isLast and isLastDelay; otherwise the delay is 0.
        Utils.DelayCall(onComplete, lingers ? 1 : 0);
    }

    private Curve CurveOf(string name)
    {
        // Each curve is fetched once per icon, as Evaluate may ask for the scale curve at every
        // step of the flight.
        if (!_dictCurve.TryGetValue(name, out var curve))
            _dictCurve[name] = curve = CurveRecord.GetActCollectionCurve(name);
        return curve;
    }

    public float Evaluate(string curveName, float progress) => Evaluate(CurveOf(curveName), progress);
    public static float Evaluate(Curve curve, float progress) => curve.At(progress);
}

/// <summary>An icon that flies by itself to the entrance of the star competition.</summary>
public sealed class ScoreIconFlyAnimation : Component
{
    /// <summary>Entrances that take part put themselves here.</summary>
    public static Node? DestTrans { get; set; }

    protected override void Awake()
    {
        // Position and scale are set after the change of parent, because they are relative to the
        // new one.
        Node.SetParent(Global.Canvas.Content.Node);
        Node.SetAsLastSibling();
        (Node.LocalPosition, Node.Scale) = (0, 1);
    }

    public void Show()
    {
        if (!DestTrans.IsAlive())
            return;
        // Held in a local, since another entrance may register itself during the flight.
        var entrance = DestTrans;
        CommonAnimationHelper.FlyArc(Node, entrance, 0).OnEnd(() =>
        {
            entrance.Get<MainEntranceItem_StarComp>()?.PlayReceiveAction();
            Node.Destroy();
        });
    }
}
