/*
 * Lays out the orders of a batch as tickets and shows the state of each. UIIndentMissionItems.Init
 * fits the number of tickets to the batch and fills each through UIIndentMissionItem.Init;
 * pressing a ticket opens the reward window with the order it was last given.
 */
namespace Snoutkin.Client;

/// <summary>The orders of the board.</summary>
public sealed class UIIndentMissionItems : Component
{
    private const int InOneRow = 3;

    [Child("Item")] private Template _goItemPref = null!;
    private readonly List<UIIndentMissionItem> _shown = [];

    public void Init(IndentMissionBatchData batch)
    {
        // Up to three orders get tall tickets in one row; from four on the cells are about half as
        // high.
        bool isLow = batch.MissionCount > InOneRow;
        Get<GridLayout>()!.CellSize = isLow ? (160, 138) : (160, 264);
        // An index beyond the list yields an empty order, so each ticket has something to show.
        _shown.Fit(_goItemPref, Node, [.. Enumerable.Range(0, batch.MissionCount).Select(IndentMissionMgr.Instance.GetDataByIndex)], (item, order) => item.Init(order, isLow));
        // Three tickets are tilted by 2, 0 and -2. Low ones are set back to 0, as a ticket may be
        // left over from a tilted row.
        for (int i = 0; i < _shown.Count; i++)
            _shown[i].Node.Rotation = isLow ? 0 : 2 * (1 - i);
    }
}

/// <summary>One order: red while fruits are missing, green when there are enough.</summary>
public sealed class UIIndentMissionItem : Component
{
    private static readonly Color ColorNotEnough = Color.Parse("#F30A0A"), ColorReach = Color.Parse("#109608");

    [Child("Fruit")] private Node _fruit = null!;
    [Child("Fruit/Icon")] private Image _imgIcon = null!;
    [Child("Ready")] private Node _goReady = null!;
    [Child("Done")] private Node _goDone = null!;
    [Child("Num")] private Text _txtNum = null!;
    private Button _btn = null!;
    private IndentMissionData _data = new();

    protected override void Awake()
    {
        _btn = Get<Button>()!;
        _btn.OnClick += OnClick;
    }

    /// <param name="isLow">Two rows of tickets share the board.</param>
    public void Init(IndentMissionData order, bool isLow)
    {
        float size = isLow ? .95f : 1.6f;
        _fruit.Scale = (size, size);
        _data = order;
        bool isDone = order.MissionStatus == IndentMissionStatus.Done;
        _txtNum.Content = isDone ? "" : order.StringSchedule;
        _txtNum.Color = order.MissionStatus == IndentMissionStatus.Reach ? ColorReach : ColorNotEnough;
        _goDone.SetActive(isDone);
        // Shown at Reach and at Done alike; only a collecting order lacks it.
        _goReady.SetActive(order.MissionStatus != IndentMissionStatus.Collecting);
        _btn.Enabled = !isDone;
        CoroutineProxy.Start(PropertyUtils.SetPropertyIcon(_imgIcon, PropertyNames.IndentProp, order.SubKey));
    }

    private void OnClick() => UIManager.Open(WinID.UIIndentMissionReward, _data);
}
