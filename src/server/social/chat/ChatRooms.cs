using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Pb;
using Snoutkin.Protocol;
using RspHead = Pb.RspHead;

namespace Snoutkin.Server;

/// <summary>A private message that its reader has not acknowledged yet.</summary>
public sealed class WaitingChat
{
    public ulong Id { get; set; }
    public long From { get; set; }
    public long Time { get; set; }
    public string Text { get; set; } = "";
    public string Ext { get; set; } = "";
}

public sealed class ChatRecord
{
    public List<WaitingChat> Waiting { get; set; } = [];
}

/// <summary>Hands messages on: to everybody in the world's room or a clan's, or to a friend, who gets them later if away.</summary>
internal sealed class ChatRooms
{
    public const string World = "1";

    private const int PrefixLength = 10, History = 200, LongestText = 300, MostWaiting = 100;

    /// <summary>After so many seconds without a word the others have talked among themselves.</summary>
    private const long Silence = 3 * 3600;
    private const long LeastPause = 60;

    private const int WorldTalks = 5, ClanTalks = 3, TicksBetweenClanTalks = 3;
    private static readonly TimeSpan s_betweenTalks = TimeSpan.FromMinutes(3), s_thinking = TimeSpan.FromSeconds(3);

    private readonly World _world;
    private readonly ServerOptions _options;
    private readonly Lock _gate = new();
    private readonly Dictionary<long, Talker> _present = [];
    private readonly Dictionary<string, List<ChatMsg>> _history = [];
    private readonly HashSet<string> _entered = [];
    private ITimer? _chatter;

    /// <summary>Up to when each room's past has been told, in Unix seconds.</summary>
    private readonly Dictionary<string, long> _told = [];
    private ulong _lastId;
    private long _talked;
    private int _ticks;

    public ChatRooms(World world, ServerOptions options)
    {
        (_world, _options) = (world, options);
        // What other features let the inhabitants say.
        world.Speak = (bot, room, text, append) => _ = Guard(() => Spread(room, From(bot, text, append), null));
        world.Hand = (from, to, text) => _ = Guard(() => Deliver(From(from, text), to));
    }

    private ulong NextId()
    {
        // They rise over restarts as well.
        lock (_gate)
            return _lastId = Math.Max(_lastId + 1, (ulong)_world.NowMs);
    }

    /// <summary>A request for help brings its own number, which is made of the same time: said again, it is known to those who have heard it.</summary>
    private ulong NumberOf(JObject? append)
    {
        lock (_gate)
            return append?["msgId"] is JValue { Value: long own } && own > (long)_lastId && own < _world.NowMs + 1000 ? _lastId = (ulong)own : NextId();
    }

    public async Task Come(Talker talker)
    {
        lock (_gate)
        {
            _present[talker.Uid] = talker;
            if (_options.Neighbours)
                _chatter ??= _options.Time.CreateTimer(_ => Chatter(), null, s_betweenTalks, s_betweenTalks);
        }
        List<ChatMsg> waiting = _world.Change(() => _world.Player(talker.Uid).Record<ChatRecord>().Waiting.ConvertAll(message => ToMessage(message, talker.Uid)));
        if (waiting.Count > 0)
            await Push(talker, waiting);
    }

    public void Leave(Talker talker)
    {
        lock (_gate)
            if (_present.GetValueOrDefault(talker.Uid) == talker)
                _present.Remove(talker.Uid);
    }

    /// <summary>Clients put something before a room's name that keeps servers apart.</summary>
    public static string NameOf(string room) => room.Length > PrefixLength ? room[PrefixLength..] : "";

    private bool MayEnter(long uid, string name) => name == World || name.Length > 0 && _world.Change(() => Clan.Of(_world.Player(uid))?.Room == name);

    public async Task Enter(Talker talker, string room)
    {
        string name = NameOf(room);
        if (!MayEnter(talker.Uid, name))
        {
            await talker.Send(SERVER_CMD.LOGIC_CMD_ENTER_ROOM_RSP, new EnterRoomRsp { Head = new RspHead { Code = (int)ERROR_CODE.ERR_ROOM_NOT_EXISTS } });
            return;
        }
        talker.Rooms[name] = room;
        await talker.Send(SERVER_CMD.LOGIC_CMD_ENTER_ROOM_RSP, new EnterRoomRsp { Head = new RspHead(), RID = room });
        bool isFirst;
        lock (_gate)
            isFirst = _entered.Add(name);
        if (_options.Neighbours)
            Remember(name, talker.Uid);
        if (isFirst)
            AskAgain(name);
        ChatMsg[] before;
        lock (_gate)
            before = [.. HistoryOf(name).Select(message => In(room, message))];
        if (before.Length > 0)
            await Push(talker, before);
        // After a lost connection clients ask for the world alone.
        if (name == World && _world.Change(() => Clan.Of(_world.Player(talker.Uid))?.Room) is { } clan)
            await Enter(talker, room[..PrefixLength] + clan);
    }

    private List<ChatMsg> HistoryOf(string name)
    {
        if (!_history.TryGetValue(name, out List<ChatMsg>? history))
            _history[name] = history = [];
        return history;
    }

    /// <summary>What was said ends with the servers, what members of a clan ask for does not.</summary>
    private void AskAgain(string name)
    {
        List<ChatMsg> open = _world.Change(() => Clan.InRoom(_world, name) is { } clan ? ClanHelp.Open(clan) : []).ConvertAll(wish =>
        {
            ChatMsg message = From(wish.Asker, "", wish.Message);
            (message.SendTime, message.ID) = (wish.Since, (ulong)(long)wish.Message["msgId"]!);
            return message;
        });
        lock (_gate)
            HistoryOf(name).AddRange(open);
    }

    public async Task Say(Talker talker, ChatMsg message)
    {
        string text = Encoding.UTF8.GetString(message.Content ?? []);
        if (talker.Speak(_options.Time) is { } mute)
        {
            await talker.Send(SERVER_CMD.LOGIC_CMD_SEND_MSG_RSP, new SendMsgRsp { Head = new RspHead(), Mute = mute });
            return;
        }
        // Who speaks is known from the connection, never from the message.
        var append = Read(message.Ext)?["append"] as JObject;
        ChatMsg said = Make(talker.Uid, text.Length > LongestText ? text[..LongestText] : text, message.Ext ?? [], append);
        if (message.FType == FORWARD_TYPE.FORWARD_TYPE_USER && long.TryParse(message.Target, out long friend) && AreFriends(talker.Uid, friend))
        {
            (said.FType, said.Target) = (FORWARD_TYPE.FORWARD_TYPE_USER, message.Target);
            await Confirm(talker, said);
            await Deliver(said, friend);
            if (_world.Change(() => Bots.IsActive(_world.Player(friend))))
                Later(() => Deliver(From(friend, Answer(friend, talker.Uid, text)), talker.Uid));
        }
        else if (message.FType == FORWARD_TYPE.FORWARD_TYPE_ROOM && NameOf(message.Target) is var name && talker.Rooms.ContainsKey(name) && MayEnter(talker.Uid, name))
        {
            await Confirm(talker, In(message.Target, said));
            await Spread(name, said, talker);
            // A request for help wants no words.
            if (append != null)
                _world.Change(() => DungeonNeighbours.HearClanCall(_world.Player(talker.Uid), append));
            else if (Answerer(talker.Uid, name) is > 0 and var bot)
                Later(() => Spread(name, From(bot, Answer(bot, talker.Uid, text)), null));
        }
    }

    private static Task Confirm(Talker talker, ChatMsg said)
    {
        var reply = new SendMsgRsp { Head = new RspHead() };
        reply.Msgs.Add(said);
        return talker.Send(SERVER_CMD.LOGIC_CMD_SEND_MSG_RSP, reply);
    }

    /// <summary>What a client has seen need not wait any longer.</summary>
    public void Acknowledge(Talker talker, HeartbeatReq beat)
    {
        ulong seen = beat.AckList.Find(static ack => ack.FType == FORWARD_TYPE.FORWARD_TYPE_USER)?.ID ?? 0;
        if (seen > 0)
            _world.Change(() => _world.Player(talker.Uid).Record<ChatRecord>().Waiting.RemoveAll(message => message.Id <= seen));
    }

    private bool AreFriends(long one, long two) => _world.Change(() => Friends.Of(_world.Player(one)).Friends.Contains(two));

    private async Task Deliver(ChatMsg message, long reader)
    {
        if (Bots.IsBot(reader))
            return;
        (message.FType, message.Target) = (FORWARD_TYPE.FORWARD_TYPE_USER, reader.ToString());
        _world.Change(() =>
        {
            List<WaitingChat> waiting = _world.Player(reader).Record<ChatRecord>().Waiting;
            waiting.Add(new WaitingChat
            {
                Id = message.ID, From = long.Parse(message.SrcUID), Time = message.SendTime,
                Text = Encoding.UTF8.GetString(message.Content), Ext = Encoding.UTF8.GetString(message.Ext),
            });
            if (waiting.Count > MostWaiting)
                waiting.RemoveAt(0);
        });
        Talker? talker;
        lock (_gate)
            talker = _present.GetValueOrDefault(reader);
        if (talker != null)
            await Push(talker, [message]);
    }

    /// <summary>Somebody who has heard it: anybody in the world, in a clan one of its own.</summary>
    private long Answerer(long uid, string name) => Speakers(name).FirstOrDefault(speaker => speaker != uid);

    private string Answer(long bot, long player, string text) =>
        _world.Change(() => ChatWords.Fill(ChatWords.Answer(_world.Player(player), text), _world.Player(bot), _world.Player(player)));

    /// <summary>Two who talk with each other in the room; in a small clan there may be only one, or none.</summary>
    private long[] Speakers(string room) => _world.Change(() =>
    {
        IEnumerable<Player> heard = room == World
            ? Bots.Active(_world, Random.Shared, 2)
            : Bots.Active(_world, Clan.InRoom(_world, room)?.Record.Members.Keys ?? Enumerable.Empty<long>()).OrderBy(static _ => Random.Shared.Next());
        return heard.Take(2).Select(static bot => bot.Uid).ToArray();
    });

    private Task Spread(string name, ChatMsg message, Talker? without)
    {
        Talker[] listeners;
        lock (_gate)
        {
            List<ChatMsg> history = HistoryOf(name);
            history.Add(message);
            if (history.Count > History)
                history.RemoveAt(0);
            listeners = [.. _present.Values.Where(talker => talker != without)];
        }
        foreach (Talker listener in listeners)
            if (listener.Rooms.TryGetValue(name, out string? room) && MayEnter(listener.Uid, name))
                listener.Post(SERVER_CMD.LOGIC_CMD_RECV_MSG_RSP, News([In(room, message)]));
        return Task.CompletedTask;
    }

    /// <summary>A clan's requests for help carry how much has come. That is all that may change, and anybody in the room may say so.</summary>
    public void Edit(Talker talker, UpdateMsgReqV1 edit)
    {
        string name = NameOf(edit.Update?.Target ?? "");
        if (name == World || !talker.Rooms.ContainsKey(name) || Read(edit.Content?.Ext)?["append"] is not JObject append)
            return;
        lock (_gate)
            if (HistoryOf(name).Find(message => message.ID == edit.Update!.MsgID) is { } message && Read(message.Ext) is { } ext && ext["append"] is JObject)
            {
                ext["append"] = append;
                message.Ext = Encoding.UTF8.GetBytes(ext.ToString(Formatting.None));
            }
    }

    private static JObject? Read(byte[]? ext)
    {
        try
        {
            return JObject.Parse(Encoding.UTF8.GetString(ext ?? []));
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private static Task Push(Talker talker, IEnumerable<ChatMsg> messages) => talker.Send(SERVER_CMD.LOGIC_CMD_RECV_MSG_RSP, News(messages));

    private static RecvMsgRsp News(IEnumerable<ChatMsg> messages)
    {
        var news = new RecvMsgRsp { Head = new RspHead() };
        news.Msgs.AddRange(messages);
        return news;
    }

    /// <summary>The same message under the reader's name for the room.</summary>
    private static ChatMsg In(string room, ChatMsg message) => new()
    {
        Type = message.Type, FType = FORWARD_TYPE.FORWARD_TYPE_ROOM, SrcUID = message.SrcUID, Target = room,
        Content = message.Content, Ext = message.Ext, SendTime = message.SendTime, ID = message.ID,
    };

    private ChatMsg Make(long from, string text, byte[] ext, JObject? append) => new()
    {
        Type = MSG_TYPE.MSG_TYPE_TXT, SrcUID = from.ToString(), Content = Encoding.UTF8.GetBytes(text), Ext = ext, SendTime = _world.Now, ID = NumberOf(append),
    };

    private static ChatMsg ToMessage(WaitingChat message, long reader) => new()
    {
        Type = MSG_TYPE.MSG_TYPE_TXT, FType = FORWARD_TYPE.FORWARD_TYPE_USER, SrcUID = message.From.ToString(), Target = reader.ToString(),
        Content = Encoding.UTF8.GetBytes(message.Text), Ext = Encoding.UTF8.GetBytes(message.Ext), SendTime = message.Time, ID = message.Id,
    };

    private ChatMsg From(long speaker, string text, JObject? append = null)
    {
        string card = _world.Change(() => PlayerCard.ToJson(_world.Player(speaker))).ToString(Formatting.None);
        var ext = new JObject { ["ext"] = ChatFormat.Scramble(card, DeploymentKeys.Current.ChatKey) };
        if (append != null)
            ext["append"] = append;
        return Make(speaker, text, Encoding.UTF8.GetBytes(ext.ToString(Formatting.None)), append);
    }

    /// <summary>What the others have said while no player was there to hear it.</summary>
    private void Remember(string room, long listener)
    {
        lock (_gate)
        {
            long last = Math.Max(_told.GetValueOrDefault(room), HistoryOf(room).LastOrDefault()?.SendTime ?? 0);
            if (_world.Now - last < Silence)
                return;
            _told[room] = _world.Now;
        }
        var said = new List<ChatMsg>();
        // The end of an old talk is no news to run across the top.
        long ago = 60;
        for (int talk = room == World ? WorldTalks : ClanTalks; talk > 0; talk--)
        {
            foreach ((long speaker, string line) in Talk(room, listener).Reverse())
            {
                ago += Random.Shared.Next(20, 90);
                ChatMsg message = From(speaker, line);
                message.SendTime -= ago;
                said.Insert(0, message);
            }
            ago += Random.Shared.Next(300, 900);
        }
        // Clients sort by number.
        ulong[] numbers = [.. said.Select(static message => message.ID).Order()];
        for (int i = 0; i < numbers.Length; i++)
            said[i].ID = numbers[i];
        lock (_gate)
        {
            List<ChatMsg> history = HistoryOf(room);
            history.AddRange(said);
            history.Sort(static (one, other) => one.ID.CompareTo(other.ID));
            history.RemoveRange(0, Math.Max(0, history.Count - History));
        }
    }

    /// <summary>Who says what, line by line, in the listener's language.</summary>
    private (long Speaker, string Line)[] Talk(string room, long listener)
    {
        long[] speakers = Speakers(room);
        if (speakers.Length < 2)
            return [];
        return _world.Change(() => ChatWords.Talk(isClan: room != World, _world.Player(speakers[0]), _world.Player(listener), _options.Time.GetLocalNow().Hour)
            .Select((line, i) => (speakers[i % 2], ChatWords.Fill(line, _world.Player(speakers[i % 2]), _world.Player(listener)))).ToArray());
    }

    /// <summary>Wherever somebody listens, two others begin to talk; in clans less often.</summary>
    private void Chatter()
    {
        // Where several listen, each has a turn at being understood.
        (string Name, long Listener)[] rooms;
        lock (_gate)
        {
            // After a computer has slept, the hours that it missed do not all speak at once.
            if (_world.Now - _talked is >= 0 and < LeastPause)
                return;
            _talked = _world.Now;
            rooms = [.. _present.Values.OrderBy(static _ => Random.Shared.Next()).SelectMany(static talker => talker.Rooms.Keys.Select(room => (room, talker.Uid))).DistinctBy(static room => room.room)];
        }
        bool isClanTime = ++_ticks % TicksBetweenClanTalks == 0;
        _ = Guard(() =>
        {
            foreach ((string room, long listener) in rooms.Where(room => room.Name == World || isClanTime))
                Hold(room, Talk(room, listener));
            return Task.CompletedTask;
        });
    }

    private void Hold(string room, (long Speaker, string Line)[] talk) => _world.Change(() =>
    {
        var at = TimeSpan.Zero;
        foreach ((long speaker, string line) in talk)
        {
            _world.Later(at, () => _world.Say(speaker, room, line, null));
            at += TimeSpan.FromSeconds(Random.Shared.Next(8, 30));
        }
    });

    /// <summary>Nobody answers without thinking for a moment.</summary>
    private void Later(Func<Task> say) => _ = Guard(async () =>
    {
        if (_options.Delay)
            await Task.Delay(s_thinking, _options.Time);
        await say();
    });

    private async Task Guard(Func<Task> work)
    {
        try
        {
            await work();
        }
        catch (Exception e)
        {
            _options.Log($"[ChatRooms] the others could not say anything: {e.Message}");
        }
    }
}
