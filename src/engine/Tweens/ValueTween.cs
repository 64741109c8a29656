namespace Snoutkin.Engine;

/// <summary>Moves one value from where it stands to its goal.</summary>
internal sealed class ValueTween<T>(object? target, float seconds, Func<T> get, Action<T> set, Func<T, T> goal, Func<T, T, float, T> mix)
    : Tween(target, seconds)
{
    private T _from = default!, _to = default!;

    protected override void Begin()
    {
        _from = get();
        _to = goal(_from);
    }

    protected override void Apply(float t) => set(mix(_from, _to, t));
    protected override void Rewind() => set(_from);
}
