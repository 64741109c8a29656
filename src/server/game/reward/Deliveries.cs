using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>Rewards that nobody asks for: bought goods, presents, what a test needs. A player in the game sees them at once.</summary>
public static class Deliveries
{
    private const int Message = 100009;

    public static void Deliver(this Player player, IEnumerable<Reward> promised)
    {
        JArray given = player.Give(promised).ToJsonRecords();
        player.World.Notify(player.Uid, new JObject { ["msgType"] = Message, ["Rewards"] = given });
    }

    /// <summary>Reads "money 5000 shieldSkin:3 120": a property's key, its kind if it has several, and an amount.</summary>
    public static List<Reward> Read(string[] words)
    {
        var rewards = new List<Reward>();
        for (int i = 0; i < words.Length; i += 2)
        {
            string[] key = words[i].Split(':');
            long id = 0;
            if (PropertyNames.GetPropertyType(key[0]) is var type && type == PropertyType.Init || i + 1 == words.Length
                || !long.TryParse(words[i + 1], out long amount) || amount < 1 || key.Length > 1 && !long.TryParse(key[1], out id))
                throw new Refusal((int)ERROR.ErrInvalidParam);
            rewards.Add(new Reward { PropID = type, Incr = amount, ID = id });
        }
        return rewards;
    }
}
