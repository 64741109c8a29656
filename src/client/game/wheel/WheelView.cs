using System.Collections;

namespace Snoutkin.Client;

/// <summary>The wheel on the main screen. Its companions on the same node turn the disc and show energy and cash king.</summary>
public sealed partial class WheelView : Component
{
    private const string DefaultTemplate = "Assets/Wheel/Wheel";
    private const float LabelRadius = 209, IconRadius = 141, IconScale = 0.95f;

    /// <summary>The label of each slot, by the slot's place on the disc.</summary>
    public Dictionary<int, Node> ItemTransDict { get; } = [];

    private Node _itemsContainerTrans = null!;
    private WheelCashking _wheelCashking = null!;
    private WheelRollAniamt _wheelRollAnimat = null!;
    private WheelInfoView _wheelInfoView = null!;
    private WheelIndicator _wheelIndicator = null!;
    private WheelInfoData? _infoData;
    private Group render = null!;
    private Node _cardNodeTrans = null!;
    private bool _isInitView;
    private int _layout;

    private (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.ChangeWheelCashking, _ => _wheelCashking.PlayChangeCashkingAnimat(_infoData?.CashkingData)),
        (EventNames.RefreshWheelCashkingMoney, _ => _wheelCashking.SetCashkingData(_infoData?.CashkingData)),
        (EventNames.EnergyChanged, _ => RefreshViewData()),
        (EventNames.WheelInfoUpdateEvent, info => SetWheelInfo(info as WheelInfoData)),
        (EventNames.SetWheelEventViewVisibleEvent, OnSetWheelEventViewVisible),
    ];

    private (string Name, Action<object?> Handler)[] _listeners = [];

    protected override void Awake()
    {
        render = Node.GetOrAdd<Group>();
        _wheelCashking = Node.GetOrAdd<WheelCashking>();
        _wheelRollAnimat = Node.GetOrAdd<WheelRollAniamt>();
        _wheelInfoView = Node.GetOrAdd<WheelInfoView>();
        _wheelIndicator = Node.GetOrAdd<WheelIndicator>();
    }

    protected override void OnEnable()
    {
        _listeners = Listeners;
        foreach (var (name, handler) in _listeners)
            EventCenter.AddListener(name, handler);
    }

    protected override void OnDisable()
    {
        foreach (var (name, handler) in _listeners)
            EventCenter.RemoveListener(name, handler);
    }

    protected override void Start()
    {
        ActWheelEventMgr.Instance?.AddDataInitWatch(OnWheelEventInitSuccess);
        StartRoutine(CreateNewWheelEventView());
    }

    /// <summary>Builds the wheel, in its skin if it wears one.</summary>
    public IEnumerator CreateWheelGo()
    {
        string path = WheelAssetsMgr.Instance is { } skins && skins.CheckSkinTemplateExists() ? skins.GetWheelTemplateName() : "";
        Node? wheel = null;
        if (path.Length > 0)
            yield return LoadWheel(path, made => wheel = made);
        if (wheel == null)
            yield return LoadWheel(DefaultTemplate, made => wheel = made);
        if (wheel == null)
            yield break;
        InitView(wheel);
        _wheelCashking.InitView(wheel);
        _wheelRollAnimat.InitView(wheel);
        _wheelInfoView.InitView(wheel);
        _wheelIndicator.InitView(wheel);
        InitSkinParts(wheel);
        yield return SetupSkin();
        _isInitView = true;
    }

    private IEnumerator LoadWheel(string path, Action<Node?> take)
    {
        Debug.Log("[WheelView] template " + path);
        var request = GameAssetsManager.LoadAsset<Template>(path);
        yield return Wait.Until(request.IsLoadComplete);
        take((request.GetAsset(0) as Template)?.Create(Node));
    }

    private void InitView(Node wheel)
    {
        _itemsContainerTrans = wheel.Find("DiscNode/Content")!;
        InitStar(wheel);
        _cardNodeTrans = wheel.Find("CardNode")!;
        _cardNodeTrans.GetOrAdd<WheelFunctionCardView>();
    }

    public void SetWheelInfo(WheelInfoData? infoData)
    {
        _infoData = infoData;
        StartRoutine(UpdateInfo());
    }

    private IEnumerator UpdateInfo()
    {
        yield return Wait.Until(() => _isInitView);
        if (_infoData == null)
            yield break;
        SetWheelItems(_infoData.GetItems());
        Log.Guard(() =>
        {
            _wheelCashking.SetCashkingData(_infoData.CashkingData);
            SetWheelEnergyInfo();
        }, "[WheelView]");
    }

    /// <summary>Lays the slots out around the disc. What an earlier layout still loads is dropped when it comes.</summary>
    private void SetWheelItems(List<WheelItemData> items)
    {
        _itemsContainerTrans.DestroyChildren(now: true);
        ItemTransDict.Clear();
        if (items.Count == 0)
            return;
        int layout = ++_layout;
        int angle = 360 / items.Count;
        for (int i = 0; i < items.Count; i++)
            CreateItemNode(items[i], (i + 0.5f) * angle, () => layout == _layout && this.IsAlive());
        _wheelRollAnimat.SetDivAngle(angle);
    }

    private void CreateItemNode(WheelItemData item, float angle, Func<bool> isWanted) => UIWheelItem.CreateWheelItem(item, (label, icon) =>
    {
        if (!isWanted())
        {
            label?.Destroy();
            icon?.Destroy();
            return;
        }
        if (label != null)
        {
            if (ItemTransDict.Remove(item.Index, out var old))
                old.Destroy();
            ItemTransDict[item.Index] = label;
            SetPositionAndAnglesOnWheel(label, angle, LabelRadius);
        }
        if (icon != null)
        {
            icon.Scale = IconScale;
            SetPositionAndAnglesOnWheel(icon, angle, IconRadius);
        }
    }, isWanted);

    private void SetPositionAndAnglesOnWheel(Node node, float degrees, float radius)
    {
        node.SetParent(_itemsContainerTrans);
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        node.LocalPosition = (-sin * radius, cos * radius);
        node.Rotation = degrees;
    }

    public void StartRotate() => _wheelRollAnimat.StartRotate();

    /// <param name="itemData">None after a failed spin.</param>
    public void RotateResult(WheelItemData? itemData, Action? callback) => _wheelRollAnimat.RotateResult(itemData, callback);

    public void OnEnergyConsume()
    {
        AudioPlayer.Play(AudioNames.WheelEnergyUse);
        RefreshViewData();
    }

    private void SetWheelEnergyInfo()
    {
        _wheelInfoView.SetInfoData(_infoData!);
        ShowEnergyLevel();
    }

    private void RefreshViewData()
    {
        if (_infoData == null || !_isInitView)
            return;
        _wheelInfoView.RefreshView();
        ShowEnergyLevel();
    }

    private void ShowEnergyLevel()
    {
        if (_infoData is { MaxEnergy: > 0 } info)
            _wheelIndicator.TweenEnergyTo((float)Global.UserData.Energy.Value * 100 / info.MaxEnergy, null);
    }

    public Vec2 GetCkAvatarPosition() => _wheelCashking.avatarGo?.Position ?? Vec2.Zero;
}
