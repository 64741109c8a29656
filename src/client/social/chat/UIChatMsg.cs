/*
 * Fills and sizes the rows of a chat: bubbles for what players say, and plain lines for the game.
 * For a bubble, SetUserInfo hands the sender to the portrait nodes and SetMsg fits the nodes to
 * the text; a line needs SetMsg only. A tap on a portrait in the player info becomes a
 * ChatAvatarClicked event with the player, the place and the row's words.
 */
namespace Snoutkin.Client;

/// <summary>Somebody's portrait beside a message was tapped.</summary>
public sealed class UIChatCenterUserAvatarClickedParam(PlayerBaseData baseData, Vec2 position, string content)
{
    public PlayerBaseData baseData { get; } = baseData;
    public Vec2 position { get; } = position;
    public string content { get; } = content;
}

/// <summary>What all messages of players have: their sender.</summary>
public abstract class UIChatMsgBase : Component
{
    /// <summary>Own messages have a portrait only.</summary>
    [Child("Avatar", Optional = true)] private PlayerAvatar? _senderAvatar;
    [Child("PlayerInfo", Optional = true)] private PlayerInfoNode? _playerInfo;

    /// <summary>
    /// Read at the moment of the tap, so a row that was filled again reports its present text.
    /// </summary>
    protected virtual string Content => "";
    protected virtual int NameLength => 8;

    public void SetUserInfo(PlayerBaseData player)
    {
        _senderAvatar?.SetPlayerData(player);
        _playerInfo?.SetPlayerData(player, hideIconWhenNotVip: true, NameLength);
        _playerInfo?.SetAvatarClickHandle(OnAvatarClicked);
    }

    /// <summary>
    /// Hung only on _playerInfo, so that can't be null here; rows without it raise no event.
    /// </summary>
    private void OnAvatarClicked(PlayerBaseData player) =>
        EventCenter.Invoke(EventNames.ChatAvatarClicked, new UIChatCenterUserAvatarClickedParam(player, _playerInfo!.Avatar.Node.Position, Content));
}

/// <summary>A speech bubble as large as its words.</summary>
public sealed class UIChatNormalMsg : UIChatMsgBase
{
    private const float TextMargin = 10, LowestBubble = 57;

    [FromTemplate] private readonly float textMax = 264;
    [FromTemplate] private readonly Vec2 bgSizeOffset = new(30, 15);
    [FromTemplate] private readonly float minHeight = 100;
    [Child("Bubble")] private Node _contentBgRect = null!;
    [Child("Bubble/Text")] private Text _content = null!;
    [Child] private LayoutElement _layoutElement = null!;

    protected override string Content => _content.Content;

    public void SetMsg(string text)
    {
        _content.Content = text;
        // Short text keeps its own width and long text wraps at textMax: with 264, a preferred
        // width of 100 gives 110, and 400 gives 264.
        float width = Math.Min(_content.PreferredWidth + TextMargin, textMax);
        _content.Node.SetSize((width, 0));
        // The width must be set before this, because the preferred height depends on where the
        // text wraps.
        float height = _content.PreferredHeight + TextMargin;
        _content.Node.SetSize((width, height));
        // With the default offset, a text height of 40 makes 55, which is raised to 57.
        _contentBgRect.SetSize((width + bgSizeOffset.X, Math.Max(LowestBubble, height + bgSizeOffset.Y)));
        // The row has room for the bubble and its distance from the anchor: 120 and 30 make 150,
        // while 57 and 30 are raised to the minimum of 100.
        _layoutElement.PreferredHeight = Math.Max(minHeight, _contentBgRect.Height + Math.Abs(_contentBgRect.AnchoredPosition.Y));
    }
}

/// <summary>A line of the game: when something was said.</summary>
public sealed class UIChatSysMsg : Component
{
    private const float ShortestLine = 150, Height = 32, Margin = 20;

    [Child("Ground")] private Node _bg = null!;
    [Child("Ground/Text")] private Text _txt = null!;

    public void SetMsg(string text)
    {
        _txt.Content = text;
        _bg.SetSize((Math.Max(ShortestLine, _txt.PreferredWidth + Margin), Height));
    }
}
