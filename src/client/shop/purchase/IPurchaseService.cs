namespace Snoutkin.Client;

/// <summary>A way to pay.</summary>
public interface IPurchaseService;

// Regional ways to pay; they tell the result in a window of their own.
public sealed class MolPurchaseService : IPurchaseService;
public sealed class TrueWalletPurchaseService : IPurchaseService;
public sealed class CodaPurchaseService : IPurchaseService;
