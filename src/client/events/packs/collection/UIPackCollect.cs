/*
 * Lists the active offers in a panel that stands next to the entrance it was opened from. OnOpen
 * places the panel, fills it through SetupContent and scrolls to the top; later events about
 * activities run SetupContent again, which closes the window once the collection itself is no
 * longer active. The sizes measured in OnAwake are the base for later fitting, so they must be
 * taken before FitTo changes the panel. _dataList keeps the order shown and serves to find the
 * scroll position of an offer.
 */
namespace Snoutkin.Client;

/// <summary>All offers in a list beside their common door.</summary>
public sealed class UIPackCollect : UIWin
{
    /// <summary>
    /// Also the least number of places: below it the list is filled up with empty ones, above it
    /// the list can scroll.
    /// </summary>
    private const int OnePageMaxNum = 4;
    private const float Beside = 50;

    [Child("Outside")] private Button _closeBtn = null!;
    [Child("Place")] private Node _contentTran = null!;
    [Child("Place/Panel")] private Node _panel = null!;
    [Child("Place/Panel/List")] private ScrollView _scrollRect = null!;
    [Child("Place/Panel/Slot")] private Template _collectionItemTemplate = null!;
    private readonly List<PackCollectItem> _collectItemList = [];
    private List<ActivityData> _dataList = [];
    private float _distance, _panelHeight, _listHeight, _panelTop;
    private Tween? _scroll;

    protected override void OnAwake()
    {
        base.OnAwake();
        // The layout is drawn for a door on the right: an X of -300 gives a distance of 300, and
        // the panel goes to +300 only for a door on the left.
        _distance = -_panel.AnchoredPosition.X;
        (_panelHeight, _listHeight, _panelTop) = (_panel.Height, _scrollRect.Node.Height, _panel.AnchoredPosition.Y + _panel.Height / 2);
        _closeBtn.OnClick += OnCloseClick;
        foreach (string name in (ReadOnlySpan<string>)[EventNames.ActivityDataRefresh, EventNames.ActivityCenterInitComplete, EventNames.OnPackCollectOutLine,
                     EventNames.RefreshMainEntranceUI])
            this.Hear(name, SetupContent);
        this.Hear(EventNames.MainEntranceItemClick, OnEntranceClick);
        this.Hear(EventNames.MoveToActivityItem, OnMoveToActivityItem);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        PlaceBesideDoor();
        SetupContent(null);
        _scrollRect.VerticalNormalizedPosition = 1;
    }

    /// <summary>The list stands on the inner side of its door.</summary>
    private void PlaceBesideDoor()
    {
        if (ActivityCenterMgr.Instance.GetEntrance(ActivityName.PackCollect) is not { } door)
            return;
        var place = _contentTran.Parent!.WorldToLocal(door.Position);
        // A door at X -400 is in the left half, so side is 1: the place moves to -350 and the
        // panel opens to the right.
        float side = place.X < 0 ? 1 : -1;
        _contentTran.LocalPosition = place + (side * Beside, 0);
        _panel.AnchoredPosition = (side * _distance, _panel.AnchoredPosition.Y);
    }

    private void SetupContent(object? payload)
    {
        if (ActivityCenterMgr.Instance is not { } activities)
            return;
        if (activities.GetActivityData(ActivityName.PackCollect) is not { IsActive: true })
        {
            CloseWithoutParam();
            return;
        }
        _dataList = activities.GetPositionVaildActivityDatas(ActivityPosition.PackCollect);
        _dataList.Sort(activities.SortComparatorForPriorityPackCollectPos);
        // Two offers make four places, the last two of which get null and show as empty; six
        // offers make six.
        int count = Math.Max(_dataList.Count, OnePageMaxNum);
        while (_collectItemList.Count < count)
            _collectItemList.Add(_collectionItemTemplate.Create<PackCollectItem>(_scrollRect.Content));
        for (int i = 0; i < count; i++)
            _collectItemList[i].SetActivityData(_dataList.ElementAtOrDefault(i));
        FitTo(_dataList.Count);
        // Runs backwards so that RemoveAt doesn't shift places still to be visited. Going from six
        // offers to three removes places 5 and 4.
        for (int i = _collectItemList.Count - 1; i >= count; i--)
        {
            _collectItemList[i].Node.Destroy();
            _collectItemList.RemoveAt(i);
        }
    }

    /// <summary>Places that wait for further offers stay below the edge.</summary>
    private void FitTo(int offers)
    {
        // With a list 400 high, places of 100 and two offers, 200 is unused and taken from both
        // list and panel. No offers count as one, and five leave nothing unused.
        float unused = Math.Max(0, _listHeight - _collectItemList[0].Node.Height * Math.Max(1, offers));
        (_panel.Height, _scrollRect.Node.Height) = (_panelHeight - unused, _listHeight - unused);
        // Moves the middle so that the top edge stays put: a top of 300 and a height of 400 give a
        // Y of 100.
        _panel.AnchoredPosition = _panel.AnchoredPosition with { Y = _panelTop - _panel.Height / 2 };
        _scrollRect.Vertical = offers > OnePageMaxNum;
    }

    private void OnCloseClick()
    {
        EventCenter.Invoke(EventNames.OnPackCollectHide, "");
        CloseWithoutParam();
    }

    public override void HandlerForBackButton() => OnCloseClick();

    /// <summary>The door itself has just opened this window.</summary>
    private void OnEntranceClick(object? payload)
    {
        if (payload as string != ActivityName.PackCollect)
            CloseWithoutParam();
    }

    private void OnMoveToActivityItem(object? id)
    {
        float target = GetActivityItemNormalizedPosition(id as string ?? ""), from = _scrollRect.VerticalNormalizedPosition;
        // Two tweens at once would both write the scroll position.
        _scroll?.Kill();
        // A move over the whole list takes 0.3 seconds, over half of it 0.15. At its end the
        // player may scroll, unless a guide is running.
        _scroll = TweenUtils.TweenTo(GetAutoMoveTime(from - target), from, target, at => _scrollRect.VerticalNormalizedPosition = at,
            () => EnableScrollView(!GuideMgr.Instance.IsGuiding()));
    }

    private void EnableScrollView(bool isEnabled) => _scrollRect.Enabled = isEnabled;

    private float GetActivityItemNormalizedPosition(string id)
    {
        // 1 is the top and 0 the bottom: of five offers, the one at index 1 gives 0.75. An unknown
        // ID gives the top, and so does a single offer, where the divisor is held at 1.
        int index = _dataList.FindIndex(data => data.ID == id);
        return index < 0 ? 1 : 1 - Math.Clamp(index / (float)Math.Max(1, _dataList.Count - 1), 0, 1);
    }

    private static float GetAutoMoveTime(float distance) => MathF.Abs(distance) * .3f;
}
