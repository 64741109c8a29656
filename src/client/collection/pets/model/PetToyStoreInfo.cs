/*
 * Keeps the toy machine's price, free count and cooldown, merged from JSON by ParseData or set
 * singly by the two setters, with the cooldown stored as an end moment from which leftTime is
 * worked out.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>What the next toy out of the machine costs, and when it is free again.</summary>
public sealed class PetToyStoreInfo
{
    public int freeCount { get; private set; }
    public int costDiamond { get; private set; }
    public DateTime cdTime { get; private set; } = Clock.UtcNow;
    public int leftTime => PetClock.LeftUntil(cdTime);

    public void ParseData(JToken? json)
    {
        // An answer without "cost" leaves the old price standing.
        if (JsonUtils.GetJson(json, "cost") is { } cost)
            costDiamond = JsonUtils.GetInt(cost, PropertyNames.Diamond);
        freeCount = JsonUtils.GetInt(json, "freeCount", freeCount);
        if (JsonUtils.GetJson(json, "cdTime") is { } seconds)
            SetCdTime(JsonUtils.ToInt(seconds));
    }

    public void SetFreeCount(int count) => freeCount = count;
    public void SetCdTime(int seconds) => cdTime = PetClock.In(seconds);
}
