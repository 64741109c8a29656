/*
 * Shows a chest in one of three looks, chosen by the status of its stage, and answers a tap with
 * its rewards. The tap goes out as ShowRewardTipsEvent, which UITournamentRankPanel hears and
 * turns into a tip beside the chest.
 */
namespace Snoutkin.Client;

/// <summary>A chest on the bar. A tap tells what is in it while it is still out of reach.</summary>
public sealed class TournamentTreasureBoxItem : Component
{
    [Child] private Button _button = null!;
    [Child("Box")] private ClipPlayer _skeleton = null!;
    [Child("Open")] private Image _image = null!;
    [Child("Shadow")] private Node _shadow = null!;

    private TournamentStageRewardItemData? _stage;

    protected override void Awake() => _button.OnClick += ShowRewards;

    public void SetData(TournamentStageRewardItemData stage)
    {
        _stage = stage;
        // Claimed shows the open picture and its shadow; None plays "box1", and a status that is
        // neither plays "box2".
        bool isClaimed = stage.Status == TournamentStageRewardStatus.Claimed;
        _image.Node.SetActive(isClaimed);
        _shadow.SetActive(isClaimed);
        _skeleton.Node.SetActive(!isClaimed);
        if (!isClaimed)
            _skeleton.Play(stage.Status == TournamentStageRewardStatus.None ? "box1" : "box2", loop: true);
    }

    private void ShowRewards()
    {
        // The pattern also fails on null, so a tap before SetData does nothing.
        if (_stage is { Status: TournamentStageRewardStatus.None })
            EventCenter.Invoke(EventNames.ShowRewardTipsEvent, new CommonRewardTipsData(Screens.WorldToScreen(Node.Position), Node, _stage.Rewards));
    }
}
