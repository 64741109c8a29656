/*
 * Shows one reward with its own click turned off, and a help button that opens the details of a
 * lucky box. SetData hides the button first, then lets the answer of a config request decide
 * whether it comes back.
 */
namespace Snoutkin.Client;

/// <summary>One thing in a pack. A lucky box tells what can be in it.</summary>
public sealed class ChooseOneRewardItem : Component
{
    [Child("Help")] private Button _helpBtn = null!;
    [Child("Prize")] private RewardPreviewItem _rewardPreviewItem = null!;
    private RewardItemData? _itemData;

    protected override void Awake()
    {
        _helpBtn.Node.SetActive(false);
        _helpBtn.OnClick += OnHelpBtnClickHandle;
    }

    public void SetData(RewardItemData itemData)
    {
        _itemData = itemData;
        _helpBtn.Node.SetActive(false);
        CheckHelpBtnAvaliable(itemData, isAvailable =>
        {
            // The config may answer after the item was destroyed or given another reward; such an
            // answer must not touch the button.
            if (this.IsAlive() && _itemData == itemData)
                _helpBtn.Node.SetActive(isAvailable);
        });
        _rewardPreviewItem.SetItem(itemData);
        _rewardPreviewItem.DisableClick();
    }

    /// <summary>On early islands a box is still another reward, which needs no words.</summary>
    private static void CheckHelpBtnAvaliable(RewardItemData itemData, Action<bool> callback)
    {
        // For other rewards the callback is never called, so the button stays hidden as SetData
        // left it.
        if (!itemData.PropertyName.Contains(PropertyNames.LuckyBox, StringComparison.Ordinal))
            return;
        // Help is withheld only if a row for this box asks for a higher island: with a minimum of
        // 5, island 4 gets none and island 5 does. Without a table, help is shown.
        CoroutineProxy.Start(ConfigCenterMgr.Instance.RequestConfig<SnoutkinGuardCardLuckyConfigAry>(ConfigKeys.SnoutkinGuardCardLuckyConfig, table =>
            callback(table?.Ary.Any(row => row.ID == itemData.SubKey && row.MinOrbelleID > Global.UserData.IslandData.IslandId) != true)));
    }

    private void OnHelpBtnClickHandle()
    {
        if (_itemData != null)
            RewardPreviewDetailTips.Show(new RewardPreviewDetailTipsParam(_itemData, _helpBtn.Node));
    }
}
