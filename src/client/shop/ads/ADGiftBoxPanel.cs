/*
 * Draws the gift boxes from what ADGiftBoxMgr already holds, then asks the server and draws them
 * again when the answer comes while the window is still open. Each view gets just a box's name and
 * reads the rest from the manager. Closing lets the activity renew its notice.
 */
namespace Snoutkin.Client;

/// <summary>The two boxes that open for a film.</summary>
public sealed class ADGiftBoxPanel : UIWin
{
    private static readonly string[] _giftboxNames = [SceneSubsidyNames.ADGiftBox1, SceneSubsidyNames.ADGiftBox2];

    [Child("Panel/CloseButton")] private Button _closeBtn = null!;
    [Child("Panel/Content/Box1")] private ADGiftBoxView _first = null!;
    [Child("Panel/Content/Box2")] private ADGiftBoxView _second = null!;

    /// <summary>
    /// Built anew on each read; its order must match _giftboxNames, since Init pairs them by index.
    /// </summary>
    private ADGiftBoxView[] _giftboxView => [_first, _second];

    protected override void OnAwake()
    {
        base.OnAwake();
        _closeBtn.OnClick += OnClosePanel;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        Init();
        // The answer to the last film may be lost, or still on its way.
        ADGiftBoxMgr.Instance.GetADGiftBoxDetail(_ =>
        {
            if (this.IsAlive() && IsOpened)
                Init();
        });
    }

    private void Init()
    {
        for (int i = 0; i < _giftboxNames.Length; i++)
            _giftboxView[i].SetData(_giftboxNames[i]);
    }

    public override void HandlerForBackButton() => OnClosePanel();

    private void OnClosePanel()
    {
        CloseWithoutParam();
        ADGiftBoxMgr.Activity?.UpdateNotice();
    }
}
