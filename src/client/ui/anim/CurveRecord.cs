namespace Snoutkin.Client;

/// <summary>The named curves of the interface.</summary>
public sealed class CurveRecord : Component;
