namespace Snoutkin.Client;

/// <summary>Names the parts of a toggle for the windows that use it.</summary>
public sealed class ToggleAA : Component
{
    [Child] private Toggle m_Toggle = null!;
    [Child("Background", Optional = true)] private Image? m_Background;
    [Child("Mark", Optional = true)] private Image? m_Checkmark;
    [Child("Label", Optional = true)] private Text? m_Label;

    public Toggle Toggle => m_Toggle;
    public Image? Background => m_Background;
    public Image? Checkmark => m_Checkmark;
    public Text? Label => m_Label;
}

/// <summary>The same without a ground of its own.</summary>
public sealed class ToggleBB : Component
{
    [Child] private Toggle m_Toggle = null!;
    [Child("Mark", Optional = true)] private Image? m_Checkmark;
    [Child("Label", Optional = true)] private Text? m_Label;

    public Toggle Toggle => m_Toggle;
    public Image? Checkmark => m_Checkmark;
    public Text? Label => m_Label;
}
