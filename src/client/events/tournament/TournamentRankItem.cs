using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A player's row in the competition, with what the place wins.</summary>
public sealed class TournamentRankItem : Component
{
    private const int IconRanks = 3;

    [Child("Medal")] private Image _rankIcon = null!;
    [Child("Rank")] private Text _rankText = null!;
    [Child("Avatar")] private PlayerAvatar _avatar = null!;
    [Child("Name")] private Text _nameText = null!;
    [Child("Score/Text")] private Text _scoreText = null!;
    [Child("Rewards")] private Node _rewardNode = null!;

    private List<RewardPreviewItem> _rewards = [];

    protected override void Awake()
    {
        _rewards = _rewardNode.GetAllInChildren<RewardPreviewItem>();
        _rewards.ForEach(static reward => reward.Node.SetActive(false));
    }

    public void SetData(TournamentRankItemData row)
    {
        LeaderboardRankItem.ShowMedal(_rankIcon, row.Rank);
        _rankText.Node.SetActive(row.Rank > IconRanks);
        _rankText.Content = row.Rank.ToString(CultureInfo.InvariantCulture);
        _avatar.SetPlayerData(row.ItemData.Uid == Global.UserData.Uid ? Global.UserData : row.ItemData);
        _nameText.Content = row.ItemData.Name;
        _scoreText.Content = row.AddScore.ToString(CultureInfo.InvariantCulture);
        var prize = TournamentMgr.Instance.TData.RewardConfig.ElementAtOrDefault(row.Rank - 1);
        _rewardNode.SetActive(prize != null);
        for (int i = 0; i < _rewards.Count; i++)
            _rewards[i].SetItem(prize?.RewardList.ElementAtOrDefault(i));
    }
}
