namespace Snoutkin.Client;

/// <summary>The server's rules for clans.</summary>
public sealed class ClanConfig
{
    private const int LongestName = 16, LongestThaiName = 30;

    /// <summary>The stars that a clan can ask of newcomers.</summary>
    public List<int>? StarConfig { get; private set; }
    public int MaxNumber { get; private set; }
    public long CreateClanCost { get; private set; }
    public long ViceChiefLimitCount { get; private set; } = 2;
    public long ApplyClanLimitCount { get; private set; }
    public long ChangeNameCostMoney { get; private set; }

    /// <summary>A name has to be longer than this.</summary>
    public int ClanNameMinLen { get; } = 4;
    public int ClanNameMaxLen { get; private set; } = LongestName;

    public void Parse(Pb.TribeConfigRsp reply)
    {
        StarConfig = [.. reply.stars];
        MaxNumber = reply.maxNumber;
        ViceChiefLimitCount = reply.deputiseLimit;
        ApplyClanLimitCount = reply.begFamilyLimit;
        ChangeNameCostMoney = reply.updateNameDiamond;
        // Thai needs several marks for one letter.
        ClanNameMaxLen = Language.CurrentLanguage == SupportedLanguages.Thai ? LongestThaiName : LongestName;
    }

    public void SetCreateClanCost(long cost) => CreateClanCost = cost;
}
