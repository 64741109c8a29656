/*
 * Shows a target's player picture, an optional name cut by NameLength and the star count; both the
 * rows of the target list and the bar of the select panel fill theirs through SetAttackTargetData.
 */
namespace Snoutkin.Client;

/// <summary>A target's picture, name and stars.</summary>
public sealed class AttackTargetAvatar : Component
{
    private const int NameLength = 8;

    [Child("Avatar")] private PlayerAvatar _playerAvatar = null!;

    /// <summary>Missing where the name stands elsewhere.</summary>
    [Child("Name", Optional = true)] private Text? _nameText;
    [Child("Star")] private Text _starNum = null!;

    public void SetAttackTargetData(AttackTargetData targetData)
    {
        _playerAvatar.SetPlayerData(targetData.PlayerData);
        if (_nameText != null)
            _nameText.Content = Utils.ShortenNick(targetData.PlayerData.Name, NameLength);
        _starNum.Content = StringUtils.FormatNumberWithSplit(targetData.PlayerData.StarNum);
    }
}
