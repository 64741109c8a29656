using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Server;

/// <summary>What the inhabitants have said lately, on other evenings too.</summary>
public sealed class SaidRecord
{
    public HashSet<string> Lines { get; set; } = [];
}

/// <summary>Finds the words for the other inhabitants. Each sentence comes once before the first of its kind comes again.</summary>
internal sealed class ChatWords
{
    /// <summary>Not every deed is worth a remark.</summary>
    private const int SecondsBetweenRemarks = 240;

    /// <summary>What belongs to all together is kept under the number that no player has.</summary>
    private const long Everybody = 0;
    private const char Mark = '|';

    private static readonly string[] s_parts = ["garden", "airship", "animal", "house", "totem"];

    /// <summary>Faces with a grandchild or two.</summary>
    private static readonly int[] s_oldFaces = [4, 9];

    private long _remarked;

    /// <summary>The lines of one talk, in turns of two.</summary>
    /// <param name="hour">Of the day where the player lives.</param>
    public static string[] Talk(bool isClan, Player speaker, int hour)
    {
        string[] talk = Draw(speaker.World, isClan ? ChatTalks.Clan : ChatTalks.World, static talk => talk[0], talk => Fits(talk[0], speaker, hour));
        return [talk[0][(talk[0].IndexOf(Mark) + 1)..], .. talk[1..]];
    }

    private static bool Fits(string opening, Player speaker, int hour)
    {
        int island = speaker.Record<IslandRecord>().Id;
        return opening[..Math.Max(0, opening.IndexOf(Mark))] switch
        {
            "morning" => hour is >= 5 and < 11,
            "night" => hour is >= 19 or < 4,
            "new" => island <= 2,
            "old" => s_oldFaces.Contains(speaker.Record<AccountRecord>().Picture),
            _ => !opening.Contains("{next}") || NameOf(speaker.World, island + 1) != null,
        };
    }

    /// <summary>Something that fits what was said.</summary>
    public static string Answer(World world, string text)
    {
        // Only beginnings of words count: they are not a "hey".
        string words = " " + string.Concat(text.Replace("?", " ?").Select(static c => char.IsLetterOrDigit(c) || c == '?' ? char.ToLowerInvariant(c) : ' ')) + " ";
        return Draw(world, ChatTalks.Answers.FirstOrDefault(entry => entry.Words.Any(word => words.Contains(" " + word))).Answers ?? ChatTalks.Others);
    }

    public static string Draw(World world, string[] lines) => Draw(world, lines, static line => line, static _ => true);

    private static T Draw<T>(World world, IEnumerable<T> all, Func<T, string> lineOf, Func<T, bool> fits)
    {
        HashSet<string> said = world.Player(Everybody).Record<SaidRecord>().Lines;
        List<T> fitting = [.. all.Where(fits)];
        if (fitting.TrueForAll(one => said.Contains(lineOf(one))))
            said.ExceptWith(fitting.Select(lineOf));
        List<T> left = fitting.FindAll(one => !said.Contains(lineOf(one)));
        T drawn = left[Random.Shared.Next(left.Count)];
        said.Add(lineOf(drawn));
        return drawn;
    }

    /// <summary>Lets somebody talk about what has just happened between them and the player.</summary>
    /// <param name="part">The index of the part that was hit.</param>
    public void Remark(Player player, Player speaker, string[] lines, int part = 0)
    {
        World world = player.World;
        if (!world.HasNeighbours || !Bots.IsBot(speaker.Uid) || world.Now - _remarked is >= 0 and < SecondsBetweenRemarks)
            return;
        _remarked = world.Now;
        string line = Fill(Draw(world, lines), speaker, player).Replace("{part}", s_parts[part]);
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

    private static string? NameOf(World world, int island) =>
        world.Tables.Get<Pb.IslandOnlineNameListConfigAry>("IslandOnlineNameList").ary.Find(row => row.id == island)?.trans;
}
