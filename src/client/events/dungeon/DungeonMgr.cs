using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

public sealed class DungeonMgr : MonoSingleton<DungeonMgr>
{
    public IEnumerator EnterDungeon(object? param)
    {
        ComingTip.Show();
        yield break;
    }
    public void OnReceiveServerMsg(string itype, JToken json) { }
}
