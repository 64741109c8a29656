namespace Snoutkin.Server;

/// <summary>Things that come in any order, but each once before the first comes again.</summary>
internal sealed class Deck<T>(IReadOnlyList<T> all)
{
    private readonly List<T> _left = [];

    public T Draw()
    {
        if (_left.Count == 0)
            _left.AddRange(all);
        int at = Random.Shared.Next(_left.Count);
        T drawn = _left[at];
        _left.RemoveAt(at);
        return drawn;
    }
}

/// <summary>Finds the words for the other inhabitants, and knows what has been said.</summary>
internal sealed class ChatWords
{
    /// <summary>Not every deed is worth a remark.</summary>
    private const int SecondsBetweenRemarks = 240;

    private readonly Lock _gate = new();
    private readonly Deck<string[]> _world = new(ChatTalks.World), _clan = new(ChatTalks.Clan);
    private readonly Dictionary<string[], Deck<string>> _lines = [];
    private long _remarked;

    /// <summary>The lines of one talk, in turns of two.</summary>
    public string[] Talk(bool isClan)
    {
        lock (_gate)
            return (isClan ? _clan : _world).Draw();
    }

    /// <summary>Something that fits what was said.</summary>
    public string Answer(string text)
    {
        // Only beginnings of words count: they are not a "hey".
        string words = " " + string.Concat(text.Replace("?", " ?").Select(static c => char.IsLetterOrDigit(c) || c == '?' ? char.ToLowerInvariant(c) : ' ')) + " ";
        string[] answers = ChatTalks.Answers.FirstOrDefault(entry => entry.Words.Any(word => words.Contains(" " + word))).Answers ?? ChatTalks.Others;
        lock (_gate)
            return Draw(answers);
    }

    private string Draw(string[] lines)
    {
        if (!_lines.TryGetValue(lines, out Deck<string>? deck))
            _lines[lines] = deck = new Deck<string>(lines);
        return deck.Draw();
    }

    /// <summary>Lets somebody talk about what has just happened between them and the player.</summary>
    public void Remark(Player player, Player speaker, string[] lines)
    {
        World world = player.World;
        if (!world.HasNeighbours || !Bots.IsBot(speaker.Uid) || world.Now - _remarked is >= 0 and < SecondsBetweenRemarks)
            return;
        _remarked = world.Now;
        string line;
        lock (_gate)
            line = Fill(Draw(lines), speaker, player);
        world.Later(TimeSpan.FromSeconds(Random.Shared.Next(15, 40)), () => world.Say(speaker.Uid, ChatRooms.World, line, null));
    }

    /// <summary>Puts in what is true of the speaker, and of who is spoken to.</summary>
    public static string Fill(string line, Player speaker, Player? listener)
    {
        if (!line.Contains('{'))
            return line;
        IslandRecord island = speaker.Record<IslandRecord>();
        return line.Replace("{island}", NameOf(speaker.World, island.Id)).Replace("{next}", NameOf(speaker.World, island.Id + 1))
            .Replace("{stars}", island.Stars.ToString()).Replace("{name}", listener?.Record<AccountRecord>().Name ?? "");
    }

    private static string NameOf(World world, int island) =>
        world.Tables.Get<Pb.IslandOnlineNameListConfigAry>("IslandOnlineNameList").ary.Find(row => row.id == island)?.trans ?? "the sea";
}
