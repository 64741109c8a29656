namespace Snoutkin.Client;

/// <summary>The orders of the board.</summary>
public sealed class UIIndentMissionItems : Component
{
    [Child("Item")] private Template _goItemPref = null!;
    private readonly List<UIIndentMissionItem> _shown = [];

    public void Init(IndentMissionBatchData batch) => _shown.Fit(_goItemPref, Node,
        [.. Enumerable.Range(0, batch.MissionCount).Select(IndentMissionMgr.Instance.GetDataByIndex)], static (item, order) => item.Init(order));
}

/// <summary>One order: red while fruits are missing, green when there are enough.</summary>
public sealed class UIIndentMissionItem : Component
{
    private static readonly Color ColorNotEnough = Color.Parse("#F30A0A"), ColorReach = Color.Parse("#109608");

    [Child("Icon")] private Image _imgIcon = null!;
    [Child("Done")] private Node _goDone = null!;
    [Child("Num")] private Text _txtNum = null!;
    private Button _btn = null!;
    private IndentMissionData _data = new();

    protected override void Awake()
    {
        _btn = Get<Button>()!;
        _btn.OnClick += OnClick;
    }

    public void Init(IndentMissionData order)
    {
        _data = order;
        bool isDone = order.MissionStatus == IndentMissionStatus.Done;
        _txtNum.Content = isDone ? "" : order.StringSchedule;
        _txtNum.Color = order.MissionStatus == IndentMissionStatus.Reach ? ColorReach : ColorNotEnough;
        _goDone.SetActive(isDone);
        _btn.Enabled = !isDone;
        CoroutineProxy.Start(PropertyUtils.SetPropertyIcon(_imgIcon, PropertyNames.IndentProp, order.SubKey));
    }

    private void OnClick() => CoroutineProxy.Start(UIManager.Instance.OpenWin(WinID.UIIndentMissionReward, null, _data));
}
