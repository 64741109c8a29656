/*
 * Asks the server about toys and takes in what it gives. RequestToyInfo fills ToyStoreData,
 * RequestPlayToy updates the pet and its toy, and RequestToyPick draws from the machine and turns
 * the reply into what the reward window shows. TakeToy and TakeItem store the gain in Data first
 * and then describe it for that window. Upgrades change nothing here and leave the reply to the
 * caller.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// Toys: what the machine gives, how they grow, and playing with them.
public sealed partial class PetMgr
{
    /// <summary>
    /// The values of "type" in the reply to RequestToyPick.
    /// </summary>
    private const int GivesToy = 1, GivesItem = 2;

    /// <summary>
    /// The same request behind a loading sign; GetInfo uses RequestToyInfo directly and so runs
    /// without one.
    /// </summary>
    public void GetToyInfo(Action<bool, JToken?>? callback) => GameStateUtils.ActiveLoadingUntil(RequestToyInfo(callback));

    public IEnumerator RequestToyInfo(Action<bool, JToken?>? callback) => HTTP.Ask(URLs.PetToyInit, null, (ret, reply) =>
    {
        if (ret == 0)
            ToyStoreData.ParseData(reply);
        callback?.Invoke(ret == 0, reply);
    });

    public IEnumerator RequestPlayToy(int petId, int toyId, Action<bool, JToken?>? callback) =>
        HTTP.Ask(URLs.PetToyApply, new WebForm { { "petId", petId }, { "toyId", toyId } }, (ret, reply) =>
        {
            if (ret == 0)
            {
                // The reply holds both the pet and its toy. Both are found by petId, as a toy has
                // the number of its pet: pet 3 plays with toy 3. What is not known yet is skipped.
                Data.GetPetData(petId)?.ParseData(JsonUtils.GetJson(reply, "petInfo"));
                Data.GetPetToyData(petId)?.ParseData(JsonUtils.GetJson(reply, "toyInfo"));
            }
            callback?.Invoke(ret == 0, reply);
        });

    public static void ToyUpgrade(int toyId, string itemId, Action<bool, JToken?>? callback) =>
        GameStateUtils.ActiveLoadingUntil(RequestToyUpgrade(toyId, itemId, callback));

    /// <summary>
    /// Data is not touched, so a caller that wants the new level there has to parse the reply
    /// itself.
    /// </summary>
    public static IEnumerator RequestToyUpgrade(int toyId, string itemId, Action<bool, JToken?>? callback) =>
        HTTP.Ask(URLs.PetToyUpgrade, new WebForm { { "toyId", toyId }, { "itemId", itemId } }, (ret, reply) => callback?.Invoke(ret == 0, reply));

    public IEnumerator RequestToyPick(Action<bool, UIPetToyRewardViewParam?>? callback) => HTTP.Ask(URLs.PetToyPick, null, (ret, reply) =>
    {
        if (ret != 0)
        {
            callback?.Invoke(false, null);
            return;
        }
        // The waiting time, the gain, the free count and the diamonds are all settled before the
        // callback, so the window opens on finished numbers.
        ToyStoreData.SetCdTime(JsonUtils.GetInt(reply, "cdTime"));
        var data = JsonUtils.GetJson(reply, "data");
        var reward = JsonUtils.GetInt(reply, "type") switch
        {
            GivesToy => TakeToy(data, JsonUtils.GetJson(reply, "items")),
            GivesItem => TakeItem(data),
            _ => new UIPetToyRewardViewParam(null, "", 0, null, null),
        };
        // Counted down here and not read from the reply: 3 becomes 2, and 0 stays 0.
        ToyStoreData.SetFreeCount(Math.Max(0, ToyStoreData.freeCount - 1));
        // This is the whole balance and replaces the old one; without the field the diamonds stay
        // as they are.
        if (JsonUtils.GetJson(data, PropertyNames.Diamond) is { } diamonds)
            Global.UserData.Diamond.Value = JsonUtils.ToLong(diamonds);
        callback?.Invoke(true, reward);
    });

    private UIPetToyRewardViewParam TakeToy(JToken? json, JToken? needs)
    {
        int id = JsonUtils.GetInt(json, "id");
        // A known toy only gets its new figures. A new one is added and also gets the list of what
        // it needs.
        if (Data.GetPetToyData(id) is { } known)
            known.ParseData(json);
        else
            Data.AddPetToyData(json).ParseItems(needs);
        EventCenter.Invoke(EventNames.PetToyUpdated);
        return new UIPetToyRewardViewParam(Global.Assets.PetCommonRes?.GetPetToyIcon(id), Language.GetText("Pet.Toy.Name." + id), 0, id, null);
    }

    /// <summary>
    /// The field beside "reward" is the new total and goes into Data; the one inside it is the gain
    /// and is shown. With magicSticks 12 and a gain of 3, Data holds 12 and the window says 3.
    /// Sticks are looked for first, and a reply with neither gives an empty reward.
    /// </summary>
    private UIPetToyRewardViewParam TakeItem(JToken? json)
    {
        var (assets, gained) = (Global.Assets.PetCommonRes, JsonUtils.GetJson(json, "reward"));
        if (JsonUtils.GetJson(json, "magicSticks") is { } sticks)
        {
            Data.SetMagicSticksCount(JsonUtils.ToInt(sticks));
            return new UIPetToyRewardViewParam(assets?.MagicSticksSprite, Language.GetText("Pet.Toy.Shard.1"), JsonUtils.GetInt(gained, "magicSticks"), null, 1);
        }
        if (JsonUtils.GetJson(json, "muppet") is { } muppets)
        {
            Data.SetMuppetCount(JsonUtils.ToInt(muppets));
            return new UIPetToyRewardViewParam(assets?.MuppetSprite, Language.GetText("Pet.Toy.Shard.2"), JsonUtils.GetInt(gained, "muppet"), null, 2);
        }
        return new UIPetToyRewardViewParam(null, "", 0, null, null);
    }
}
