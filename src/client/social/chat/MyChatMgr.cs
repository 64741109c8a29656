using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

public sealed class MyChatMgr : Component
{
    public enum RoomType { Global = 2, Union = 3 }

    private static MyChatMgr? s_instance;

    public static MyChatMgr Instance => s_instance.IsAlive() ? s_instance : null!;

    public bool IsUnionChating { get; private set; }

    protected override void Awake() => s_instance = this;

    public void Init(JToken? chatJson) { }
    public string GetRoomId(RoomType roomType) => "";
    public void OnRecvMessage(Pb.ChatMsg message) { }
}
