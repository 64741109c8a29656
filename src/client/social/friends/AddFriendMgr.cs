using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

public sealed class AddFriendMgr : ObjectSingleton<AddFriendMgr>
{
    public void OnReceiveAddFriendMsg(JToken push) { }
}
