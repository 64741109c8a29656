/*
 * Asks before a mini shield goes to a part: confirming closes with true, cancelling without a
 * value. The atlas picture is shown first and replaced once the island's own has loaded, so atlas
 * should be set before opening.
 */
namespace Snoutkin.Client;

/// <summary>Asks whether the mini shield shall go to this part.</summary>
public sealed class MiniShieldUseConfirm : UIWin
{
    [Child("Panel/Content/Image")] private Image _image = null!;
    [Child("Panel/Content/Cancel")] private Button _cancelBtn = null!;
    [Child("Panel/Content/Confirm")] private Button _confirmBtn = null!;

    public SpriteAtlas? atlas { get; set; }

    protected override void OnAwake()
    {
        base.OnAwake();
        _cancelBtn.OnClick += CloseWithoutParam;
        _confirmBtn.OnClick += () => Close(true);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Without a part type the buttons still work, but the picture stays unchanged.
        if (openParams is not IslandPartType type)
            return;
        Show(atlas?.Get("BuildProtectImage" + (int)type));
        // Every island has parts of its own.
        if (IslandMgr.Instance.IslandAssetHelper is { } island && Global.UserData.IslandData.PartDataList.Find(part => part.Type == type && part.IsStanding) is { } own)
            StartRoutine(island.LoadIslandPart(own.PictureName, Show));
    }

    private void Show(Sprite? picture)
    {
        // A missing picture leaves the former one in place, so the atlas picture remains if
        // loading brings nothing.
        if (picture == null)
            return;
        _image.Sprite = picture;
        _image.SetNativeSize();
    }
}
