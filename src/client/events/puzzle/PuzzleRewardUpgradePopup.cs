/*
 * Lets the player take the prize for a finished picture, either plain or, for diamonds, upgraded.
 * OnOpen shows both prizes and keeps the price, and the upgrade button later checks that same
 * price against the player's diamonds. Both buttons end in Take, which closes the popup and sends
 * the request.
 */
namespace Snoutkin.Client;

/// <summary>The prize for a whole picture: as it is, or a better one for diamonds.</summary>
public sealed class PuzzleRewardUpgradePopup : UIWin
{
    private static readonly List<string> ReportPlace = ["3", "0", "0"];

    [Child("Panel/Content/Take")] private Button _getRewardBtn = null!;
    [Child("Panel/Content/Upgrade")] private Button _upgradeBtn = null!;
    [Child("Panel/Content/Text")] private Text _descTxt = null!;
    [Child("Panel/Content/Upgrade/Price")] private Text _costTxt = null!;
    [Child("Panel/Content/Plain")] private RewardTipsView _plain = null!;
    [Child("Panel/Content/Better")] private RewardTipsView _better = null!;
    /// <summary>
    /// Matches the manager's fallback price until OnOpen has read the real one.
    /// </summary>
    private long _cost = 999;

    private static PuzzleMgr Manager => PuzzleMgr.Instance;

    protected override void OnAwake()
    {
        base.OnAwake();
        _getRewardBtn.OnClick += () => Take(isUpgraded: false);
        _upgradeBtn.OnClick += OnUpgradeHandle;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _plain.SetData(Rewards(0));
        _better.SetData(Rewards(1));
        _descTxt.Content = StringUtils.FormatLanguage("Puzzle.Reward.Upgrade.Desc", GetRewardStr());
        _cost = Manager.GetUpgradeCost();
        _costTxt.Content = _cost.ToString();
    }

    /// <summary>
    /// ConversionCoefficient works on the items themselves, which is fine here because
    /// GetFinishReward builds new ones for each call.
    /// </summary>
    private static List<RewardItemData> Rewards(long upgrade)
    {
        var rewards = Manager.GetFinishReward(Manager.puzzleData?.difficulty ?? 0, upgrade);
        rewards.ForEach(static reward => reward.ConversionCoefficient());
        return rewards;
    }

    private static string GetRewardStr() => PropertyUtils.ListText(Rewards(1));

    private void OnUpgradeHandle()
    {
        // With a price of 300 and 120 diamonds, 180 are missing and the store is offered for that
        // amount. With exactly 300 nothing is missing and the upgrade goes ahead.
        long missing = _cost - Global.UserData.Diamond.Value;
        if (missing > 0)
            QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.Diamond, missing, ReportPlace);
        else
            Take(isUpgraded: true);
    }

    private void Take(bool isUpgraded)
    {
        // PuzzlePopup closes as well when its onClose gets anything but null, so the true here
        // tells it that a prize was taken. The request starts on CoroutineProxy because this
        // window is already closing.
        Close(true);
        CoroutineProxy.Start(Manager.RequestPuzzleCompleteReward(isUpgraded, null));
    }
}
