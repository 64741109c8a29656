/*
 * Holds the championship's status and data; its info request calls back with null once the routine
 * runs, then ends.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed class ClanChampionshipMgr : MonoSingleton<ClanChampionshipMgr>
{
    public ClanChampionshipStatus Status { get; private set; }
    public ClanChampionshipData? data { get; private set; }

    public IEnumerator RequestActivityInfoReq(long sid, Action<object?>? callback)
    {
        callback?.Invoke(null);
        yield break;
    }
}
