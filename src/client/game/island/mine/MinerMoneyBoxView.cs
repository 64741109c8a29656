/*
 * Keeps the money box in step with the miners' numbers. SetMinerData stores the data object and
 * writes the cap and the unlock tip, which a successful upgrade writes again. LateUpdate reads the
 * same object every frame and drives the amounts, the lever's lock and the height of the pile.
 * Until data has come it does nothing, and the box stays empty as Awake left it.
 */
namespace Snoutkin.Client;

/// <summary>The box that all miners fill, and what it holds just now.</summary>
public sealed partial class MinerMoneyBoxView : Component
{
    private const int LeastToCollect = 100;
    private const float PileHeight = 200;

    [Child("Window/Pile/Money")] private Node _moneyImage = null!;
    [Child("Amount")] private Text _curMoneyText = null!;
    [Child("Daily")] private Text _dailyAmoutText = null!;
    [Child("Max")] private Text _maxAmount = null!;
    [Child("Lever")] private MinerMoneyCollectButon _collectButton = null!;
    [Child("Heap")] private Node _moneyGoList = null!;
    [Child("Locked")] private Node _unlockNode = null!;
    [Child("Locked/Open")] private Button _unlockBtn = null!;
    [Child("Locked/Text")] private Text _unlockText = null!;
    private MinerData? _minerData;
    /// <summary>
    /// While this is true LateUpdate leaves the pile and the heap where they are, but the amounts
    /// and the lever's lock still follow the data.
    /// </summary>
    private bool _isInCollectMoney;

    private static bool IsUnlocked => ModuleUnlockMgr.Instance.IsUnlocked(UnlockModuleName.Miner);

    private (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.MinerUpgradeSucc, OnMinerUpgradeSucc),
        (EventNames.MinerMiningMoney, OnMinerMiningMoney),
    ];

    protected override void Awake()
    {
        _moneyImage.LocalPosition = (0, -PileHeight);
        _curMoneyText.Content = _dailyAmoutText.Content = _maxAmount.Content = "";
        _unlockNode.SetActive(false);
        ShowHeap(0);
        _collectButton.SetClickCallback(OnCollectButtonClick);
        _unlockBtn.OnClick += OnUnlockBtnClick;
        foreach (var (name, handler) in Listeners)
            this.Hear(name, handler);
    }

    public void SetMinerData(MinerData data)
    {
        _minerData = data;
        SetContent(data);
    }

    private void OnMinerUpgradeSucc(object? _)
    {
        if (_minerData != null)
            SetContent(_minerData);
    }

    /// <summary>
    /// The cap's text is written here and not per frame, so a new MaxGoldNum shows in it once this
    /// runs again, while the pile uses the new value from the next frame.
    /// </summary>
    private void SetContent(MinerData data)
    {
        bool isUnlocked = IsUnlocked;
        _curMoneyText.Node.SetActive(isUnlocked);
        _dailyAmoutText.Node.SetActive(isUnlocked);
        _unlockNode.SetActive(!isUnlocked);
        _maxAmount.Content = Language.GetText("Miner.MoneyBox.MaxSaveMoney") + StringUtils.FormatBigNumber(data.MaxGoldNum, 1);
        _unlockText.Content = StringUtils.FormatLanguage("Miner.UnlockTip", data.unlockStar);
    }

    protected override void LateUpdate()
    {
        if (_minerData == null)
            return;
        long held = _minerData.CurGoldNum;
        ShowAmounts(held, _minerData.DailyGlodNum);
        // 99 coins lock the lever and 100 free it. Calling this every frame is cheap because
        // SetLocked returns when nothing changes.
        _collectButton.SetLocked(held < LeastToCollect);
        // A cap of zero or less counts as an empty box, which avoids a division by zero, and
        // anything above the cap counts as full.
        if (!_isInCollectMoney)
            ShowFill(_minerData.MaxGoldNum <= 0 ? 0 : Math.Min(1, (float)held / _minerData.MaxGoldNum));
    }

    /// <summary>
    /// Starting at -1 makes the first frame write its texts even when both amounts are 0.
    /// </summary>
    private long _shownHeld = -1, _shownDaily = -1;

    private void ShowAmounts(long held, long daily)
    {
        if (held != _shownHeld)
            _curMoneyText.Content = StringUtils.FormatBigNumber(held, 1);
        if (daily != _shownDaily)
            _dailyAmoutText.Content = StringUtils.FormatBigNumber(daily, 1) + Language.GetText("Miner.Day");
        (_shownHeld, _shownDaily) = (held, daily);
    }

    /// <summary>
    /// With 50 of 200 coins the share is .25: the picture stands at 200 * .25 - 200 = -150, and 2
    /// of 8 heap nodes show. The cast rounds down, so the last node appears only at a full box.
    /// </summary>
    private void ShowFill(float share)
    {
        _moneyImage.LocalPosition = (0, PileHeight * share - PileHeight);
        ShowHeap((int)(share * _moneyGoList.Children.Count));
    }

    private void ShowHeap(int count)
    {
        for (int i = 0; i < _moneyGoList.Children.Count; i++)
            _moneyGoList.Children[i].SetActive(i < count);
    }

    private void OnUnlockBtnClick() => UIManager.Open(WinID.ModuleUnlockPanel,
        new UnlockEntranceData(UnlockModuleName.Miner, _minerData?.unlockStar ?? 0));
}
