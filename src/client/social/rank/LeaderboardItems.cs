/*
 * Fills the rows of LeaderboardPanel, one type for players and one for clans. The panel calls
 * SetData whenever a row gets an entry; place and score go through the methods inherited from the
 * row base classes.
 */
namespace Snoutkin.Client;

/// <summary>A player in the ranking; a tap opens the card.</summary>
public sealed class LeaderboardRankItem : RankRow
{
    private const int NameLength = 5, ClanLength = 9;

    [Child("Stripe")] private Node _bg = null!;
    [Child("Avatar")] private PlayerAvatar _avatar = null!;
    [Child("NameItem")] private NameItem _nameItem = null!;
    [Child("Prosperity/Text")] private Text _prosperityText = null!;
    [Child("Clan")] private Node _familyInfo = null!;
    [Child("Clan/Icon")] private Image _clanIcon = null!;
    [Child("Clan/Name")] private Text _clanNameText = null!;

    /// <summary>
    /// Kept for the tap, which comes later and hands it to the profile window.
    /// </summary>
    private LeaderboardRankData? _data;

    /// <summary>
    /// Sets every part anew, since a row may have shown another player before. The stripe follows
    /// the rank and not the position in the list: 1 and 3 have it, 2 does not. A player with
    /// FamilyId 0 has the whole clan part hidden, whatever its name and icon were set to.
    /// </summary>
    public void SetData(LeaderboardRankData row)
    {
        _data = row;
        var player = row.BaseData;
        ShowPlace(row.rank, player.Uid == Global.UserData.Uid);
        ShowScore(player.StarNum);
        _nameItem.SetData(player, hideIconWhenNotVip: true, NameLength);
        _clanNameText.Content = Utils.ShortenNick(player.FamilyName, ClanLength);
        _prosperityText.Content = StringUtils.FormatNumberWithSplit(row.prosperity);
        _avatar.SetPlayerData(player);
        _bg.SetActive(row.rank % 2 == 1);
        _familyInfo.SetActive(player.FamilyId != 0);
        _clanIcon.Sprite = UserInfoPanel.ClanIcon(player.FamilyIcon);
    }

    /// <summary>
    /// Does nothing before the first SetData. The player's own row opens the own profile without
    /// data; other rows pass theirs along, as that window needs to know whom to show.
    /// </summary>
    protected override void OnItemClickHandle()
    {
        if (_data == null)
            return;
        bool isSelf = _data.BaseData.Uid == Global.UserData.Uid;
        CoroutineProxy.Start(isSelf
            ? UIManager.Instance.OpenWin(WinID.UserProfilePanel)
            : UIManager.Instance.OpenWin(WinID.OtherUserProfilePanel, null, _data));
    }
}

/// <summary>A clan in the ranking.</summary>
public sealed class LeaderboardClanRankItem : ClanRankRow
{
    [Child("Level")] private Text _clanLevelText = null!;

    /// <summary>
    /// Clans are scored by activeness, where players are scored by stars.
    /// </summary>
    public void SetData(LeaderboardClanData row)
    {
        ShowClan(row.rank, row.familyId, row.icon, row.name);
        ShowScore(row.activeness);
        _clanLevelText.Content = StringUtils.FormatLanguage("Common.Level", row.level);
    }
}

/// <summary>Stands in the list of a player without friends.</summary>
public sealed class LeaderboardAddFriendItem : Component
{
    [Child] private Button _button = null!;

    protected override void Awake() => _button.OnClick += static () => Debug.Log("------> OnRankItemClickHandler");
}
