using System.Globalization;

namespace Snoutkin.Client;

public enum HolidayPkgBuyType { exchange = 0, pay = 1 }

/// <param name="hadUpStage">The purchase was the last one of its stage.</param>
public sealed record HolidayPkgBuyTimesChangeParam(bool hadUpStage);

/// <summary>The three packages of the offer, in their order.</summary>
public sealed class HolidayPackageData
{
    private const string logTag = "[HolidayPackageData] ";
    public const int StageNum = 3;

    /// <summary>One package, which can be bought some times before the next one is on sale.</summary>
    public sealed class HolidayStagePackData
    {
        public int Stage { get; private set; }
        public int TotalBuyTimes { get; private set; } = 1;
        public int hadBuyTimes { get; private set; }
        public string ProductId { get; private set; } = "";
        public string LevelId { get; private set; } = "";
        public int modelId { get; private set; }
        public HolidayPkgBuyType BuyType { get; private set; }
        public ProductItemData? ProductData { get; private set; }

        /// <summary>The shop knows the package.</summary>
        public bool ItemSyned { get; private set; }
        public bool Compeleted => hadBuyTimes >= 1 && hadBuyTimes >= TotalBuyTimes;

        public void SetBaseData(GiftPackageItem item, int stage)
        {
            (Stage, TotalBuyTimes, hadBuyTimes) = (stage, (int)item.LimitBuyTimes, (int)item.HadBuyTimes);
            (ProductId, LevelId, modelId) = (item.ProductId, item.LevelId.ToString(CultureInfo.InvariantCulture), (int)item.ModelId);
            SetProductData();
        }

        public void SetProductData() => CoroutineProxy.Start(PurchaseMgr.Instance.GetProductItemByProductId(ProductId, product =>
        {
            if (product == null)
            {
                Debug.Log(StringUtils.Format("[HolidayPackage] No product:{0}(productId) in {1} list", ProductId, BuyType));
                return;
            }
            (ProductData, ItemSyned) = (product, true);
            BuyType = product.PurchaseType == ProductPurchaseType.Cash ? HolidayPkgBuyType.pay : HolidayPkgBuyType.exchange;
        }));
    }

    public List<HolidayStagePackData> stageDataList { get; } = [];

    /// <summary>Closing the window makes the next one ask anew.</summary>
    public bool IsDataBack { get; set; }

    /// <summary>The stage that is on sale; 3 when all were bought.</summary>
    public int CurrentStage { get; private set; }
    public bool FinishAll => CurrentStage >= StageNum;

    public void Parse(GameHolidayPackageRsp rsp)
    {
        IsDataBack = rsp.Items.Count == StageNum;
        if (!IsDataBack)
        {
            Debug.Log(logTag + "rsp.Items == null or rsp.Items.Count != StageNum ");
            return;
        }
        // A window may be showing them.
        while (stageDataList.Count < StageNum)
            stageDataList.Add(new HolidayStagePackData());
        for (int i = 0; i < StageNum; i++)
            stageDataList[i].SetBaseData(rsp.Items[i], i);
        CurrentStage = stageDataList.Count(static stage => stage.Compeleted);
    }

    public bool IsItemDetailBack() => stageDataList.Count == StageNum && stageDataList.TrueForAll(static stage => stage.ItemSyned || stage.Compeleted);
}

/// <summary>The door to the packages.</summary>
public sealed class ActHolidayPackage : ActivityData
{
    protected override void SetOwnValues()
    {
        (ReportModule1ID, ReportModule2ID, ReportModule3ID) = (ReportModule1.MainUI, ReportModule2.GiftPack, ReportModule3.HolidayPackage);
        HolidayPackageMgr.Instance.Init(this);
    }

    public override void HandleEntranceClick() => Jump(JumpType.HolidayPackage);
}
