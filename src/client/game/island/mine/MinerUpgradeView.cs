/*
 * Switches between a small level panel and the shop for the island in the middle, and carries out
 * a purchase. The owner gives the data first and the island id second, since content is only
 * written once data is there. A swipe hides the level panel, and its end sets the new id, which
 * shows the panel again if that island has miners. Purchases run on MinerMgr and report back to
 * OnUpgraded.
 */
namespace Snoutkin.Client;

/// <summary>Says what the island in the middle earns, and sells its miners.</summary>
public sealed class MinerUpgradeView : Component
{
    private static readonly List<string> ReportList = ["3", "16", "0"];

    [Child("Level")] private MinerLevelPanel _levelPanel = null!;
    [Child("Levels")] private MinerUpgradePanel _upgradePanel = null!;
    private MinerData? _minerData;
    private int _curIslandId;

    protected override void Awake()
    {
        _levelPanel.SetButtonClickCallback(OnLevelPanelClick);
        _upgradePanel.SetPointerCallback(OnUpgradePanelClick);
        _upgradePanel.SetItemClickCallback(OnUpgradeItemClick);
        this.Hear(EventNames.MoneyChanged, OnMoneyChanged);
    }

    /// <summary>What could not be paid a moment ago can be now.</summary>
    private void OnMoneyChanged(object? _) => Refresh();

    /// <summary>
    /// Rewrites the numbers without showing or hiding a panel, so it may run while either is open.
    /// </summary>
    public void Refresh()
    {
        if (HasMiners)
            SetContent();
    }

    /// <summary>
    /// Only islands before the player's present one count: on island 4 these are 1 to 3. Id 0, the
    /// value before any island is set, has none.
    /// </summary>
    private bool HasMiners => _curIslandId > 0 && _curIslandId < Global.UserData.IslandData.IslandId && ModuleUnlockMgr.Instance.IsUnlocked(UnlockModuleName.Miner);

    public void SetMinerData(MinerData data) => _minerData = data;

    public void SetCurIslandId(int id)
    {
        _curIslandId = id;
        if (!HasMiners)
        {
            // The mine's numbers may have come during the swipe, and brought it back.
            _levelPanel.HidePanel();
            return;
        }
        SetContent();
        _levelPanel.ShowPanel();
    }

    public void OnCurIslandChanged(int id) => SetCurIslandId(id);
    public void OnIslandStartMove() => _levelPanel.HidePanel();

    private void SetContent()
    {
        if (_minerData == null)
            return;
        var island = _minerData.GetIslandMinerData(_curIslandId);
        _levelPanel.SetIslandMinerData(island);
        _upgradePanel.SetIslandMinerData(island);
    }

    private void OnLevelPanelClick()
    {
        _levelPanel.HidePanel();
        _upgradePanel.ShowPanel();
    }

    private void OnUpgradePanelClick() => _upgradePanel.HidePanel(_levelPanel.ShowPanel);

    private void OnUpgradeItemClick(MinerUpgradeItemData item)
    {
        // He is paid already, and on his way.
        if (MinerMgr.Instance.GetMinerLevelupStatus(item))
            return;
        // With a price of 500 and 420 in hand, 80 is missing and the store is asked for that much.
        // Exactly 500 is enough.
        long missing = item.Price - Global.UserData.Money.Value;
        if (missing > 0)
        {
            QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.Money, missing, ReportList);
            return;
        }
        AudioPlayer.Play("Assets/Audio/Miner/MinerLevelUp");
        EventCenter.Invoke(EventNames.MinerUpgradeStart, item);
        // The routine belongs to MinerMgr and not to this view, so the request can outlive the
        // view; OnUpgraded therefore checks that it is alive.
        MinerMgr.Instance.StartRoutine(MinerMgr.Instance.RequestUpgradeMiner(item, isSuccess => OnUpgraded(item, isSuccess)));
        // The shop closes without waiting for the answer.
        _upgradePanel.HidePanel(_levelPanel.ShowPanel);
    }

    private void OnUpgraded(MinerUpgradeItemData item, bool isSuccess)
    {
        if (isSuccess && this.IsAlive())
            SetContent();
        else if (isSuccess)
            Global.UserData.Star.ResumeValue();
        // Sent whether or not the view still exists, and after the content is written. The money
        // box refreshes its cap on the success event.
        EventCenter.Invoke(isSuccess ? EventNames.MinerUpgradeSucc : EventNames.MinerUpgradeFail, item);
    }
}
