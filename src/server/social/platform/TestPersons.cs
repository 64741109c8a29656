namespace Snoutkin.Server;

/// <summary>Who the persons of the stand-in for a social platform are. Their tokens are all that a client knows to say.</summary>
internal static class TestPersons
{
    private static readonly Dictionary<string, (string Name, string Face)> s_persons = new()
    {
        ["test-person-ada"] = ("Ada Tidewater", "img/people/100001.png"), ["test-person-bo"] = ("Bo Driftwood", "img/people/100002.png"),
    };

    /// <summary>Whoever signs in is known by the name and the face of the account.</summary>
    public static void Introduce(AccountRecord account, string token)
    {
        if (s_persons.TryGetValue(token, out var person))
            (account.Name, account.Face) = person;
    }

    /// <summary>The whole address of a face; empty without one.</summary>
    public static string AddressOf(World world, AccountRecord account) => account.Face == "" ? "" : world.Features.Addresses.Content + account.Face;
}
