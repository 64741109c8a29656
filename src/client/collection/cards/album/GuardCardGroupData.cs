namespace Snoutkin.Client;

/// <summary>A set of cards that belong together, and what it pays when it is full.</summary>
public sealed class GuardCardGroupData : GuardCardResBaseData
{
    private bool _isShowRedDot;

    public long GroupId { get; private set; }
    public long UnlockOrbelle { get; private set; }

    /// <summary>Its reward has been taken.</summary>
    public bool IsComplete { get; set; }
    public List<RewardItemData> rewardItems { get; private set; } = [];
    public List<GuardCardCardData> CardDatas { get; set; } = [];

    public bool IsUnlock => Global.UserData?.IslandData is { } island && island.IslandId >= UnlockOrbelle;
    public string IconUrl => PathOf(GroupId);
    public string GroupIconFullUrl => GameConfig.CdnRoot + IconUrl;
    public bool IsShowGoldExchange => CardDatas.Exists(static card => GuardCardMgr.Instance.IsExchangeGoldCard(card.Id));

    public bool IsShowRedDot
    {
        get => !IsShowGoldExchange && _isShowRedDot;
        set => _isShowRedDot = value;
    }

    /// <summary>The table knows few languages, but sets that are newer than the built-in texts.</summary>
    public override void InitWithConfig(Pb.GuardCardResConfig row)
    {
        base.InitWithConfig(row);
        string key = "GuardCard.Set." + GroupId;
        if (Language.ContainsKey(key))
            Name = Language.GetText(key);
    }

    public void InitWithConfig(SnoutkinGuardCardConfig row)
    {
        (GroupId, UnlockOrbelle) = (row.GroupId, row.UnlockOrbelle);
        CardDatas = [.. row.Cards.Select((card, i) => CardDatas.ElementAtOrDefault(i)?.Take(card) ?? new GuardCardCardData(card, row.GroupId, i))];
        rewardItems = [.. row.Rewards.Select(static reward => new RewardItemData(reward))];
    }

    public int GetCollectedCardNum() => CardDatas.Count(static card => card.Num > 0);
    public float GetProgressValue() => CardDatas.Count == 0 ? 0 : (float)GetCollectedCardNum() / CardDatas.Count;
    public List<GuardCardCardData> GetNotCollectedCard() => CardDatas.FindAll(static card => card is { IsUnlock: true, Num: 0 });

    public List<GuardCardCardData> GetCardsCanUseMagicCard(string cardType, bool mustUnOwned) => CardDatas.FindAll(card =>
        card.IsUnlock && (!mustUnOwned || card.Num == 0) && card.IsDiamondCard == (cardType == PropertyNames.MagicCardDiamond));

    public bool IsEveryCardDiamond() => CardDatas.TrueForAll(static card => card.IsDiamondCard);
    public bool IsAnyCardDiamond() => CardDatas.Exists(static card => card.IsDiamondCard);

    /// <summary>Its lists are the same ones: whoever wants other cards in it gives it a list of its own.</summary>
    public GuardCardGroupData Clone() => new()
    {
        Name = Name, FileName = FileName, GroupId = GroupId, UnlockOrbelle = UnlockOrbelle,
        IsComplete = IsComplete, rewardItems = rewardItems, CardDatas = CardDatas,
    };
}
