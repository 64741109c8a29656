using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Somebody's place in a ranking, with the points and what it wins. The first three stand on gold, silver and bronze.</summary>
public abstract class RankRow : Component
{
    private const int Medals = 3;

    /// <summary>Missing where a tap does nothing.</summary>
    [Child(Optional = true)] private Button? _itemBtn;

    /// <summary>Missing in the player's own row below the list.</summary>
    [Child("Ground", Optional = true)] private Image? _ground;
    [Child("Medal")] private Image _rankIcon = null!;
    [Child("Rank")] private Text _rankText = null!;
    [Child("Score/Text")] private Text _scoreText = null!;
    [Child("Rewards", Optional = true)] private Node? _rewardNode;
    private List<RewardPreviewItem>? _rewardList;

    protected override void Awake()
    {
        if (_itemBtn != null)
            _itemBtn.OnClick += OnItemClickHandle;
    }

    protected virtual void OnItemClickHandle() { }

    /// <param name="number">For places that are told otherwise.</param>
    protected void ShowPlace(int rank, bool isOwn, string? number = null)
    {
        bool hasMedal = rank is >= 1 and <= Medals;
        string place = rank.ToString(CultureInfo.InvariantCulture);
        _rankIcon.Node.SetActive(hasMedal);
        _rankText.Node.SetActive(!hasMedal && (rank > 0 || number != null));
        _rankText.Content = number ?? place;
        if (hasMedal)
            _rankIcon.Sprite = OfPlace("Rank_", place);
        _ground?.Node.SetActive(hasMedal || isOwn);
        if (_ground != null && (hasMedal || isOwn))
            _ground.Sprite = OfPlace("Place_", hasMedal ? place : "Own");
    }

    private static Sprite? OfPlace(string kind, string place) => GlobalAssets.GetSprite(Global.Assets.CommonAtlas, kind + place);

    protected void ShowScore(long score) => _scoreText.Content = StringUtils.FormatNumberWithSplit(score);

    protected void ShowRewards(IReadOnlyList<RewardItemData>? rewards)
    {
        _rewardList ??= _rewardNode?.GetAllInChildren<RewardPreviewItem>() ?? [];
        for (int i = 0; i < _rewardList.Count; i++)
            _rewardList[i].SetItem(rewards?.ElementAtOrDefault(i));
    }
}

/// <summary>A player's place.</summary>
public abstract class PlayerRankRow : RankRow
{
    [Child("Avatar")] private PlayerAvatar _avatar = null!;
    [Child("Name")] private Text _nameText = null!;

    protected void ShowPlayer(int rank, PlayerBaseData player, string? number = null)
    {
        ShowPlace(rank, player.Uid == Global.UserData.Uid, number);
        _avatar.SetPlayerData(player);
        _nameText.Content = player.Name;
    }
}

/// <summary>A player's place in an event; where the row is a button, a tap opens the card.</summary>
public abstract class EventRankRow : PlayerRankRow
{
    private RankItemData? _data;

    protected override void OnItemClickHandle() => _data?.OpenProfile();

    /// <summary>For places without a number of their own.</summary>
    protected virtual string? NumberOf(int rank) => null;

    public virtual void SetData(RankItemData row)
    {
        _data = row;
        ShowPlayer(row.Rank, row.playerData, NumberOf(row.Rank));
        ShowScore(row.Score);
        ShowRewards(row.rewards);
    }
}

/// <summary>A clan's place; a tap shows its members.</summary>
public abstract class ClanRankRow : RankRow
{
    [Child("Icon")] private Image _clanIcon = null!;
    [Child("Name")] private Text _clanNameText = null!;
    private long _clanId;

    protected void ShowClan(int rank, long id, int icon, string name)
    {
        _clanId = id;
        ShowPlace(rank, id == Global.UserData.FamilyId);
        _clanIcon.Sprite = UserInfoPanel.ClanIcon(icon);
        _clanNameText.Content = name;
    }

    protected override void OnItemClickHandle()
    {
        if (_clanId != 0)
            CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ClanMemberPanel, JumpFormType.None, _clanId));
    }
}
