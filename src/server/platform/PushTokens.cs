/*
 * Stores the push token that a client reports in the player's record, in place of the one before.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

public sealed class PushRecord
{
    /// <summary>Under this name a push service would reach the player's device.</summary>
    public string Token { get; set; } = "";
}

public sealed class PushTokens : IFeature
{
    private const int LongestToken = 4096;

    public void Register(Registry on) => on.Form(URLs.ReportToken, Keep);

    private static JObject Keep(Player player, Form form)
    {
        string token = form.Text("token");
        // A token that is too long is not cut but stored as empty, so the earlier one goes too.
        player.Record<PushRecord>().Token = token.Length <= LongestToken ? token : "";
        return [];
    }
}
