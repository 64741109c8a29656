using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

public sealed class ModulesRecord
{
    public List<string> Open { get; set; } = [];
}

/// <summary>Features that open one after another as stars are collected.</summary>
public sealed class Modules : IFeature
{
    public const string Miner = "miner";

    /// <summary>In the order of opening, with the stars each needs. The first comes right after the tutorial's island.</summary>
    private static readonly (string Name, int Stars)[] s_order =
        [("bet", 27), ("pet", 32), ("family", 40), (Miner, 50), ("dungeon", 150), ("magicTree", 225), ("pic", 350)];

    public void Register(Registry on)
    {
        on.Form("action/funcActive", Unlock);
        on.LoginReply((player, reply) => reply.UnlockFuncs.AddRange(Open(player)));
        // The entry holds the place; its contents come under a key of their own.
        on.Activity(ActivityPlace.Right, player => Next(player) == null ? null : new JObject { ["id"] = "unlock" });
    }

    public static bool IsOpen(Player player, string name) => Open(player).Contains(name);

    private static List<string> Open(Player player) => player.World.HasEverything ? [.. s_order.Select(static module => module.Name)] : player.Record<ModulesRecord>().Open;

    public static int StarsFor(string name) => Array.Find(s_order, module => module.Name == name).Stars;

    /// <summary>The feature that opens next; none when all are open.</summary>
    public static JObject? Next(Player player)
    {
        List<string> open = Open(player);
        (string name, int stars) = Array.Find(s_order, module => !open.Contains(module.Name));
        return name == null ? null : new JObject { ["id"] = "unlock", ["mod"] = name, ["starLimit"] = stars };
    }

    private static JObject Unlock(Player player, Form form)
    {
        (string name, int stars) = Array.Find(s_order, module => module.Name == form.Text("func"));
        if (name == null || player.Record<IslandRecord>().Stars < stars)
            throw new Refusal((int)ERROR.ErrPublicLocked);
        List<string> open = Open(player);
        if (!open.Contains(name))
            open.Add(name);
        var answer = new JObject();
        if (Next(player) is { } next)
            answer["data"] = next;
        return answer;
    }
}
