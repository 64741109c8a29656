/*
 * Shows how far the batch has come and lets the box act by its status: a press claims the batch
 * reward at Reach and previews it while Collecting. UIIndentMission calls Init at each refresh. A
 * press reads the status afresh from the manager, while the preview uses the reward kept by the
 * last Init.
 */
namespace Snoutkin.Client;

/// <summary>How many orders are done, and the box for all of them.</summary>
public sealed class UIIndentMissionBatch : Component
{
    private const string BoxClip = "box";

    [Child("ProgressBar/Fill")] private UIFillSlicedImage _imgFill = null!;
    [Child("ProgressBar/Text")] private Text _txtBatchSchedule = null!;
    [Child("Box")] private Button _btnBatch = null!;
    [Child("Box/Figure")] private ClipPlayer _spineBox = null!;
    [Child("Box/Effect")] private Node _goBoxEffect = null!;
    [Child("TapBubble")] private TapShowItem _rewardTipsView = null!;
    [Child("TapBubble/Ground/RewardRow")] private RewardTipsView _rewards = null!;
    private RewardData _reward = new();

    protected override void Awake() => _btnBatch.OnClick += OnBoxClick;

    public void Init(IndentMissionBatchData batch)
    {
        _reward = batch.Reward;
        _imgFill.sliceFillAmount = batch.FloatMissionSchedule;
        _txtBatchSchedule.Content = batch.StringMissionSchedule;
        bool isReady = batch.BatchStatus == IndentMissionBatchStatus.Reach;
        _spineBox.Play(BoxClip, loop: true);
        // A time scale of 0 holds the clip still, so the box moves only when its reward can be
        // claimed.
        _spineBox.TimeScale = isReady ? 1 : 0;
        _goBoxEffect.SetActive(isReady);
        _btnBatch.Interactable = batch.BatchStatus != IndentMissionBatchStatus.Waiting;
    }

    private void OnBoxClick()
    {
        switch (IndentMissionMgr.Instance.Status)
        {
            case IndentMissionBatchStatus.Reach:
                IndentMissionMgr.Instance.RequestBatchReward();
                break;
            case IndentMissionBatchStatus.Collecting:
                _rewards.SetData(_reward.GetRewardItemList());
                _rewardTipsView.Show();
                break;
        }
    }
}
