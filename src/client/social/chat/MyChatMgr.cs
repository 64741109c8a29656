using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

public sealed class MyChatMgr : Component
{
    private static MyChatMgr? s_instance;

    public static MyChatMgr Instance => s_instance.IsAlive() ? s_instance : null!;

    protected override void Awake() => s_instance = this;

    public void Init(JToken? chatJson) { }
}
