/*
 * Lists an event's products and offers a way to its packs. Show opens the window with an
 * OpenParam, which OnOpen keeps for the item list, the exposure report and the banner. The items
 * are reused from one opening to the next. A click on the banner leads to the pack window while
 * the event is active, and this window closes after that.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>An event's own small shop. Each event has a window of this class.</summary>
public sealed class UIActivityQuickBuy : UIWin
{
    /// <param name="ReportTriggerTime">"0" when something was missing, "1" when the player asked for it.</param>
    /// <param name="ThemePackTab">Where the event's packs are sold.</param>
    public sealed record OpenParam(ActivityData Data, List<ActivityQuickBuyProductInfo> ProductInfoList, string ReportModule,
        string ReportTriggerTime, int ThemePackTab, int ModelId);

    [Child("Panel/Content/Item")] private Template _quickBuyItemPrefab = null!;
    [Child("Panel/Content/Items")] private Node _quickBuyItemParentTrans = null!;
    [Child("Panel/Content/Banner")] private Node _packBannerGo = null!;
    private readonly List<ActivityQuickBuyItem> _quickBuyItemList = [];
    private OpenParam? _param;

    public static IEnumerator Show(WinID id, OpenParam param, Action<object?>? onClose = null) => UIManager.Instance.OpenWin(id, onClose, param);

    protected override void OnAwake()
    {
        base.OnAwake();
        // Hooked up once in OnAwake. In OnOpen each opening would add another handler, and one
        // click would start several routines.
        foreach (var button in _packBannerGo.GetAllInChildren<Button>())
            button.OnClick += () => StartRoutine(OnThemePackClicked());
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Another type or null gives null here, and the window then opens without products and
        // asks for pack tab 0.
        _param = openParams as OpenParam;
        ReportExposure("2", _param?.ReportModule ?? "", "14", data => data.SetModelId((_param?.ModelId ?? 0).ToString(CultureInfo.InvariantCulture)));
        _packBannerGo.SetActive(ThemePackMgr.Instance.IsTabOnline(_param?.ThemePackTab ?? 0));
        LoadQuickBuyItems();
    }

    private void LoadQuickBuyItems()
    {
        var products = _param?.ProductInfoList ?? [];
        // Items are added but not removed. After 4 products, an opening with 2 keeps 4 items, and
        // the last two get a null product and hide themselves.
        while (_quickBuyItemList.Count < products.Count)
            _quickBuyItemList.Add(_quickBuyItemPrefab.Create<ActivityQuickBuyItem>(_quickBuyItemParentTrans));
        // The last product in the list gets the best tag, so the order of the list matters.
        for (int i = 0; i < _quickBuyItemList.Count; i++)
            _quickBuyItemList[i].Show(ID, _param?.Data, products.ElementAtOrDefault(i), isBest: i == products.Count - 1);
    }

    private IEnumerator OnThemePackClicked()
    {
        if (_param?.Data is not { IsActive: true })
        {
            TopTip.Show(_param?.Data.HasOverTips ?? "");
            yield break;
        }
        // Waits for the pack window's routine to finish before this window closes.
        yield return ThemePackMgr.Instance.OpenWin(_param.ThemePackTab);
        CloseWithoutParam();
    }
}
