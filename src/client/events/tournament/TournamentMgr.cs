using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

public sealed class TournamentMgr : MonoSingleton<TournamentMgr>
{
    public bool isAddScore => false;
    public StarCompetitionData? TData { get; private set; }

    public IEnumerator StarCompCheck(Action<bool>? callback)
    {
        callback?.Invoke(false);
        yield break;
    }
    public void OnStarCompScoreChange(JToken message) { }
}
