using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Orders whose goods have not come yet. They are remembered when the game closes in the middle of a payment.</summary>
internal static class OpenOrders
{
    private const int Most = 10;
    private const long LongestWait = 3 * 86400;

    private static List<JToken> Load() =>
        [.. JsonUtils.GetArray(JsonUtils.Parse(UserPrefs.GetString(PrefsKeys.OpenOrders)), "list").Where(static order => JsonUtils.GetLong(order, "time") > Clock.UtcSeconds - LongestWait)];

    private static void Save(IEnumerable<JToken> orders) => UserPrefs.SetString(PrefsKeys.OpenOrders, Report(orders));

    private static string Report(IEnumerable<JToken> orders) => new JObject { ["list"] = new JArray(orders) }.ToString(Formatting.None);

    public static void Keep(string orderId, PayType way) => Save(Load().TakeLast(Most - 1).Append(new JObject { ["orderId"] = orderId, ["type"] = (int)way, ["time"] = Clock.UtcSeconds }));

    public static void Forget(string orderId)
    {
        var orders = Load();
        if (orders.RemoveAll(order => JsonUtils.GetString(order, "orderId") == orderId) > 0)
            Save(orders);
    }

    /// <summary>Nothing when there are none.</summary>
    public static string? Tell() => Load() is { Count: > 0 } orders ? Report(orders) : null;
}
