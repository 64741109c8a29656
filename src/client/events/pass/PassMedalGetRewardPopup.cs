/*
 * Shows one tapped reward and, below it, what else the reached levels still hold. OnOpen draws the
 * reward and ShowWaiting sets up the rest from the shared PassRuntimeData. There are three ways
 * on: a tap on the mask claims this reward, one button claims all that wait, the other leads to
 * the offer of the gold track. Each closes the window first, and Claim then asks the server
 * through PassMgr and displays what it answers.
 */
namespace Snoutkin.Client;

/// <summary>A reward of the season that can be taken: this one, or all that wait.</summary>
public sealed class PassMedalGetRewardPopup : UIWin
{
    private const float OpenRewardY = 200, OpenButtonsY = -120;

    [Child("Buttons/Row/Buy")] private Button _buyBtn = null!;
    [Child("Buttons/Row/All")] private Button _getAllRewardBtn = null!;
    [Child("Mask")] private TipMask _tipMask = null!;
    [Child("Top/Item")] private Template _topRewardItemTemplate = null!;
    [Child("Gold/Rewards/Item")] private Template _rewardTemplate = null!;
    [Child("Gold")] private Node _middleReeardBgGo = null!;
    [Child("Top")] private Node _topRewardContainer = null!;
    [Child("Gold/Rewards")] private Node _rewardContainer = null!;
    [Child("Buttons")] private Node _btnContainer = null!;
    [Child("Buttons/Text")] private Text _tipText = null!;

    private PassMedalGetRewardPopupParams? _data;
    /// <summary>
    /// Read once in OnAwake, before ShowWaiting moves anything, so that the locked layout can be
    /// restored.
    /// </summary>
    private Vec2 _rewardRest, _buttonsRest;

    private static PassRuntimeData Data => PassMgr.Instance.Data;

    protected override void OnAwake()
    {
        base.OnAwake();
        (_rewardRest, _buttonsRest) = (_topRewardContainer.LocalPosition, _btnContainer.LocalPosition);
        _buyBtn.OnClick += OnBuyBtnClick;
        _getAllRewardBtn.OnClick += OnGetAllRewardBtnClick;
        _tipMask.SetOnClickCallback(OnGetRewardClick);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _data = openParams as PassMedalGetRewardPopupParams;
        // Opened without its own kind of parameters, the window has nothing to claim and closes at
        // once.
        if (_data == null)
        {
            CloseWithoutParam();
            return;
        }
        _tipMask.SetStatus(true);
        foreach (var reward in _data.rewardData.GetRewardItemList())
        {
            var item = _topRewardItemTemplate.Create<RewardDisplayItem>(_topRewardContainer);
            item.SetRewardItemData(reward);
            item.ShowNormal();
        }
        ShowWaiting();
    }

    private void ShowWaiting()
    {
        bool isOpen = Data.PassUnlock;
        _buyBtn.Node.SetActive(!isOpen);
        // Gold rewards count only once the track is open: with 3 levels reached, one free reward
        // taken and the track locked, this gives 2.
        int rewardCount = Data.GetRewardCount(Data.ReachedLevels, 0, true, true);
        Debug.Log("[PassMedalGetRewardPopup] rewardCount: " + rewardCount);
        _getAllRewardBtn.Node.SetActive(rewardCount > 0);
        _tipText.Node.SetActive(rewardCount > 0);
        _tipText.Content = StringUtils.FormatLanguage("UIPass.RemainReward.Tips", rewardCount);
        // The end is included here, hence the minus 1. With no level reached, -1 is raised to 0
        // and the gold reward of the first level is shown.
        var gold = Data.GetRangeOfPassRewards(Data.ReachedLevels - 1, 0, false);
        gold.ShowByAutoLoadPreviewItem(_rewardTemplate, _rewardContainer, [], 0.7f);
        _middleReeardBgGo.SetActive(!isOpen);
        // With the track open the gold block is hidden, and the other two parts move to their open
        // positions.
        _topRewardContainer.LocalPosition = isOpen ? (_rewardRest.X, OpenRewardY) : _rewardRest;
        _btnContainer.LocalPosition = isOpen ? (_buttonsRest.X, OpenButtonsY) : _buttonsRest;
    }

    private void OnGetRewardClick()
    {
        // A further tap, once the window no longer counts as open, must not claim again.
        if (_data is not { } data || !IsOpened)
            return;
        CloseWithoutParam();
        Claim([new PassRewardInfo { ID = data.levelId, PayReward = !data.isFree, FreeReward = data.isFree }]);
    }

    private void OnGetAllRewardBtnClick()
    {
        CloseWithoutParam();
        Debug.Log(StringUtils.Format("[PassMedalGetRewardPopup] level: {0} == MaxLevel: {1}", Data.CurrentLevel, Data.MaxLevel));
        // Sends a row for each reached level, also where both flags are false. With the track
        // locked PayReward stays false, so only free rewards are asked for.
        Claim([.. Data.LevelData.Take(Data.ReachedLevels).Select(static level => new PassRewardInfo
        {
            ID = level.ID, PayReward = Data.PassUnlock && !level.GotPassReward, FreeReward = !level.GotFreeReward,
        })]);
    }

    /// <summary>Until the answer the rows still offer what may be taken already.</summary>
    private static void Claim(List<PassRewardInfo> infos) => GameStateUtils.ActiveLoadingUntil(PassMgr.Instance.GetPassReward(infos,
        static rewards => new RewardDisplayInfo(rewards.Clone()) { IsForceCollectAnimat = true }.Display()));

    private void OnBuyBtnClick()
    {
        CloseWithoutParam();
        // The track may have been opened meanwhile; then there is nothing to offer.
        if (!Data.PassUnlock)
            UIManager.Open(WinID.UnlockPassMedalPopup);
    }
}
