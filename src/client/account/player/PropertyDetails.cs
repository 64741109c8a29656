/*
 * Turns the JSON details of two properties into objects. The one for mini shields only copies
 * three numbers, while the one for VIP works out an end time and keeps a delayed call that clears
 * the global flag and raises VipExpired. It listens to EventCenter from its constructor on, so its
 * owner has to call Stop before dropping it.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>How often mini shields may be used today.</summary>
public sealed class PropertyDetail_MiniShield(JToken? detail)
{
    public int dailyUseMax = JsonUtils.GetInt(detail, "dailyUseMax");
    public int spawnUseMax = JsonUtils.GetInt(detail, "spawnUseMax");
    public int hadUseNum = JsonUtils.GetInt(detail, "hadUseNum");
}

/// <summary>How long the player stays a VIP. Its end is told once.</summary>
public sealed class PropertyDetail_Vip
{
    private readonly long _endTimeStamp;
    private Routine? _expiry;

    public PropertyDetail_Vip(JToken? detail)
    {
        // The server sends seconds left, not a date: 3600 received at clock time 1000 gives the
        // end 4600.
        _endTimeStamp = Clock.UtcSeconds + JsonUtils.GetLong(detail, "vip1_expire");
        EventCenter.AddListener(EventNames.VipChanged, OnVipChanged);
        ScheduleExpiry();
    }

    public long RemainSecond => Math.Max(0, _endTimeStamp - Clock.UtcSeconds);
    /// <summary>
    /// Rounds up, so a single second left still counts as one day, and 0 stays 0.
    /// </summary>
    public int RemainDay => (int)MathF.Ceiling((float)RemainSecond / NewDays.SecondPerDay);

    /// <summary>A newer detail has taken this one's place.</summary>
    public void Stop()
    {
        EventCenter.RemoveListener(EventNames.VipChanged, OnVipChanged);
        Utils.StopDelayCall(_expiry);
    }

    private void OnVipChanged(object? _) => ScheduleExpiry();

    private static void Expire()
    {
        Global.UserData.IsVip = false;
        EventCenter.Invoke(EventNames.VipExpired);
    }

    private void ScheduleExpiry()
    {
        // A time that is already over schedules nothing, and a call that is just due is left to
        // run.
        if (RemainSecond <= 0)
            return;
        // The earlier call must go first, or each VipChanged would add another Expire.
        Utils.StopDelayCall(_expiry);
        _expiry = Utils.DelayCall(Expire, RemainSecond);
    }
}
