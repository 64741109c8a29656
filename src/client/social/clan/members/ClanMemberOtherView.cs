/*
 * Copies a clan's public details into the card for visitors, overwriting each field on every call
 * so that nothing of a clan shown before remains.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>What a clan shows to those who are not in it.</summary>
public sealed class ClanMemberOtherView : Component
{
    [Child("Icon")] private Image _clanIcon = null!;
    [Child("Level")] private Text _levelText = null!;
    [Child("Name")] private Text _nameText = null!;
    [Child("Id")] private Text _idText = null!;
    [Child("Points/Text")] private Text _pointsText = null!;
    [Child("Stars/Text")] private Text _starText = null!;
    [Child("Desc")] private Text _descText = null!;

    public void SetData(ClanData clan)
    {
        _clanIcon.Sprite = UserInfoPanel.ClanIcon(clan.icon);
        _levelText.Content = StringUtils.FormatLanguage("Common.Level", clan.Level);
        _nameText.Content = clan.name;
        // The id is written as plain digits whatever the player's culture, unlike the points
        // below, which go through the splitting formatter.
        _idText.Content = clan.familyId.ToString(CultureInfo.InvariantCulture);
        _pointsText.Content = StringUtils.FormatNumberWithSplit(clan.Activeness);
        _starText.Content = clan.joinStar.ToString(CultureInfo.InvariantCulture);
        _descText.Content = clan.notice;
    }
}
