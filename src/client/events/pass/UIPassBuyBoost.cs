/*
 * Sells levels of the pass for diamonds. OnOpen starts at one level with buying locked, and
 * OnProduct unlocks it when the price has come, or closes the window without one. Plus and minus
 * go through ChangeTimes, which redraws the number, the price and the rewards of the chosen
 * levels. OnBuyBtnClick checks the event and the player's diamonds before it leaves the purchase
 * to PassMgr.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Levels of the season for diamonds.</summary>
public sealed class UIPassBuyBoost : UIWin
{
    private const float ScrollDelay = 0.05f, ScrollSeconds = 0.3f;

    private static readonly List<string> s_report = ["3", "13", "0"];

    [Child("Panel/Content/Number/Plus")] private Button _addBtn = null!;
    [Child("Panel/Content/Number/Minus")] private Button _subBtn = null!;
    [Child("Panel/Buy")] private Button _buyBtn = null!;
    [Child("Panel/Content/Number/Text")] private Text _buyNum = null!;
    [Child("Panel/Buy/Price/Text")] private Text _price = null!;
    [Child("Panel/Content/Text")] private Text _tips = null!;
    [Child("Panel/Content/List")] private ScrollView _scrollRect = null!;
    [Child("Panel/Content/List/Content")] private Node _listContent = null!;
    [Child("Item")] private Template _rewardItemTemplate = null!;
    [Child("Panel/Content/Loading")] private Node _loading = null!;

    /// <summary>
    /// OnOpen sets _maxBuyTime to the levels missing up to MaxLevel. _unitPrice means something
    /// only while passBoostItem is set.
    /// </summary>
    private long _times = 1, _maxBuyTime = 99, _unitPrice = 1;
    private ProductItemData? passBoostItem;

    private static PassRuntimeData Data => PassMgr.Instance.Data;

    protected override void OnAwake()
    {
        base.OnAwake();
        _addBtn.OnClick += OnAddBtnClick;
        _subBtn.OnClick += () => ChangeTimes(-1);
        _buyBtn.OnClick += OnBuyBtnClick;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        (_times, _maxBuyTime, passBoostItem) = (1, Data.MaxLevel - Data.CurrentLevel, null);
        _loading.SetActive(true);
        _buyBtn.Interactable = false;
        RefreshBtn();
        RefreshList();
        StartRoutine(PurchaseMgr.Instance.GetProductItem(ProductItemType.PassMedalBoost, OnProduct));
    }

    private void OnProduct(ProductItemData? product)
    {
        _loading.SetActive(false);
        (passBoostItem, _unitPrice) = (product, product?.Price ?? 0);
        // A missing product counts as a price of 0, so it ends here just like one without a price.
        if (_unitPrice < 1)
        {
            Debug.LogError("Can't find ShopItem [passBoostItem].");
            CloseWithoutParam();
            return;
        }
        _buyBtn.Interactable = true;
        RefreshBtn();
    }

    private void RefreshBtn()
    {
        _subBtn.Interactable = _times >= 2;
        _addBtn.Interactable = _times < _maxBuyTime;
        _buyNum.Content = _times.ToString(CultureInfo.InvariantCulture);
        // Stays empty until the product is known, because _unitPrice can still hold its initial
        // value or that of an earlier opening.
        _price.Content = passBoostItem == null ? "" : (_times * _unitPrice).ToString(CultureInfo.InvariantCulture);
        // With 10 levels reached, 3 chosen and a MaxLevel of 50 the tip names 13; with 48 and 5 it
        // stops at 49.
        _tips.Content = StringUtils.FormatLanguage("UIPass.BuyBoost.Tips", Math.Min(Data.ReachedLevels + _times, Data.MaxLevel - 1));
    }

    private void RefreshList()
    {
        var rewards = Data.GetAllRewardByLevel(Math.Min(Data.ReachedLevels + _times, Data.MaxLevel), Data.ReachedLevels, true, true);
        // The layout is brought up to date first, so that the old height is right. ScrollToNew
        // comes a moment after the filling, to compare it with the new height.
        Layout.Now(_listContent);
        float before = _listContent.Height;
        UIPassRewardItem.Fill(_listContent, _rewardItemTemplate, rewards.GetRewardItemList());
        Utils.DelayCall(() => ScrollToNew(before), ScrollDelay);
    }

    /// <summary>From what was seen before down to what has come.</summary>
    private void ScrollToNew(float before)
    {
        if (!this.IsAlive() || _listContent.Height <= before)
            return;
        // With a height of 400 before and 600 now, it starts at 1 - 400 / 600, about 0.33, and
        // runs to 0, the end of the list.
        _scrollRect.VerticalNormalizedPosition = 1 - before / _listContent.Height;
        _scrollRect.ScrollTo(0, ScrollSeconds);
    }

    private void OnAddBtnClick()
    {
        if (_times >= _maxBuyTime)
            TopTip.Show(Language.GetText("UIPass.BuyBoost.BuyLimit"), 2);
        else
            ChangeTimes(1);
    }

    /// <summary>
    /// Keeps the number at 1 or more; the upper limit is checked by OnAddBtnClick before it calls
    /// this.
    /// </summary>
    private void ChangeTimes(int change)
    {
        _times = Math.Max(1, _times + change);
        RefreshBtn();
        RefreshList();
    }

    private void OnBuyBtnClick()
    {
        if (!PassMgr.Instance.IsEventOnline)
        {
            PassMgr.ShowEventEndTips(CloseWithoutParam);
            return;
        }
        if (passBoostItem == null)
            return;
        long cost = _times * _unitPrice, held = Global.UserData.Diamond.Value;
        if (held < cost)
        {
            TopTip.Show(Language.GetText("UIPass.BuyBoost.NoDiamond"), 2);
            // Passes on only what is missing: a cost of 500 with 300 held gives 200.
            QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.Diamond, cost - held, s_report);
            return;
        }
        // Locked until the answer comes, so that a second click cannot start another purchase
        // meanwhile.
        _buyBtn.Interactable = false;
        CoroutineProxy.Start(PassMgr.Instance.QuickBuyPass((int)_times, cost, passBoostItem.Pid, isBought =>
        {
            // The purchase is not tied to the window, which can be gone when the answer comes.
            if (!this.IsAlive())
                return;
            _buyBtn.Interactable = true;
            if (isBought)
                CloseWithoutParam();
        }));
    }
}
