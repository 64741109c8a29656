/*
 * Applies a clan donation to the donation data held here. The handler recounts the player's
 * amounts first, even when no donation data is loaded, and then adds the increase to the module's
 * entry, if there is one.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// Members of the clan gave something.
public sealed partial class PushEventMgr
{
    internal static void OnClanDonateSendHandle(JObject json)
    {
        Debug.Log(logTag, "OnClanDonateSendHandle");
        Recount.Amounts();
        if (ClanDonateMgr.Instance.clanDonateData == null)
        {
            Debug.Log(logTag, "clanDonateData is null");
            return;
        }
        int module = JsonUtils.GetInt(json, "module");
        var item = JsonUtils.GetJson(json, "item");
        int prop = JsonUtils.GetInt(item, "propID"), id = JsonUtils.GetInt(item, "id"), incr = JsonUtils.GetInt(item, "incr");
        // For example, propID 97 with incr 2 adds 2 to "minePiece"; an unlisted propID is passed
        // on with an empty name.
        string propertyName = prop switch { 97 => "minePiece", 95 => "magicTreePiece", 16 => "fruit", 96 => "Piece", _ => "" };
        Debug.Log($"{logTag} UpdatePropertyNum propertyName:{propertyName}, id: {id}, num:{incr}");
        ClanDonateMgr.Instance.GetDonateInfo(module)?.UpdatePropertyNum(propertyName, id, incr);
    }
}
