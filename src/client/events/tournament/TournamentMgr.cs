using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The star competition: good spins give points, points give chests and a place in the ranking.</summary>
public sealed partial class TournamentMgr : MonoSingleton<TournamentMgr>
{
    private const int Unknown = -1;

    private int _lastRank = Unknown;

    /// <summary>The points' picture inside texts.</summary>
    public static string SocialIcon { get; private set; } = IconTag("StarCompScoreIcon", "dynamical");

    public TournamentData TData { get; } = new();

    private static ActivityData? Record => ActivityCenterMgr.Instance.GetActivityData(ActivityName.StarComp);

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.WheelEventAttackComplete, _ => OnWheelEventHandler(GetWheelEventScore(SpinPoints.Attack))),
        (EventNames.WheelEventStealComplete, _ => OnWheelEventHandler(GetWheelEventScore(SpinPoints.Raid))),
        (EventNames.WheelEventRotateEnergy, _ => OnWheelEventHandler(GetWheelEventScore(SpinPoints.Energy))),
        (EventNames.WheelEventStarMultiple, _ => OnWheelEventHandler(GetWheelEventScore(SpinPoints.StarMultiple))),
        (EventNames.RefreshMainEntranceUI, _ => TakeSkinIcon()),
    ];

    private static string IconTag(string asset, string type) => $"<quadType=image id=FireIcon assetId={asset} assetType={type} w=40 h=40/>";

    private static void TakeSkinIcon()
    {
        if (Record is { SkinName.Length: > 0 } record && FileNames.IsPlain(record.SkinName))
            SocialIcon = IconTag(record.SkinName + "_SmallIcon", "url");
    }

    /// <summary>What a result brings with the bet of its spin.</summary>
    public int GetWheelEventScore(string type) =>
        (int)SpinPoints.InRace(TData.TipsConfigItems.Select(static way => (way.Key, way.Num)), type, WheelMgr.Instance.LastMultiple);

    /// <summary>The server has counted a result: only then the gain is shown.</summary>
    public void OnStarCompScoreChange(JToken message)
    {
        string type = JsonUtils.GetString(message, "wheel");
        _isGainConfirmed |= TData.TipsConfigItems.Exists(way => way.Key == type);
    }

    /// <summary>Keeps the entrance's time in step with the competition's.</summary>
    public void UpdateEndTime()
    {
        if (Record is { LeftSecond: < 1 } record)
            record.SetEndTimestamp(ActivityData.ServerSeconds + TData.ExpireTime);
    }

    private static void UpdateStarCompStatus() => EventCenter.Invoke(EventNames.StarCompStatusUpdate);

    /// <summary>A player who wins nothing is out of the competition.</summary>
    public void CheckGetAllReward()
    {
        if (TData.HaveReward)
            return;
        TData.Status = StarCompetitionStatus.None;
        UpdateStarCompStatus();
    }

    public void CheckRankIsRise()
    {
        if (_lastRank != Unknown && _lastRank > TData.SelfRank)
            EventCenter.Invoke(EventNames.StarCompRankChange);
        if (_lastRank == TData.SelfRank)
            return;
        _lastRank = TData.SelfRank;
        UpdateStarCompStatus();
    }
}
