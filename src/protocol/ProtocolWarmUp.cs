using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Protocol;

/// <summary>
/// Loads the schemas' descriptors on a worker thread. Whoever shows the first message as text needs them all,
/// and would hold up the game for most of a second.
/// </summary>
public static class ProtocolWarmUp
{
    private static readonly Lazy<Task> Loading = new(() => Task.Run(Load));

    public static bool IsDone => Loading.IsValueCreated && Loading.Value.IsCompletedSuccessfully;

    public static Task Start() => Loading.Value;

    private static void Load()
    {
        // These four bring in every file that a live message can lie in.
        _ = (AccsrvReflection.Descriptor, PayReflection.Descriptor, ManageToolReflection.Descriptor, OldModActReflection.Descriptor);
        _ = new GameHeartbeatRsp { Md5 = "0" }.ToString();
    }
}
