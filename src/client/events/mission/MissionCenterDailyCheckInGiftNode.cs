/*
 * Draws one box and answers clicks from the values of the last SetData: a box that can be opened
 * calls back with its number, a closed one tells how many days are left, and an opened one does
 * nothing.
 */
namespace Snoutkin.Client;

/// <summary>A box for a number of days.</summary>
public sealed class MissionCenterDailyCheckInGiftNode : Component
{
    [Child("Day")] private Text _dayText = null!;
    [Child("DotDone")] private Node _dotDone = null!;
    [Child("DotUndone")] private Node _dotUndone = null!;
    [Child("Box")] private ClipPlayer _giftSpine = null!;

    private int _rewardId, _daysLeft;
    private MissionCenterDailyCheckInGiftBoxStatus _status = MissionCenterDailyCheckInGiftBoxStatus.UnOpen;
    private Action<int>? _callback;

    /// <summary>
    /// The button must sit on this very node.
    /// </summary>
    protected override void Awake() => Get<Button>()!.OnClick += OnClick;

    private void OnClick()
    {
        if (_status == MissionCenterDailyCheckInGiftBoxStatus.CanOpen)
            _callback?.Invoke(_rewardId);
        else if (_status == MissionCenterDailyCheckInGiftBoxStatus.UnOpen)
            TopTip.Show(StringUtils.FormatLanguage("MissionCenter.DailyCheckIn.BoxIn", _daysLeft));
    }

    public void SetData(int rewardId, int days, int daysLeft, MissionCenterDailyCheckInGiftBoxStatus status, Action<int> callback)
    {
        (_rewardId, _daysLeft, _status, _callback) = (rewardId, daysLeft, status, callback);
        _dayText.Content = StringUtils.FormatLanguage("MissionCenter.DailyCheckIn.DayNum", days);
        // CanOpen and Openned both count as reached, so the dots look the same for them and only
        // the clip tells them apart.
        bool isReached = status != MissionCenterDailyCheckInGiftBoxStatus.UnOpen;
        _dotDone.SetActive(isReached);
        _dotUndone.SetActive(!isReached);
        // A status outside the known numbers plays the same clip as an opened box.
        _giftSpine.Play(status switch
        {
            MissionCenterDailyCheckInGiftBoxStatus.UnOpen => "weikaiqi",
            MissionCenterDailyCheckInGiftBoxStatus.CanOpen => "huifu",
            _ => "yikaiqi",
        }, loop: true);
    }
}
