using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// What the server is asked during a raid.
public sealed partial class StealMgr
{
    /// <summary>Repeated until the raid is settled: the server answers a second try with the first result.</summary>
    private readonly PlayToken _playToken = new();

    /// <param name="index">The place on the screen.</param>
    /// <param name="callback">Gets nothing when the raid has failed.</param>
    public IEnumerator RequestSteal(int index, Action<StealResultData?>? callback, int? petId = null)
    {
        var form = new WebForm { { "id", index }, { "time", _playToken.Renew() } };
        if (petId != null)
            form.Add("petId", petId.Value);
        return HTTP.Ask("userweapon/steal", form, reply => callback?.Invoke(reply == null ? null : TakeResult(reply, index, petId)));
    }

    private StealResultData TakeResult(JToken reply, int index, int? petId)
    {
        if (petId != null)
            EventCenter.Invoke(EventNames.TaskProgressEvent, new TaskParams(TaskType.UsePet, 1, petId.Value));
        _playToken.Clear();
        var data = JsonUtils.GetJson(reply, "data");
        // The counter follows after the reveal.
        if (JsonUtils.GetLong(data, "money") is > 0 and var money)
            Global.UserData.Money.realValue = money;
        if (JsonUtils.GetJson(data, "nextTarget") is JObject next)
            Global.UserData.WheelInfoData.CashkingData?.SetCashkingData(next);
        int? petEnergy = JsonUtils.GetJson(reply, "currentEnergy") is { } energy ? JsonUtils.ToInt(energy) : null;
        return new StealResultData(data, index, petEnergy);
    }
}
