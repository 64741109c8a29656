/*
 * Keeps a player's letters in that player's MailsRecord. Send and SendRest put letters in for
 * other game code, while three commands list them, mark one as read and pay one out. Lookups go
 * through Valid, which first drops what has expired, so even listing changes the record. The
 * welcome letter is added by the list command, so it does not exist until the client has asked for
 * the list once.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>A letter from the makers of the game.</summary>
public sealed class Mail
{
    public int Id { get; set; }

    /// <summary>Its words stand under this key with ".Title" and ".Content" in the table of mail texts.</summary>
    public string Text { get; set; } = "";
    public List<string> TitleParams { get; set; } = [];
    public List<string> ContentParams { get; set; } = [];
    public Dictionary<PropertyType, long> Rewards { get; set; } = [];

    /// <summary>Things that come in kinds, such as boxes.</summary>
    public List<MailGift> Gifts { get; set; } = [];

    /// <summary>Unix seconds, as the next.</summary>
    public long Start { get; set; }
    public long End { get; set; }
    public bool IsRead { get; set; }
    /// <summary>
    /// True from the start for a letter that Send makes without rewards, so collecting it is
    /// refused.
    /// </summary>
    public bool IsTaken { get; set; }

    /// <summary>
    /// Both the message to the client and the payment take their rewards from here, so another
    /// store of rewards would have to be joined in here too.
    /// </summary>
    public IEnumerable<Reward> Contents => Rewards.Select(static reward => new Reward { PropID = reward.Key, Incr = reward.Value })
        .Concat(Gifts.Select(static gift => new Reward { PropID = gift.Type, Incr = gift.Amount, ID = gift.Kind }));
}

public sealed record MailGift(PropertyType Type, long Amount, long Kind);

public sealed class MailsRecord
{
    /// <summary>
    /// Only counts up, so the number of an expired letter does not pass to a later one.
    /// </summary>
    public int LastId { get; set; }
    public List<Mail> Mails { get; set; } = [];
    /// <summary>
    /// Kept apart from the list because the first letter expires like the others; its absence there
    /// does not mean that it was never sent.
    /// </summary>
    public bool IsWelcomed { get; set; }
}

/// <summary>Letters in the message centre.</summary>
public sealed class Mails : IFeature
{
    private const long Lasts = 30 * 86400;

    public void Register(Registry on)
    {
        on.Command<GameMailListReq, GameMailListRsp>(CMD.GameMailListReq, static (player, _) =>
        {
            Welcome(player);
            var reply = new GameMailListRsp();
            // Numbers grow with each letter, so the newest comes first.
            reply.List.AddRange(Valid(player).OrderByDescending(static mail => mail.Id).Select(ToMessage));
            return reply;
        });
        on.Command<GameMailReadReq, GameMailReadRsp>(CMD.GameMailReadReq, static (player, request) =>
        {
            Find(player, request.ID).IsRead = true;
            return new GameMailReadRsp { ID = request.ID };
        });
        on.Command<GameMailReceiveAwardReq, GameMailReceiveAwardRsp>(CMD.GameMailAwardReq, static (player, request) =>
        {
            Mail mail = Find(player, request.ID);
            if (mail.IsTaken)
                throw new Refusal((int)ERROR.ErrCodeRewardAlreadyRewarded);
            // Set before paying, so that a repeated request ends in the refusal above.
            mail.IsTaken = true;
            var reply = new GameMailReceiveAwardRsp { ID = request.ID };
            reply.Rewards.AddRange(player.Give(mail.Contents));
            return reply;
        });
    }

    /// <summary>Sends a letter; see the table of mail texts for its words.</summary>
    public static Mail Send(Player player, string text, params (PropertyType Type, long Amount)[] rewards) =>
        Send(player, text, [.. rewards.Select(static reward => new Reward { PropID = reward.Type, Incr = reward.Amount })]);

    public static Mail Send(Player player, string text, List<Reward> rewards)
    {
        MailsRecord record = player.Record<MailsRecord>();
        long now = player.World.Now;
        var mail = new Mail { Id = ++record.LastId, Text = text, Start = now, End = now + Lasts, IsTaken = rewards.Count == 0 };
        // Energy 20 and Energy 30 become one entry of 50, while the same type with kinds 1 and 2
        // stays two gifts. Adding up two events numbered 3 and 4 would name event 7 instead.
        foreach (Reward reward in rewards)
            // The amount of a short event is its number.
            if (reward.ID == 0 && reward.PropID != PropertyType.Activity)
                mail.Rewards[reward.PropID] = mail.Rewards.GetValueOrDefault(reward.PropID) + reward.Incr;
            else
                mail.Gifts.Add(new MailGift(reward.PropID, reward.Incr, reward.ID));
        record.Mails.Add(mail);
        player.World.Notify(player.Uid, new JObject { ["msgType"] = SocketMessageType.NewMail });
        return mail;
    }

    /// <summary>What somebody has earned and not collected in time.</summary>
    /// <param name="from">What it was won in, as the player calls it.</param>
    public static void SendRest(Player player, IEnumerable<Reward> rest, string from, string text = "Mail.Rest")
    {
        // Nothing is sent for an empty rest. Send returns the very letter that lies in the record,
        // so the name added afterwards still reaches its title.
        if (rest.ToList() is { Count: > 0 } rewards)
            Send(player, text, rewards).TitleParams.Add(from);
    }

    /// <summary>The first letter lies there when the player looks for the first time.</summary>
    private static void Welcome(Player player)
    {
        MailsRecord record = player.Record<MailsRecord>();
        if (record.IsWelcomed)
            return;
        record.IsWelcomed = true;
        long now = player.World.Now;
        // No notification is needed, as the list being answered already contains this letter.
        record.Mails.Add(new Mail
        {
            Id = ++record.LastId, Text = "Mail.Welcome", Start = now, End = now + Lasts,
            TitleParams = [player.Record<AccountRecord>().Name],
            Rewards = { [PropertyType.Energy] = 50, [PropertyType.Diamond] = 10 },
        });
    }

    /// <summary>
    /// Returns the record's own list, not a copy. A letter still counts in the second End itself;
    /// after that it goes, together with rewards that were not collected.
    /// </summary>
    private static List<Mail> Valid(Player player)
    {
        List<Mail> mails = player.Record<MailsRecord>().Mails;
        mails.RemoveAll(mail => mail.End < player.World.Now);
        return mails;
    }

    private static Mail Find(Player player, long id) =>
        Valid(player).Find(mail => mail.Id == id) ?? throw new Refusal((int)ERROR.ErrInvalidParam);

    private static GameMailMsg ToMessage(Mail mail)
    {
        var message = new GameMailMsg
        {
            ID = mail.Id, LangId = mail.Text, StartTime = mail.Start, EndTime = mail.End, AwardStatus = mail.IsTaken, Read = mail.IsRead,
        };
        message.TitleParams.AddRange(mail.TitleParams);
        message.ContentParams.AddRange(mail.ContentParams);
        message.Rewards.AddRange(mail.Contents);
        return message;
    }
}
