namespace Snoutkin.Client;

/// <summary>The scratch-card event: the cards that the player has, what the patterns pay, and how far the stage is filled.</summary>
public sealed class ScratchCardData : ActivityData
{
    private readonly List<ActivityQuickBuyProductInfo> _productList = [];
    private readonly Dictionary<int, ScratchCardPatternInfo> _patterns = [];

    /// <summary>Which variant of the event the player is in, for the reports.</summary>
    public int ModelId { get; private set; }
    public bool IsGuideDone { get; private set; }
    public ScratchCardStageInfo? StageInfo { get; private set; }
    public int ThemePackTab { get; private set; }

    private static UserPropertyData Cards => Global.UserData.GetUserPropertyData(PropertyNames.ScratchCard);

    public long OwnCardCount => Cards.Value;

    protected override void onInitFinish()
    {
        base.onInitFinish();
        ScratchCardMgr.Instance.InitMgr(this);
    }

    protected override void SetOwnValues() => (ReportModule2ID, IsStopDetail) = ("34", true);

    public override void HandleEntranceClick()
    {
        base.HandleEntranceClick();
        Jump(JumpType.ScratchCard);
    }

    public override bool IsShowNotice() => base.IsShowNotice() || OwnCardCount > 0;
    public override bool IsHideCenterPanelBottomDesc() => true;

    public bool ParseDetailInfo(ScratchCardInfoRsp rsp)
    {
        if (rsp.CurPatterns.Count == 0)
            return false;
        ModelId = rsp.ModelID;
        ParsePatternInfo(rsp.CurPatterns);
        StageInfo = StageOf(rsp.CurStageReward);
        (IsGuideDone, ThemePackTab) = (rsp.IsNewbieDone, rsp.PackTab);
        _productList.Clear();
        _productList.AddRange(rsp.Products.Select(static product => new ScratchCardProductInfo(product)));
        Cards.Value = rsp.ScratchCardRemainNum;
        return true;
    }

    /// <summary>The cards that were spent are taken off by whoever plays; those that were won come with their reward.</summary>
    public void ParsePlayResult(ScratchCardOpenRsp rsp)
    {
        ParsePatternInfo(rsp.CurPatterns);
        StageInfo = StageOf(rsp.CurStageReward);
    }

    private void ParsePatternInfo(IEnumerable<ScratchCardPattern> patterns)
    {
        _patterns.Clear();
        foreach (var pattern in patterns)
            _patterns[pattern.ID] = new ScratchCardPatternInfo(pattern.ID, pattern.Num, new RewardData(pattern.Reward));
    }

    private static ScratchCardStageInfo? StageOf(ScratchCardStageReward? stage) => stage == null ? null : new ScratchCardStageInfo(stage);

    public ScratchCardPatternInfo? GetPatternInfo(int id) => _patterns.GetValueOrDefault(id);
    public List<ActivityQuickBuyProductInfo> GetQuickBuyProductInfoList() => _productList;
    public static void CostCard(int costCount) => Cards.Foretell(-costCount);
}

/// <param name="Count">How many of the pattern's places are filled.</param>
/// <param name="Reward">What the full pattern pays.</param>
public sealed record ScratchCardPatternInfo(int Id, int Count, RewardData Reward);

public sealed class ScratchCardStageInfo(ScratchCardStageReward stage)
{
    public int CurrentValue { get; } = (int)stage.CurScore;
    public int TargetValue { get; } = (int)stage.NeedScore;
    public RewardData Reward { get; } = new(stage.Reward);
}

public sealed class ScratchCardProductInfo : ActivityQuickBuyProductInfo
{
    public ScratchCardProductInfo(ScratchCardProduct product) : base(product.Pid, product.PurchaseNum, product.PurchaseMaxLimit) => ReportModule = "34";
}

/// <param name="openPatternList">What each card showed.</param>
/// <param name="patternReward">What full patterns paid; none when none was filled.</param>
/// <param name="stageRewardList">The stages that were filled; none when none was.</param>
public sealed record ScratchCardPlayResult(List<int> openPatternList, RewardDisplayInfo? patternReward, List<ScratchCardStageInfo>? stageRewardList);
