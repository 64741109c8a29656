using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A player's place in an event, with what it wins.</summary>
public sealed record RankItemData(int Rank, PlayerBaseData playerData, long Score)
{
    public List<RewardItemData> rewards { get; init; } = [];
}

/// <summary>One of the three on an event's podium.</summary>
public sealed class RankTopThreeItem : Component
{
    [Child("Badge")] private Image _badge = null!;
    [Child("Avatar")] private PlayerAvatar _avatar = null!;
    [Child("Name")] private Text _nameText = null!;
    [Child("Score/Text")] private Text _scoreText = null!;

    public void SetBG(string name) => _badge.Sprite = Global.Assets.CocosCommon?.Get(name);

    public void SetData(RankItemData entry)
    {
        _avatar.SetPlayerData(entry.playerData);
        _nameText.Content = entry.playerData.Name;
        _scoreText.Content = entry.Score.ToString(CultureInfo.InvariantCulture);
    }

    public void CleanView() => _nameText.Content = _scoreText.Content = "";
}
