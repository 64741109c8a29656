using Google.Protobuf;
using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Protocol;

/// <summary>
/// Messages as text for the log. The descriptors behind it take most of a second to load, so the program has a worker
/// thread do that at its start, and until then a message shows only its name and size.
/// </summary>
public static class MessageText
{
    /// <summary>What carries keys, tokens or an identity card: never shown.</summary>
    private static readonly HashSet<Type> s_secret =
    [
        typeof(AccPreLoginReq), typeof(AccPreLoginRsp), typeof(GameLoginReq), typeof(GameLoginRsp), typeof(GameBindAccountReq),
        typeof(GameIOSAccountDelReq), typeof(GameCheckIDCardAuthReq), typeof(CreateTokenRsp),
    ];

    private static readonly Lazy<Task> s_loading = new(() => Task.Run(Load));

    /// <summary>Starts the loading, once, and tells when it is done; nobody needs to wait for it.</summary>
    public static Task LoadInBackground() => s_loading.Value;

    public static string Of(IMessage message) =>
        s_loading is { IsValueCreated: true, Value.IsCompletedSuccessfully: true } && !s_secret.Contains(message.GetType())
            ? message.ToString()!
            : $"{message.GetType().Name} ({message.CalculateSize()} bytes)";

    private static void Load()
    {
        // The tables and the older-style serializer also take their time when they are first used, so they go first.
        _ = ProtocolModeDefine.Instance;
        _ = ConfigKeys.s_keyParserDict.Count;
        ProtocolHelper.Serialize(new Pb.Rpc { Head = new Pb.RpcHead() });
        IMessage[] oneOfEachFile = [new Packet(), new GameLoginReq(), new ShopReq(), new GameStolenEvent(), new AccPreLoginReq(), new SnoutkinFriendAdd()];
        foreach (var message in oneOfEachFile)
            _ = message.ToString();
    }
}
