using System.Collections;

namespace Snoutkin.Client;

public sealed class GameFriendMgr : MonoSingleton<GameFriendMgr>
{
    public bool IsFriendDataReady => true;
    public bool HasFriend(int uid) => false;
    public List<PlayerBaseData> GetFriendDataList() => [];

    public IEnumerator LoadFriendData()
    {
        yield break;
    }
}
