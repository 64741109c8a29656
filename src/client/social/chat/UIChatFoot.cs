/*
 * Takes what the player types and sends it to the room type that the window has set through
 * SetChatType. The button and a submitted field both lead to OnBtnEnterClick, which tries the text
 * as a command, turns blank text away and hands the rest to Send. Send chooses by room type: world
 * messages run as a routine that waits for the result, the others are handed over directly.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Where the player types.</summary>
public sealed class UIChatFoot : Component
{
    private static readonly List<string> ReportPlace = ["3", "15", "0"];

    [Child("Input")] private InputField chatInput = null!;
    [Child("Send")] private Button _btnEnter = null!;
    [Child("Speaker/Text", Optional = true)] private Text? _speakerNum;

    private MyChatMgr.RoomType _chatType;
    private bool _isSending;

    protected override void Awake()
    {
        _btnEnter.OnClick += OnBtnEnterClick;
        chatInput.OnEndEdit += _ =>
        {
            // Editing also ends when the field merely loses focus, and that must not send
            // anything.
            if (chatInput.WasSubmitted)
                OnBtnEnterClick();
        };
        // Added by hand, so OnDestroy has to remove the same handler, or the event would still
        // reach a destroyed foot.
        EventCenter.AddListener(EventNames.SpeakerChanged, OnSpeakerNumUpdate);
    }

    protected override void OnDestroy() => EventCenter.RemoveListener(EventNames.SpeakerChanged, OnSpeakerNumUpdate);

    protected override void OnEnable()
    {
        chatInput.Content = "";
        OnSpeakerNumUpdate(null);
    }

    private void OnSpeakerNumUpdate(object? _)
    {
        if (_speakerNum != null)
            _speakerNum.Content = Global.UserData.Speaker.ValueText;
    }

    public void SetChatType(MyChatMgr.RoomType type) => _chatType = type;

    private void OnBtnEnterClick()
    {
        string text = chatInput.Content;
        if (GameDebuger.ExcuteCommand(text))
            chatInput.Content = "";
        else if (text.Trim().Length == 0)
            TopTip.Show(Language.GetText("UI.MyFriends.chatInput"), 2);
        else if (!_isSending && !MyChatMgr.Instance.OnTipsOffValid())
            Send(text);
    }

    /// <summary>What cannot go out stays in the field.</summary>
    private void Send(string text)
    {
        var chat = MyChatMgr.Instance;
        switch (_chatType)
        {
            // Cases are tried from the top, so this one must stand before the plain Global case.
            // With 0 speakers the store is offered; with 1 the message goes out.
            case MyChatMgr.RoomType.Global when Global.UserData.Speaker.Value < 1:
                QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.Speaker, 1, ReportPlace);
                break;
            case MyChatMgr.RoomType.Global:
                // Runs on the proxy, not on this component, so the foot may be gone when the
                // answer comes; hence the IsAlive check in the callback.
                CoroutineProxy.Start(SendToWorld(text));
                break;
            case MyChatMgr.RoomType.Union when chat.IsJoinRoomSucc(MyChatMgr.RoomType.Union):
                chat.SendMessageRoom(MyChatMgr.RoomType.Union, text, null, "");
                chatInput.Content = "";
                break;
            case MyChatMgr.RoomType.Union:
                ClanRequests.CheckRoom();
                break;
            // The guard itself sends the message. If it returns false, the switch falls to
            // default, which reports the failure and leaves the text.
            case MyChatMgr.RoomType.Private when chat.SendMessagePersonal(text, UIChatPrivate.ChatingUid):
                chatInput.Content = "";
                break;
            default:
                NetworkUtils.ReportFailure(null);
                break;
        }
    }

    private IEnumerator SendToWorld(string text)
    {
        _isSending = true;
        try
        {
            yield return MyChatMgr.Instance.SendMessageGlobal(text, isSent =>
            {
                // The player may have typed something else in the meantime, so only the text that
                // was sent is removed.
                if (isSent && this.IsAlive() && chatInput.Content == text)
                    chatInput.Content = "";
            });
        }
        finally
        {
            _isSending = false;
        }
    }
}
