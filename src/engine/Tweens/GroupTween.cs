namespace Snoutkin.Engine;

/// <summary>Parts with their own start times: one after the other, side by side, or both.</summary>
internal sealed class GroupTween : Tween
{
    private readonly List<(float At, Tween Part)> _parts = [];

    public GroupTween(IEnumerable<Tween> parts, bool isSequence) : base(null, 0)
    {
        foreach (var part in parts)
        {
            part.BecomePart();
            _parts.Add((isSequence ? Seconds : 0, part));
            Seconds = Math.Max(Seconds, _parts[^1].At + part.TotalSeconds);
        }
        if (SharedTarget() is { } target)
            Of(target);
    }

    /// <summary>A sequence that moves one object belongs to it, and ends with its other tweens.</summary>
    private object? SharedTarget()
    {
        object? shared = null;
        foreach (var (_, part) in _parts)
        {
            if (part.Target == null)
                continue;
            if (shared != null && !ReferenceEquals(shared, part.Target))
                return null;
            shared = part.Target;
        }
        return shared;
    }

    protected override Ease DefaultEase => Ease.Linear;

    /// <summary>Gone when everything that it moves is gone, even if the whole belongs to nobody.</summary>
    protected override bool IsTargetGone
    {
        get
        {
            if (Target != null)
                return IsGone(Target);
            bool hasTarget = false;
            foreach (var (_, part) in _parts)
            {
                var target = part is GroupTween group ? group.Target ?? group.FirstLiving() : part.Target;
                if (target == null)
                    continue;
                if (!IsGone(target))
                    return false;
                hasTarget = true;
            }
            return hasTarget;
        }
    }

    private object? FirstLiving()
    {
        object? any = null;
        foreach (var (_, part) in _parts)
        {
            any = part is GroupTween group ? group.FirstLiving() : part.Target;
            if (any != null && !IsGone(any))
                return any;
        }
        return any;
    }

    protected override void Begin() { }

    protected override void Apply(float t)
    {
        float now = float.IsPositiveInfinity(Seconds) ? _endless += GameTime.Delta : t * Seconds;
        foreach (var (at, part) in _parts)
        {
            if (!IsPlaying)
                return;
            if (now >= at - 1e-5f && part.IsPlaying)
                part.Seek(Math.Max(0, now - at));
        }
    }

    private float _endless;

    protected override void Rewind()
    {
        // Backwards, so that a value moved by several parts ends where the first one found it.
        for (int i = _parts.Count - 1; i >= 0; i--)
            _parts[i].Part.Restart();
        _endless = 0;
    }

    private protected override void LeaveParts()
    {
        foreach (var (_, part) in _parts)
            part.LeaveWithWhole();
    }
}
