namespace Snoutkin.Client;

/// <summary>A window that needs nothing but a close button.</summary>
public class UISimpleWin : UIWin
{
}
