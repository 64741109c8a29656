namespace Snoutkin.Client;

/// <summary>A window that needs nothing but a close button.</summary>
public class UISimpleWin : UIWin
{
    [Child("CloseButton")] protected Button _closeButton = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        _closeButton.OnClick += CloseWithoutParam;
    }
}
