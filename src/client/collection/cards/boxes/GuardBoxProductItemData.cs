namespace Snoutkin.Client;

public enum GuardBoxType { Unknown = 0, Normal = 1, Rare = 2, Legend = 3 }

/// <summary>A card box on offer. One without a kind stands for the event that adds cards.</summary>
public sealed class GuardBoxProductItemData
{
    private const long fullRate = 10000;

    private static readonly Dictionary<GuardBoxType, (string Name, GuardCardType[] Cards)> Kinds = new()
    {
        [GuardBoxType.Normal] = ("Store.GuardBox.BoxNameNormal", [GuardCardType.NormalCard, GuardCardType.NormalCard]),
        [GuardBoxType.Rare] = ("Store.GuardBox.BoxNameRare", [GuardCardType.NormalCard, GuardCardType.NormalGold]),
        [GuardBoxType.Legend] = ("Store.GuardBox.BoxNameLegend", [GuardCardType.RareGold, GuardCardType.RareGold]),
    };

    private long _coefficient;

    public GuardBoxProductItemData() => Price = new RewardItemData(PropertyNames.Money, 0, 0);

    public GuardBoxProductItemData(SnoutkinGuardCardExchangeConfig row) : this()
    {
        BoxData = row;
        Type = (GuardBoxType)row.BoxID;
        if (Kinds.TryGetValue(Type, out var kind))
            MaybeGetCardList = [.. kind.Cards.Select(static type => new GuardCardCardData(type))];
    }

    /// <summary>Also the number of the box when it is bought.</summary>
    public GuardBoxType Type { get; }
    public SnoutkinGuardCardExchangeConfig? BoxData { get; }
    public int CardNum { get; private set; }

    /// <summary>For as many boxes as were asked about last.</summary>
    public RewardItemData Price { get; private set; }
    public long OpenOrbelle => BoxData?.OpenOrbelleId ?? 0;
    public long MaxBuyNum => BoxData?.MaxBuyNum ?? 0;
    public long BonusCardNum { get; set; }
    public string Name => Kinds.TryGetValue(Type, out var kind) ? Language.GetText(kind.Name) : "";

    /// <summary>Two cards that show what may be in it.</summary>
    public List<GuardCardCardData> MaybeGetCardList { get; } = [];
    public bool IsLocked => Global.UserData.IslandData.IslandId < OpenOrbelle;

    /// <summary>Whether the event adds cards to it now.</summary>
    public bool HasBonus => BonusCardNum > 0 && ActivityCenterMgr.Instance.GetActivityData(ActivityName.CardsBoom) is { LeftSecond: >= 1 };

    public void ParseBoxConfig(SnoutkinGuardCardBoxConfig row) => CardNum = (int)row.RandBoxList.Sum(static part => part.RandBoxNum);

    public void UpdateBoxCoefficient(long coefficient)
    {
        _coefficient = coefficient;
        UpdateTotalPrice(1);
    }

    public void UpdateTotalPrice(int num)
    {
        long price = num * (_coefficient * (BoxData?.Money ?? 0) / fullRate);
        Price = new RewardItemData(PropertyNames.Money, price, price);
    }
}
