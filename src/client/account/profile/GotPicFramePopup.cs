/*
 * Shows the first frame of a reward list on the player's own avatar and, if asked, requests it
 * from the server as the worn one; the window closes at once and OnWorn finishes the change when
 * the answer comes.
 */
namespace Snoutkin.Client;

/// <summary>The player has won a frame, and can put it on at once.</summary>
public sealed class GotPicFramePopup : UIWin
{
    [Child("Panel/Content/Use")] private Button _useBtn = null!;
    [Child("Panel/Content/Confirm")] private Button _confirmBtn = null!;
    [Child("Panel/Content/Avatar")] private PlayerAvatar _avatar = null!;

    private int _frameId;

    protected override void OnAwake()
    {
        _useBtn.OnClick += OnUse;
        _confirmBtn.OnClick += CloseWithoutParam;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is not List<RewardItemData> { Count: > 0 } rewards)
        {
            CloseWithoutParam();
            return;
        }
        _frameId = rewards[0].SubKey;
        _avatar.UpdateHead(Global.UserData.HeadDefaultId, Global.UserData.HeadUrl);
        _avatar.SetPicFrame(_frameId);
        UserInfoMgr.Instance.GetPicFrameAll(null);
    }

    private void OnUse()
    {
        int id = _frameId;
        CoroutineProxy.Start(UserInfoMgr.RequestChangePicFrame(id, success => OnWorn(success, id)));
        CloseWithoutParam();
    }

    /// <summary>
    /// Runs after the window was told to close, so it uses only the id captured in OnUse; _frameId
    /// may belong to a later reward by then. A refusal leaves the worn frame and the red mark as
    /// they are.
    /// </summary>
    private static void OnWorn(bool success, int id)
    {
        if (!success)
            return;
        Global.UserData.PicFrameId = id;
        if (UserInfoMgr.Instance.GetPicFrameInfo(id) is { } frame)
            frame.IsRed = false;
        EventCenter.Invoke(EventNames.RefreshFrameRedDot);
    }
}
