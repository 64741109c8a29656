/*
 * Shows a player's head picture and frame from the data last given to SetPlayerData, which it
 * keeps so that a change of SVIP state can be matched against the player on show.
 */
namespace Snoutkin.Client;

/// <summary>A player's picture in its frame.</summary>
public sealed class PlayerAvatar : Component
{
    [Child("Head")] private HeadImage _headImage = null!;
    [Child("Frame")] private HeadFrame _headFrame = null!;
    [Child("Crown", Optional = true)] private Node? _crown;

    private PlayerBaseData? _playerData;

    protected override void Awake() => this.Hear(EventNames.SVIPValueChange, OnSVIPValueChange);

    private void OnSVIPValueChange(object? isSVIP)
    {
        // The event does not say whose state changed, so the avatar compares its player's Uid with
        // the user's own; an argument other than true puts frame 0 in place.
        if (_playerData != null && _playerData.Uid == Global.UserData.Uid)
            _headFrame.SetData(isSVIP is true ? SVIPMgr.SVIPPicFrameId : 0);
    }

    public void SetPlayerData(PlayerBaseData playerData)
    {
        _playerData = playerData;
        UpdateHead(playerData.HeadDefaultId, playerData.HeadUrl);
        SetPicFrame(playerData.PicFrameId);
    }

    public void SetPicFrame(int picFrameId) => _headFrame.SetData(picFrameId);

    public void UpdateHead(int id, string? url) => _headImage.SetHead(id, url);

    public void SetCrownVisiable(bool visible) => _crown?.SetActive(visible);
}
