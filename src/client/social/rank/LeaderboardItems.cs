using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A player in the ranking; a tap opens the card.</summary>
public sealed class LeaderboardRankItem : Component
{
    private const int NameLength = 5;

    [Child] private Button _button = null!;
    [Child("Stripe")] private Node _bg = null!;
    [Child("Rank")] private Text _rankText = null!;
    [Child("Medal")] private Image _rankIcon = null!;
    [Child("Avatar")] private PlayerAvatar _avatar = null!;
    [Child("NameItem")] private NameItem _nameItem = null!;
    [Child("Stars/Text")] private Text _starNumText = null!;
    [Child("Prosperity/Text")] private Text _prosperityText = null!;
    [Child("Clan")] private Node _familyInfo = null!;
    [Child("Clan/Icon")] private Image _clanIcon = null!;
    [Child("Clan/Name")] private Text _clanNameText = null!;

    private LeaderboardRankData? _data;

    protected override void Awake() => _button.OnClick += OpenProfile;

    public void SetData(LeaderboardRankData row)
    {
        _data = row;
        var player = row.BaseData;
        _rankText.Content = row.rank.ToString(CultureInfo.InvariantCulture);
        _nameItem.SetData(player, hideIconWhenNotVip: true, NameLength);
        _clanNameText.Content = player.FamilyName ?? "";
        _starNumText.Content = player.StarNum.ToString(CultureInfo.InvariantCulture);
        _prosperityText.Content = row.prosperity.ToString(CultureInfo.InvariantCulture);
        _avatar.SetPlayerData(player);
        _bg.SetActive(row.rank % 2 == 1);
        _familyInfo.SetActive(player.FamilyId != 0);
        _clanIcon.Sprite = UserInfoPanel.ClanIcon(player.FamilyIcon);
        ShowMedal(_rankIcon, row.rank);
    }

    /// <summary>For the first three.</summary>
    internal static void ShowMedal(Image medal, int rank)
    {
        medal.Node.SetActive(rank <= 3);
        if (rank > 3)
            return;
        medal.Sprite = GlobalAssets.GetSprite(Global.Assets.CommonAtlas, "Rank_" + rank.ToString(CultureInfo.InvariantCulture));
        medal.SetNativeSize();
    }

    private void OpenProfile()
    {
        if (_data == null)
            return;
        bool isSelf = _data.BaseData.Uid == Global.UserData.Uid;
        CoroutineProxy.Start(isSelf
            ? UIManager.Instance.OpenWin(WinID.UserProfilePanel)
            : UIManager.Instance.OpenWin(WinID.OtherUserProfilePanel, null, _data));
    }
}

/// <summary>A clan in the ranking; a tap shows its members.</summary>
public sealed class LeaderboardClanRankItem : Component
{
    [Child] private Button _button = null!;
    [Child("Rank")] private Text _rankText = null!;
    [Child("Medal")] private Image _rankIcon = null!;
    [Child("Icon")] private Image _clanIcon = null!;
    [Child("Name")] private Text _clanNameText = null!;
    [Child("Level")] private Text _clanLevelText = null!;
    [Child("Activeness")] private Text _activenessText = null!;

    private LeaderboardClanData? _data;

    protected override void Awake() => _button.OnClick += () =>
    {
        if (_data != null)
            CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ClanMemberPanel, JumpFormType.None, (long)_data.familyId));
    };

    public void SetData(LeaderboardClanData row)
    {
        _data = row;
        _rankText.Content = row.rank.ToString(CultureInfo.InvariantCulture);
        _clanNameText.Content = row.name;
        _activenessText.Content = row.activeness.ToString(CultureInfo.InvariantCulture);
        _clanLevelText.Content = StringUtils.Format("Lv.{0}", row.level);
        _clanIcon.Sprite = UserInfoPanel.ClanIcon(row.icon);
        LeaderboardRankItem.ShowMedal(_rankIcon, row.rank);
    }
}

/// <summary>Stands in the list of a player without friends.</summary>
public sealed class LeaderboardAddFriendItem : Component
{
    [Child] private Button _button = null!;

    protected override void Awake() => _button.OnClick += static () => Debug.Log("------> OnRankItemClickHandler");
}
