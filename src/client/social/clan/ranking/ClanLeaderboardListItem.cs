/*
 * Puts ranking rows on screen: the list row leans on the place, score and reward methods of
 * ClanRankRow and adds the level, while a podium place fills its own three nodes.
 */
namespace Snoutkin.Client;

/// <summary>A clan's row.</summary>
public sealed class ClanLeaderboardListItem : ClanRankRow
{
    [Child("Level")] private Text _levelText = null!;

    public void SetData(ClanLeaderBoardItemData row)
    {
        ShowClan(row.Rank, row.FamilyId, row.FamilyIcon, row.FamilyName);
        ShowScore(row.Activeness);
        // No reward stays null instead of becoming a list that holds null.
        ShowRewards(row.rewards == null ? null : [row.rewards]);
        _levelText.Content = StringUtils.FormatLanguage("Common.Level", row.Level);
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
        // A place without a clan gets icon 1 and blank texts, so nothing of an earlier ranking
        // stays.
        _clanIcon.Sprite = UserInfoPanel.ClanIcon(row?.FamilyIcon ?? 1);
        _clanNameText.Content = row?.FamilyName ?? "";
        _acvtivenessText.Content = row == null ? "" : StringUtils.FormatNumberWithSplit(row.Activeness);
    }
}
