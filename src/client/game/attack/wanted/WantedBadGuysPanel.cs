/*
 * Lets the player pick a small or large warrant, buy it if none is left, and use it on the player
 * the window was opened for. Opening starts a check of which kinds can be used on that player; its
 * answer, a click or a changed stock leads to SetSelectedItem, which decides between the buy and
 * the use button. A successful use is announced by events and then leads on to the invitation of
 * friends. The request can outlast the window, so its handler works on values captured at the
 * click.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Puts a warrant on a bad guy: a small one or a large one.</summary>
public sealed class WantedBadGuysPanel : UIWin
{
    private const int Small = 0, Large = 1;
    /// <summary>
    /// Small and Large index this array, _warrantList and _itemList alike, so all three must keep
    /// the same order. The expression 1 - idx for the other kind also relies on there being just
    /// these two.
    /// </summary>
    private static readonly string[] Keys = [PropertyNames.WantedSmall, PropertyNames.WantedLarge];
    private static readonly List<string> ReportPlace = ["3", "9", "0"];

    [Child("Panel/Content/Wanted")] private Button _wantedBtn = null!;
    [Child("Panel/Content/Buy")] private Button _buyBtn = null!;
    [Child("Panel/Content/Buy/Text")] private Text _buyText = null!;
    [Child("Panel/Content/Poster/Name")] private Text _wantedNameText = null!;
    [Child("Panel/Content/Small")] private WarrantItem _smallItem = null!;
    [Child("Panel/Content/Large")] private WarrantItem _largeItem = null!;
    private List<UserPropertyData> _warrantList = [];
    private PlayerBaseData? _data;
    private JToken? _checkInfo;
    private UserPropertyData? _selectedData;
    private int _curSelectedIdx;

    private WarrantItem[] _itemList => [_smallItem, _largeItem];

    private (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.WarrantItemClick, OnItemClick),
        (EventNames.WantedSmallChanged, OnWarrantsChanged),
        (EventNames.WantedLargeChanged, OnWarrantsChanged),
    ];

    protected override void OnAwake()
    {
        base.OnAwake();
        _warrantList = [Global.UserData.WantedSmall, Global.UserData.WantedLarge];
        _buyBtn.OnClick += OnBuyBtnClickHandler;
        _wantedBtn.OnClick += OnWantedBtnClick;
        foreach (var (name, handler) in Listeners)
            this.Hear(name, handler);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is not PlayerBaseData player)
        {
            CloseWithoutParam();
            return;
        }
        (_data, _checkInfo, _selectedData) = (player, null, null);
        // A use disables the button, and OnWarrantUsed enables it again only while the same player
        // is shown. Without this line it could stay disabled for the next one.
        _wantedBtn.Enabled = true;
        StartRoutine(BadGuysMgr.WarrantCheck(player.Uid, OnWantedCheckHandler));
        Fill();
    }

    private void Fill()
    {
        _wantedNameText.Content = _data!.Name;
        for (int i = 0; i < _itemList.Length; i++)
            _itemList[i].SetData(i, _warrantList[i]);
    }

    private void OnWantedCheckHandler(JToken? json)
    {
        _checkInfo = JsonUtils.GetJson(json, "data");
        // What the player has chosen meanwhile stays, if it can be used.
        if (_selectedData == null || !IsUsable(_curSelectedIdx))
            SetSelectedItem(SelectedWhichItem());
    }

    private bool IsUsable(int idx) => JsonUtils.GetInt(_checkInfo, Keys[idx]) == 1;

    /// <summary>
    /// Prefers a usable warrant that the player owns, the large one first. With no large and two
    /// small ones, both usable, it picks small; with none of either it picks large, so that this
    /// one is offered for sale.
    /// </summary>
    private int SelectedWhichItem()
    {
        if (IsUsable(Large) && _warrantList[Large].Value > 0)
            return Large;
        if (IsUsable(Small) && _warrantList[Small].Value > 0)
            return Small;
        return IsUsable(Large) ? Large : Small;
    }

    /// <summary>
    /// Unlike the answer to the check, a changed stock chooses anew and can replace the player's
    /// own choice. Before the first valid opening there is nobody to show.
    /// </summary>
    private void OnWarrantsChanged(object? _)
    {
        if (_data == null)
            return;
        Fill();
        SetSelectedItem(SelectedWhichItem());
    }

    private void OnItemClick(object? index)
    {
        // _curSelectedIdx is 0 or left over from the last opening until something is selected, so
        // the null test keeps a first click on that same item from being ignored.
        if (index is int idx && (_selectedData == null || idx != _curSelectedIdx) && CheckCanChange(idx))
            SetSelectedItem(idx);
    }

    private bool CheckCanChange(int idx)
    {
        // While the check is unanswered either kind may be picked; OnWantedCheckHandler replaces
        // the choice later if it proves unusable.
        if (_checkInfo == null || IsUsable(idx))
            return true;
        TopTip.Show(IsUsable(1 - idx)
            ? Language.GetText(idx == Large ? "BadGuys.Warrant.OnlyUseSmall" : "BadGuys.Warrant.OnlyUseLarge")
            : StringUtils.FormatLanguage("BadGuys.Warrant.UseError", _warrantList[idx].NameForShop));
        return false;
    }

    private void SetSelectedItem(int idx)
    {
        _curSelectedIdx = idx;
        foreach (var item in _itemList)
            item.UpdateStatus(idx);
        var warrant = _selectedData = _warrantList[idx];
        _buyBtn.Node.SetActive(warrant.Value < 1);
        _wantedBtn.Node.SetActive(warrant.Value > 0);
        StartRoutine(QuickStoreMgr.Instance.GetQuickStoreProductItem(new QuickStoreInfoData(Keys[idx], 1, ReportPlace, null), product =>
        {
            // The price arrives later. If the other kind has been selected by then, its label must
            // not be overwritten.
            if (product != null && _selectedData == warrant)
                _buyText.Content = product.PriceLabel;
        }));
    }

    private void OnBuyBtnClickHandler()
    {
        Debug.Log("OnBuyBtnClickHandler");
        Buy();
    }

    private void Buy()
    {
        if (_selectedData != null)
            QuickStoreMgr.Instance.OnPropertyNotEnought(Keys[_curSelectedIdx], 1, ReportPlace);
    }

    private void OnWantedBtnClick()
    {
        if (_selectedData is not { Value: > 0 })
        {
            Buy();
            return;
        }
        _wantedBtn.Enabled = false;
        // isLast means that the check has arrived and rules out the other kind: when the small one
        // is used and the large one is not usable, no warrant is left for this player. With no
        // answer yet it stays false.
        var (player, used, isLast) = (_data!, _selectedData, _checkInfo != null && !IsUsable(1 - _curSelectedIdx));
        CoroutineProxy.Start(UIManager.ActOnce(BadGuysMgr.WarrantUse(player.Uid, Keys[_curSelectedIdx], isSucc => OnWarrantUsed(isSucc, player, used, isLast)), ID));
    }

    /// <summary>The window can be closed by now, or show somebody else.</summary>
    private void OnWarrantUsed(bool isSucc, PlayerBaseData player, UserPropertyData used, bool isLast)
    {
        bool isShown = this.IsAlive() && IsOpened && _data == player;
        if (isShown)
            _wantedBtn.Enabled = true;
        if (!isSucc)
            return;
        // The stock is lowered ahead of the server's figure, but not when it already stands at 0,
        // which would make it negative.
        if (used.Value > 0)
            used.Foretell(-1);
        // The events go out even if the window has closed, since the warrant is used either way.
        EventCenter.Invoke(EventNames.WarrantUseEvent, player);
        if (isLast)
            EventCenter.Invoke(EventNames.AllWarrantUseEvent, player);
        if (!isShown)
            return;
        if (!Global.IsGuest)
            UIManager.Open(WinID.WantedInviteFriendsDialog, new Dictionary<string, object> { ["userData"] = player, ["propsData"] = used });
        CloseWithoutParam();
    }
}
