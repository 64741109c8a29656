/*
 * Draws one clan member and keeps the position badge up to date. SetData stores the member for the
 * two handlers set up in Awake: the avatar click, which opens the operation menu through an event,
 * and the position change sent by ClanOperationMenu.
 */
namespace Snoutkin.Client;

/// <summary>A member's row: who it is, what position, what score.</summary>
public sealed class ClanMemberItem : Component
{
    private const int NameLength = 5;

    [Child("PlayerInfo")] private PlayerInfoNode _avatar = null!;
    [Child("Activeness/Text")] private Text _activenessText = null!;
    [Child("Time")] private Text _timeText = null!;
    [Child("Post")] private Image _postImage = null!;
    [Child("Post/Text")] private Text _postText = null!;

    /// <summary>A badge for each position.</summary>
    [FromTemplate] private Sprite[] _postBgs = [];

    private ClanMemberInfoData? _data;

    protected override void Awake()
    {
        _avatar.SetAvatarClickHandle(_ =>
        {
            // The player's own row opens no menu.
            if (_data != null && _data.baseData.Uid != Global.UserData.Uid)
                EventCenter.Invoke(EventNames.ShowClanOperationMenuEvent, new OperationMenuData(Screens.WorldToScreen(_avatar.Avatar.Node.Position), _data.baseData, _data));
        });
        this.Hear(EventNames.ClanPositionChangeEvent, OnPositionChange);
    }
    public void SetData(ClanMemberInfoData member, int sortIndex)
    {
        _data = member;
        _avatar.SetPlayerData(member.baseData, hideIconWhenNotVip: true, NameLength);
        // Index 0 shows today's score, any other the week's, in step with the order the window
        // sorts by.
        _activenessText.Content = StringUtils.FormatNumberWithSplit(sortIndex == 0 ? member.todayRankScore : member.weekRankScore);
        _timeText.Content = Utils.GetTimeStringBeforeNow(member.lasttime);
        ShowPosition(member.position);
    }

    private void ShowPosition(int position)
    {
        // Positions count from 1 and badges from 0: with three badges, position 3 uses index 2,
        // while 0 and 4 hide the badge together with its text.
        bool isKnown = position >= 1 && position <= _postBgs.Length;
        _postImage.Node.SetActive(isKnown);
        if (!isKnown)
            return;
        _postImage.Sprite = _postBgs[position - 1];
        _postText.Content = Language.GetText(StringUtils.Format("Clan.MemberView.Position{0}", position), true);
    }

    private void OnPositionChange(object? change)
    {
        // The event reaches the other rows too, so only the one showing this player goes on.
        if (change is not OperationData data || _data == null || data.Uid != _data.baseData.Uid)
            return;
        // The new position is stored as well as drawn, so it is still there when the member is
        // shown again.
        _data.position = data.Position;
        ShowPosition(data.Position);
    }
}
