/*
 * Shows the prize for the player's rank and collects it on a tap. OnOpen fills the slots that
 * OnAwake has found, and OnReceived closes the window and announces the new status once the
 * request has succeeded.
 */
namespace Snoutkin.Client;

/// <summary>The prize for the player's place at the end.</summary>
public sealed class UITournamentRewardPanel : UIWin
{
    [Child("Panel/Title")] private Text _titleText = null!;
    [Child("Panel/Rewards")] private Node _rewardNode = null!;
    [Child("Panel/Receive")] private Button _receiveBtn = null!;

    private List<RewardPreviewItem> _rewards = [];

    protected override void OnAwake()
    {
        base.OnAwake();
        _rewards = _rewardNode.GetAllInChildren<RewardPreviewItem>();
        _receiveBtn.OnClick += OnReceiveBtnClickHandler;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        var data = TournamentMgr.Instance.TData;
        if (data.SelfRankData is not { } self)
            return;
        _titleText.Content = StringUtils.FormatLanguage("Tournament.RewardPanel.Title", self.Rank);
        // Ranks count from 1 and the list from 0, so rank 1 takes entry 0. A rank outside the list
        // gives null, and then each slot is set to null.
        var prize = data.RewardConfig.ElementAtOrDefault(self.Rank - 1);
        for (int i = 0; i < _rewards.Count; i++)
            _rewards[i].SetItem(prize?.RewardList.ElementAtOrDefault(i));
    }

    private void OnReceiveBtnClickHandler()
    {
        Debug.Log("OnReceiveBtnClickHandler");
        CoroutineProxy.Start(UIManager.ActOnce(TournamentMgr.Instance.GetStarCompReward(OnReceived), ID));
    }

    private void OnReceived(bool isDone)
    {
        // The answer can come after the window has closed; then, as after a failure, neither event
        // is sent.
        if (!isDone || !IsOpened)
            return;
        CloseWithoutParam();
        EventCenter.Invoke(EventNames.StarCompStatusUpdate);
        EventCenter.Invoke(EventNames.RefreshMainEntranceUI);
    }
}
