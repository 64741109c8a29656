using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

public sealed class MineRecord
{
    /// <summary>The miners' level on each island that has any.</summary>
    public Dictionary<int, int> Levels { get; set; } = [];

    /// <summary>What lay in the box at a time, in Unix seconds.</summary>
    public long Held { get; set; }
    public long Since { get; set; }
}

/// <summary>Miners dig on the islands that a player has left behind and fill one box.</summary>
public sealed class Mine : IFeature
{
    private const int Locked = -2;

    public void Register(Registry on)
    {
        on.Form("usergold/get", Show);
        on.Form("usergold/getGold", Collect);
        on.Form("usergold/levelUp", Raise);
    }

    private static JObject Show(Player player, Form form)
    {
        if (!Modules.IsOpen(player, Modules.Miner))
            return new JObject { ["ret"] = Locked, ["starLimit"] = Modules.StarsFor(Modules.Miner) };
        MineRecord mine = Dig(player);
        return new JObject
        {
            ["first"] = mine.Levels.Count == 0 ? 1 : 0,
            ["curGold"] = mine.Held,
            ["maxGold"] = Room(player),
            ["total"] = Output(player, mine),
            ["starLimit"] = Modules.StarsFor(Modules.Miner),
            ["island"] = new JObject(mine.Levels.Select(level => new JProperty(level.Key.ToString(), new JObject { ["level"] = level.Value }))),
        };
    }

    /// <summary>The client counts the box by itself and may be a coin ahead: it gets what there is.</summary>
    private static JObject Collect(Player player, Form form)
    {
        MineRecord mine = Dig(player);
        long gold = Math.Clamp(form.Number("gold"), 0, mine.Held);
        mine.Held -= gold;
        return new JObject { ["money"] = player.Give(PropertyType.Money, gold).Total };
    }

    private static JObject Raise(Player player, Form form)
    {
        int id = (int)form.Number("id");
        int wanted = (int)form.Number("level");
        IslandRecord island = player.Record<IslandRecord>();
        MineRecord mine = Dig(player);
        int level = mine.Levels.GetValueOrDefault(id);
        if (!Modules.IsOpen(player, Modules.Miner) || id < 1 || id >= island.Id || wanted > level + 1 || wanted > Row(player, id).product.Count)
            throw new Refusal((int)ERROR.ErrInvalidParam);
        long more = 0;
        if (wanted == level + 1)
        {
            Pb.UserGoldConfig row = Row(player, id);
            player.Pay(PropertyType.Money, (long)MathF.Round(row.rate * row.product[level]), ERROR.ErrMinerLevelUpMoney);
            more = row.product[level] - (level == 0 ? 0 : row.product[level - 1]);
            mine.Levels[id] = wanted;
            island.ExtraStars++;
        }
        var answer = new JObject { ["money"] = player.Amount(PropertyType.Money), ["star"] = island.Stars, ["addProduct"] = more };
        MagicTree.DropSnowballs(player, answer, more > 0 ? 1 : 0);
        return answer;
    }

    /// <summary>Brings the box up to date.</summary>
    private static MineRecord Dig(Player player)
    {
        MineRecord mine = player.Record<MineRecord>();
        long output = Output(player, mine);
        long now = player.World.Now;
        if (mine.Since != 0 && output > 0)
        {
            long dug = output * Math.Max(0, now - mine.Since) / 86400;
            mine.Held = Math.Min(mine.Held + dug, Math.Max(mine.Held, Room(player)));
            // Only the time of whole coins is used up, or frequent looks would stop the digging.
            mine.Since += (dug * 86400 + output - 1) / output;
        }
        if (mine.Since == 0 || output == 0 || mine.Since > now)
            mine.Since = now;
        return mine;
    }

    /// <summary>What the box holds: a day's work of the best miners.</summary>
    private static long Room(Player player) => Enumerable.Range(1, player.Record<IslandRecord>().Id - 1).Sum(id => (long)Row(player, id).maxProduct);

    private static long Output(Player player, MineRecord mine) => mine.Levels.Sum(level => (long)Row(player, level.Key).product[level.Value - 1]);

    private static Pb.UserGoldConfig Row(Player player, int island) =>
        player.World.Tables.Get<Pb.UserGoldConfigAry>("UserGold").ary.First(row => row.orbelleId == island);
}
