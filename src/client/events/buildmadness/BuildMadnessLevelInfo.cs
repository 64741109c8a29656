/*
 * Shows one row of the ladder: its total score, its prizes and whether they are reached or paid.
 * SetData puts the row into its resting state, and later changes arrive through the
 * BuildingMadnessStatusChange event, which starts a scroll clip. Events raised by the clips then
 * lead on to the next clip.
 */
namespace Snoutkin.Client;

/// <summary>A level of the building event with its prizes.</summary>
public sealed class BuildMadnessLevelInfo : Component
{
    [Child("Gate")] private Image _gateIcon = null!;
    [Child("Score")] private Text _scoreText = null!;
    [Child("Tick")] private Node _tickIcon = null!;
    [Child("Mask")] private Node _mask = null!;
    [Child("Rewards")] private Node _rewardItemContainer = null!;
    [Child("Reward")] private Template _rewardItemTemplate = null!;
    [Child] private ClipPlayer _animator = null!;
    [FromTemplate] private List<Sprite> _gateIconSprites = [];
    private readonly List<RewardPreviewItem> _rewardItemList = [];
    private BuildMadnessLevelData? _data;

    protected override void Awake()
    {
        this.Hear(EventNames.BuildingMadnessStatusChange, OnStatusChange);
        _animator.OnEvent = (name, _) =>
        {
            if (name == "ReachAward")
                _animator.Play("Idle_Rward", loop: true);
            else if (name == "GotAward")
                _animator.Play("GotReward");
        };
    }

    public void SetData(BuildMadnessLevelData data, long awardLevel)
    {
        _data = data;
        _scoreText.Content = data.totalLevelScore.ToString(System.Globalization.CultureInfo.InvariantCulture);
        new RewardData(data.rewardList).ShowByAutoLoadPreviewItem(_rewardItemTemplate, _rewardItemContainer, _rewardItemList);
        // Levels are paid in order, so with awardLevel 3 the levels 1 to 3 show as paid and level
        // 4 as normal.
        bool isPaid = data.level <= awardLevel;
        SetStatus(isPaid ? LevelInfoStatus.GotReward : LevelInfoStatus.Normal);
        _animator.Play(isPaid ? "GotReward" : "Idle");
    }

    private void SetStatus(LevelInfoStatus status)
    {
        // Complete and GotReward share the second sprite; a template with too few sprites gives
        // null instead of an exception.
        _gateIcon.Sprite = _gateIconSprites.ElementAtOrDefault(status == LevelInfoStatus.Normal ? 0 : 1);
        _mask.SetActive(status == LevelInfoStatus.GotReward);
        _tickIcon.SetActive(status == LevelInfoStatus.GotReward);
    }

    private void OnStatusChange(object? arg)
    {
        // The event reaches all rows, so each picks out its own level. Before SetData the level is
        // null and nothing matches.
        if (arg is not LevelStatusPrama change || change.level != _data?.level)
            return;
        SetStatus(change.status);
        if (change.status == LevelInfoStatus.Complete)
            AudioPlayer.Play(AudioNames.PassLevelUpNum);
        _animator.Play(change.status == LevelInfoStatus.GotReward ? "Scroll_tick" : "Scroll_award");
    }
}
