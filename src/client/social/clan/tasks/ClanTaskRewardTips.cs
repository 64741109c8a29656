/*
 * Shows one stage of the bar as a chest that can be opened once the clan's count reaches the
 * stage's condition. SetData stores the stage and whether it is reached; ShowState turns that into
 * the button, the tick and the wobble. A click marks the stage as taken as soon as the request is
 * sent, and the answer then confirms or undoes it.
 */
namespace Snoutkin.Client;

/// <summary>A chest on the bar. It wobbles until its reward is taken.</summary>
public sealed class ClanTaskRewardTips : Component
{
    /// <summary>
    /// One round lasts 2.056 seconds and ends at full size, where the next begins.
    /// </summary>
    private static readonly (Vec2 Scale, float Seconds)[] s_wobble =
    [
        ((.85f, .85f), .1f), ((1.1f, .55f), .016f), ((.9f, 1.2f), .1f), ((1.05f, .8f), .1f), ((.95f, 1.1f), .1f),
        ((1.02f, .95f), .16f), ((.98f, 1.02f), .16f), ((1, 1), .3f), ((1, .98f), .51f), ((1, 1), .51f),
    ];

    [Child("Prize")] private Node _rewardContainer = null!;
    [Child("Prize")] private RewardPreviewItem _item = null!;
    [Child("Tick")] private Node _tickGo = null!;
    [Child] private Button _btn = null!;

    private ClanStageTaskRewardItemData? _data;
    private Tween? _rewardTween;
    private bool _isReach;

    protected override void Awake()
    {
        _item.DisableClick();
        _btn.OnClick += OnItemClickHandler;
    }

    /// <summary>
    /// Once stopped here, the wobble comes back with the next ShowState, not by enabling the node
    /// alone.
    /// </summary>
    protected override void OnDisable() => StopAnimation();

    public void SetData(ClanStageTaskRewardItemData stage, long current)
    {
        _data = stage;
        _isReach = current >= stage.condition;
        _item.SetItem(stage.reward);
        ShowState(stage);
    }

    private void ShowState(ClanStageTaskRewardItemData stage)
    {
        bool canTake = _isReach && stage.received == 0;
        _btn.Enabled = canTake;
        _tickGo.SetActive(stage.received == 1);
        if (canTake)
            PlayAnimation();
        else
            StopAnimation();
    }

    private void OnItemClickHandler()
    {
        if (!_isReach || _data is not { received: 0 } stage)
            return;
        bool isSent = ClanMgr.Instance.GetStageTaskReward(stage.stage, isTaken =>
        {
            // A refusal puts 0 back, and ShowState then makes the chest wobble and take clicks
            // again.
            stage.received = isTaken ? 1 : 0;
            if (this.IsAlive() && _data == stage)
                ShowState(stage);
        });
        if (!isSent)
            return;
        // Makes a second click do nothing while the answer is awaited. The answer must come after
        // the call has returned, or this line would overwrite it.
        stage.received = 1;
        StopAnimation();
    }

    private void PlayAnimation()
    {
        // Ends the running loop first, so that two never pull at the same node.
        StopAnimation();
        _rewardTween = Tween.Sequence([.. s_wobble.Select(step => _rewardContainer.ScaleTo(step.Scale, step.Seconds))]).Of(this).Loop();
    }

    private void StopAnimation()
    {
        _rewardTween?.Kill();
        _rewardTween = null;
        // A killed tween leaves the node as it was in mid-step, perhaps squashed to .55 of its
        // height.
        _rewardContainer.Scale = 1;
    }
}
