using System.Globalization;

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
    private const string MarkEnd = ") ";

    /// <summary>Faces with a grandchild or two.</summary>
    private static readonly int[] s_oldFaces = [4, 9];

    private long _remarked;

    /// <summary>The lines of one talk, in turns of two.</summary>
    /// <param name="listener">Whose language they speak.</param>
    /// <param name="hour">Of the day where the player lives.</param>
    public static string[] Talk(bool isClan, Player speaker, Player listener, int hour)
    {
        ChatTalks talks = ChatTalks.For(listener);
        string[] talk = Draw(speaker.World, isClan ? talks.Clan : talks.World, static talk => talk[0], talk => Fits(talk[0], speaker, hour));
        return [MarkOf(talk[0]) is "" ? talk[0] : talk[0][(talk[0].IndexOf(MarkEnd) + MarkEnd.Length)..], .. talk[1..]];
    }

    private static string MarkOf(string opening) => opening[0] == '(' ? opening[1..opening.IndexOf(MarkEnd)] : "";

    private static bool Fits(string opening, Player speaker, int hour)
    {
        int island = speaker.Record<IslandRecord>().Id;
        return MarkOf(opening) switch
        {
            "morning" => hour is >= 5 and < 11,
            "night" => hour is >= 19 or < 4,
            "new" => island <= 2,
            "old" => s_oldFaces.Contains(speaker.Record<AccountRecord>().Picture),
            _ => !opening.Contains("{next}") || GameWords.Of(speaker).Island(island + 1) != null,
        };
    }

    /// <summary>Something that fits what the player has said.</summary>
    public static string Answer(Player player, string text)
    {
        string words = " " + string.Concat(text.Replace('？', '?').Replace("?", " ?").Select(static c => IsOfWord(c) ? char.ToLowerInvariant(c) : ' ')) + " ";
        ChatTalks talks = ChatTalks.For(player);
        return Draw(player.World, talks.Answers.FirstOrDefault(entry => entry.Words.Any(word => Has(words, word))).Answers ?? talks.Others);
    }

    private static bool IsOfWord(char c) => char.IsLetterOrDigit(c) || c == '?' || char.GetUnicodeCategory(c) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark;

    /// <summary>Only beginnings of words count: they are not a "hey". Thai and Chinese have no gaps between words.</summary>
    private static bool Has(string words, string word) => words.Contains(word[0] >= '\u0e00' && word[0] is < '\u1e00' or > '\u2e00' ? word : " " + word.Replace('_', ' '));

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
        string line = Fill(Draw(world, lines), speaker, player).Replace("{part}", ChatTalks.For(player).Parts[part]);
        world.Later(TimeSpan.FromSeconds(Random.Shared.Next(15, 40)), () => world.Say(speaker.Uid, ChatRooms.World, line, null));
    }

    /// <summary>Puts in what is true of the speaker, and of who is spoken to.</summary>
    public static string Fill(string line, Player speaker, Player listener)
    {
        if (!line.Contains('{'))
            return line;
        IslandRecord island = speaker.Record<IslandRecord>();
        GameWords words = GameWords.Of(listener);
        return line.Replace("{island}", words.Island(island.Id)).Replace("{next}", words.Island(island.Id + 1))
            .Replace("{stars}", island.Stars.ToString()).Replace("{name}", listener.Record<AccountRecord>().Name);
    }
}
