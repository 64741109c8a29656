/*
 * Holds the bubbles and rows that list rewards. CommonRewardTipsViewContainer activates a
 * CommonRewardTipsView, hands it the data and closes it on a tap or an event; the view builds its
 * column, sizes the background, picks a side and moves there. RewardTipsView shrinks a row until
 * it fits, and FinalRewardTips shows the last stage's rewards with a count. The last two stand
 * alone and keep their items for reuse.
 */
namespace Snoutkin.Client;

/// <summary>What a bubble over a tapped box or milestone shows.</summary>
/// <param name="pos">The point on the screen at which it points.</param>
/// <param name="rtf">What was tapped.</param>
public sealed record CommonRewardTipsData(Vec2 pos, Node rtf, List<RewardItemData> rewards);

/// <summary>On which side of the tapped thing a bubble stands.</summary>
public enum CommonRewardTipsDirection { None = 0, Top = 1, Down = 2, Left = 3, Right = 4 }

/// <summary>A bubble with a column of rewards, pointing at what will give them.</summary>
public sealed class CommonRewardTipsView : Component
{
    private const float LongMargin = 60, ShortMargin = 50;

    [Child("Bg")] private Node _bg = null!;
    [Child("Rewards")] private Node _rewards = null!;
    [Child("Item")] private Template _itemTemplate = null!;
    [FromTemplate] private float itemW = 162;
    [FromTemplate] private float itemH = 40;
    private Vec2 _bgRest, _viewRest;

    /// <summary>
    /// Both resting places must be recorded before anything moves: OnDisable returns to them, and
    /// the background's offsets are counted from _bgRest.
    /// </summary>
    protected override void Awake() => (_bgRest, _viewRest) = (_bg.LocalPosition, Node.LocalPosition);

    protected override void OnDisable()
    {
        (_bg.LocalPosition, Node.LocalPosition) = (_bgRest, _viewRest);
        // The column is emptied here, because CreateRewardItem only appends.
        _rewards.DestroyChildren();
    }

    public void SetData(CommonRewardTipsData data, CommonRewardTipsDirection appointDir = CommonRewardTipsDirection.None)
    {
        CreateRewardItem(data.rewards);
        // Gives the background its upright size for this number of rewards, which RefreshView and
        // GetDirection read next. The final side is applied at the end of RefreshView.
        ShowRewardTips(data.rewards.Count, CommonRewardTipsDirection.Top);
        RefreshView(data.rewards.Count, data, appointDir);
    }

    public void CreateRewardItem(List<RewardItemData> list)
    {
        foreach (var reward in list)
        {
            var item = _itemTemplate.Create<RewardPreviewItem>(_rewards);
            item.Node.GetOrAdd<LayoutElement>().PreferredWidth = itemW;
            item.SetItem(reward);
        }
    }

    public void RefreshView(int count, CommonRewardTipsData data, CommonRewardTipsDirection appointDir)
    {
        var side = appointDir == CommonRewardTipsDirection.None ? GetDirection(data) : appointDir;
        // Read while the background is still upright; for Left and Right, ShowRewardTips later
        // swaps width and height.
        var (w, h) = (_bg.Width, _bg.Height);
        PlaceAt(data.pos);
        var target = data.rtf.Size;
        Debug.Log($" RefreshView targetWidth: {target.X}   targetHeight: {target.Y}");
        // Half of each height puts the bubble's edge at the target's edge. Three rewards make a
        // background 40 * 3 + 60 = 180 high, so over a target 100 high the view moves up by 90 +
        // 50 = 140.
        float gap = h / 2 + target.Y / 2;
        Node.LocalPosition += side switch
        {
            CommonRewardTipsDirection.Top => (-30, gap),
            CommonRewardTipsDirection.Down => (35, -gap),
            CommonRewardTipsDirection.Left => (-w / 2 - 50, 0),
            CommonRewardTipsDirection.Right => (w - 30, 0),
            _ => 0,
        };
        ShowRewardTips(count, side);
    }

    internal void PlaceAt(Vec2 screen) => Node.Position = Screens.ScreenToWorld(screen);

    /// <summary>Where there is room, above first.</summary>
    public CommonRewardTipsDirection GetDirection(CommonRewardTipsData data)
    {
        // The checks use the full width and height and run in a fixed order, so the top edge
        // decides before the sides. With a background of 212 by 180 in a room of 1080 by 1920, a
        // point at (950, 1800) gives Down, (950, 800) gives Left and (200, 800) gives Right.
        var room = Node.Parent?.Size ?? Screens.Size;
        if (data.pos.Y + _bg.Height >= room.Y)
            return CommonRewardTipsDirection.Down;
        if (data.pos.X + _bg.Width >= room.X)
            return CommonRewardTipsDirection.Left;
        return data.pos.X - _bg.Width <= 0 ? CommonRewardTipsDirection.Right : CommonRewardTipsDirection.Top;
    }

    public void ShowRewardTips(int count, CommonRewardTipsDirection dir)
    {
        _bg.Rotation = 0;
        // Left and Right turn the background by a quarter, so its sides are swapped to look
        // upright again: 180 by 212, turned, covers 212 by 180. The rewards are in a node of their
        // own and are not turned.
        var upright = new Vec2(itemW + ShortMargin, itemH * count + LongMargin);
        var (rotation, size, offset) = dir switch
        {
            CommonRewardTipsDirection.Top => (0, upright, new Vec2(0, -10)),
            CommonRewardTipsDirection.Down => (180, upright, new Vec2(0, 10)),
            CommonRewardTipsDirection.Left => (90, new Vec2(upright.Y, upright.X), new Vec2(10, 0)),
            CommonRewardTipsDirection.Right => (-90, new Vec2(upright.Y, upright.X), new Vec2(-10, 0)),
            _ => (0, _bg.Size, _bg.LocalPosition - _bgRest),
        };
        _bg.Rotation = rotation;
        _bg.SetSize(size);
        // Counted from the resting place, so calling this twice, as SetData does, does not add up
        // the offsets. The default case leaves size and position as they are.
        _bg.LocalPosition = _bgRest + offset;
    }

    public void ModifyPosition(float offX, float offY) => Node.LocalPosition += (offX, offY);
}

/// <summary>Holds one bubble over the whole screen; any tap closes it.</summary>
public sealed class CommonRewardTipsViewContainer : Component
{
    [Child("Mask")] private Button _mask = null!;
    [Child("View")] private CommonRewardTipsView _view = null!;

    protected override void Awake()
    {
        _mask.OnClick += () => Node.SetActive(false);
        this.Hear(EventNames.HideRewardTipsEvent, Hide);
    }

    /// <summary>It does not come back with its window.</summary>
    protected override void OnDisable() => Node.SetActive(false);

    private void Hide(object? _) => Node.SetActive(false);

    public void Show(object? obj, Vec2 modifyPos = default)
    {
        // Null or data of another kind is ignored before anything is shown.
        if (obj is not CommonRewardTipsData data)
            return;
        // Activated before the data is set, so that the view's Awake records its resting places
        // before they change.
        Node.SetActive(true);
        _view.Node.SetActive(true);
        _view.PlaceAt(data.pos);
        _view.SetData(data, CommonRewardTipsDirection.Top);
        // Has to follow SetData, which places the view anew and would discard the shift.
        _view.ModifyPosition(modifyPos.X, modifyPos.Y);
    }
}

/// <summary>A plain row of rewards.</summary>
public sealed class RewardTipsView : Component
{
    [Child("Rewards")] private Node _container = null!;
    [Child("Item")] private Template _itemTemplate = null!;
    private readonly List<RewardPreviewItem> _items = [];

    public void SetData(List<RewardItemData> rewardList)
    {
        new RewardData(rewardList).ShowByAutoLoadPreviewItem(_itemTemplate, _container, _items);
        ShrinkToFit();
    }

    /// <summary>Many rewards stay within the row.</summary>
    private void ShrinkToFit()
    {
        float gap = _container.Get<LineLayout>()?.Spacing ?? 0;
        // Hidden items take no room. The last gap is taken off again: three items of 100 with a
        // gap of 10 need 320, and in a row of 240 the scale becomes 0.75. Without items the width
        // is not positive, so the scale stays 1.
        float width = _items.Where(static item => item.Node.ActiveSelf).Sum(item => item.Node.Width + gap) - gap;
        _container.Scale = width > Node.Width ? Node.Width / width : 1;
    }
}

/// <summary>What the last stage of the star competition gives, and how far the player has come.</summary>
public sealed class FinalRewardTips : Component
{
    [Child("Count")] private Text _countText = null!;
    [Child("Rewards")] private Node _container = null!;
    [Child("Item")] private Template _itemTemplate = null!;
    private readonly List<RewardPreviewItem> _items = [];
    private TournamentStageData? _data;

    protected override void Awake() => Node.SetActive(false);

    protected override void Update()
    {
        // A press anywhere closes it, on the bubble itself too.
        if (PlayerInput.WentDown)
            OnMaskClickHandle();
    }

    private void OnMaskClickHandle()
    {
        Debug.Log("FinalRewardTips", "GetMouseButtonDown");
        Node.SetActive(false);
    }

    public void SetData(TournamentStageData data)
    {
        _data = data;
        InitView();
    }

    private void InitView()
    {
        // Without data or without stages nothing is drawn, and the count is left as it was.
        if (_data?.StageRewardItems is not [.., var last])
            return;
        for (int i = 0; i < last.Rewards.Count; i++)
        {
            // Items are reused by index, and one is created only when the list runs out.
            if (i == _items.Count)
                _items.Add(_itemTemplate.Create<RewardPreviewItem>(_container));
            _items[i].SetItem(last.Rewards[i]);
        }
        ShowCount();
    }

    private void ShowCount() => _countText.Content = StringUtils.Format("({0}/{1})", _data?.GetRewardCount() ?? 0, _data?.StageRewardItems.Count ?? 0);

    public void Show()
    {
        Node.SetActive(true);
        // Counted again at each showing, since the player may have gained rewards after SetData.
        ShowCount();
    }
}
