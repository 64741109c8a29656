/*
 * Builds the forms for a shot, for a target's island and for a warrant, and turns each reply into
 * a callback. A shot's answer passes through TakeResult, which updates the player's money and
 * compares the hit with the island stored in the target. That island therefore has to be loaded
 * before the shot.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// What the server is asked during an attack.
public sealed partial class AttackMgr
{
    private const int ProtectedByTime = 150, ProtectedByFriend = 151;

    private readonly PlayToken _playToken = new();

    /// <summary>The callback gets the result, or none, and the server's code.</summary>
    public IEnumerator RequestAttack(AttackTargetData targetData, IslandPartType partType, Action<AttackResultData?, int>? callback, int? petId = null)
    {
        // The token keeps its value for ten minutes: a second shot after nine minutes sends the
        // same time, one after eleven a new one, unless it was cleared.
        var form = new WebForm
        {
            { "puid", targetData.PlayerData.Uid }, { "id", (int)partType }, { "attackType", (int)targetData.ServerAttackType }, { "time", _playToken.Renew() },
        };
        if (petId != null)
            form.Add("petId", petId.Value);
        // Both codes are valid ends of a shot: 0 is blocked, 1 is not. Any other code gives the
        // callback null.
        return HTTP.Ask("userweapon/attack", form,
            (ret, reply) => callback?.Invoke(ret is 0 or 1 ? TakeResult(reply!, targetData, partType, petId) : null, ret), isTold: false);
    }

    private static AttackResultData TakeResult(JToken reply, AttackTargetData targetData, IslandPartType partType, int? petId)
    {
        if (petId != null)
            EventCenter.Invoke(EventNames.TaskProgressEvent, new TaskParams(TaskType.UsePet, 1, petId.Value));
        // The counter follows when the player is back at the wheel.
        Global.UserData.Money.realValue = JsonUtils.GetLong(reply, "money", Global.UserData.Money.realValue);
        // The constructor reads AnotherBuilding, which SetParts needs, and also writes the
        // remaining shields into the target.
        var result = new AttackResultData(reply, targetData);
        result.SetParts(partType, targetData.IslandData);
        return result;
    }

    public IEnumerator RequestIslandData(AttackTargetData targetData, Action<bool>? callback)
    {
        var form = new WebForm { { "puid", targetData.PlayerData.Uid }, { "attackType", (int)targetData.ServerAttackType } };
        return HTTP.Ask("userorbelle/get", form, (ret, reply) =>
        {
            var island = JsonUtils.GetJson(reply, "orbelle");
            // A reply with code 0 but no island counts as a failure and ends in the bad network
            // branch.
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
            // Called on success and failure alike, after the target is updated or the tip shown,
            // so a caller can rely on it to end its waiting.
            callback?.Invoke(isHere);
        }, isTold: false);
    }

    /// <summary>Asks whether a warrant still holds. Without an answer nobody knows, and nothing is called back.</summary>
    public IEnumerator RequestCheckCanWantedAvailable(int srcUid, int targetId, Action<bool>? callback) =>
        HTTP.Ask("tongji/get", new WebForm { { "srcuid", srcUid }, { "dstuid", targetId } }, (ret, _) =>
        {
            // Any known code but 0 reports false. A caller must not wait for the callback, since
            // an unknown error brings none.
            if (ret != HTTP.UnknowErrorCode)
                callback?.Invoke(ret == 0);
        });
}
