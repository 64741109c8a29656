/*
 * Serves as the championship's entry among the activities and answers clicks on its entrance. A
 * click claims a waiting rank reward through ClanChampionshipMgr, or else jumps to the
 * championship. Both click paths store today's date, which puts out the daily notice.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The championship's door. It stays when a match is over, and gives the reward then.</summary>
public sealed class ClanChampionshipEntranceData : ActivityData
{
    private static string Today => Clock.LocalNow.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    protected override void SetOwnValues()
    {
        (ReportModule1ID, ReportModule2ID, ReportModule3ID) = ("2", "32", "0");
        IsStopDetail = IsStay = true;
    }

    /// <summary>
    /// With no time left and a next match known, this shows the wait for it; otherwise the base
    /// text stands.
    /// </summary>
    public override string RemainTimeText => LeftSecond < 1 && ClanChampionshipMgr.SecondsToNext is > 0 and var seconds
        ? StringUtils.FormatLanguage("Clan.ChampionShip.StartIn", StringUtils.SecondToHMS(seconds)) : base.RemainTimeText;

    public override bool IsShowAble() => IsOnIsland();
    /// <summary>
    /// The dates are compared as text, so the notice returns once the local date has changed.
    /// </summary>
    public override bool IsShowNotice() => DevicePrefs.GetString(PrefsKeys.ClanChampionshipRedDot) != Today;

    private static void Remember() => DevicePrefs.SetString(PrefsKeys.ClanChampionshipRedDot, Today);

    public override void OnActCenterEntranceClick()
    {
        base.OnActCenterEntranceClick();
        Remember();
    }

    public override void HandleEntranceClick()
    {
        Remember();
        var championship = ClanChampionshipMgr.Instance;
        if (championship.HasRankReward)
            CoroutineProxy.Start(championship.RequestRankRewardReq(SID, Global.UserData.FamilyId, null));
        else
            Jump(JumpType.ClanChampionship);
    }
}
