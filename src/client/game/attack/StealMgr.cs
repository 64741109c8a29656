/*
 * Ends a steal at once by reporting completion to WheelMgr.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

public sealed class StealMgr : MonoSingleton<StealMgr>
{
    public void StartSteal(JToken? target, int kingIndex, int multiple) => WheelMgr.Instance.OnStealComplete();
}
