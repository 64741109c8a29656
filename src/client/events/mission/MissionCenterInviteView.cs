/*
 * Offers an invitation by Facebook or Messenger, each with a preview of its reward. SetContent
 * picks the channels from InviteMgr whenever the view is enabled or InviteInfo is raised, and
 * SetButtonStatus draws them. A click sends the channel held at that moment, then redraws the
 * buttons if the view still exists.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Brings people into the game who do not play yet.</summary>
public sealed class MissionCenterInviteView : Component
{
    [Child("Facebook")] private Button _facebookBtn = null!;
    [Child("Messenger")] private Button _messengerBtn = null!;
    [Child("Facebook/Reward")] private RewardPreviewItem _fbRewardPreview = null!;
    [Child("Messenger/Reward")] private RewardPreviewItem _msgRewardPreview = null!;

    private InviteChanelData? _fbChanelData, _msgChanelData;

    protected override void Awake()
    {
        _facebookBtn.OnClick += () => Invite(_fbChanelData);
        _messengerBtn.OnClick += () => Invite(_msgChanelData);
        this.Hear(EventNames.InviteInfo, _ => SetContent());
    }

    protected override void OnEnable() => SetContent();

    /// <summary>The invitation and its reward belong to the session: the window may close.</summary>
    private void Invite(InviteChanelData? channel)
    {
        if (channel != null)
            CoroutineProxy.Start(Send(channel));
    }

    private IEnumerator Send(InviteChanelData channel)
    {
        yield return InviteMgr.Instance.SendInvite(channel);
        if (this.IsAlive())
            SetButtonStatus();
    }

    private void SetContent()
    {
        var channels = InviteMgr.Instance.InviteChanelDataList;
        // The last match wins. If the list has none, the channel found earlier is kept, so its
        // button does not vanish.
        _fbChanelData = channels.FindLast(static channel => channel.InviteChanel == InviteChanel.Facebook) ?? _fbChanelData;
        _msgChanelData = channels.FindLast(static channel => channel.InviteChanel == InviteChanel.Message) ?? _msgChanelData;
        SetButtonStatus();
    }

    private void SetButtonStatus()
    {
        Show(_facebookBtn, _fbRewardPreview, _fbChanelData);
        Show(_messengerBtn, _msgRewardPreview, _msgChanelData);
    }

    private static void Show(Button button, RewardPreviewItem preview, InviteChanelData? channel)
    {
        // A missing channel hides its button. The preview needs HasReward as well and shows the
        // first item only; with an empty list it keeps the item set before.
        button.Node.SetActive(channel != null);
        preview.Node.SetActive(channel?.HasReward == true);
        if (channel is { HasReward: true, RewardItemList: [var reward, ..] })
            preview.SetItem(reward);
    }
}
