/*
 * Finds out after login which ways to pay the player has, builds a service for each, and keeps the
 * one in force for the rest of the shop. PreparePurchaseService starts Prepare, which asks the pay
 * center, has InitServiceHandler fill _supportPurchaseDict, and then runs the callback that maps
 * channels to services. Until that callback has run, a channel selection finds no service of its
 * own and keeps the current one. A PayChannelTypeSelected event then changes CurService, from
 * which products and order types are taken.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Everything that is sold, and every way to pay for it.</summary>
public sealed partial class PurchaseMgr : MonoSingleton<PurchaseMgr>
{
    private const string logTag = "[PurchaseMgr]";
    private const float LongestLookup = 30;
    private const int PayCenterTries = 3;
    private const float BetweenTries = 5;

    private static readonly string[] plats = ["orbellesnoutth", "orbellesnoutzh"];

    /// <summary>The first one that leads to the service in force is its name.</summary>
    private static readonly List<(string Key, PurchaseServieType Service)> _purchaseServiceDict =
    [
        (PurchaseType.Android, PurchaseServieType.IAP), (PurchaseType.IOS, PurchaseServieType.IAP), (PurchaseType.Molpay, PurchaseServieType.MolPay),
        (PurchaseType.Truewallet, PurchaseServieType.TrueWallet), (PurchaseType.Blibay, PurchaseServieType.Blibay), (PurchaseType.WeiXin, PurchaseServieType.WeChat),
        .. Wallets.Select(static type => (type.ToString(), type)),
    ];

    private readonly Dictionary<PurchaseServieType, IPurchaseService> _supportPurchaseDict = [];
    /// <summary>
    /// Filled from _supportPurchaseDict once all services exist; two channels can lead to one
    /// service, as Googlepay and Applepay both do to IAP.
    /// </summary>
    private readonly Dictionary<PayChannelType, IPurchaseService> _purchaseChannelDict = [];
    private IPurchaseService? _currentPurchaseService;
    /// <summary>
    /// True from the start of a lookup, not only after its success, and false again when the lookup
    /// found nothing. GetService goes on waiting only while it is true.
    /// </summary>
    private bool _isPurchasingReady;

    /// <summary>
    /// Any enum value from Telkomsel upwards counts as a wallet, so the order of the enum matters.
    /// ChannelsOf needs a PayChannelType of the same name for it, or Enum.Parse throws.
    /// </summary>
    private static IEnumerable<PurchaseServieType> Wallets => Enum.GetValues<PurchaseServieType>().Where(static type => type >= PurchaseServieType.Telkomsel);

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.LoginSuccess, OnLoginSuccess),
        (EventNames.OpenNextOrbelleEvent, OnFindNewIsland),
        (EventNames.BroadcastPurchaseDelivery, OnBroadcastPurchaseDeliveryHandle),
        (EventNames.PayChannelTypeSelected, OnPayChannelTypeSelectedHandle),
        (EventNames.UnFinishOrderHandle, OnUnFinishOrderHandle),
        (EventNames.OnProductReRequestServer, ReLoadProductItem),
        (EventNames.NewDays, ReLoadProductItem),
    ];

    protected override void OnAwake()
    {
        base.OnAwake();
        Stage.FocusChanged += OnApplicationFocus;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // Undoes the subscription of OnAwake, or the stage would go on calling an object that has
        // been destroyed.
        Stage.FocusChanged -= OnApplicationFocus;
    }

    /// <summary>Without a choice it is the app store, where there is one.</summary>
    public IPurchaseService? CurService
    {
        // While no service exists the result is null and nothing is remembered, so a later read
        // tries again. Once IAP has been found it stays the choice until another is set.
        get => _currentPurchaseService ??= _supportPurchaseDict.GetValueOrDefault(PurchaseServieType.IAP);
        set => _currentPurchaseService = value;
    }

    /// <summary>
    /// A PayChannelType as a number. The preparation's callback puts Googlepay here, and a channel
    /// selection replaces it.
    /// </summary>
    public int PayChannel { get; set; } = (int)PayChannelType.Weixin;

    public string CurPurchaseType
    {
        get
        {
            if (GameConfig.Device != PurchaseType.Android)
                return PurchaseType.IOS;
            // Find gives a default pair with a null key when no service is in force, hence the
            // fallback below. For IAP the Android entry comes before the IOS one, so the answer is
            // Android.
            string? key = _purchaseServiceDict.Find(entry => _supportPurchaseDict.TryGetValue(entry.Service, out var service) && service == CurService).Key;
            return key ?? PurchaseType.Android;
        }
    }

    private void OnLoginSuccess(object? _)
    {
        PreparePurchaseService(OnPreparePurchaseServiceCallback);
        // What came while the game was closed is shown in the game, not over the login.
        FreeScreen.WhenFree(TaskPriority.GameStart, static () => Global.GameStatus == GameStatus.Playing && TaskPredicate.GameSceneAtPlay()
            && UIManager.Instance.GetWinInstance(WinID.UILoginLayer) == null, static () =>
            {
                NativeInterface.CheckOrder();
                return null;
            });
    }

    /// <summary>
    /// A caller who comes while a lookup is still running is called back at once, perhaps before
    /// any service exists; GetService therefore polls CurService instead of relying on the
    /// callback.
    /// </summary>
    public void PreparePurchaseService(Action callback)
    {
        if (_isPurchasingReady)
        {
            callback();
            return;
        }
        // Set before the routine starts, so that a second call in the meantime does not start a
        // second lookup.
        _isPurchasingReady = true;
        StartRoutine(Prepare(callback));
    }

    private IEnumerator Prepare(Action callback)
    {
        List<PurchaseServieType> types = [];
        for (int i = 0; i < PayCenterTries && types.Count == 0; i++)
        {
            // No wait before the first try: three failures take two pauses of 5 seconds, 10 in
            // all, besides the requests themselves.
            if (i > 0)
                yield return Yielders.GetWaitForSeconds(BetweenTries);
            yield return RequestGetPayCenter(list => types = list);
        }
        // Nobody could be asked: the next one who wants to buy something tries again.
        _isPurchasingReady = types.Count > 0;
        // Runs for an empty list too: the old services are cleared and the callback still comes.
        yield return InitServiceHandler(types, callback);
    }

    /// <summary>Which ways to pay this player has. None after a failure.</summary>
    public static IEnumerator RequestGetPayCenter(Action<List<PurchaseServieType>> callback)
    {
        // Names missing from _purchaseServiceDict are dropped. A list with both the Android and
        // the IOS name gives IAP only once, thanks to Distinct.
        return HTTP.Ask("paycenter/get", new WebForm { { "subscriberId", "" } }, reply => callback(
        [
            .. JsonUtils.GetArray(reply, "list").SelectMany(static entry => _purchaseServiceDict.Where(known => known.Key == JsonUtils.GetString(entry, "type")))
                .Select(static known => known.Service).Distinct(),
        ]));
    }

    private IEnumerator InitServiceHandler(List<PurchaseServieType> types, Action callback)
    {
        _supportPurchaseDict.Clear();
        foreach (var type in types)
        {
            _supportPurchaseDict[type] = PurchaseServiceFactory.GetPurcahseService(type);
            _supportPurchaseDict[type].InitService();
            // One service is set up per frame, so the dictionary is only partly filled until the
            // callback below.
            yield return null;
        }
        callback();
    }

    private void OnPreparePurchaseServiceCallback()
    {
        PayChannel = (int)PayChannelType.Googlepay;
        foreach (var (type, service) in _supportPurchaseDict)
            foreach (var channel in ChannelsOf(type))
                _purchaseChannelDict[channel] = service;
        // With a single service there is nothing to choose between. The channels must be mapped
        // first, since the country's default arrives as a PayChannelTypeSelected event that looks
        // them up.
        if (_supportPurchaseDict.Count > 1)
            StartRoutine(GetLocalPaymentConfig());
    }

    /// <summary>
    /// The first channel stands for the service in the player's list and for a country's default;
    /// Union has none and is passed over there.
    /// </summary>
    private static PayChannelType[] ChannelsOf(PurchaseServieType type) => type switch
    {
        PurchaseServieType.IAP => [PayChannelType.Googlepay, PayChannelType.Applepay],
        PurchaseServieType.MolPay => [PayChannelType.Molpay],
        PurchaseServieType.TrueWallet => [PayChannelType.Truewallet],
        PurchaseServieType.Blibay => [PayChannelType.Blibay],
        PurchaseServieType.WeChat => [PayChannelType.Weixin],
        PurchaseServieType.Union => [],
        _ => [Enum.Parse<PayChannelType>(type.ToString())],
    };

    private void OnPayChannelTypeSelectedHandle(object? name) => CurService = GetNewPurchaseService(name);

    /// <summary>Makes the named channel the player's choice.</summary>
    public IPurchaseService? GetNewPurchaseService(object? name)
    {
        // A name that is no channel changes nothing.
        if (!Enum.TryParse(name?.ToString(), out PayChannelType channel))
            return CurService;
        PayChannel = (int)channel;
        // Only returns the service; it comes into force when the caller assigns it to CurService,
        // as the event handler does.
        return _purchaseChannelDict.GetValueOrDefault(channel) ?? CurService;
    }

    /// <summary>The channels that the player can pick.</summary>
    public List<string> GetPayChannelList()
    {
        PurchaseServieType[] order = [PurchaseServieType.IAP, PurchaseServieType.MolPay, PurchaseServieType.TrueWallet, .. Wallets, PurchaseServieType.WeChat];
        // Taking [0] needs a type with at least one channel, so one like Union must not be put
        // into the order above. WeChat is left out unless its app is installed.
        return [.. order.Where(type => _supportPurchaseDict.ContainsKey(type)
            && (type != PurchaseServieType.WeChat || NativeInterface.CheckAppInstalled("com.tencent.mm"))).Select(static type => ChannelsOf(type)[0].ToString())];
    }

    public bool IsShowDropList() => GetPayChannelList().Count > 1 && plats.Contains(GameConfig.AppPlatform);
}
