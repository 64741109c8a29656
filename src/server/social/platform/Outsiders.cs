namespace Snoutkin.Server;

/// <summary>
/// People whom the players know from their social platform and who do not play yet. Whoever follows an invitation becomes an
/// inhabitant like the others.
/// </summary>
public static class Outsiders
{
    private const int Count = 36;
    private const long FirstUid = 20501;

    private static readonly string[] s_names =
    [
        "Nora Quill", "Theo Marsh", "Ivy Lantern", "Felix Brook", "Juna Pebble", "Emil Harbor", "Lia Thistle", "Ben Copper", "Zoe Willow",
        "Max Barley", "Romy Dune", "Anton Reed", "Clara Finch", "Levi Moss", "Stella Cove", "Paul Timber", "Maja Shell", "Noah Kettle",
        "Elsa Breeze", "Tom Gravel", "Rosa Lark", "Jan Anchor", "Mila Saffron", "Oscar Vale", "Tess Velvet", "Karl Pepper", "Vera Plum",
        "Luis Ember", "Ida Rowan", "Finn Otter", "Nele Cherry", "Sam Button", "Ella Frost", "Piet Ferry", "Lena Maple", "Otto Ginger",
    ];

    public static bool IsOne(long uid) => uid is >= FirstUid and < FirstUid + Count;

    public static bool Plays(Player person) => person.Record<AccountRecord>().HasLoggedIn;

    /// <summary>Those who can still be invited. They have a name and a face from the beginning.</summary>
    public static IEnumerable<Player> All(World world) => Enumerable.Range(0, Count).Select(i =>
    {
        Player person = world.Player(FirstUid + i);
        AccountRecord account = person.Record<AccountRecord>();
        if (account.Name == "")
            (account.Name, account.Picture, account.Flag, account.IsFemale, account.LoginType) = (s_names[i], i % 15 + 1, i % 25 + 1, i % 2 == 0, Friends.LinkedAccount);
        return person;
    }).Where(static person => !Plays(person));

    /// <summary>The first day on an island of one's own.</summary>
    public static void Arrive(Player person)
    {
        AccountRecord account = person.Record<AccountRecord>();
        (account.HasLoggedIn, account.GuideComplete, account.Registered) = (true, true, person.World.Now);
        person.Record<IslandRecord>().Id = 1;
        Bots.Build(person, person.World.Dice);
        Bots.Enrich(person, person.World.Dice);
    }
}
