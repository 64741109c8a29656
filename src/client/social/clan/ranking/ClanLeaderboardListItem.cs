using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A clan's row; a tap shows its members.</summary>
public sealed class ClanLeaderboardListItem : Component
{
    private const int Medals = 3;

    [Child] private Button _itemBtn = null!;
    [Child("Medal")] private Image _rankIcon = null!;
    [Child("Rank")] private Text _rankText = null!;
    [Child("Icon")] private Image _clanIcon = null!;
    [Child("Name")] private Text _clanNameText = null!;
    [Child("Level")] private Text _levelText = null!;
    [Child("Activeness/Text")] private Text _activenessText = null!;
    [Child("Prize")] private RewardPreviewItem _rewardItem = null!;

    private ClanLeaderBoardItemData? _data;

    protected override void Awake() => _itemBtn.OnClick += () =>
    {
        if (_data != null)
            CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ClanMemberPanel, JumpFormType.None, _data.FamilyId));
    };

    public void SetData(ClanLeaderBoardItemData row)
    {
        _data = row;
        _rankIcon.Node.SetActive(row.Rank <= Medals);
        if (row.Rank is >= 1 and <= Medals)
            LeaderboardRankItem.ShowMedal(_rankIcon, row.Rank);
        _rankText.Content = row.Rank.ToString(CultureInfo.InvariantCulture);
        _rankText.Node.SetActive(row.Rank > Medals);
        _clanNameText.Content = row.FamilyName;
        _clanIcon.Sprite = UserInfoPanel.ClanIcon(row.FamilyIcon);
        _activenessText.Content = row.Activeness.ToString(CultureInfo.InvariantCulture);
        _levelText.Content = "Lv." + row.Level.ToString(CultureInfo.InvariantCulture);
        _rewardItem.Node.SetActive(row.rewards != null);
        if (row.rewards != null)
            _rewardItem.SetItem(row.rewards);
    }
}

/// <summary>One of the three on the podium.</summary>
public sealed class TopThreeItem : Component
{
    [Child("Icon")] private Image _clanIcon = null!;
    [Child("Name")] private Text _clanNameText = null!;
    [Child("Activeness")] private Text _acvtivenessText = null!;

    public void SetData(ClanLeaderBoardItemData? row)
    {
        _clanIcon.Sprite = UserInfoPanel.ClanIcon(row?.FamilyIcon ?? 1);
        _clanNameText.Content = row?.FamilyName ?? "";
        _acvtivenessText.Content = row?.Activeness.ToString(CultureInfo.InvariantCulture) ?? "";
    }
}
