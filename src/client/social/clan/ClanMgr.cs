using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

public sealed class ClanMgr : MonoSingleton<ClanMgr>
{
    public void UpdatePositon(JToken push) { }
    public void UpdateClan(JToken push) { }
    public void OnKickOutClan(JToken push) { }
    public void OnNewApplyHandler(JToken push) { }
}
