/*
 * Builds the list of frames and keeps the description of the chosen one up to date. Refresh asks
 * UserInfoMgr for the list; Build makes an item for each frame and then announces the worn frame
 * as selected, so a rebuild moves the selection back to it. ShowDesc starts a countdown for a
 * frame with time left, and when that runs out the event it raises leads to Refresh again.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>All frames, those of the player in colour, and how one comes by the chosen one.</summary>
public sealed class PicFrameView : Component
{
    private const string TimeIndent = "        ";

    [Child("Desc")] private Text _descText = null!;
    [Child("List/Content")] private Node _picFrameContainer = null!;
    [Child("Frame")] private Template _frameItem = null!;

    private List<PicFrameData> _frameList = [];
    private Routine? _countdown;

    protected override void Awake()
    {
        this.Hear(EventNames.SelectedItemEvent, OnItemSelected);
        this.Hear(EventNames.PicFrameDataChange, Refresh);
    }

    protected override void OnEnable() => Refresh(null);

    private void Refresh(object? _) => UserInfoMgr.Instance.GetPicFrameAll(Build);

    private void Build(List<PicFrameData> frames)
    {
        // The list may come after the view was closed or its tab left. It can be dropped then,
        // since OnEnable asks again.
        if (!this.IsAlive() || !Node.IsActive)
            return;
        _frameList = frames;
        _picFrameContainer.DestroyChildren();
        MoveToFront(SVIPMgr.SVIPPicFrameId);
        foreach (var frame in _frameList)
            _frameItem.Create<PicFrameItem>(_picFrameContainer).SetData(frame.Id, frame);
        int worn = Global.UserData.PicFrameId;
        ShowDesc(worn);
        // Raised after the items exist, because they learn from this event which of them is
        // chosen.
        EventCenter.Invoke(EventNames.SelectedItemEvent, new SelectedItemData(WidgetItemType.PicFrame, worn));
    }

    private void MoveToFront(int id)
    {
        if (_frameList.Find(frame => frame.Id == id) is not { } first)
            return;
        _frameList.Remove(first);
        _frameList.Insert(0, first);
    }

    private void OnItemSelected(object? args)
    {
        if (args is SelectedItemData item)
            ShowDesc(item.ItemIdx);
    }

    private void ShowDesc(int id)
    {
        Debug.Log(StringUtils.Format("itemIdx: {0}", id));
        if (_frameList.Find(frame => frame.Id == id) is not { } frame)
            return;
        _countdown?.Stop();
        if (frame.LeftTime < 1)
            SetDesc(frame, "");
        else
            _countdown = StartRoutine(CountDown(frame));
    }

    private IEnumerator CountDown(PicFrameData frame)
    {
        // Nothing here lowers LeftTime; the loop reads it afresh each second and relies on it
        // falling by itself.
        while (frame.LeftTime > 0)
        {
            SetDesc(frame, TimeIndent + Utils.SecondToHMS(frame.LeftTime));
            yield return Yielders.GetWaitForSeconds(1);
        }
        EventCenter.Invoke(EventNames.PicFrameDataChange);
    }

    private void SetDesc(PicFrameData frame, string time) =>
        _descText.Content = StringUtils.FormatLanguage(StringUtils.Format("UserProfile.Avatar_Frame_Desc{0}", frame.Id), time);
}
