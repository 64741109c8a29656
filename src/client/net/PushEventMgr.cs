namespace Snoutkin.Client;

/// <summary>Turns what the servers tell unasked into effects in the features.</summary>
public sealed partial class PushEventMgr : MonoSingleton<PushEventMgr>
{
    protected override void OnEnable()
    {
        EventCenter.AddListener(EventNames.OnServerPushMessage, RecivePushMessage);
        EventCenter.AddListener(EventNames.OnServerPushPB, RecivePushPB);
    }

    protected override void OnDisable()
    {
        EventCenter.RemoveListener(EventNames.OnServerPushMessage, RecivePushMessage);
        EventCenter.RemoveListener(EventNames.OnServerPushPB, RecivePushPB);
    }

    private static void RecivePushPB(object? argument)
    {
        if (argument is not Packet packet || PacketSocket.Parse(packet) is not { } message)
            return;
        if (Debug.enabled)
            Debug.Log($"gamesocket push:{packet.Head.Cmd} {Protocol.MessageLog.Describe(message)}");
        if (message is GameUpdateWhiteListNotify list)
            HTTP.UpdateWhiteList(list.ModActList, list.CMDList);
    }

    private void RecivePushMessage(object? argument) { }
}
