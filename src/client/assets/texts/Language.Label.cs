namespace Snoutkin.Client;

// Beside a text label: puts the words of its key there, in the language's font and with the label's effects. How a label
// looks is otherwise the template's business, so an effect that is not set here leaves the template's own alone.
public sealed partial class Language : Component
{
    /// <summary>Thai letters stack their marks: a line needs that much more than the font's size.</summary>
    private const float ThaiLineSpace = 12, ThaiMargin = 5;

    private const string SizeTag = "<size=", SizeEnd = "</size>";

    public string key = "";
    public bool wrap;

    /// <summary>The label keeps its size and the way it breaks.</summary>
    public bool dontChangeOverFlow;

    public TextEffect.ShadowEffectType shadowEffectType;
    public Color shadowColor = Color.White;
    public TextEffect.OutlineEffectType outlineEffectType;
    public Color outlineColor = Color.White;
    public TextEffect.GradientEffectType gradientEffectType;
    public Color gradientColor0 = Color.White, gradientColor1 = Color.White;
    public FontName fontName = FontName.TitleFont;

    private Text? _text;

    private Shadow Shadow => Node.GetOrAdd<Shadow>();
    private Outline Outline => Node.GetOrAdd<Outline>();
    private Gradient Gradient => Node.GetOrAdd<Gradient>();

    protected override void Awake()
    {
        _text = Get<Text>();
        Refresh();
        // Fonts load once for the whole run: later labels have them from the start.
        if (s_numberFont == null)
            EventCenter.AddListener(EventNames.FontReloaded, OnFontReloaded);
    }

    protected override void OnDestroy() => EventCenter.RemoveListener(EventNames.FontReloaded, OnFontReloaded);

    private void OnFontReloaded(object? _) => Refresh();

    private void Refresh()
    {
        Initialize();
        SetFont();
        RefreshEffect();
        key = key.Trim();
        if (_text == null)
            return;
        if (wrap && !dontChangeOverFlow)
            _text.Wrap = true;
        if (key.Length > 0)
            SetText(_text, IsKey(key) ? GetText(key, true) : key);
        if (!dontChangeOverFlow && !_text.BestFit && CurrentLanguage == SupportedLanguages.Thai)
            MakeRoomForThai(_text);
    }

    /// <summary>Keys have dots and no blanks; anything else in a template is meant as it stands, such as an amount.</summary>
    private static bool IsKey(string text) => text.Contains('.') && !text.Contains(' ');

    /// <summary>A text that is all in one size tag sets the label's own size.</summary>
    private static void SetText(Text label, string text)
    {
        int end = text.IndexOf('>');
        if (text.StartsWith(SizeTag, StringComparison.Ordinal) && text.EndsWith(SizeEnd, StringComparison.Ordinal)
            && int.TryParse(text[SizeTag.Length..end], out int size) && size > 0)
            label.FontSize = size;
        label.Content = text;
    }

    private static void MakeRoomForThai(Text label)
    {
        float height = label.Node.Height, need = label.FontSize + ThaiLineSpace;
        if (label.PreferredHeight <= height && need <= height)
            return;
        label.Node.Height = Math.Max(need, height + ThaiMargin);
        label.Alignment = (TextAnchor)((int)TextAnchor.LowerLeft + (int)label.Alignment % 3);
    }

    public void SetFont()
    {
        var font = fontName == FontName.TitleFont ? s_titleFont : s_numberFont;
        if (font != null && _text != null && font != (_text.Font ?? Font.Default))
            _text.Font = font;
    }

    public void RefreshEffect()
    {
        if (gradientEffectType != TextEffect.GradientEffectType.None)
            SetGradientEffect(gradientEffectType, gradientColor0, gradientColor1);
        if (shadowEffectType != TextEffect.ShadowEffectType.None)
            SetShadowEffect(shadowEffectType, shadowColor);
        if (outlineEffectType != TextEffect.OutlineEffectType.None)
            SetOutlineEffect(outlineEffectType, outlineColor);
    }

    /// <param name="color">For the type Custom; the others have colours of their own.</param>
    public void SetShadowEffect(TextEffect.ShadowEffectType type, Color color)
    {
        shadowEffectType = type;
        if (!Switch<Shadow>(type != TextEffect.ShadowEffectType.None))
            return;
        Shadow.Color = type == TextEffect.ShadowEffectType.Custom ? color : TextEffect.GetShadowEffectColor(type);
        Shadow.Distance = GetShadowDistance(_text!.FontSize);
    }

    /// <inheritdoc cref="SetShadowEffect"/>
    public void SetOutlineEffect(TextEffect.OutlineEffectType type, Color color)
    {
        outlineEffectType = type;
        if (!Switch<Outline>(type != TextEffect.OutlineEffectType.None))
            return;
        Outline.Color = type == TextEffect.OutlineEffectType.Custom ? color : TextEffect.GetOutlineEffectColor(type);
        // Half of the line lies under the letter.
        Outline.Width = 2 * GetOutlineDistance(_text!.FontSize, 1).X;
    }

    /// <inheritdoc cref="SetShadowEffect"/>
    public void SetGradientEffect(TextEffect.GradientEffectType type, Color color0, Color color1)
    {
        gradientEffectType = type;
        if (!Switch<Gradient>(type != TextEffect.GradientEffectType.None))
            return;
        var colors = type == TextEffect.GradientEffectType.Custom ? new TextEffect.GradientEffectColor(color0, color1) : TextEffect.GetGradientEffectColor(type);
        (Gradient.Top, Gradient.Middle, Gradient.Bottom) = (colors.Color0, null, colors.Color1);
    }

    /// <summary>Switches an effect of the label; one that was never there is not made to be switched off.</summary>
    private bool Switch<T>(bool isOn) where T : TextDecoration, new()
    {
        if (_text == null)
            return false;
        if (isOn)
            Node.GetOrAdd<T>().Enabled = true;
        else if (Get<T>() is { } effect)
            effect.Enabled = false;
        return isOn;
    }

    public static Vec2 GetShadowDistance(float fontSize)
    {
        float f = Math.Clamp(fontSize * 0.03125f, 0.5f, 1.5f);
        return (-1.1f * f, -1.5f * f * 1.1f);
    }

    public static Vec2 GetOutlineDistance(float fontSize, float rate)
    {
        float f = Math.Clamp(fontSize / 30, 1, 2);
        return (f * rate, f * rate);
    }
}
