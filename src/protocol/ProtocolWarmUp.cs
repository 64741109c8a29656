using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Protocol;

/// <summary>
/// Readies on a worker thread what takes long at its first use: the command and table lists, the older-style serializer and,
/// longest by far, the schemas' descriptors, which the first message shown as text needs.
/// </summary>
public static class ProtocolWarmUp
{
    private static readonly Lazy<Task> Loading = new(() => Task.Run(Load));

    public static bool IsDone => Loading.IsValueCreated && Loading.Value.IsCompletedSuccessfully;

    /// <summary>Starts the loading, once, and tells when it is done; nobody needs to wait for it.</summary>
    public static Task Start() => Loading.Value;

    private static void Load()
    {
        _ = ProtocolModeDefine.Instance;
        _ = ConfigKeys.s_keyParserDict.Count;
        // What the login sends and gets in the older style: each kind takes some milliseconds before its first message can be read.
        object[] messages =
        [
            new Pb.Rpc { Head = new Pb.RpcHead() }, new Pb.TribeConfigReq(), new Pb.TribeConfigRsp(),
            new Pb.LoginReq(), new Pb.LoginRsp { Mute = new Pb.MuteInfo() }, new Pb.EnterRoomReq(), new Pb.EnterRoomRsp(), new Pb.HeartbeatReq(), new Pb.HeartbeatRsp(),
        ];
        foreach (object message in messages)
            ProtocolHelper.ToString(message.GetType(), ProtocolHelper.Deserialize(message.GetType(), ProtocolHelper.Serialize(message)));

        // These bring in every file that a live message can lie in.
        _ = (AccsrvReflection.Descriptor, PayReflection.Descriptor, ManageToolReflection.Descriptor, OldModActReflection.Descriptor);
        _ = new GameHeartbeatRsp { Md5 = "0" }.ToString();
    }
}
