/*
 * Two kinds of selectable item, which store their index in SetData and compare it in UpdateStatus
 * with the item that a selection names. Each ignores selections of another type, so heads, flags
 * and frames can share one event.
 */
namespace Snoutkin.Client;

/// <summary>One of the game's own pictures to choose.</summary>
public sealed class AvatarItem : SelectedBaseItem
{
    [Child("Avatar")] private PlayerAvatar _avatar = null!;

    protected override void Awake()
    {
        _itemType = WidgetItemType.Avatar;
        base.Awake();
    }

    public override void SetData(int index)
    {
        _itemIdx = index;
        _avatar.UpdateHead(index, "");
    }

    public override void UpdateStatus(SelectedItemData? data)
    {
        if (data?.ItemType == WidgetItemType.Avatar)
            OnSelectedHandler(data.ItemIdx == _itemIdx);
    }
}

/// <summary>One frame to choose. Looking at a new one is enough for it to be new no more.</summary>
public sealed class PicFrameItem : SelectedBaseItem
{
    [Child] private Image _bgImg = null!;
    [Child("Frame")] private HeadFrame _headFrame = null!;
    [Child("New")] private Node _newIcon = null!;
    [Child("Lock")] private Node _lockIcon = null!;

    /// <summary>At rest, and chosen.</summary>
    [FromTemplate] private Sprite[] _bgSprites = [];

    private PicFrameData? _data;

    protected override void Awake()
    {
        _itemType = WidgetItemType.PicFrame;
        base.Awake();
    }

    public void SetData(int id, PicFrameData data)
    {
        (_itemIdx, _data) = (id, data);
        _headFrame.SetData(id);
        _newIcon.SetActive(data.IsRed);
        _lockIcon.SetActive(!data.IsUnLocked);
    }

    public override void UpdateStatus(SelectedItemData? data)
    {
        // Also leaves when data is null. _data is null until SetData has run, and before that
        // there is no lock or red mark to go by.
        if (data?.ItemType != WidgetItemType.PicFrame || _data == null)
            return;
        bool isChosen = data.ItemIdx == _itemIdx;
        // A locked frame that is chosen gets the chosen background but is passed on as not
        // selected.
        OnSelectedHandler(isChosen && _data.IsUnLocked);
        _bgImg.Sprite = _bgSprites[isChosen ? 1 : 0];
        if (isChosen && _data.IsRed)
            LookAtNew(_data);
    }

    private void LookAtNew(PicFrameData data)
    {
        // Cleared before the request goes out, so that choosing the frame again does not send it
        // twice; nothing here waits for the answer.
        data.IsRed = false;
        _newIcon.SetActive(false);
        CoroutineProxy.Start(UserInfoMgr.RequestChangeRed(data.Id, null));
        EventCenter.Invoke(EventNames.RefreshFrameRedDot);
    }
}
