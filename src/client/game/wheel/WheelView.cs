/*
 * Builds the wheel's node tree from a template and passes WheelInfoData on to the disc and the
 * companion components. Awake gathers the companions and starts listening; CreateWheelGo then
 * loads the tree, gives it to each InitView and raises _isInitView at the end. Data may arrive
 * before that: SetWheelInfo stores it and UpdateInfo waits for the flag. Later changes of energy
 * run through RefreshViewData, and a spin goes through StartRotate and RotateResult to
 * WheelRollAniamt.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The wheel on the main screen. Its companions on the same node turn the disc and show energy and cash king.</summary>
public sealed partial class WheelView : Component
{
    private const string DefaultTemplate = "Assets/Wheel/Wheel";
    private WheelCashking _wheelCashking = null!;
    private WheelRollAniamt _wheelRollAnimat = null!;
    private WheelInfoView _wheelInfoView = null!;
    private WheelIndicator _wheelIndicator = null!;
    /// <summary>
    /// The newest data. UpdateInfo reads this field after its wait, so several early calls all end
    /// up showing the last one.
    /// </summary>
    private WheelInfoData? _infoData;
    private Group render = null!;
    private Node _cardNodeTrans = null!;
    private ClipPlayer? _lamps;
    /// <summary>
    /// True once tree, companions and skin are in place. If no template could be loaded it stays
    /// false, and nothing is drawn.
    /// </summary>
    private bool _isInitView;

    /// <summary>
    /// These can fire before there is any data, hence the null-conditional reads. A
    /// WheelInfoUpdateEvent with another payload turns into null, and UpdateInfo then leaves the
    /// disc as it is.
    /// </summary>
    private (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.ChangeWheelCashking, _ => _wheelCashking.PlayChangeCashkingAnimat(_infoData?.CashkingData)),
        (EventNames.RefreshWheelCashkingMoney, _ => _wheelCashking.SetCashkingData(_infoData?.CashkingData)),
        (EventNames.EnergyChanged, _ => RefreshViewData()),
        (EventNames.WheelInfoUpdateEvent, info => SetWheelInfo(info as WheelInfoData)),
        (EventNames.SetWheelEventViewVisibleEvent, OnSetWheelEventViewVisible),
    ];



    protected override void Awake()
    {
        // A companion that is already on the node is taken over instead of being added twice.
        render = Node.GetOrAdd<Group>();
        _wheelCashking = Node.GetOrAdd<WheelCashking>();
        _wheelRollAnimat = Node.GetOrAdd<WheelRollAniamt>();
        _wheelInfoView = Node.GetOrAdd<WheelInfoView>();
        _wheelIndicator = Node.GetOrAdd<WheelIndicator>();
        foreach (var (name, handler) in Listeners)
            this.Hear(name, handler);
    }

    protected override void Start()
    {
        ActWheelEventMgr.Instance?.AddDataInitWatch(OnWheelEventInitSuccess);
        StartRoutine(CreateNewWheelEventView());
    }

    /// <summary>What it wears since this start; nothing for its usual look.</summary>
    public string Skin { get; private set; } = "";

    /// <summary>Builds the wheel, in its skin if it wears one.</summary>
    public IEnumerator CreateWheelGo()
    {
        // An empty path stands for no skin, and the first load is then left out.
        string path = WheelAssetsMgr.Instance is { } skins && skins.CheckSkinTemplateExists() ? skins.GetWheelTemplateName() : "";
        Node? wheel = null;
        if (path.Length > 0)
            yield return LoadWheel(path, made => wheel = made);
        // Has to be decided before the default is loaded, for afterwards a wheel no longer tells
        // whether the skin was found. A skin that fails to load leaves this empty.
        Skin = wheel == null ? "" : WheelAssetsMgr.Instance.wheelSkinId;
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
        // Comes last, because it releases each waiting UpdateInfo, which needs the slot container
        // and the companions set up above.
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
        // A template must have this node, the star's and CardNode; only the lamps may be absent.
        _itemsContainerTrans = wheel.Find("DiscNode/Content")!;
        _lamps = wheel.Find("DiscBackNode/Lamps")?.Get<ClipPlayer>();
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
        // Ends at once when the wheel already stands, so later updates use the same way as the
        // first.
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

    public void StartRotate() => _wheelRollAnimat.StartRotate();

    /// <param name="itemData">None after a failed spin.</param>
    public void RotateResult(WheelItemData? itemData, Action? callback) => _wheelRollAnimat.RotateResult(itemData, callback);

    /// <summary>
    /// Charge calls this after it has put the bet on hold in Energy, so the refresh comes after
    /// that change.
    /// </summary>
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
        // A change of energy that comes too early can be dropped, since UpdateInfo draws the
        // energy as soon as data and tree are there.
        if (_infoData == null || !_isInitView)
            return;
        _wheelInfoView.RefreshView();
        ShowEnergyLevel();
    }

    private void ShowEnergyLevel()
    {
        // A maximum of zero is left out, as it would be the divisor. The level is a percentage: 30
        // of 50 gives 60, and 80 of 50 gives 160, for nothing is cut off here.
        if (_infoData is { MaxEnergy: > 0 } info)
            _wheelIndicator.TweenEnergyTo((float)Global.UserData.Energy.Value * 100 / info.MaxEnergy, null);
    }

    /// <summary>The lamps on the rim run while the player wins.</summary>
    public void ShowWin() => _lamps?.Play("win");

    /// <summary>
    /// Without an avatar this gives the origin, unlike the manager's infinite position, which means
    /// that there is no wheel at all.
    /// </summary>
    public Vec2 GetCkAvatarPosition() => _wheelCashking.avatarGo?.Position ?? Vec2.Zero;
}
