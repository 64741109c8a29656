using System.Diagnostics.CodeAnalysis;

namespace Snoutkin.Engine;

/// <summary>Something made by people and loaded by name. Once destroyed it stays harmless: it draws and plays nothing.</summary>
public abstract class Asset(string name)
{
    public string Name { get; } = name;
    public bool IsDestroyed { get; private set; }

    public void Destroy()
    {
        if (IsDestroyed)
            return;
        IsDestroyed = true;
        OnDestroy();
    }

    protected virtual void OnDestroy() { }

    public override string ToString() => $"{GetType().Name} {Name}";
}

public static class AssetAlive
{
    public static bool IsAlive([NotNullWhen(true)] this Asset? asset) => asset is { IsDestroyed: false };
}
