/*
 * Offers the gold track for sale, with the rewards the player would get at once and a preview of
 * the whole track. OnOpen fills the reward lists from PassMgr's data and starts RefreshPrice,
 * which runs again whenever a pay channel is selected. The buy button hands over to PassMgr, and
 * the window closes only when the purchase calls back.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Offers the gold track.</summary>
public sealed class UnlockPassMedalPopup : UIWin
{
    [Child("Panel/Buy")] private Button _buyBtn = null!;
    [Child("Panel/Content/Preview")] private Button _previewBtn = null!;
    [Child("Tips")] private Node _previewTipsGo = null!;
    [Child("Item")] private Template _rewardTemplate = null!;
    [Child("Panel/Content/AtOnce/Title")] private Node _atOnceTitle = null!;
    [Child("Panel/Content/AtOnce/Rewards")] private Node _rewardContent = null!;
    [Child("Panel/Content/AtOnce/Nothing")] private Node _nothing = null!;
    [Child("Tips/Rewards")] private Node _tipRewardContainer = null!;
    [Child("Mask")] private TipMask _tipMask = null!;
    [Child("Panel/Buy/Before")] private Text _originPriceText = null!;
    [Child("Panel/Buy/Text")] private Text _priceText = null!;
    [Child("Panel/Content/Show")] private Node _topRewardPosList = null!;

    private ProductItemData? _shopItem;

    private static PassMgr Mgr => PassMgr.Instance;

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.PayChannelTypeSelected, OnPayChannelSelected);
        _buyBtn.OnClick += OnBuyBtnClick;
        _previewBtn.OnClick += () => ShowPreview(true);
        _tipMask.SetOnClickCallback(() => ShowPreview(false));
        _previewTipsGo.SetActive(false);
    }

    private void ShowPreview(bool isShown)
    {
        _previewTipsGo.SetActive(isShown);
        // The mask goes on and off with the tips, so a tap on it closes them again.
        _tipMask.SetStatus(isShown);
    }

    private void OnPayChannelSelected(object? _) => StartRoutine(RefreshPrice());

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        var data = Mgr.Data;
        data.ShowPassReward.ShowForRewardPreviewItem(_topRewardPosList.GetAllInChildren<RewardPreviewItem>());
        // This list ends at the levels reached so far, while the preview below runs to MaxLevel. A
        // RewardCount of 0 swaps the title for the "Nothing" node.
        var atOnce = data.GetAllRewardByLevel(data.ReachedLevels, 0, true, true);
        atOnce.ShowByAutoLoadPreviewItem(_rewardTemplate, _rewardContent, [], 0.7f);
        _nothing.SetActive(atOnce.RewardCount == 0);
        _atOnceTitle.SetActive(atOnce.RewardCount > 0);
        data.GetAllRewardByLevel(data.MaxLevel, 0, false, false).ShowByAutoLoadPreviewItem(_rewardTemplate, _tipRewardContainer, [], 0.7f);
        StartRoutine(RefreshPrice());
    }

    private IEnumerator RefreshPrice()
    {
        yield return Mgr.GetBuyPassShopItem();
        // Read only after the request has ended, because the product may have changed with the pay
        // channel.
        _shopItem = Mgr.CurProductItemData;
        // Without a product the price texts keep what they had, and no exposure is reported.
        if (_shopItem == null)
        {
            Debug.Log("[UnlockPassMedalPopup] CurProductItemData is null");
            yield break;
        }
        _originPriceText.Content = _shopItem.OriginalPriceLabel;
        // An empty label hides the earlier price altogether.
        _originPriceText.Node.SetActive(_shopItem.OriginalPriceLabel.Length > 0);
        _priceText.Content = _shopItem.PriceLabel;
        // Reported for each refresh that finds a product, so a change of pay channel reports
        // again.
        ReportExposure("2", "13", "0", report =>
        {
            report.SetProduct(_shopItem.ReportProductId, 1, "pass");
            report.SetPurchaseInfo(_shopItem.Price.ToString(CultureInfo.InvariantCulture), PurchaseMgr.Instance.PayChannel);
        });
    }

    private void OnBuyBtnClick()
    {
        if (!Mgr.IsEventOnline)
        {
            PassMgr.ShowEventEndTips(CloseWithoutParam);
            return;
        }
        // The pass is activated before the window closes, and both wait for the purchase's
        // callback.
        Mgr.OnBuyPassMedalHandle(() =>
        {
            Mgr.DoActivePass();
            Close(true);
        });
    }
}
