namespace Snoutkin.Protocol;

public static class PetRules
{
    /// <summary>The share of an amount that a pet's help is worth.</summary>
    public static long Share(float percent, long amount) => (long)(amount * (double)percent / 100);
}
