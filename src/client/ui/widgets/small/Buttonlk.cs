namespace Snoutkin.Client;

/// <summary>Names the button of an item for the window that made it.</summary>
public sealed class Buttonlk : Component
{
    [Child("Button")] private Button m_Button = null!;

    public Button Button => m_Button;
}
