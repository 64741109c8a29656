/*
 * Plays a counter's "hit" clip as often as a PropertyFlyHitBegin event says. The event carries a
 * PropertyFlyHitParam, and a handler answers only if the target is its own node.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Icons begin to arrive at a counter.</summary>
public sealed class PropertyFlyHitParam(string propertyType, Node targetTrans, int hitTimes)
{
    public string PropertyType { get; } = propertyType;
    public Node TargetTrans { get; } = targetTrans;
    public int HitTimes { get; } = hitTimes;
}

/// <summary>Knocks a counter once for every icon that flies into it.</summary>
public sealed class PropertyFlyHitHandler : Component
{
    private const string Hit = "hit";

    [Child] private ClipPlayer _anim = null!;

    protected override void Awake() => this.Hear(EventNames.PropertyFlyHitBegin, OnFlyHitBegin);

    private void OnFlyHitBegin(object? args)
    {
        // The node alone decides; PropertyType is not compared here.
        if (args is PropertyFlyHitParam param && param.TargetTrans == Node)
            StartRoutine(PlayHits(param.HitTimes));
    }

    private IEnumerator PlayHits(int times)
    {
        for (int i = 0; i < times; i++)
        {
            _anim.Play(Hit);
            // Waiting out the clip keeps the hits apart: three hits take three clip lengths, and 0
            // plays nothing.
            yield return Wait.Seconds(_anim.LengthOf(Hit));
        }
    }
}
