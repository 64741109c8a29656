namespace Snoutkin.Client;

/// <summary>The feature that opens next.</summary>
public sealed class UnlockEntranceData : ActivityData
{
    public string Mod { get; private set; } = "";
    public int StarLimit { get; private set; }
}
