/*
 * Sends the pets' requests and puts the answers into Data. Each method returns a routine that the
 * caller has to run; a ret of 0 means success, and only then is Data changed. Callbacks run after
 * Data has been filled, so they can read the new state, and they are told of failures too. The
 * static requests keep nothing and hand on the reply or drop it.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// What is asked of the server. It tells the player itself when something fails.
public sealed partial class PetMgr
{
    private const int FreeWay = 1, PaidWay = 2;

    public IEnumerator GetInfo() => HTTP.Ask(URLs.PetGet, null, (ret, reply) =>
    {
        if (ret != 0)
        {
            // Data stays as it was; listeners still get the event, with true instead of no
            // argument, so they need not wait for an answer that won't come.
            EventCenter.Invoke(EventNames.PetRefreshData, true);
            return;
        }
        Data.ParseData(reply);
        EventCenter.Invoke(EventNames.PetRefreshData);
        EventCenter.Invoke(EventNames.PetRefreshPetEntrance);
        // Started, not yielded, so GetInfo is over before the toys have arrived.
        StartRoutine(RequestToyInfo(null));
    });

    public IEnumerator RequestHatchPet(string hatchType, Action<bool, int>? callback)
    {
        var form = new WebForm { { "type", 1 } };
        // Only the way "free" adds this field; any other hatchType sends the type alone.
        if (hatchType == "free")
            form.Add("newer", 1);
        return HTTP.Ask(URLs.PetHatch, form, (ret, reply) =>
        {
            if (ret == 0)
                TakeHatched(reply);
            // The id is read from the reply on success; a failed request gives false and 0.
            callback?.Invoke(ret == 0, ret == 0 ? JsonUtils.GetInt(JsonUtils.GetJson(reply, "petInfo"), "id") : 0);
        });
    }

    /// <summary>
    /// Unlike RequestHatchPet, this names the pet that is wanted and says whether it is free or
    /// paid for.
    /// </summary>
    public IEnumerator RequestGetPet(string petId, bool isFreeUnlock, int needDiamond, Action<bool>? callback) =>
        HTTP.Ask(URLs.PetHatch, new WebForm { { "type", 1 }, { "activeWay", isFreeUnlock ? FreeWay : PaidWay }, { "petId", petId } }, (ret, reply) =>
        {
            if (ret == 0)
            {
                TakeHatched(reply);
                // TakeHatched reads no diamonds from the reply, so the price the caller gave is
                // booked here.
                Global.UserData.Diamond.Foretell(-needDiamond);
            }
            callback?.Invoke(ret == 0);
        });

    /// <summary>
    /// Both ways to a new pet end here: the follower, the pet, the food that is left and the active
    /// pets are all taken from one reply.
    /// </summary>
    private void TakeHatched(JToken? reply)
    {
        Data.SetFollowPet(JsonUtils.GetJson(reply, "follow"));
        Data.SetPetInfo(JsonUtils.GetJson(reply, "petInfo"));
        Data.SetFeedItems(JsonUtils.GetJson(reply, "feedItems"));
        Data.SetActivePetsInfo(JsonUtils.GetArray(reply, "activePetsNew"));
    }

    public IEnumerator RequestPetFollow(int petId, Action<bool, JToken?>? callback) =>
        HTTP.Ask(URLs.PetFollow, new WebForm { { "petId", petId } }, (ret, reply) =>
        {
            if (ret == 0)
            {
                // The reply is parsed as a whole, like that of GetInfo, and the entrance is
                // redrawn before the callback runs.
                Data.ParseData(reply);
                EventCenter.Invoke(EventNames.PetRefreshPetEntrance);
            }
            callback?.Invoke(ret == 0, reply);
        });

    /// <summary>The callback gets success, whether the pet rose a level, and the pet.</summary>
    public IEnumerator RequestFeedPet(string propertyName, int petId, Action<bool, bool, PetData?>? callback) =>
        HTTP.Ask(URLs.PetFeed, new WebForm { { "itemId", propertyName }, { "petId", petId } }, (ret, reply) =>
        {
            if (ret != 0)
            {
                callback?.Invoke(false, false, null);
                return;
            }
            TakeSnacks(JsonUtils.GetJson(reply, "item"));
            var info = JsonUtils.GetJson(reply, "petInfo");
            // Read before SetPetInfo, which brings the new level. From 3 to 4 is a rise; a pet not
            // known before counts as int.MaxValue, so its first appearance is never one.
            int level = Data.GetPetData(JsonUtils.GetInt(info, "id"))?.Level ?? int.MaxValue;
            var pet = Data.SetPetInfo(info);
            callback?.Invoke(true, pet?.Level > level, pet);
        });

    private void TakeSnacks(JToken? left)
    {
        Data.SetFeedItems(left);
        // What counts is that the food is named in the reply, not how much is left, so the last
        // snack counts for the task as well. Each of the two foods has its own task.
        if (JsonUtils.GetJson(left, PropertyNames.PetFeedExp) != null)
            EventCenter.Invoke(EventNames.TaskProgressEvent, new TaskParams(TaskType.UsePetExp, 1, 0));
        if (JsonUtils.GetJson(left, PropertyNames.PetFeedEnergy) != null)
            EventCenter.Invoke(EventNames.TaskProgressEvent, new TaskParams(TaskType.PetSnacks, 1, 0));
    }

    /// <summary>Sends the dog to look for the cash king among the islands of the present raid.</summary>
    public static IEnumerator RequestFindCashKing(int petId, Action<bool, JToken?>? callback) =>
        HTTP.Ask(URLs.PetFindCashKing, new WebForm { { "petId", petId } }, (ret, reply) => callback?.Invoke(ret == 0, reply));

    public static IEnumerator RequestFriendMsg(Action<bool, JToken?>? callback) => HTTP.Ask(URLs.PetFriendMsg, null, (ret, reply) => callback?.Invoke(ret == 0, reply));
    /// <summary>
    /// The answer is not used, so nobody learns here whether it worked.
    /// </summary>
    public static IEnumerator RequestViewFriendMsg(int msgId) => HTTP.Ask(URLs.PetViewFriendMsg, new WebForm { { "viewMsg", msgId } }, static (JToken? _) => { });

    /// <param name="uids">With a comma between them.</param>
    public IEnumerator RequestInviteFriend(string uids)
    {
        yield return HTTP.Ask(URLs.PetInviteFriend, new WebForm { { "uids", uids } }, static (JToken? _) => { });
        // Whoever was at home has helped already.
        yield return GetInfo();
    }
}
