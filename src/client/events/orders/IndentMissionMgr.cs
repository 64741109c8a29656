using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The order board: which fruits the player holds, and which of them are wanted. The server decides, counts here follow at once.</summary>
public sealed partial class IndentMissionMgr : MonoSingleton<IndentMissionMgr>
{
    private readonly Dictionary<int, int> _dictPropNum = [];
    private bool _isRequestReward;

    /// <summary>Fruits came while nothing could be claimed.</summary>
    private bool _gainNotice;
    private bool _hasNewMsg;

    public IndentMissionBatchData Data { get; private set; } = new();

    /// <summary>The run of which the server has told what there is.</summary>
    private string? _toldRun;

    public bool IsDataBack
    {
        get => _toldRun != null && _toldRun == (Record?.UniqueID ?? _toldRun);
        private set => _toldRun = value ? Record?.UniqueID ?? "" : null;
    }

    /// <summary>How many kinds the player has heard of.</summary>
    public int PropKindCount => _dictPropNum.Count;

    public IndentMissionBatchStatus Status => Data.BatchStatus;

    private static ActivityData? Record => ActivityCenterMgr.Instance.GetActivityData(ActivityName.IndentMission);

    public static bool IsActNotice => Record is { IsNotice: true };

    /// <summary>Somebody has sent fruits.</summary>
    public bool HasNewMsg
    {
        get => _hasNewMsg;
        set
        {
            _hasNewMsg = value;
            Record?.RefreshNoticeStatus();
        }
    }

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.OnRewardDisplayComplete, OnPropertyNumUpdate),
        (EventNames.ClanDonateMsgUpdate, OnClanDonateMsgUpdateHandle),
    ];

    public int GetPropNum(int kind) => _dictPropNum.GetValueOrDefault(kind);

    public IndentMissionData GetDataByIndex(int index) => Data.ListMission.ElementAtOrDefault(index) ?? new IndentMissionData();
    public IndentMissionData GetDataById(int id) => Data.GetDataById(id);

    public bool IsShowNotice() => Status != IndentMissionBatchStatus.Done && (_gainNotice || Data.HasAnyReward || _hasNewMsg);

    public void CleanGainNotice() => _gainNotice = false;

    public static void RefreshPanel()
    {
        if (UIManager.Instance.GetWinInstance(WinID.UIIndentMission) is UIIndentMission { IsOpened: true } window)
            window.RefreshPanel();
    }

    /// <summary>Counts what the player has received. Before the first answer the server's count will do.</summary>
    public void GainReward(IReadOnlyCollection<RewardItemData> items)
    {
        if (items.Count == 0)
            return;
        if (!IsDataBack)
        {
            StartRoutine(RequestData(false));
            return;
        }
        _gainNotice |= !Data.HasAnyReward;
        foreach (var item in items)
            ChangePropNum(PropertyUtils.GetSubKey(item), (int)item.Num);
        ShowCounts();
        if (!IsActNotice)
            Record?.RefreshNoticeStatus();
    }

    private void OnPropertyNumUpdate(object? arg)
    {
        if (arg is RewardDisplayInfo display)
            GainReward(display.GetRewardsGroupByType(PropertyNames.IndentProp));
    }

    /// <summary>Fruits of a clan lie with the server: an open board shows them, else the next look asks for them.</summary>
    private void OnClanDonateMsgUpdateHandle(object? arg)
    {
        if (arg is not JObject message || JsonUtils.GetInt(message, "module") != (int)ModuleType.Fruit)
            return;
        if (IsDataBack)
            StartRoutine(RequestData(true));
        HasNewMsg = true;
        Record?.SetNoticeStatus(true);
    }
}
