namespace Snoutkin.Client;

/// <summary>How the album works, in three pictures.</summary>
public sealed class UIGuardCardRulePanel : UIWin
{
    [Child("Panel/CloseButton")] private Button _closeBtn = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        _closeBtn.OnClick += CloseWithoutParam;
    }
}
