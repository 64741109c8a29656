using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A player's place in an event, with what it wins.</summary>
public record RankItemData(int Rank, PlayerBaseData playerData, long Score)
{
    public List<RewardItemData> rewards { get; init; } = [];

    /// <summary>Unix seconds of the last point, where the ranking tells it.</summary>
    public long UpdateTime { get; init; }

    public RankItemData(int rank, RankInfo info) : this(rank, new PlayerBaseData
    {
        Uid = int.TryParse(info.UID, NumberStyles.None, CultureInfo.InvariantCulture, out int uid) ? uid : 0, Name = info.Name,
        HeadUrl = info.FBPic, HeadDefaultId = (int)info.CurPic, PicFrameId = (int)info.PicFrameId,
    }, info.Score) => UpdateTime = info.UpdateTime;

    /// <summary>What the place wins; coins count for the player's island.</summary>
    public void ParseRewardData(IEnumerable<Reward>? prizes)
    {
        rewards.Clear();
        rewards.AddRange((prizes ?? []).Select(static reward => new RewardItemData(reward)));
        rewards.ForEach(static reward => reward.ConversionCoefficient());
    }

    /// <summary>The player's own card, or somebody else's.</summary>
    public void OpenProfile()
    {
        if (playerData.Uid != 0)
            CoroutineProxy.Start(playerData.Uid == Global.UserData.Uid
                ? UIManager.Instance.OpenWin(WinID.UserProfilePanel)
                : UIManager.Instance.OpenWin(WinID.OtherUserProfilePanel, null, playerData));
    }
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
