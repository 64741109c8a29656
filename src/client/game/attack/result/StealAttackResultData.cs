/*
 * Wraps one of two outcomes for the result panel: each constructor sets the event type that fits
 * its payload, copies the multiple and leaves the other payload null.
 */
namespace Snoutkin.Client;

/// <summary>What the result panel tells about: an attack or a raid.</summary>
public sealed class StealAttackResultData
{
    public StealAttackResultData(StealResultData result) =>
        (EventType, StealResultData, Multiple) = (WheelEventType.Steal, result, result.Multiple);

    public StealAttackResultData(AttackResultData result) =>
        (EventType, AttackResultData, Multiple) = (WheelEventType.Attack, result, result.Multiple);

    public string EventType { get; set; }
    public StealResultData? StealResultData { get; }
    public AttackResultData? AttackResultData { get; }
    public int Multiple { get; }
}
