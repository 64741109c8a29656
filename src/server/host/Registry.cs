using Google.Protobuf;
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>The server half of a feature. Every class with this interface is found and asked by itself.</summary>
public interface IFeature
{
    void Register(Registry on);
}

/// <summary>Who answers what. One line for each command or web path.</summary>
public sealed partial class Registry(Addresses addresses, Sessions sessions, ContentIndex content)
{
    internal sealed record CommandHandler(MessageParser Parser, Func<Player, IMessage, IMessage> Handle, bool AtOnce);

    internal sealed record FormHandler(Func<Player, Form, JObject> Handle, bool AtOnce, bool HoldsKeys);

    public Addresses Addresses { get; } = addresses;
    public Sessions Sessions { get; } = sessions;
    public ContentIndex Content { get; } = content;

    internal Dictionary<int, CommandHandler> Commands { get; } = [];
    internal Dictionary<string, FormHandler> Forms { get; } = [];
    internal Dictionary<int, Func<Player, byte[], object>> LegacyCommands { get; } = [];
    internal List<Action<Player, GameLoginRsp>> LoginReplies { get; } = [];
    internal List<Action<Player, JObject>> LoginDatas { get; } = [];
    internal List<(ActivityPlace Place, Func<Player, JObject?> Entry)> Activities { get; } = [];
    internal Dictionary<string, Func<Player, JObject>> Details { get; } = [];
    internal Dictionary<PropertyType, Func<Player, Reward, Reward>> Givers { get; } = [];

    /// <summary>Answers a command of the game socket. A reply without a head gets the one of success.</summary>
    public void Command<TReq, TRsp>(CMD command, Func<Player, TReq, TRsp> handle, bool atOnce = false)
        where TReq : IMessage<TReq>, new()
        where TRsp : IMessage<TRsp>
    {
        var parser = new MessageParser<TReq>(() => new TReq());
        Commands.Add((int)command, new CommandHandler(parser, (player, request) => handle(player, (TReq)request), atOnce));
    }

    /// <summary>Answers a web form with the keys beside "ret", which is 0 unless the answer says otherwise.</summary>
    /// <param name="holdsKeys">The answer is never written down: a second copy of the request is answered anew.</param>
    public void Form(string path, Func<Player, Form, JObject> handle, bool atOnce = false, bool holdsKeys = false) =>
        Forms.Add(path, new FormHandler(handle, atOnce, holdsKeys));

    /// <summary>Answers an older-style command; the reply carries its own head.</summary>
    public void Legacy<TReq, TRsp>(Pb.CMD command, Func<Player, TReq, TRsp> handle) where TReq : class where TRsp : class =>
        LegacyCommands.Add((int)command, (player, body) => handle(player, ProtocolHelper.Deserialize<TReq>(body)!));

    /// <summary>Adds a feature's share to the reply of the game login.</summary>
    public void LoginReply(Action<Player, GameLoginRsp> add) => LoginReplies.Add(add);

    /// <summary>Adds a feature's share to the data that the client fetches after the game login.</summary>
    public void LoginData(Action<Player, JObject> add) => LoginDatas.Add(add);

    /// <summary>Adds an entry to the activity list; a feature that does not run for this player gives none.</summary>
    public void Activity(ActivityPlace place, Func<Player, JObject?> entry) => Activities.Add((place, entry));

    /// <summary>A reward that is more than an amount in the purse.</summary>
    /// <param name="give">Hears kind, amount and id, gives it, and returns the record that tells the client what came of it.</param>
    public void Gives(PropertyType type, Func<Player, Reward, Reward> give) => Givers.Add(type, give);

    /// <summary>Tells what an activity shows inside; the client asks for it by the activity's id.</summary>
    public void Detail(string id, Func<Player, JObject> data) => Details.Add(id, data);
}
