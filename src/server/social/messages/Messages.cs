using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>One thing that happened to a player, or that waits to be collected.</summary>
public sealed class Message
{
    public int Id { get; set; }
    public MessageCenterType Kind { get; set; }

    /// <summary>Unix seconds.</summary>
    public long Time { get; set; }

    /// <summary>The other player; 0 for none.</summary>
    public long From { get; set; }

    /// <summary>What the kind tells besides, under the names that clients read.</summary>
    public JObject Details { get; set; } = [];
    public Dictionary<PropertyType, long> Rewards { get; set; } = [];
}

public sealed class MessagesRecord
{
    public int LastId { get; set; }

    /// <summary>The newest last.</summary>
    public List<Message> Messages { get; set; } = [];

    /// <summary>The week, counted since 1970, whose present has been sent.</summary>
    public long Week { get; set; }
}

/// <summary>What the message centre lists: visits of other players, and presents to collect.</summary>
public sealed class Messages : IFeature
{
    private const int Kept = 60;
    private const long KeptSeconds = 14 * 86400;
    private const string Stranger = "???";

    public void Register(Registry on)
    {
        on.Form(URLs.MsgcenterGet, List);
        on.Form(URLs.MsgcenterGetReward, Collect);
        on.LoginReply(static (player, _) => SendWeeklyPresent(player));
    }

    /// <summary>Leaves a message. The other inhabitants read none.</summary>
    /// <returns>Null when nobody would read it.</returns>
    public static Message? Tell(Player player, MessageCenterType kind, Player? from = null, JObject? details = null)
    {
        if (Bots.IsBot(player.Uid))
            return null;
        MessagesRecord record = player.Record<MessagesRecord>();
        long now = player.World.Now;
        var message = new Message { Id = ++record.LastId, Kind = kind, Time = now, From = from?.Uid ?? 0, Details = details ?? [] };
        record.Messages.Add(message);
        // A present waits until it is taken.
        record.Messages.RemoveAll(old => old.Rewards.Count == 0 && old.Time < now - KeptSeconds);
        if (record.Messages.Count > Kept && record.Messages.Find(static old => old.Rewards.Count == 0) is { } oldest && oldest != message)
            record.Messages.Remove(oldest);
        return message;
    }

    /// <summary>Takes out what has been dealt with elsewhere.</summary>
    internal static void Forget(Player player, MessageCenterType kind, Predicate<Message> isMeant) =>
        player.Record<MessagesRecord>().Messages.RemoveAll(message => message.Kind == kind && isMeant(message));

    /// <summary>Leaves something to collect, and lets the player know.</summary>
    public static void Offer(Player player, MessageCenterType kind, params (PropertyType Type, long Amount)[] rewards) => Offer(player, kind, null, null, rewards);

    /// <param name="from">To whom the player owes it.</param>
    public static void Offer(Player player, MessageCenterType kind, Player? from, JObject? details, params (PropertyType Type, long Amount)[] rewards)
    {
        if (Tell(player, kind, from, details) is not { } message)
            return;
        foreach ((PropertyType type, long amount) in rewards)
            message.Rewards[type] = amount;
        player.World.Notify(player.Uid, new JObject { ["msgType"] = SocketMessageType.NewMessage });
    }

    /// <summary>One shell has come down on the island.</summary>
    /// <param name="part">Its index.</param>
    public static void TellAttack(Player target, Player attacker, int part, Defense defense, int pet)
    {
        bool isFallen = target.Record<IslandRecord>().Parts[part].Status == BuildingStatus.Destroy;
        MessageCenterType kind = defense switch
        {
            Defense.Pet => MessageCenterType.PetDefense,
            Defense.None => isFallen ? MessageCenterType.AttackDestroy : MessageCenterType.AttackDamage,
            _ => MessageCenterType.AttackDefense,
        };
        Tell(target, kind, pet == Pets.Elephant ? null : attacker, new JObject
        {
            ["buildingId"] = part + 1,
            ["mini"] = defense == Defense.MiniShield ? 1 : 0,
            ["attackPetId"] = pet,
            ["petId"] = pet,
        });
    }

    /// <summary>The attacker's bear has hit another part after the shell that was told last.</summary>
    public static void AddSecondHit(Player target, int part)
    {
        if (target.Record<MessagesRecord>().Messages.LastOrDefault() is not { } message)
            return;
        message.Details["anotherBuilding"] = part + 1;
        message.Details["damageType"] = target.Record<IslandRecord>().Parts[part].Status == BuildingStatus.Destroy ? 2 : 1;
    }

    private static JObject List(Player player, Form form) => new()
    {
        ["data"] = new JArray(player.Record<MessagesRecord>().Messages.AsEnumerable().Reverse().Select(message => ToJson(player, message))),
    };

    private static JObject ToJson(Player player, Message message)
    {
        JObject json = message.From == 0 ? new JObject { ["name"] = Stranger } : PlayerCard.ToJson(player.World.Player(message.From));
        json["type"] = (int)message.Kind;
        json["id"] = message.Id;
        json["time"] = player.World.Now - message.Time;
        bool isFriend = Friends.Of(player).Friends.Contains(message.From);
        // Raids say it in another way than the rest.
        json["isFriend"] = message.Kind == MessageCenterType.Stole ? isFriend : isFriend ? 1 : 0;
        json.Merge(message.Details);
        if (message.Rewards.Count > 0)
            json["props"] = new JObject(message.Rewards.Select(static reward => new JProperty(PropertyNames.GetPropertyName(reward.Key), reward.Value)));
        return json;
    }

    private static JObject Collect(Player player, Form form) => Collect(player, message => message.Id == form.Number("id"));

    /// <summary>Pays what waits in a message, and takes it out.</summary>
    internal static JObject Collect(Player player, Predicate<Message> isMeant)
    {
        List<Message> messages = player.Record<MessagesRecord>().Messages;
        Message message = messages.Find(message => message.Rewards.Count > 0 && isMeant(message))
            ?? throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
        messages.Remove(message);
        return new JObject { ["data"] = message.Rewards.Select(reward => player.Give(reward.Key, reward.Value)).ToList().ToJson() };
    }

    /// <summary>A box for everybody who was here last week already.</summary>
    private static void SendWeeklyPresent(Player player)
    {
        long week = player.World.Week();
        MessagesRecord record = player.Record<MessagesRecord>();
        AccountRecord account = player.Record<AccountRecord>();
        if (record.Week == week || !account.GuideComplete || account.Registered == 0 || WorldDays.WeekOf(account.Registered) >= week)
            return;
        record.Week = week;
        Offer(player, MessageCenterType.MondayReward, (PropertyType.Energy, 25), (PropertyType.Money, Coins.Scale(player, 2_000_000)));
    }
}
