namespace Snoutkin.Server;

/// <summary>Thrown by a handler that cannot do what was asked: the player reads the code, and nothing that the handler changed is kept.</summary>
public sealed class Refusal(int code) : Exception($"refused with {code}")
{
    public int Code { get; } = code;
}
