/*
 * Fills one bubble with words and a time and fits its own height to them; without an avatar node
 * the player data is ignored.
 */
namespace Snoutkin.Client;

/// <summary>A bubble in a conversation, as high as its words need.</summary>
public sealed class FeedbackMsgItem : Component
{
    private const float Margin = 46;

    [Child("Time")] private Text _timeText = null!;
    [Child("Back")] private Node _msgContainerTrans = null!;
    [Child("Back/Text")] private Text _messageText = null!;
    [Child("Avatar", Optional = true)] private PlayerAvatar? _avatar;

    public void SetMessage(string message, string timeString)
    {
        (_messageText.Content, _timeText.Content) = (message, timeString);
        // The height read next fits the new words only once they are laid out; a Back node 80 high
        // then gives 126.
        Layout.Now(_msgContainerTrans);
        Node.SizeDelta = (Node.SizeDelta.X, _msgContainerTrans.Rect.Height + Margin);
    }

    public void SetPlayerData(PlayerBaseData player) => _avatar?.SetPlayerData(player);
}
