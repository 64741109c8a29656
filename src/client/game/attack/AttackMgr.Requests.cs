using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// What the server is asked during an attack.
public sealed partial class AttackMgr
{
    private const float Timeout = 10;
    private const int ProtectedByTime = 150, ProtectedByFriend = 151;

    private readonly PlayToken _playToken = new();

    /// <summary>The callback gets the result, or none, and the server's code.</summary>
    public IEnumerator RequestAttack(AttackTargetData targetData, IslandPartType partType, Action<AttackResultData?, int>? callback, int? petId = null)
    {
        var form = new WebForm
        {
            { "puid", targetData.PlayerData.Uid }, { "id", (int)partType }, { "attackType", (int)targetData.ServerAttackType }, { "time", _playToken.Renew() },
        };
        if (petId != null)
            form.Add("petId", petId.Value);
        JToken? reply = null;
        yield return Post("userweapon/attack", form, false, answer => reply = answer);
        int ret = JsonUtils.GetRequestRet(reply);
        callback?.Invoke(ret is 0 or 1 ? TakeResult(reply!, targetData, partType, petId) : null, ret);
    }

    private static AttackResultData TakeResult(JToken reply, AttackTargetData targetData, IslandPartType partType, int? petId)
    {
        if (petId != null)
            EventCenter.Invoke(EventNames.TaskProgressEvent, new TaskParams(TaskType.UsePet, 1, petId.Value));
        // The counter follows when the player is back at the wheel.
        Global.UserData.Money.realValue = JsonUtils.GetLong(reply, "money", Global.UserData.Money.realValue);
        var result = new AttackResultData(reply, targetData);
        result.SetParts(partType, targetData.IslandData);
        return result;
    }

    public IEnumerator RequestIslandData(AttackTargetData targetData, Action<bool>? callback)
    {
        JToken? reply = null;
        var form = new WebForm { { "puid", targetData.PlayerData.Uid }, { "attackType", (int)targetData.ServerAttackType } };
        yield return Post("userorbelle/get", form, false, answer => reply = answer);
        int ret = JsonUtils.GetRequestRet(reply);
        var island = JsonUtils.GetJson(reply, "orbelle");
        bool isHere = ret == 0 && island != null;
        if (isHere)
        {
            targetData.SetIslandData(new IslandData(island, false));
            targetData.PlayerData.StarNum = JsonUtils.GetInt(island, "star");
        }
        else if (ret is ProtectedByTime or ProtectedByFriend)
        {
            TopTip.Show(Language.GetText(ret == ProtectedByFriend ? "Attack.Protected.Tips2" : "Attack.Protected.Tips1"));
        }
        else
        {
            NetworkUtils.BadNetwork();
        }
        callback?.Invoke(isHere);
    }

    /// <summary>Asks whether a warrant still holds.</summary>
    public IEnumerator RequestCheckCanWantedAvailable(int srcUid, int targetId, Action<bool>? callback)
    {
        JToken? reply = null;
        yield return Post("tongji/get", new WebForm { { "srcuid", srcUid }, { "dstuid", targetId } }, true, answer => reply = answer);
        callback?.Invoke(JsonUtils.GetRequestRet(reply) == 0);
    }

    private static IEnumerator Post(string path, WebForm form, bool tellsFailure, Action<JToken?> take)
    {
        var operation = HTTP.SendRequest(path, form, tellsFailure, Timeout);
        yield return operation;
        take(operation.GetJsonData());
    }
}
