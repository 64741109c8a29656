/*
 * Turns JSON text into tokens and tokens into plain values. Parse makes the token, the To methods
 * convert one token, and the Get methods first look up a member with Has and then use the matching
 * To method. Numbers mostly go through their text in the invariant culture, so 12 and "12" read
 * alike on every system.
 */
using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Reads values out of JSON from outside. Nothing here fails: what is missing or wrong gives the default.</summary>
public static class JsonUtils
{
    /// <summary>The result code of a reply that carries none.</summary>
    private const int NoRet = int.MinValue;

    /// <summary>Keeps dates as the texts that they are; null after a failure, which is logged.</summary>
    public static JToken? Parse(string? text)
    {
        if (string.IsNullOrWhiteSpace(text))
            return null;
        try
        {
            // By default the reader turns texts that look like ISO dates into DateTime values, and
            // ToString would then give them back in another form.
            using var reader = new JsonTextReader(new StringReader(text)) { DateParseHandling = DateParseHandling.None };
            // Reads one value only; text that follows it is not looked at.
            return JToken.ReadFrom(reader);
        }
        catch (JsonException e)
        {
            Debug.LogError("Parse json fail: " + e.Message);
            return null;
        }
    }

    private static bool IsAbsent(JToken? json) => json is null || json.Type is JTokenType.Null or JTokenType.Undefined;

    /// <summary>
    /// Takes whole numbers in the range of int. "12.5" and 3000000000 are logged and give 0,
    /// whereas null and a missing token give 0 without a log entry.
    /// </summary>
    public static int ToInt(JToken? json)
    {
        if (IsAbsent(json))
            return 0;
        string text = ToString(json);
        if (int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int value))
            return value;
        Debug.LogError(text.Length == 0 ? "Parse int fail. Json is empty." : "Parse int fail.:" + text);
        return 0;
    }

    public static long ToLong(JToken? json)
    {
        if (IsAbsent(json))
            return 0;
        // Whole numbers are tried first, because a double holds them exactly only up to 2^53. The
        // fallback then accepts "1e3" as 1000 and cuts 12.9 to 12.
        string text = ToString(json);
        if (long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out long value))
            return value;
        if (TryParseDouble(text, out double number))
            return (long)number;
        Debug.LogError(text.Length == 0 ? "Parse long fail. Json is empty." : "Parse long fail.: " + text);
        return 0;
    }

    public static double ToDouble(JToken? json)
    {
        if (IsAbsent(json))
            return 0;
        // A token that already holds a double needs no way through text.
        if (json is JValue { Value: double exact })
            return exact;
        string text = ToString(json);
        if (TryParseDouble(text, out double value))
            return value;
        if (text.Length == 0)
            Debug.LogError("Parse double fail. Json is empty.");
        Debug.LogError("Double parse fail.: " + text);
        return 0;
    }

    /// <summary>
    /// The comma counts as a thousands mark and never as a decimal one: "1,234.5" is 1234.5, and
    /// "1,5" is 15.
    /// </summary>
    private static bool TryParseDouble(string text, out double value) =>
        double.TryParse(text, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out value);

    public static float ToFloat(JToken? json) => (float)ToDouble(json);

    /// <summary>
    /// A JSON true becomes the text "True", hence the comparison without case. The number 1 and the
    /// text "1" are false.
    /// </summary>
    public static bool ToBool(JToken? json) => string.Equals(ToString(json), "true", StringComparison.OrdinalIgnoreCase);

    /// <summary>Objects and arrays have no text.</summary>
    public static string ToString(JToken? json) =>
        json is JValue { Value: { } value } ? Convert.ToString(value, CultureInfo.InvariantCulture) ?? "" : "";

    /// <summary>
    /// The array is new, but its elements are the tokens of the JSON itself. Null and absent tokens
    /// give an empty array quietly, other kinds with a warning.
    /// </summary>
    public static JToken[] ToArray(JToken? json)
    {
        if (json is JArray array)
            return [.. array];
        if (!IsAbsent(json))
            Debug.LogWarning("This json is not a array.");
        return [];
    }

    /// <summary>
    /// The default stands in only for a missing member or a json that is no object. A member that
    /// is there but null or unreadable goes through ToInt and gives 0: {"a":null} with default 5
    /// yields 0. The number and bool getters below follow the same rule.
    /// </summary>
    public static int GetInt(JToken? json, string key, int defaultValue = 0) => Has(json, key, out var member) ? ToInt(member) : defaultValue;
    public static long GetLong(JToken? json, string key, long defaultValue = 0) => Has(json, key, out var member) ? ToLong(member) : defaultValue;
    public static double GetDouble(JToken? json, string key, double defaultValue = 0) => Has(json, key, out var member) ? ToDouble(member) : defaultValue;
    public static float GetFloat(JToken? json, string key, float defaultValue = 0) => Has(json, key, out var member) ? ToFloat(member) : defaultValue;
    public static bool GetBool(JToken? json, string key, bool defaultvalue = false) => Has(json, key, out var member) ? ToBool(member) : defaultvalue;

    /// <summary>
    /// Unlike the number getters, this one also gives the default when the member is null, empty,
    /// an object or an array.
    /// </summary>
    public static string GetString(JToken? json, string key, string defaultValue = "") =>
        Has(json, key, out var member) && ToString(member) is { Length: > 0 } text ? text : defaultValue;

    public static JToken[] GetArray(JToken? json, string key) => Has(json, key, out var member) ? ToArray(member) : [];

    public static JToken? GetJson(JToken? json, string key) => Has(json, key, out var member) ? member : null;

    /// <summary>
    /// A reply without "ret" gives int.MinValue, so it can be told from a real 0.
    /// </summary>
    public static int GetRequestRet(JToken? json) => GetInt(json, "ret", NoRet);

    /// <summary>
    /// Names are compared exactly, so "Ret" does not match "ret".
    /// </summary>
    private static bool Has(JToken? json, string key, out JToken? member)
    {
        member = null;
        return json is JObject members && members.TryGetValue(key, StringComparison.Ordinal, out member);
    }
}
