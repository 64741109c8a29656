using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>One thing that the guides' mascot says.</summary>
public sealed class DialogConfigItem
{
    public int Id { get; private set; }
    public string LanguageKey { get; private set; } = "";

    /// <summary>Where the dialog stands, from the middle of the screen.</summary>
    public Vec2 Offset { get; private set; }

    /// <summary>May name the player as {name}.</summary>
    public string Desc => Language.GetText(LanguageKey);

    /// <summary>The whole screen is dimmed meanwhile.</summary>
    public bool HadMask { get; private set; }

    public void ParseData(JToken json)
    {
        Id = JsonUtils.GetInt(json, "id");
        LanguageKey = JsonUtils.GetString(json, "languageKey");
        var offset = JsonUtils.GetJson(json, "offset");
        Offset = (JsonUtils.GetFloat(offset, "x"), JsonUtils.GetFloat(offset, "y"));
        HadMask = JsonUtils.GetInt(json, "mask") == 1;
    }
}
