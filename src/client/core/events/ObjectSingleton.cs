namespace Snoutkin.Client;

/// <summary>Base of plain objects that are made at their first use and can be dropped. For the main thread.</summary>
public abstract class ObjectSingleton<T> where T : ObjectSingleton<T>, new()
{
    private static T? s_instance;

    public static T Instance => s_instance ??= new T();

    public static void Reset() => s_instance = null;
}
