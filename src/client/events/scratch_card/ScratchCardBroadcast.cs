/*
 * Reads the winner's id, name and pattern out of a JSON message, for ScratchCardBroadcastPage to
 * show.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Somebody won with a scratch card.</summary>
public sealed class ScratchCardBroadcast(JToken? json)
{
    public long Uid { get; } = JsonUtils.GetLong(json, "UID");
    public string Name { get; } = JsonUtils.GetString(json, "Name");
    public int PatterId { get; } = JsonUtils.GetInt(json, "Pattern");
}
