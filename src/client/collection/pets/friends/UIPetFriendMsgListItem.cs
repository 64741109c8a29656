/*
 * Shows one friend message, with text, button and emoji picked by its type. SetData binds the row,
 * and Visit later works on whatever was bound last: it reports the message as viewed and opens the
 * friend's panel. The row and both buttons lead to Visit, so the buttons differ in look alone.
 */
namespace Snoutkin.Client;

/// <summary>One message; wherever it is tapped, it leads to the friend's island.</summary>
public sealed class UIPetFriendMsgListItem : Component
{
    private const string Texts = "Pet.FriendHelp.";
    private const int AskHelp = 1, Help = 2, Hit = 3;

    [Child("Avatar")] private PlayerAvatar _avatar = null!;
    [Child("Name")] private Text _userName = null!;
    [Child("Message")] private Text _msgContent = null!;
    [Child("Green")] private Button _greenBtn = null!;
    [Child("Yellow")] private Button _yellowBtn = null!;
    [Child("Green/Text")] private Text _greenBtnText = null!;
    [Child("Yellow/Text")] private Text _yellowBtnText = null!;
    [Child("Stripe")] private Node _background = null!;
    [Child("Emoji")] private Image _emojiIcon = null!;
    [FromTemplate] private Sprite? _askEmoji, _helpEmoji, _hitEmoji;
    private UIPetFriendMsgListItemData? _data;

    protected override void Awake()
    {
        Get<Button>()!.OnClick += Visit;
        _greenBtn.OnClick += Visit;
        _yellowBtn.OnClick += Visit;
    }

    private void Visit()
    {
        if (_data == null)
            return;
        CoroutineProxy.Start(PetMgr.RequestViewFriendMsg(_data.MsgId));
        UIManager.Open(WinID.ViewOrbellePanel, _data.PlayerData);
    }

    public void SetData(UIPetFriendMsgListItemData data, int index)
    {
        _data = data;
        _userName.Content = data.PlayerData.Name;
        _avatar.SetPlayerData(data.PlayerData);
        _background.SetActive(index % 2 == 0);
        // Type 1 gives the text "Pet.FriendHelp.Msg.AskHelp" and a green "Btn.Help". Type 3 has no
        // green text, which hides that button, and shows the yellow one. An unknown type gets the
        // text of a hit but no button, since the yellow one asks for exactly 3.
        var (message, button, emoji) = data.MsgType switch
        {
            AskHelp => ("Msg.AskHelp", "Btn.Help", _askEmoji),
            Help => ("Msg.Help", "Btn.Enter", _helpEmoji),
            _ => ("Msg.Hit", "", _hitEmoji),
        };
        _msgContent.Content = Language.GetText(Texts + message);
        _greenBtn.Node.SetActive(button.Length > 0);
        _greenBtnText.Content = button.Length > 0 ? Language.GetText(Texts + button) : "";
        _yellowBtn.Node.SetActive(data.MsgType == Hit);
        _yellowBtnText.Content = Language.GetText(Texts + "Btn.Revenge");
        _emojiIcon.Node.SetActive(data.MsgType > 0);
        _emojiIcon.Sprite = emoji;
    }
}
