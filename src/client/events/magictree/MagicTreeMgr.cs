using System.Collections;

namespace Snoutkin.Client;

public sealed class MagicTreeMgr : MonoSingleton<MagicTreeMgr>
{
    public void OnReceiveServerMsg(Newtonsoft.Json.Linq.JToken push) { }

    public IEnumerator EnterMagicTree()
    {
        ComingTip.Show();
        yield break;
    }
}
