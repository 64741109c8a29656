/*
 * Fills its labels anew at each opening: the top bet multiple comes from the player's bet data,
 * the time left from the bet blast activity through a callback given to the countdown.
 */
namespace Snoutkin.Client;

/// <summary>Tells of the higher bets and how long they are on offer.</summary>
public sealed class BetBlastPopup : UIWin
{
    [Child("Panel/Go")] private Button _goBtn = null!;
    [Child("Panel/Content/Top")] private Text _topText = null!;
    [Child("Panel/Content/Time/Text")] private Text _timeText = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        _goBtn.OnClick += CloseWithoutParam;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _topText.Content = StringUtils.Format("×{0}", Global.UserData.BetData.MaxMultipleHere);
        // Without the activity no countdown starts, and a time from an earlier opening must not
        // stay on show.
        _timeText.Content = "";
        if (ActivityCenterMgr.Instance.GetActivityData(ActivityName.BetBlast) is { } activity)
            this.CountDown(_timeText, () => activity.LeftSecond, write: StringUtils.SecondToHMS);
    }
}
