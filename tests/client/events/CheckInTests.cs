/*
 * Takes one day of the check-in row and opens a box for many days, starting from a record with two
 * days taken. The claim is refused once before it succeeds, and each step waits for the client's
 * data before the next tap.
 */
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>The mission centre's row of days.</summary>
public sealed class CheckInTests
{
    [Fact]
    public void EachDayIsTakenOnceAndManyDaysOpenABox()
    {
        using var game = GameRun.LoggedIn(energy: 50, equip: static player =>
        {
            // With two days counted, the claim below must make it three. Box 0 is marked as
            // opened, so the next one to open has index 1.
            var bonus = player.Record<DailyBonusRecord>();
            (bonus.Count, bonus.Sum) = (2, 14);
            bonus.Opened.Add(0);
        });
        game.Until("the door is marked", static () => ActivityCenterMgr.Instance.GetActivityData(ActivityName.MissionEntrance) is { IsNotice: true });
        game.Seconds(2);
        game.SavePicture("missions-door");
        UIManager.Open(WinID.UIMissionCenterPanel);
        game.Until("the days are there", () => game.Find("Content/Detail") != null && MissionCenterMgr.Instance.DailyCheckInData.RewardList.Count == 7);
        game.Seconds(2);
        game.SavePicture("missions");

        // The refusal lasts until Clear; a refused claim must leave the day open for another try.
        game.Server.Faults.Refuse("dailybonus/reward", 1);
        game.Tap("Detail/MissionCenterDailyCheckInView/Claim");
        game.Seconds(2);
        Assert.False(MissionCenterMgr.Instance.DailyCheckInData.IsCheckInToday);
        game.Server.Faults.Clear();
        game.Tap("Detail/MissionCenterDailyCheckInView/Claim");
        game.Until("the day is taken", static () => MissionCenterMgr.Instance.DailyCheckInData.CheckInCount, 3);
        game.Frames(12);
        game.SavePicture("missions-taken");
        game.TakeRewards();
        // The login gave 50 energy and this day's reward adds 20.
        game.Until("the energy is there", static () => Global.UserData.Energy.Value, 70L);
        game.Seconds(2);
        game.Tap(game.Get("Boxes/Gifts").Children[1]);
        game.Until("the second box is open", static () => MissionCenterMgr.Instance.DailyCheckInData.SumRewardStatus[1], 1);
        game.TakeRewards();
        game.SavePicture("missions-box");
    }
}
