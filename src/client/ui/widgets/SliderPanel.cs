/*
 * Slides a panel between its resting place and one panel height above it, and insets panels on
 * wide screens. Every position is computed from the resting place that Measure records once, so
 * whatever moves the panel calls Measure first. SetVisible starts two tweens, one for the stretch
 * and one for the slide, which feed the setters values from 0 to 1. The adaptiver works on its
 * own, once, in Awake.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A panel that drops into view from above its place, stretching on the way, and rolls back up.</summary>
public sealed class SliderPanel : Component
{
    private const string ShowSound = "Assets/Audio/Common/PanelShow";
    private const string HideSound = "Assets/Audio/Common/PanelHide";
    private const float SlideDelay = 0.2f, SlideSeconds = 0.23f, StretchSeconds = 0.67f;

    private float panelHeight;
    private Vec2 showPosition;
    private bool _hasMeasured;

    [Child("Head", Optional = true)] public Node? head;

    /// <summary>Switches its own object on when it starts to show and off when it is gone.</summary>
    public bool autoActive { get; set; }
    public bool visible { get; private set; }
    public Node rectTransform => Node;

    protected override void Awake() => Measure();

    private void Measure()
    {
        // A second run would take the raised position for the resting one: with height 300 and
        // rest at 0, the panel would go up to 600.
        if (_hasMeasured)
            return;
        _hasMeasured = true;
        panelHeight = Node.Height;
        showPosition = Node.LocalPosition;
        Node.LocalPosition = showPosition + (0, panelHeight);
    }

    public IEnumerator Show() => SetVisible(true, true);
    public IEnumerator Hide() => SetVisible(false, true);

    /// <summary>
    /// As an iterator it changes nothing until a routine runs it.
    /// </summary>
    public IEnumerator SetVisible(bool visible, bool animation)
    {
        if (this.visible == visible)
            yield break;
        Measure();
        this.visible = visible;
        if (autoActive)
            Node.SetActive(true);
        if (animation)
        {
            AudioPlayer.Play(visible ? ShowSound : HideSound);
            Tween.Value(0f, 1f, StretchSeconds, visible ? ShowScaleSetter : HideScaleSetter, Ease.Linear, Node);
            // Waits for the slide alone, which ends after 0.2 + 0.23 = 0.43 seconds, while the
            // stretch takes 0.67.
            yield return Tween.Value(0f, 1f, SlideSeconds, visible ? ShowPosSetter : HidePosSetter, Ease.Linear, Node).After(SlideDelay);
        }
        else
        {
            Node.LocalPosition = visible ? showPosition : showPosition + (0, panelHeight);
        }
        // Reads the property, not the parameter, so a state that was changed during the slide
        // decides.
        if (autoActive)
            Node.SetActive(this.visible);
    }

    /// <summary>At once, whatever it is doing.</summary>
    public void PutAway()
    {
        // A slide still running would move the panel again after it was put away.
        Tween.KillOf(Node);
        Measure();
        (visible, Node.LocalPosition) = (false, showPosition + (0, panelHeight));
    }

    public void ShowPosSetter(float value) => Node.LocalPosition = showPosition + (0, panelHeight * (1 - value));
    public void HidePosSetter(float value) => Node.LocalPosition = showPosition + (0, panelHeight * value);
    public void ShowScaleSetter(float value) => Stretch("sliderPanelShow", "sliderHeadShow", value);
    public void HideScaleSetter(float value) => Stretch("sliderPanelHide", "sliderHeadHide", value);

    private void Stretch(string panelCurve, string headCurve, float value)
    {
        Node.Scale = (Node.Scale.X, CurveRecord.GetCurve(panelCurve).At(value));
        if (head != null)
            head.Scale = (Node.Scale.X, CurveRecord.GetCurve(headCurve).At(value));
    }
}

/// <summary>Insets a panel on screens that are wider than the design.</summary>
public sealed class SliderPanelAdaptiver : Component
{
    public Vec2 targetResolution { get; set; } = (768, 1024);
    public float targetLeft { get; set; } = 46;
    public float targetTop { get; set; } = 32;
    public float targetRight { get; set; } = 46;
    public float targetBottom { get; set; } = 16;

    protected override void Awake()
    {
        var (design, screen) = (GameConfig.ReferenceResolution, Utils.GetResolution());
        float narrow = design.X / design.Y, wide = targetResolution.X / targetResolution.Y;
        // 0 at the design's ratio or narrower, 1 at the target's or wider: between 0.5 and 0.75, a
        // screen of 0.6 gives 0.1 / 0.25 = 0.4. Clamp throws if the target is narrower than the
        // design.
        float t = Math.Clamp((Math.Clamp(screen.X / screen.Y, narrow, wide) - narrow) / (wide - narrow), 0, 1);
        if (t <= 0)
            return;
        // The edges' distances from the anchors, as the template has them, move towards the goal.
        var min = Node.AnchoredPosition - Node.Pivot * Node.SizeDelta;
        var max = min + Node.SizeDelta;
        min = Vec2.Lerp(min, (targetLeft, targetBottom), t);
        max = Vec2.Lerp(max, (-targetRight, -targetTop), t);
        // The size comes first because the position is derived from the new size.
        Node.SizeDelta = max - min;
        Node.AnchoredPosition = min + Node.Pivot * Node.SizeDelta;
    }
}
