/*
 * Lets the player choose a way to pay, either from a row with a sliding light or from a grid of
 * tabs. Both views get their list of channel names through InitView and start from
 * PayTypeLook.Current. A choice goes out as the PayChannelTypeSelected event with the channel's
 * name; nothing here writes the channel itself. PayTypeLook holds the icon, name and event that
 * the views have in common, and PayTypeItem only reports touches to its row.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>What all choices of a way to pay share.</summary>
internal static class PayTypeLook
{
    public static string Current => ((PayChannelType)PurchaseMgr.Instance.PayChannel).ToString();

    public static void SetIcon(Image image, string channel)
    {
        image.Sprite = GlobalAssets.GetSprite(Global.Assets.StoreAtlas, "store_paytype_" + channel);
        image.SetNativeSize();
    }

    /// <summary>
    /// A channel with an empty text is shown by its raw key.
    /// </summary>
    public static string NameOf(string channel) => Language.GetText("Store.PayType." + channel, true) is { Length: > 0 } name ? name : channel;

    public static void Choose(string channel) => EventCenter.Invoke(EventNames.PayChannelTypeSelected, channel);
}

/// <summary>One way to pay in the row.</summary>
public sealed class PayTypeItem : Component, IPointerDown, IPointerUp, IPointerCancel
{
    [Child("Icon")] private Image _payTypeIcon = null!;
    [Child("Name")] private Text _name = null!;
    private Action<bool, int>? _onClickCallback;
    private int _idx;

    /// <param name="callback">Gets whether the finger is down, and the place.</param>
    public void InitView(int idx, string type, Action<bool, int> callback)
    {
        (_idx, _onClickCallback) = (idx, callback);
        PayTypeLook.SetIcon(_payTypeIcon, type);
        _name.Content = PayTypeLook.NameOf(type);
    }

    public void OnPointerDown(PointerData pointer) => _onClickCallback?.Invoke(true, _idx);
    public void OnPointerUp(PointerData pointer) => _onClickCallback?.Invoke(false, _idx);
    public void OnPointerCancel(PointerData pointer) => _onClickCallback?.Invoke(false, _idx);
}

/// <summary>Up to four ways to pay in a row; a light slides to the chosen one.</summary>
public sealed class PayTypeItemView : Component
{
    private const float SlideSeconds = 0.4f, SettleSeconds = 0.2f, PressedAlpha = 0.3f;

    [Child("Icons")] private Node _payTypeIconLayer = null!;
    [Child("Selected")] private Image _curSelectedImg = null!;
    [Child("Item")] private Template _itemTemplate = null!;
    [Child("Glow")] private Image _pressed = null!;
    /// <summary>
    /// Runs parallel to _purchasetypeList: one index serves both, so they must be filled together.
    /// </summary>
    private readonly List<PayTypeItem> _items = [];
    private List<string> _purchasetypeList = [];
    private int _curSelectedIdx;

    /// <summary>
    /// Covers a row that was filled while inactive, since InitView starts the routine only on an
    /// active one. Before the first filling there is nothing to select.
    /// </summary>
    protected override void OnEnable()
    {
        if (_items.Count > 0)
            StartRoutine(InitSelected());
    }

    public void InitView(List<string> paytypeList)
    {
        _purchasetypeList = paytypeList;
        // Each item keeps its index in the list, which is what it later hands back with a touch.
        _items.Fit(_itemTemplate, _payTypeIconLayer, paytypeList, (item, type) => item.InitView(paytypeList.IndexOf(type), type, OnPointerEventHandle));
        if (IsActiveAndEnabled)
            StartRoutine(InitSelected());
    }

    private void GetSelectedId()
    {
        int at = _purchasetypeList.IndexOf(PayTypeLook.Current);
        // When the present channel is not offered, the old index is kept but pulled into range:
        // index 3 with two channels becomes 1, and an empty list gives 0.
        _curSelectedIdx = at >= 0 ? at : Math.Clamp(_curSelectedIdx, 0, Math.Max(0, _purchasetypeList.Count - 1));
    }

    /// <summary>The row needs a moment to lay itself out.</summary>
    private IEnumerator InitSelected()
    {
        // The light stays invisible through the wait, because the items' positions are read only
        // after it. The index is read after it too, so a touch in the meantime is respected.
        GetSelectedId();
        (_curSelectedImg.Alpha, _pressed.Alpha) = (0, 0);
        yield return Yielders.GetWaitForSeconds(SettleSeconds);
        yield return null;
        if (_items.ElementAtOrDefault(_curSelectedIdx) is not { } item)
            yield break;
        // A slide still running would go on moving the light away from the place set next.
        Tween.KillOf(_curSelectedImg.Node);
        _curSelectedImg.Node.LocalPosition = item.Node.LocalPosition;
        _curSelectedImg.Alpha = 1;
        // The selection is announced even without a tap, so listeners learn of a channel that was
        // taken because the present one is not in the list.
        PayTypeLook.Choose(_purchasetypeList[_curSelectedIdx]);
    }

    private void OnPointerEventHandle(bool isDown, int idx)
    {
        _curSelectedIdx = idx;
        var place = _items[idx].Node.LocalPosition;
        _pressed.Node.LocalPosition = place;
        _pressed.Alpha = isDown ? PressedAlpha : 0;
        // Pressing only shows the glow; the light moves and the channel is chosen when the finger
        // is reported up.
        if (isDown)
            return;
        Tween.KillOf(_curSelectedImg.Node);
        _curSelectedImg.Node.LocalMoveTo(place, SlideSeconds, Ease.OutBack);
        PayTypeLook.Choose(_purchasetypeList[idx]);
    }
}

/// <summary>More than four ways to pay, as a grid of tabs.</summary>
public sealed class PayTypeItemGirdView : Component
{
    [Child("Tabs")] private TabGroup _tabGroup = null!;
    [Child("Tab")] private Template _tabTemplate = null!;
    private List<string> _purchasetypeList = [];

    protected override void Awake() => _tabGroup.onChanged += index =>
    {
        // An index outside the list, such as -1, gives null and chooses nothing.
        if (_purchasetypeList.ElementAtOrDefault(index) is { } type)
            PayTypeLook.Choose(type);
    };

    public void InitView(List<string> paytypeList)
    {
        // Set before the tabs are built, as the change handler looks up channels by tab index in
        // this list.
        _purchasetypeList = paytypeList;
        _tabGroup.CleanAllData();
        _tabGroup.Node.DestroyChildren();
        foreach (string type in paytypeList)
        {
            var tab = _tabTemplate.Create<TabButton>(_tabGroup.Node);
            foreach (var icon in tab.Node.GetAllInChildren<Image>().Where(static image => image.Node.Name == "PayTypeIcon"))
                PayTypeLook.SetIcon(icon, type);
            foreach (var name in tab.Node.GetAllInChildren<Text>())
                name.Content = PayTypeLook.NameOf(type);
            _tabGroup.AddButton(tab);
        }
        // Comes after all tabs are added, so the index has a tab to point to. A present channel
        // that is not in the list gives -1, which becomes the first tab.
        _tabGroup.SelectedIndex = Math.Max(0, paytypeList.IndexOf(PayTypeLook.Current));
    }
}
