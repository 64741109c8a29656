using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The pet at the player's side, as the login tells.</summary>
public sealed class PetFollowInfo
{
    public int Island { get; private set; }

    /// <summary>0 in its egg, 1 awake, 2 tired.</summary>
    public int State { get; private set; }
    public int PicId { get; private set; }
    public int PetId { get; private set; }
    public int LfTime { get; private set; }
    public int Level { get; private set; }

    public void Parse(JToken? json)
    {
        if (json == null)
            return;
        (Island, State) = (JsonUtils.GetInt(json, "island"), JsonUtils.GetInt(json, "state"));
        (PicId, PetId) = (JsonUtils.GetInt(json, "picId"), JsonUtils.GetInt(json, "petId"));
        (LfTime, Level) = (JsonUtils.GetInt(json, "lfTime"), JsonUtils.GetInt(json, "lv"));
    }
}
