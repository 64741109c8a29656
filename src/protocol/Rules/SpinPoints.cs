using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Protocol;

/// <summary>What a spin has led to, as events count it.</summary>
public enum SpinOutcome { AttackHit, AttackBlocked, RaidKing, RaidMissed, Energy, StarMultiple }

/// <summary>What a spin gives the running events. The client shows the gain before it asks, so both sides count by these.</summary>
public static class SpinPoints
{
    /// <summary>What scores in a wheel event, in the numbers of its kinds.</summary>
    public const int Raids = 1, Attacks = 3, Everything = 5;

    /// <summary>The name under which tables list an outcome; none for one that no table knows.</summary>
    public static WheelEventType KindOf(SpinOutcome outcome) => outcome switch
    {
        SpinOutcome.AttackHit => WheelEventType.FireGeneral,
        SpinOutcome.AttackBlocked => WheelEventType.FireShielded,
        SpinOutcome.RaidKing => WheelEventType.StealCashKing,
        SpinOutcome.RaidMissed => WheelEventType.StealGeneral,
        SpinOutcome.Energy => WheelEventType.Energy,
        _ => WheelEventType.Init,
    };

    /// <summary>The same for a slot, for events that do not look at how the attack or the raid went.</summary>
    public static WheelEventType KindOf(WheelResultType slot) => slot switch
    {
        WheelResultType.Fire => WheelEventType.Fire,
        WheelResultType.Steal => WheelEventType.Steal,
        WheelResultType.Shield => WheelEventType.Shield,
        WheelResultType.Energy => WheelEventType.Energy,
        WheelResultType.WheelScore1 => WheelEventType.WheelScore1,
        WheelResultType.WheelScore2 => WheelEventType.WheelScore2,
        WheelResultType.WheelScore3 => WheelEventType.WheelScore3,
        _ => WheelEventType.Init,
    };

    /// <param name="row">Whether an outcome's row is switched on, and what it gives for a single bet.</param>
    public static long InWheelEvent(int kind, SpinOutcome outcome, long bet, Func<WheelEventType, (bool IsOn, long Score)> row)
    {
        switch (kind)
        {
            case Raids:
                return outcome is SpinOutcome.RaidKing or SpinOutcome.RaidMissed ? bet : 0;
            case Attacks:
                return outcome is SpinOutcome.AttackHit or SpinOutcome.AttackBlocked ? bet : 0;
            default:
                var (isOn, score) = row(KindOf(outcome));
                // Energy counts also while its row is switched off.
                return isOn || outcome == SpinOutcome.Energy ? score * bet : 0;
        }
    }

    /// <param name="sid">The variant of the event that runs.</param>
    public static long InWheelScore(IEnumerable<WheelScoreConfig> rows, long sid, WheelEventType slot, long bet) =>
        bet * (rows.FirstOrDefault(row => row.SID == sid && row.EventType == slot && row.Enable == 1)?.Score ?? 0);

    public static long Medals(IEnumerable<SnoutkinPassChannelMedalConfig> rows, WheelEventType slot, long bet) =>
        bet * (rows.FirstOrDefault(row => row.Switch && row.Channel == slot)?.Count ?? 0);

    /// <summary>How the star race names what scores.</summary>
    public const string Attack = "fire", Raid = "steal", Energy = "tili", StarMultiple = "starMultiple";

    public static string InRace(SpinOutcome outcome) => outcome switch
    {
        SpinOutcome.AttackHit or SpinOutcome.AttackBlocked => Attack,
        SpinOutcome.RaidKing or SpinOutcome.RaidMissed => Raid,
        SpinOutcome.Energy => Energy,
        _ => StarMultiple,
    };

    /// <param name="ways">What each name gives for a single bet.</param>
    public static long InRace(IEnumerable<(string Name, int Points)> ways, string name, long bet) =>
        bet * ways.FirstOrDefault(way => way.Name == name).Points;

    /// <param name="sid">The match that runs. A membership raises this.</param>
    public static long InClanCup(IEnumerable<SnoutkinFamilyCompWheelConfig> rows, long sid, WheelEventType slot, long bet) =>
        bet * (rows.FirstOrDefault(row => row.SID == sid && row.Type == slot)?.Score ?? 0);

    /// <summary>Nobody holds more tickets than a game needs.</summary>
    public static int Tickets(int held, int needed, long gained) => (int)Math.Min(needed, held + gained);
}
