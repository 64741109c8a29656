/*
 * Fills one row for each island part, and leads from a tap on a row to a build request, a coin
 * offer or a mini shield. InitView pairs rows with parts by their place in the list; it runs on
 * opening and again when the island data changes while the panel is open. A shield goes through
 * OnMiniShieldUseHandle, a confirm window and a server request to OnInstalled, which plays the
 * flight. Shields put up while the panel is open are collected and announced in one event when it
 * closes.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>All five parts of the player's island with all their levels: what stands, what comes next, what it costs.</summary>
public sealed class UIIslandBuildPanel : UIWin
{
    private const string MiniShieldName = "miniShield";
    private static readonly List<string> ReportList = ["3", "2", "0"];

    /// <summary>How long a mini shield flies, by the part's type.</summary>
    private static readonly float[] s_animatTimes = [.5f, .5f, .6f, .6f, .7f];

    [Child("Panel/Close")] private Button _btnClose = null!;
    [Child("Panel/MiniShield")] private Button _btnMiniShield = null!;
    [Child("Panel/MiniShield/Mark")] private Node _miniShieldNodeTrans = null!;
    [Child("Panel/MiniShield/Mark/Text")] private Text _miniShieldNum = null!;
    [Child("Panel/Content/Rows")] private Node _rows = null!;
    [Child("InstallAnimat")] private Template _installAnimatPrefab = null!;
    [Child("MiniShieldGuide")] private MiniShieldGuide _miniShieldGuide = null!;
    [Child("Panel/Discount")] private Node _discountNode = null!;
    [Child("Panel/Discount/Text")] private Text _discountText = null!;
    [Child("Panel/Discount/Time")] private Text _timeText = null!;
    /// <summary>
    /// Parts that got a shield since the panel was opened: emptied in OnOpen, filled in
    /// OnInstalled, sent out in OnClose.
    /// </summary>
    private readonly List<IslandPartData> _installMiniShieldList = [];
    private List<IslandBuildPartItem> _partItems = [];

    public Vec2 MiniShieldNodePosition => _miniShieldNodeTrans.Position;

    private static IslandData Island => Global.UserData.IslandData;
    private static UserPropertyData MiniShields => Global.UserData.MiniShield;

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.MiniShieldChanged, OnMiniShieldChanged);
        this.Hear(EventNames.IslandDataUpdateEvent, OnIslandChanged);
        _partItems = _rows.GetAllInChildren<IslandBuildPartItem>();
        _miniShieldGuide.Node.SetActive(false);
        _btnClose.OnClick += OnBtnCloseClick;
        _btnMiniShield.OnClick += OnBtnMiniShieldClick;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _installMiniShieldList.Clear();
        InitView();
        StartRoutine(FollowSale());
    }

    /// <summary>What stands on a button is what a tap on it costs, also in the moment in which a sale begins or ends.</summary>
    private IEnumerator FollowSale()
    {
        while (true)
        {
            // Read anew in each round, so the loop wakes both when a sale begins and when it ends.
            bool isCheaper = IslandMgr.Instance.IsIslandDiscount();
            yield return Wait.While(() => IslandMgr.Instance.IsIslandDiscount() == isCheaper);
            _partItems.ForEach(static row => row.SetPrice());
            ShowDiscount();
        }
    }

    protected override void OnClose()
    {
        base.OnClose();
        // Listeners get a copy, because the next OnOpen empties this list. The event goes out with
        // an empty list too, when no shield was put up.
        EventCenter.Invoke(EventNames.InstallMiniShield, new List<IslandPartData>(_installMiniShieldList));
    }

    /// <summary>Somebody attacked while the player was choosing.</summary>
    private void OnIslandChanged(object? _)
    {
        // A closed panel need not follow, since OnOpen fills the rows again.
        if (IsOpened)
            InitView();
    }

    public void InitView()
    {
        OnMiniShieldChanged(null);
        // The shorter of the two lists sets the end, so a spare row or a spare part is left alone.
        // Other methods find a row by the part's type less one, so the data has to list the parts
        // in the order of their types.
        for (int i = 0; i < Math.Min(_partItems.Count, Island.PartDataList.Count); i++)
        {
            var row = _partItems[i];
            row.SetAssetHelper(IslandMgr.Instance.IslandAssetHelper);
            row.SetContent(Island.PartDataList[i]);
            row.SetBuildItemClickHandle(OnBuildItemClick);
            row.SetMiniBtnClickHandle(OnMiniShieldUseHandle);
        }
        ShowDiscount();
    }

    /// <summary>
    /// Badge and tip follow IsIslandDiscount, while the countdown asks the activity itself and
    /// starts only if it has seconds left.
    /// </summary>
    private void ShowDiscount()
    {
        bool isCheaper = IslandMgr.Instance.IsIslandDiscount();
        _discountNode.SetActive(isCheaper);
        if (isCheaper)
            _discountText.Content = StringUtils.FormatLanguage("IslandDiscount.Popup.DiscountTips", IslandMgr.Instance.GetIslandDiscount()).Replace('\n', ' ');
        _timeText.Content = "";
        if (ActivityCenterMgr.Instance.GetActivityData(IslandMgr.DiscountId) is { LeftSecond: > 0 } activity)
            this.CountDown(_timeText, () => activity.LeftSecond);
    }

    private void OnMiniShieldChanged(object? _) => _miniShieldNum.Content = MiniShields.ValueText;

    private void OnBtnCloseClick() => CloseWithoutParam();

    /// <summary>
    /// The panel closes whether or not the player can pay. At a price of 500 and a purse of 450, 50
    /// are missing and coins are offered; with 500 in the purse the result is 0 and the build is
    /// requested.
    /// </summary>
    public void OnBuildItemClick(IslandPartData part)
    {
        CloseWithoutParam();
        long missing = GetBuildLackMoney(part);
        if (missing < 1)
            IslandMgr.Instance.RequestBuild(part);
        else
            IslandMgr.OfferCoins(missing);
    }

    /// <summary>Below 1 when the player can pay.</summary>
    public static long GetBuildLackMoney(IslandPartData part) => IslandMgr.Instance.PriceOf(part) - Global.UserData.Money.Value;

    private void OnBtnMiniShieldClick()
    {
        // Asked first, so that a player with no place for a shield is not led to the store to get
        // one.
        if (!Island.IsCanInstallMiniShield)
            TopTip.Show(Language.GetText("MiniShield.Install.NoBuildingTip"), 2);
        else if (MiniShields.Value > 0)
            _miniShieldGuide.ShowGuideTarget();
        else
            OfferMiniShield();
    }

    private static void OfferMiniShield()
    {
        TopTip.Show(Language.GetText("MiniShield.About"), 4);
        QuickStoreMgr.Instance.OnPropertyNotEnought(MiniShieldName, 1, ReportList);
    }

    /// <summary>
    /// Types count from 1 and rows from 0, so the part of type 1 is in row 0.
    /// </summary>
    public Vec2 GetItemProtectedPosition(IslandPartData part) => _partItems[(int)part.Type - 1].GetBtnProtectPosition();

    public static int GetInstalledMiniShieldNum() => Island.PartDataList.Count(static p => p.IsMiProtected);

    /// <summary>
    /// The tests go from the part to the player: the part must be built, a shield must be owned,
    /// and no limit may be reached. Only then does the confirm window open, and the request is sent
    /// from its answer.
    /// </summary>
    public void OnMiniShieldUseHandle(IslandPartData part)
    {
        if (part.Lv < 1)
            TopTip.Show(Language.GetText("MiniShield.Install.NotBuildTip"), 2);
        else if (MiniShields.Value < 1)
            OfferMiniShield();
        else if (ReachedLimit() is { } limit)
            TopTip.Show(limit, 2);
        else
            UIManager.Open(WinID.MiniShieldUseConfirm, part.Type, answer =>
            {
                // Null or another answer than true sends nothing.
                if (answer is true)
                    GameStateUtils.ActiveLoadingUntil(IslandMgr.Instance.RequestMiniShieldUse((int)part.Type, isDone => OnInstalled(part, isDone)));
            });
    }

    /// <summary>
    /// A maximum of 0 or less switches its limit off. The daily limit comes first: with dailyUseMax
    /// 3 and hadUseNum 3 its tip is returned, with hadUseNum 2 the island's limit is tested next.
    /// Null means that a shield may be used.
    /// </summary>
    private static string? ReachedLimit() => MiniShields.DetailObject switch
    {
        PropertyDetail_MiniShield { dailyUseMax: > 0 } day when day.hadUseNum >= day.dailyUseMax =>
            StringUtils.FormatLanguage("MiniShield.Install.DailyUseMaxTip", day.dailyUseMax),
        PropertyDetail_MiniShield { spawnUseMax: > 0 } island when GetInstalledMiniShieldNum() >= island.spawnUseMax =>
            StringUtils.FormatLanguage("MiniShield.Install.SpawnUseMaxTip", island.spawnUseMax),
        _ => null,
    };

    private void OnInstalled(IslandPartData part, bool isDone)
    {
        if (!isDone)
            return;
        // Counted up here as well, so that ReachedLimit knows of this use before new data comes
        // from the server.
        if (MiniShields.DetailObject is PropertyDetail_MiniShield detail)
            detail.hadUseNum++;
        if (!IsOpened || !this.IsAlive())
        {
            // The panel was closed before the answer came: the island puts the shield up alone.
            EventCenter.Invoke(EventNames.InstallMiniShield, new List<IslandPartData> { part });
            return;
        }
        // Noted before the flight starts, so OnClose reports the part even if the panel closes
        // during the flight.
        _installMiniShieldList.Add(part);
        StartRoutine(PlayInstallAnimat(part));
    }

    public IEnumerator PlayInstallAnimat(IslandPartData part)
    {
        var row = _partItems[(int)part.Type - 1];
        // Both points are turned into the panel's own space, because the flying shield is created
        // as a child of the panel's node.
        Vec2 start = Node.WorldToLocal(_btnMiniShield.Node.Position), end = Node.WorldToLocal(row.GetBtnProtectPosition());
        float seconds = s_animatTimes[(int)part.Type - 1];
        var shield = _installAnimatPrefab.Create<MiniShieldInstallAnimat>(Node);
        shield.Node.LocalPosition = start;
        // Flag and row change after the same number of seconds that the flight takes, so the row
        // shows its shield when the flying one arrives. The row is tested for life because it may
        // be gone by then.
        Utils.DelayCall(() =>
        {
            part.IsMiProtected = true;
            if (row.IsAlive())
                row.SetMiniShield();
        }, seconds);
        // The path goes by a point 30 units off the target on both axes, so the shield comes in at
        // a slant.
        yield return shield.ShowInstallAnimat([start, end + (30, 30), end], seconds);
        TopTip.Show(Language.GetText("MiniShield.Install.ProtectedSuccTip"), 2);
    }
}
