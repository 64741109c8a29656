using Proto = Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Client;

/// <summary>The treasure hunt as the server told it last: the board, the ladder of stages, and where the player stands.</summary>
public sealed class TreasureHuntData
{
    /// <summary>Cells count in parts of this.</summary>
    public const long Factor = 10000;

    /// <summary>The board has so many places.</summary>
    private const int BoardCells = 12;

    private long _pos;
    private RewardItemData? _centerRewardItemData;

    public List<TreasureCell> Cells { get; private set; } = [];

    /// <summary>The first one is where everybody begins, the last one pays the grand prize.</summary>
    public List<TreasureAward> Awards { get; private set; } = [];
    public List<long> BetList { get; private set; } = [];
    public List<TreasureBuyMsg> BuyList { get; private set; } = [];

    /// <summary>The guided first play is due.</summary>
    public bool NewGuide { get; set; }
    public long Score { get; set; }

    /// <summary>What a spin costs at bet 1.</summary>
    public long SpinGold { get; private set; }
    public long CellPos { get; private set; }

    /// <summary>The stage that is played, counted in <see cref="Awards"/>. It is set to the number of stages that have been paid.</summary>
    public long Pos
    {
        get => _pos;
        set => _pos = value + 1;
    }

    public long CurPos => Math.Min(Pos, Awards.Count - 1);
    public TreasureAward CurAward => Awards[(int)CurPos];
    private long StageStart => CurPos < 2 ? 0 : Awards[(int)CurPos - 1].Score;
    public float CurScore => Score - StageStart;
    public float TotalScore => CurAward.Score - StageStart;
    public bool IsComplete => Pos >= Awards.Count && Score >= CurAward.Score;

    /// <returns>False, and nothing has changed, when the board could not be played.</returns>
    public bool Parse(TreasureInfoRsp rsp)
    {
        if (rsp.Data is not { } info || info.Cells.Count < BoardCells || info.Rewards.Count < 2 || info.Pos < 0
            || info.Rewards.Any(stage => !info.BetList.Any(bet => stage.MinBet <= bet && bet <= stage.MaxBet)))
            return false;
        (NewGuide, Score, SpinGold, CellPos) = (info.NewGuide, info.Score, info.SpinGold, info.CellPos);
        Cells = [.. info.Cells.Select(static cell => new TreasureCell(cell))];
        Awards = [.. info.Rewards.Select(static award => new TreasureAward(award))];
        BetList = [.. info.BetList];
        ParseBuyList(info.BuyList);
        Pos = info.Pos;
        _centerRewardItemData = null;
        if (NewGuide)
            ForgetBets();
        return true;
    }

    public void ParseBuyList(IEnumerable<Proto.TreasureBuyMsg> offers) => BuyList = [.. offers.Select(static offer => new TreasureBuyMsg(offer))];

    /// <summary>The next board begins with the smallest bet, and tells of higher ones again.</summary>
    public static void ForgetBets()
    {
        UserPrefs.DeleteKey(PrefsKeys.TreasureHuntBet);
        UserPrefs.DeleteKey(PrefsKeys.TreasureHuntMaxBet);
    }

    /// <summary>The grand prize: a card.</summary>
    public RewardItemData? GetCenterRewardItemData() =>
        _centerRewardItemData ??= Awards.LastOrDefault()?.RewardItemDataList.Find(static reward => reward.PropertyName == PropertyNames.GuardCard);
}

public enum TreasureCellAwardType { Init = 0, Score = 1, Gold = 2 }

public sealed class TreasureCell(Proto.TreasureCell cell)
{
    public TreasureCellAwardType AwardType { get; } = (TreasureCellAwardType)cell.AwardType;
    public long Num { get; } = cell.Num;
    public bool Lucky { get; } = cell.Lucky;

    /// <summary>Coins pay a share of the spin's price, points grow with the bet.</summary>
    public long CountNum(long bet, long spinGold) => AwardType == TreasureCellAwardType.Gold
        ? Num * bet * spinGold / TreasureHuntData.Factor
        : Num * bet / TreasureHuntData.Factor;
}

public sealed class TreasureAward(Proto.TreasureAward award)
{
    public long ID { get; } = award.ID;

    /// <summary>All points since the beginning.</summary>
    public long Score { get; } = award.Score;
    public long MinBet { get; } = award.MinBet;
    public long MaxBet { get; } = award.MaxBet;
    public bool CardLogo { get; } = award.CardLogo;

    /// <summary>The kind of the box, counted from 1.</summary>
    public long BoxIcon { get; } = award.BoxIcon;
    public List<RewardItemData> RewardItemDataList { get; } = [.. award.Rewards.Select(static reward => new RewardItemData(reward))];
}

/// <summary>Coins for diamonds, so many times.</summary>
public sealed class TreasureBuyMsg(Proto.TreasureBuyMsg offer)
{
    public long ID { get; } = offer.ID;
    public long Diamond { get; } = offer.Diamond;
    public long Gold { get; } = offer.Gold;
    public long LimitNum { get; } = offer.LimitNum;
    public long BuyNum { get; } = offer.BuyNum;
}
