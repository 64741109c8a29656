/*
 * Turns JSON into log text: Describe clones the tree, blanks strings under hidden property names,
 * has MessageLog take out names and formats what is left.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>How JSON appears in log lines, which players send to us: without keys, tokens and names.</summary>
public static class JsonLog
{
    /// <summary>
    /// Compared as endings, in any case: "deviceToken" is hidden, "tokenCount" is not.
    /// </summary>
    private static readonly string[] HiddenEndings = ["token", "key", "session", "sessionid"];

    public static string Describe(JToken? json)
    {
        if (json == null)
            return "none";
        // The blanking below writes into the tree, so without a clone the caller's data would lose
        // its tokens.
        var copy = json.DeepClone();
        foreach (var property in ((copy as JContainer)?.DescendantsAndSelf() ?? []).OfType<JProperty>())
            if (property.Value is JValue { Type: JTokenType.String } value && IsHidden(property.Name))
                value.Value = "";
        return JsonPrettyPrinter.FormatJson(MessageLog.WithoutNames(copy.ToString(Formatting.None)));
    }

    private static bool IsHidden(string name) => HiddenEndings.Any(ending => name.EndsWith(ending, StringComparison.OrdinalIgnoreCase));
}
