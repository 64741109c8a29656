using System.Collections;

namespace Snoutkin.Client;

public enum MultiStagePackBuyType { exchange = 0, pay = 1 }

/// <summary>Tells the window of a purchase.</summary>
/// <param name="AddScore">Points for the bar.</param>
/// <param name="Rewards">One for each part of the bar that they fill.</param>
public sealed record MultiStagePackBuyTimeChangeParam(int AddScore, List<RewardData> Rewards)
{
    /// <summary>The stage is sold out, the next one opens.</summary>
    public bool IsUpgradeStage { get; init; }
}

/// <summary>One package of the chain.</summary>
public sealed class StagePackData(int idx, int levelId, StageLevelInfo info, long accumulateScore)
{
    /// <summary>From 0.</summary>
    public int Idx => idx;

    /// <summary>From 1.</summary>
    public int LevelId => levelId;
    public int TotalBuyTime { get; } = Math.Max(1, (int)info.LimitBuyTimes);
    public string ProductId => info.ProductId;
    public long ModelId => info.ModelId;
    public long AccumulateScore => accumulateScore;
    public ProductItemData? ShopItem { get; private set; }

    /// <summary>The shop has told what it is and what it costs.</summary>
    public bool ItemSyned => ShopItem != null;
    public MultiStagePackBuyType BuyType => ShopItem?.PurchaseType == ProductPurchaseType.Cash ? MultiStagePackBuyType.pay : MultiStagePackBuyType.exchange;

    public IEnumerator SetProductData(Action? callback) => PurchaseMgr.Instance.GetProductItemByProductId(ProductId, product =>
    {
        if (product == null)
        {
            Debug.Log("[MultiStagePackData] Not found ProductId:" + ProductId);
            return;
        }
        ShopItem = product;
        callback?.Invoke();
    });
}

/// <summary>The chain of packages, and how far the player is in it.</summary>
public sealed class MultiStagePackData
{
    public const int ShowStageCnt = 3;

    public int CurrentStage { get; private set; } = -1;
    public int CurrentStageBuyTimes { get; private set; }
    public long ModelID { get; private set; }
    public bool FinishAll { get; private set; }
    public Dictionary<int, StagePackData> stageDataList { get; } = [];
    public AccumulateInfo accumulateInfo { get; private set; } = new(null);

    /// <summary>The window no longer moves on: the last stages stand in it.</summary>
    public bool reachLastThreeStage => CurrentStage + ShowStageCnt >= stageDataList.Count;

    public bool IsDataBack() => stageDataList.Count > 0;

    /// <returns>Whether there is anything to show.</returns>
    public bool Parse(GameMultiStagePackRsp rsp, List<SnoutkinMultiStagePackConfig> rows)
    {
        accumulateInfo = new AccumulateInfo(rsp.Accumulate);
        if (rows.Count == 0 || rsp.Item == null || rsp.CurStage < 0)
            return false;
        (CurrentStage, CurrentStageBuyTimes, ModelID) = ((int)rsp.CurStage, (int)rsp.Item.HadBuyTimes, rsp.Item.ModelId);
        stageDataList.Clear();
        foreach (var row in rows)
            if (row.LevelInfos.FirstOrDefault(info => info.ModelId == ModelID) is { } info)
                stageDataList[stageDataList.Count] = new StagePackData(stageDataList.Count, (int)row.LevelId, info, accumulateInfo.GetAccumulateScore((int)row.LevelId));
        foreach (var stage in stageDataList.Values)
            CoroutineProxy.Start(stage.SetProductData(null));
        FinishAll = ModelID == 0 || CurrentStage >= stageDataList.Count;
        return IsDataBack();
    }
}
