/*
 * Presents the UnlockEntranceData it is opened with in one of two views, chosen in Show by whether
 * the player's stars suffice. Both buttons share OnButton, which has ModuleUnlockMgr open the
 * feature if it is ready and then closes the window. _data links the opening to the click.
 */
namespace Snoutkin.Client;

/// <summary>Shows the feature that opens next: how many stars it takes, or that it can be opened now.</summary>
public sealed class ModuleUnlockPanel : UIWin
{
    [Child("Panel/CloseButton")] private Button _closeBtn = null!;
    [Child("Panel/Ribbon/Title")] private Text _titleText = null!;
    [Child("Panel/Content/Picture")] private Image _contentImg = null!;
    [Child("Panel/Content/Locked")] private Node _lockView = null!;
    [Child("Panel/Content/Locked/Price/Left")] private Text _starNumLeftTxt = null!;
    [Child("Panel/Content/Locked/Price/Right")] private Text _starNumRightTxt = null!;
    [Child("Panel/Content/Unlocked")] private Node _unlockView = null!;
    [Child("Panel/Content/Unlocked/Open")] private Button _openBtn = null!;
    [Child("Panel/Content/Desc")] private Text _descText = null!;
    [FromTemplate] private SpriteAtlas? spriteAtlas;

    private UnlockEntranceData? _data;

    protected override void OnAwake()
    {
        _closeBtn.OnClick += OnButton;
        _openBtn.OnClick += OnButton;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Other parameters give null: the texts stay as they are and the buttons only close.
        _data = openParams as UnlockEntranceData;
        if (_data != null)
            Show(_data);
    }

    private void Show(UnlockEntranceData data)
    {
        string title = Language.GetText("ModuleUnlock.Unlock.Title." + data.Mod);
        _titleText.Content = title;
        // Mod names the sprite as well as the two texts, so a new feature needs all three under
        // the same name.
        _contentImg.Sprite = spriteAtlas?.Get(data.Mod);
        _descText.Content = Language.GetText("ModuleUnlock.Unlock.Desc." + data.Mod);
        bool canUnlock = ModuleUnlockMgr.Instance.IsCanUnlock(data);
        _unlockView.SetActive(canUnlock);
        _lockView.SetActive(!canUnlock);
        // The price texts belong to the locked view alone.
        if (canUnlock)
            return;
        // The star stands between the two parts.
        var parts = StringUtils.FormatLanguage("ModuleUnlock.Unlock.Star.Tip", data.StarLimit, title).Split('|', 2);
        // "Collect 50|to open Pets" is cut at the first bar. A translation without one goes wholly
        // to the left, and the right is emptied.
        _starNumLeftTxt.Content = parts[0];
        _starNumRightTxt.Content = parts.ElementAtOrDefault(1) ?? "";
    }

    /// <summary>Closing a feature that is ready opens it, too.</summary>
    private void OnButton()
    {
        // The stars are compared again at the click, so a feature that became ready while the
        // window stood open is opened too.
        if (_data != null && ModuleUnlockMgr.Instance.IsCanUnlock(_data))
            ModuleUnlockMgr.Instance.UnlockModule(_data.Mod);
        // Does not wait for the server's answer, which ModuleUnlockMgr handles by itself.
        CloseWithoutParam();
    }
}
