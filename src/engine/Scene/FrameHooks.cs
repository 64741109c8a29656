using System.Collections.Concurrent;
using System.Reflection;

namespace Snoutkin.Engine;

[Flags]
internal enum FrameHooks { None = 0, Update = 1, LateUpdate = 2, SizeChanged = 4 }

/// <summary>Knows which components want to be called every frame or at a new size, so that the others cost nothing.</summary>
internal static class FrameHookTable
{
    private static readonly ConcurrentDictionary<Type, FrameHooks> Known = new();

    public static FrameHooks Of(Type type) => Known.GetOrAdd(type, static t =>
        (Overrides(t, nameof(Component.Update)) ? FrameHooks.Update : 0) |
        (Overrides(t, nameof(Component.LateUpdate)) ? FrameHooks.LateUpdate : 0) |
        (Overrides(t, nameof(Component.OnSizeChanged)) ? FrameHooks.SizeChanged : 0));

    private static bool Overrides(Type type, string method) =>
        type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, [])!.DeclaringType != typeof(Component);
}
