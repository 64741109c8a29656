using System.Collections;
using Google.Protobuf;

namespace Snoutkin.Client;

/// <summary>The door to the chain of packages.</summary>
public sealed class MultiStagePackage : ActivityData
{
    protected override void SetOwnValues()
    {
        (ReportModule1ID, ReportModule2ID, ReportModule3ID) = ("6", "10", "6");
        MultiStagePackMgr.Instance.Init(this);
    }

    public override void HandleEntranceClick() => Jump(JumpType.MultiStagePack);
}

/// <summary>A chain of packages: each one that is bought opens the next.</summary>
public sealed class MultiStagePackMgr : MonoSingleton<MultiStagePackMgr>
{
    private const int Tables = 10, AfterOtherOffers = TaskPriority.Gift - 1;
    private const float LongestWait = 10;

    private List<SnoutkinMultiStagePackConfig> cfgList = [];
    private bool _isRequesting, _uiChecked;

    public ActivityData? ActData { get; private set; }
    public MultiStagePackData MultiStagePackData { get; } = new();

    /// <summary>The server has answered since the window was closed.</summary>
    public bool isDataBack { get; set; }

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.EnterMainScene, OnEnterMainSceneHandler),
        (EventNames.ConfigChangeEvent, OnConfigChangeHandle),
        (EventNames.OnPackageBonusChanged, OnPackageBonusChanged),
    ];

    public void Init(ActivityData data)
    {
        ActData = data;
        // With its next look the server pays the bar's prizes: while the goods of a purchase are shown, nobody would see them.
        if (PurchaseMgr.Instance.IsBuying)
            isDataBack = false;
        else if (!data.IsDone)
            RequestData();
    }

    public void RequestData()
    {
        if (!_isRequesting)
            StartRoutine(RequestMultiStagePackInfo());
    }

    /// <param name="callback">Gets whether the server has told the chain.</param>
    public IEnumerator RequestMultiStagePackInfo(Action<bool>? callback = null)
    {
        GameMultiStagePackRsp? rsp = null;
        _isRequesting = true;
        yield return GameSocket.Ask<GameMultiStagePackRsp>(CMD.GameMultiplePackageReq, new GameMultiStagePackReq(), answer => (_isRequesting, rsp) = (false, answer));
        if (rsp != null)
        {
            yield return GetConfig(rsp.SID);
            isDataBack = MultiStagePackData.Parse(rsp, cfgList);
        }
        callback?.Invoke(rsp != null && isDataBack);
    }

    /// <summary>Each variant of the offer has a table of its own, all with the same rows.</summary>
    private IEnumerator GetConfig(long sid)
    {
        cfgList = [];
        if (sid is >= 1 and <= Tables)
            yield return ConfigCenterMgr.Instance.RequestConfig(StringUtils.Format("SnoutkinMultiStagePack{0}.bytes", sid), table =>
            {
                if (table is IMessage message && message.Descriptor.Fields.InDeclarationOrder()[0].Accessor.GetValue(message) is IEnumerable<SnoutkinMultiStagePackConfig> rows)
                    cfgList = [.. rows];
            });
    }

    private void OnConfigChangeHandle(object? _) => isDataBack = false;

    private void OnPackageBonusChanged(object? change) => PackageBonusMgr.Instance.TakeNewPrices(change, ActivityName.MultiStagePack, OnProductRequestServerBack);

    private void OnProductRequestServerBack()
    {
        foreach (var stage in MultiStagePackData.stageDataList.Values)
            StartRoutine(stage.SetProductData(null));
    }

    /// <summary>Has the server count the points of a stage that was bought. The callback gets nothing after a failure.</summary>
    public static IEnumerator RequestAddScore(int level, Action<MultiStageAddScoreRsp?> callback) =>
        GameSocket.Ask(CMD.MultiStageAddScoreReq, new MultiStageAddScoreReq { Level = level }, callback);

    public bool IsActActive() => ActData is { IsActive: true };

    /// <summary>The server counts a purchase and its points. The window hears of it when the goods have been shown.</summary>
    public IEnumerator AddBuyTimes(StagePackData stage)
    {
        // Paid after the end: the goods are all there is.
        if (!IsActActive())
            yield break;
        long score = MultiStagePackData.accumulateInfo.Score;
        List<RewardData> prizes = [];
        yield return GameStateUtils.DisableInputUntil(Count());
        if (MultiStagePackData.FinishAll)
            ActData?.SetDoneStatus(true);
        yield return Wait.While(static () => RewardMgr.Instance.IsDisplayingReward);
        // Who has left the window sees the bar's prizes all the same.
        if (!UIManager.Instance.IsWinShowing(WinID.UIMultiStagePack))
            prizes.ForEach(Purchase.Show);
        EventCenter.Invoke(EventNames.MultiStagePackBuyTimeChange, new MultiStagePackBuyTimeChangeParam((int)(MultiStagePackData.accumulateInfo.Score - score), prizes)
        {
            // The list of events may have brought the new state before the goods were taken.
            IsUpgradeStage = MultiStagePackData.CurrentStage > stage.Idx,
        });

        IEnumerator Count()
        {
            yield return RequestAddScore(stage.LevelId, rsp => prizes = SixPackPrizes.Read(rsp?.Rewards));
            yield return PurchaseCount.Take(RequestMultiStagePackInfo);
            // Prizes that the first answer owed came with this one, without a word.
            if (prizes.Count == 0)
                Recount.Amounts();
        }
    }

    public Routine? Enter()
    {
        if (PurchaseMgr.Instance.CurService is { } service && service.GetAllProductList().Count == 0)
            TopTip.Show(Language.GetText("HolidayPackage.PackageInfo.NotBack"), 2);
        else if (!_uiChecked)
            return StartRoutine(ShowPopup());
        return null;
    }

    private IEnumerator ShowPopup()
    {
        _uiChecked = true;
        try
        {
            RequestData();
            for (double end = GameTime.Now + LongestWait; !isDataBack && GameTime.Now < end;)
                yield return null;
            if (isDataBack)
                yield return UIManager.Instance.OpenWin(WinID.UIMultiStagePack);
            else
                TopTip.Show(Language.GetText("HolidayPackage.PackageInfo.NotBack"), 2);
        }
        finally
        {
            _uiChecked = false;
        }
    }

    private void OnEnterMainSceneHandler(object? _)
    {
        if (!Global.IsNoviceGuide())
            StartRoutine(AutoShow());
    }

    private IEnumerator AutoShow()
    {
        yield return Wait.Until(() => ActivityCenterMgr.Instance.IsDataBack);
        if (ActivityCenterMgr.Instance.GetActivityData(ActivityName.MultiStagePack) is not { IsActive: true } record)
            yield break;
        ActData = record;
        yield return Wait.Until(static () => PurchaseMgr.Instance.CurService is { } service && service.IsPayListEnable() && service.IsExchangeListEnable());
        yield return Wait.Until(MultiStagePackData.IsDataBack);
        if (MultiStagePackData.FinishAll)
            record.SetDoneStatus(true);
        if (MultiStagePackData.FinishAll || _uiChecked)
            yield break;
        FreeScreen.WhenCalm(AfterOtherOffers, () => !IsActActive()
            || (!GuideMgr.Instance.IsGuiding() && TaskPredicate.GameSceneAtPlay() && GameStateMgr.Instance.ContentEnabled), Show);

        IEnumerator Show()
        {
            if (IsActActive() && OpeningOffer.Take(ActivityName.MultiStagePack))
                Enter();
            yield return Wait.While(() => _uiChecked);
        }
    }
}
