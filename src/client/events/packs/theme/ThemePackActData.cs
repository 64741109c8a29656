/*
 * Turns the server's answer about themed packs into tabs with sorted packs, and decides from the
 * time they have left whether the entrance shows. ThemePackMgr receives this record when it has
 * been initialised; ParseDetail then supplies the tabs and asks the main screen to refresh.
 * Expired tabs stay in the list and are filtered out on reading.
 */
namespace Snoutkin.Client;

public enum ProductTagType { None, Recommend, Discount }

/// <summary>One pack of a theme, which can be bought a few times.</summary>
public sealed class ThemePackInfo(int _tabId, ThemePackageInfo info)
{
    public int TabId => _tabId;
    public string Pid { get; } = info.ProductID;
    public int HasBuyTimes { get; internal set; } = info.BuyTimes;
    public int MaxBuyTimes { get; } = info.BuyLimit;
    public int Priority { get; } = info.DisplayPriority;
    public int ModelId { get; } = info.ModelID;
    /// <summary>
    /// A pack marked as both recommended and discounted shows only the recommendation.
    /// </summary>
    public ProductTagType TagType { get; } = info.IsRecommendedDisplayed ? ProductTagType.Recommend : info.IsDiscountDisplayed ? ProductTagType.Discount : ProductTagType.None;
}

/// <summary>A theme: its packs, and the time until which they are sold.</summary>
public sealed class ThemePackTabInfo(ThemePackageTab tab)
{
    /// <summary>
    /// Fixes the end on the server's clock: time 1000 with 300 seconds left ends at 1300, so at
    /// 1200 LeftSeconds is 100, and from 1300 on it stays 0.
    /// </summary>
    private readonly long _endTimestamp = Global.UserData.ServerTime + tab.RemainSeconds;

    public int Id { get; } = tab.TabID;
    public int Priority { get; } = tab.DisplayPriority;
    public long LeftSeconds => Math.Max(0, _endTimestamp - Global.UserData.ServerTime);
    public List<ThemePackInfo> packList { get; } = [.. tab.PackageGroup.Select(info => new ThemePackInfo(tab.TabID, info)).OrderBy(static pack => pack.Priority)];
}

/// <summary>The themes that are on, and their door.</summary>
public sealed class ThemePackActData : ActivityData
{
    private List<ThemePackTabInfo> _tabInfoList = [];

    protected override void SetOwnValues() => (ReportModule2ID, ReportModule3ID) = ("10", "26");

    protected override void onInitFinish()
    {
        base.onInitFinish();
        ThemePackMgr.Instance.InitMgr(this);
    }

    public override void HandleEntranceClick() => Jump(JumpType.ThemePack);
    /// <summary>
    /// Before ParseDetail has run there are no tabs, so the entrance stays hidden even while the
    /// activity is online.
    /// </summary>
    public override bool IsShowAble() => IsOnline() && GetTabInfoList().Count > 0;
    public bool IsOnline() => base.IsShowAble();

    public void ParseDetail(ThemePackageInfoRsp rsp)
    {
        // Builds new pack objects, so one kept from before is no longer the one FindPack returns.
        _tabInfoList = [.. rsp.TabList.Select(static tab => new ThemePackTabInfo(tab))];
        EventCenter.Invoke(EventNames.RefreshMainEntranceUI);
    }

    public List<ThemePackTabInfo> GetTabInfoList() => [.. _tabInfoList.Where(static tab => tab.LeftSeconds > 0).OrderBy(static tab => tab.Priority)];
    /// <summary>
    /// Searches expired themes too, so a purchase that ends late can still find its pack; an
    /// unknown product gives null.
    /// </summary>
    public ThemePackInfo? FindPack(string pid) => _tabInfoList.SelectMany(static tab => tab.packList).FirstOrDefault(pack => pack.Pid == pid);
    public bool IsTabOnline(int tabId) => _tabInfoList.Find(tab => tab.Id == tabId) is { LeftSeconds: > 0 };
}
