/*
 * Fills three pack cells and an optional bundle button from the data held by ChooseOneMgr. OnOpen,
 * OnRenew and a change of pay channel lead to UpdatePriceLabel, which writes the cells and the
 * bundle again from that shared data. Purchases end in OnPurchaseDone, which marks the activity as
 * done before it looks at the window. The close button follows its own path: OnOpen hides it, and
 * an event in the opening animation brings it back.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Three packs side by side: the player buys one of them, or all together for less.</summary>
public sealed class ChooseOnePopup : UIWin
{
    private const string Tag = "[ChooseOnePopup]";
    private const float CloseButtonSeconds = 0.2f;

    [Child("Panel/CloseButton")] private Button _closeBtn = null!;
    [Child("Panel/Content/Time/Text")] private Text _countdownText = null!;
    [Child("Panel/Content/Tips")] private Text _tipsText = null!;
    [Child("Panel/Content/Packs/Pack0")] private ChooseOneListItem _item0 = null!;
    [Child("Panel/Content/Packs/Pack1")] private ChooseOneListItem _item1 = null!;
    [Child("Panel/Content/Packs/Pack2")] private ChooseOneListItem _item2 = null!;
    [Child("Panel/Content/Packs")] private ClipPlayer _animator = null!;
    [Child("Panel/BuyAll")] private PurchaseButton _buyAll = null!;
    [Child("Panel/BuyAll/Discount/Text")] private Text _discountText = null!;

    private bool isAuto;

    private static ChooseOneData _data => ChooseOneMgr.Instance.Data;

    protected override void OnAwake()
    {
        base.OnAwake();
        _closeBtn.OnClick += CloseWithoutParam;
        _animator.OnEvent = (name, _) => OnAnimationEvent(name);
        this.Hear(EventNames.PayChannelTypeSelected, OnPayChannelChangeHandler);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Matches nothing but an int with the value 1; null, true or a long 1 count as opened by
        // hand.
        isAuto = openParams is 1;
        Debug.Log($"{Tag} isAuto: {isAuto}");
        // Stays hidden until the clip raises "showClose", so the "open" clip has to carry that
        // event.
        _closeBtn.Node.SetActive(false);
        _animator.Play("open");
        _tipsText.Node.SetActive(true);
        UpdatePriceLabel();
        this.CountDown(_countdownText, static () => ChooseOneMgr.Activity?.LeftSecond ?? 0, write: static left => Utils.GetCountdownString(left, "hh:mm:ss"));
    }

    protected internal override void OnRenew() => UpdatePriceLabel();

    private void UpdatePriceLabel()
    {
        ChooseOneListItem[] items = [_item0, _item1, _item2];
        // Past the end of the list a cell gets null instead of an exception: with two products,
        // the third cell is given null.
        for (int i = 0; i < items.Length; i++)
            items[i].SetData(_data.prdList.ElementAtOrDefault(i), OnPurchaseDone);
        SetAllBuyInfo();
    }

    private void SetAllBuyInfo()
    {
        _buyAll.Node.SetActive(_data.AllBuyPrd != null);
        if (_data.AllBuyPrd is not { } all)
            return;
        Sell(_buyAll, all.Pid, OnPurchaseDone);
        // The rate is a fraction: 0.25 reaches the text as 25.
        _discountText.Content = StringUtils.FormatLanguage("OneOfThreePackage.AllBuy.Discount", all.DiscountRate * 100);
    }

    private void OnAnimationEvent(string eventName)
    {
        Debug.Log($"{Tag} OnAnimationEvent: {eventName}");
        if (eventName == "showClose")
            CloseBtnShow();
    }

    private void CloseBtnShow()
    {
        _closeBtn.Node.SetActive(true);
        _closeBtn.Node.Scale = 0;
        _closeBtn.Node.ScaleTo(1, CloseButtonSeconds);
    }

    private void OnPayChannelChangeHandler(object? _) => StartRoutine(ReloadPrices());

    private IEnumerator ReloadPrices()
    {
        // Waits until the products have been looked up again, as the labels would otherwise be
        // filled from the earlier ones.
        yield return _data.FindProducts();
        UpdatePriceLabel();
    }

    internal static void Sell(PurchaseButton button, string pid, Action onBought)
    {
        button.Init(Tag, onBought, new OfferReport("6", "10", "21", "chooseOnePackage")
        {
            Model = _data.items.Find(item => item.Pid == pid)?.ModelId.ToString(CultureInfo.InvariantCulture) ?? "",
        });
        button.SetContent(pid);
    }

    /// <summary>Whoever has chosen is done with the offer, also when its window has closed meanwhile.</summary>
    private void OnPurchaseDone()
    {
        ChooseOneMgr.Activity?.SetDoneStatus(true);
        if (this.IsAlive() && IsOpened)
            CloseWithoutParam();
    }
}
