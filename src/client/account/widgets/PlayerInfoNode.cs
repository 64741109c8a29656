/*
 * Fills a line with a player's avatar, name and star count, then dresses the star bar to suit the
 * player's picture frame. SetPlayerData does the first part at once and leaves the bar to a
 * coroutine, as the frame's pictures may have to be downloaded. _playerData ties the two together:
 * the coroutine compares it with the player it was started for, and a click hands it to the
 * callback.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A player's line: picture, name and stars, on a bar that belongs to the frame.</summary>
public sealed class PlayerInfoNode : Component
{
    private const int Attempts = 3;

    [Child("Avatar")] private PlayerAvatar _avatar = null!;
    [Child("StarBar")] private Image _starBg = null!;
    [Child("StarBar/Num")] private Text _starNum = null!;
    [Child("NameItem")] private NameItem _nameItem = null!;

    /// <summary>Missing where a line is only looked at.</summary>
    [Child("Button", Optional = true)] private Button? _button;

    private PlayerBaseData? _playerData;
    private Action<PlayerBaseData>? _onAvatarClickCallback;
    private Sprite? _usualStarBg;
    private float? _nameHeight;

    public PlayerAvatar Avatar => _avatar;

    protected override void Awake()
    {
        // Read before a frame's picture can replace it, so that SetPlayerData can go back to it.
        _usualStarBg = _starBg.Sprite;
        if (_button != null)
            _button.OnClick += OnAvatarClick;
    }

    private void OnAvatarClick()
    {
        if (_playerData != null)
            _onAvatarClickCallback?.Invoke(_playerData);
    }

    public void SetAvatarClickHandle(Action<PlayerBaseData>? callback) => _onAvatarClickCallback = callback;

    public void SetStarInfoVisible(bool visible) => _starBg.Node.SetActive(visible);

    /// <summary>A name that has nothing below it stands in the middle of the line.</summary>
    public void ShowNameAlone(bool isAlone)
    {
        SetStarInfoVisible(!isAlone);
        // The height from the layout is read once, before the first move; read again after the
        // name was centred, it would be 0. With a layout height of 12, a call with true and then
        // one with false give 0 and 12.
        _nameHeight ??= _nameItem.Node.AnchoredPosition.Y;
        _nameItem.Node.AnchoredPosition = (_nameItem.Node.AnchoredPosition.X, isAlone ? 0 : _nameHeight.Value);
    }

    public void SetPlayerData(PlayerBaseData playerData, bool hideIconWhenNotVip = true, int nameMaxLen = 8)
    {
        _playerData = playerData;
        _avatar.SetPlayerData(playerData);
        _nameItem.SetData(playerData, hideIconWhenNotVip, nameMaxLen);
        _starNum.Content = playerData.StarNum.ToString(CultureInfo.InvariantCulture);
        (_starNum.Color, _starBg.Sprite) = (Color.White, _usualStarBg);
        // The usual bar and a white number are in place by now, so a line used again for another
        // player does not keep the former one's bar while this loads, or when there is no frame.
        if (UserInfoMgr.Instance.GetPicFrameInfo(playerData.PicFrameId) is { } frame)
            CoroutineProxy.Start(SetStarBar(playerData, frame));
    }

    private IEnumerator SetStarBar(PlayerBaseData player, PicFrameData frame)
    {
        bool isPresent = false;
        yield return AvatarFrameAssetsMgr.Instance.DownloadAvatarFrameId(frame.Id, isHere => isPresent = isHere, 0, Attempts);
        // isPresent stays false unless the download reports success; the usual bar then remains.
        if (!isPresent)
            yield break;
        Sprite? sprite = null;
        yield return AvatarFrameAssetsMgr.LoadSprite(frame.Id, "StarBar", loaded => sprite = loaded);
        // The line may show another player by now.
        if (!this.IsAlive() || _playerData != player)
            yield break;
        if (sprite != null)
            _starBg.Sprite = sprite;
        _starNum.Color = Utils.HexValueToColor(frame.StarNumColor);
    }
}
