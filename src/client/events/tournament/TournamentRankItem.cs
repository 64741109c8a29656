namespace Snoutkin.Client;

/// <summary>A player's row in the competition, with what the place wins.</summary>
public sealed class TournamentRankItem : PlayerRankRow
{
    public void SetData(TournamentRankItemData row)
    {
        ShowPlayer(row.Rank, row.ItemData.Uid == Global.UserData.Uid ? Global.UserData : row.ItemData);
        ShowScore(row.AddScore);
        ShowRewards(TournamentMgr.Instance.TData.RewardConfig.ElementAtOrDefault(row.Rank - 1)?.RewardList);
    }
}
