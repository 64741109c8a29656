namespace Snoutkin.Client;

public static class Hearing
{
    /// <summary>Hears an event whenever the component is switched on. To be said once, in Awake.</summary>
    public static void Hear(this Component who, string name, Action<object?> handler) =>
        who.WhileOn(() => EventCenter.AddListener(name, handler), () => EventCenter.RemoveListener(name, handler));
}
