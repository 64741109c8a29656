/*
 * Shows how much was paid during the event and which steps of the ladder that reaches. Each time
 * it is enabled, RefreshData asks for the details, and ParseData draws the dots, the bar and the
 * rows from the answer. A click on a step not reached opens a dialog that leads to the diamond
 * store, and closing the store asks for the details again.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The ladder of gifts for what was paid while the event runs.</summary>
public sealed class ActivityCenter_RechargeView : Component
{
    [Child("Top/Help")] private Button _helpButton = null!;
    [Child("Top/Total")] private Text _curRechargeNum = null!;
    [Child("Top/Time/Text")] private Text _remainTimeText = null!;
    [Child("Bar/Fill")] private UIFillSlicedImage _progressBar = null!;
    [Child("Bar/Dots")] private Node _dotList = null!;
    [Child("Dot")] private Template _dotPrefab = null!;
    [Child("List")] private ScrollView _scrollList = null!;
    [Child("Item")] private Template _rechargeItemPrefab = null!;
    [Child("Spinner")] private Node _loading = null!;

    private readonly List<Node> _dots = [];
    /// <summary>
    /// Rows and dots are made once and used again; those beyond the ladder's length are hidden, not
    /// removed.
    /// </summary>
    private readonly List<ActivityCenter_RechargeItem> _rows = [];
    private ActivityData? _actData;
    private Routine? _tick;

    protected override void Awake()
    {
        _helpButton.OnClick += OnHelpButtonClicked;
        _remainTimeText.Content = "";
        _actData = ActivityCenterMgr.Instance.GetActivityData(ActivityName.Recharge);
        _actData?.SetNoticeStatus(false);
    }

    protected override void OnEnable() => RefreshData();

    public void RefreshData()
    {
        _loading.SetActive(true);
        StartRoutine(ActivityCenterMgr.Instance.RequestActivityDetail(ActivityName.Recharge, reply =>
        {
            if (!this.IsAlive())
                return;
            _loading.SetActive(false);
            // After a failure the spinner goes, and what was drawn before stays.
            if (reply == null)
                return;
            Tick();
            ParseData(JsonUtils.GetJson(reply, "data"));
        }));
    }

    private void Tick()
    {
        // Each refresh starts a new countdown, so the old one must stop first, or both would write
        // to the same text.
        _tick?.Stop();
        _tick = this.CountDown(_remainTimeText, () => _actData is { IsActive: true } ? _actData.LeftSecond : 0, () => _remainTimeText.Content = "", write: StringUtils.SecondToHMS);
    }

    public void ParseData(JToken? data)
    {
        JToken? player = JsonUtils.GetJson(data, "userData"), ladder = JsonUtils.GetJson(data, "rewardData");
        // The total can have a fraction: 9.6 becomes 10 and reaches a step of 10.
        long total = (long)Math.Round(JsonUtils.GetDouble(player, "total"));
        string currency = JsonUtils.GetString(ladder, "currency");
        JToken[] tiers = [.. JsonUtils.GetArray(ladder, "data")];
        // An empty ladder leaves the view as it was.
        if (tiers.Length == 0)
            return;
        int[] dollars = [.. tiers.Select(static tier => JsonUtils.GetInt(tier, "dollar"))];
        ShowDots(dollars, currency);
        _progressBar.sliceFillAmount = FillOf(total, dollars);
        _curRechargeNum.Content = Language.GetText("Recharge.CurPay") + "\n" + StringUtils.FormatNumberWithSplit(total) + currency;
        int[] status = [.. JsonUtils.GetArray(player, "reward").Select(static one => (int)JsonUtils.ToLong(one))];
        while (_rows.Count < tiers.Length)
            _rows.Add(_rechargeItemPrefab.Create<ActivityCenter_RechargeItem>(_scrollList.Content!));
        for (int i = 0; i < _rows.Count; i++)
        {
            _rows[i].Node.SetActive(i < tiers.Length);
            if (i >= tiers.Length)
                continue;
            // A step without an entry in the player's list gets 0, which the row takes as not
            // reached. The index is also what the row sends when it claims.
            _rows[i].SetData(tiers[i], currency, status.ElementAtOrDefault(i), i);
            _rows[i].SetCellClickedCallback(OnCellClicked);
        }
    }

    /// <summary>At equal distances, the last one at the bar's end.</summary>
    private void ShowDots(int[] dollars, string currency)
    {
        float width = _progressBar.Node.Width;
        while (_dots.Count < dollars.Length)
            _dots.Add(_dotPrefab.Create(_dotList));
        for (int i = 0; i < _dots.Count; i++)
        {
            _dots[i].SetActive(i < dollars.Length);
            if (i >= dollars.Length)
                continue;
            _dots[i].Find("ValNode/ValText")!.Get<Text>()!.Content = StringUtils.Format("{0}{1}", dollars[i], currency);
            // Positions count back from the bar's end at 0: with a width of 300 and three steps
            // the dots stand at -200, -100 and 0.
            _dots[i].LocalPosition = (width / dollars.Length * (i + 1) - width, 0);
        }
    }

    /// <summary>Nothing until the first step is reached, then as far as the way to the next one.</summary>
    public static float FillOf(long total, IReadOnlyList<int> dollars)
    {
        // The number of steps reached also serves as the index of the next one, so the amounts
        // must ascend. Each step has an equal share of the bar, however far apart the amounts are.
        int reached = dollars.Count(dollar => total >= dollar);
        if (reached == 0 || reached == dollars.Count)
            return reached == 0 ? 0 : 1;
        int from = dollars[reached - 1], step = dollars[reached] - from;
        // For steps of 10, 30 and 60 and a total of 20, one step is reached and half the way to
        // the next is done: (1 + 0.5) / 3 = 0.5. A distance of zero or less, possible only in a
        // ladder that does not ascend, adds nothing and avoids a division by zero.
        return (reached + (step > 0 ? Math.Clamp((float)(total - from) / step, 0, 1) : 0)) / dollars.Count;
    }

    /// <summary>
    /// The same dialog serves any step, so the index plays no part.
    /// </summary>
    private void OnCellClicked(int index) => UIManager.Open(WinID.UICommonDialogSnout, new UICommonDialogSnoutParam(
        Language.GetText("Recharge.RechargeTips.Content"), callback: OnChargeButtonClicked, confirmText: Language.GetText("Recharge.RechargeTips.Button")));

    private void OnChargeButtonClicked()
    {
        Debug.Log("点击充值按钮");
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.Store, JumpFormType.Recharge,
            new StorePopupParams(StoreTabType.Diamond, true, ["2", "18", "0"]).SetCloseCallback(OnStoreClose)));
    }

    /// <summary>What was paid there counts at once.</summary>
    private void OnStoreClose()
    {
        // The view may have been closed while the store was open.
        if (this.IsAlive())
            RefreshData();
    }

    private static void OnHelpButtonClicked() => UIManager.Open(WinID.UICommonHelpPanel,
        new UICommonHelpPanelParam(Language.GetText("Recharge.Help.Title"), Language.GetText("Recharge.Help.Content"), true));
}
