using System.Collections;

namespace Snoutkin.Client;

/// <summary>Shows rewards one after another. What has no window of its own yet goes straight to the player's counters, with a toast.</summary>
public sealed class RewardMgr : MonoSingleton<RewardMgr>
{
    private static readonly string[] _magicCardTypeList =
        [PropertyNames.GuardMagicCard, PropertyNames.PurpleMagicCard, PropertyNames.MagicCardDiamond];
    private static readonly WinID[] _rewardWindows =
        [WinID.SingleRewardPopup, WinID.RewardDisplayBox, WinID.UIWheelEventPassStage, WinID.UIGainShieldSkinTransEnergy, WinID.UIGainShieldSkin];

    private readonly Queue<RewardDisplayInfo> _rewardDisplayQueue = new();
    private bool _isDisplayingReward;
    private Routine? _displayCor;

    public bool IsPlayingReward => _displayCor is { IsDone: false };

    public bool IsDisplayingReward => _isDisplayingReward || Array.Exists(_rewardWindows, static id => UIManager.Instance.IsWinOpened(id));

    public static bool IsMagicCardType(string propertyType) => _magicCardTypeList.Contains(propertyType);

    public void DisplayReward(RewardDisplayInfo displayParams)
    {
        if (!displayParams.HasRewardToDisplay())
        {
            Debug.LogWarning("Reward display params has no reward to display !");
            displayParams.Finish();
            return;
        }
        SplitShieldSkins(displayParams);
        if (!IsPlayingReward)
            _displayCor = StartRoutine(DisplayAll());
    }

    /// <summary>Every shield skin has a show of its own; the last one ends the whole.</summary>
    private void SplitShieldSkins(RewardDisplayInfo whole)
    {
        var items = whole.RewardData!.GetRewardItemList();
        var skins = items.FindAll(static item => item.PropertyName == PropertyNames.ShieldSkin);
        items.RemoveAll(skins.Contains);
        if (items.Count > 0)
            _rewardDisplayQueue.Enqueue(whole);
        if (skins.Count == 0)
            return;
        var callback = whole.GetCompleteCallback();
        whole.SetCompleteCallback(null);
        var shows = skins.ConvertAll(static skin => new RewardDisplayInfo(new RewardData(skin)));
        shows[^1].SetCompleteCallback(() =>
        {
            whole.Finish();
            callback?.Invoke();
        });
        shows.ForEach(_rewardDisplayQueue.Enqueue);
    }

    private IEnumerator DisplayAll()
    {
        while (_rewardDisplayQueue.TryDequeue(out var next))
        {
            yield return Wait.While(() => _isDisplayingReward);
            _isDisplayingReward = true;
            yield return Display(next);
        }
    }

    private static IEnumerator Display(RewardDisplayInfo info)
    {
        var first = info.RewardData!.GetRewardItemList()[0];
        if (first.PropertyName == PropertyNames.ShieldSkin)
        {
            bool isOwned = ShieldSkinMgr.Instance.IsOwenShield(first.SubKey);
            var id = isOwned ? WinID.UIGainShieldSkinTransEnergy : WinID.UIGainShieldSkin;
            yield return UIManager.Instance.OpenWin(id, _ => info.Finish(), isOwned ? info.RewardData.GetRewardItemList() : first.SubKey);
            if (!isOwned)
                ShieldSkinMgr.Instance.OnGainShieldSkin(first);
            if (!UIManager.Instance.IsWinOpened(id))
                info.Finish();
            yield break;
        }
        TopTip.Show(string.Join("   ", info.RewardData.GetRewardItemList().Select(static item => $"+{StringUtils.FormatBigNumber(item.Num)} {PropertyUtils.GetShopProductName(item.PropertyName, item.SubKey)}")));
        info.Finish();
    }

    public void OnDisplayComplete(RewardDisplayInfo rewardInfo)
    {
        _isDisplayingReward = false;
        EventCenter.Invoke(EventNames.OnRewardDisplayComplete, rewardInfo);
    }
}
