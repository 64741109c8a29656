/*
 * Gives each of the world's inhabitants a fixed name, picture and sex, worked out from their index
 * alone. Bots.Populate calls Of for all of them every time it runs, also in a world already
 * filled, so an edit to the table renames existing inhabitants. The place of a row is the
 * picture's number: moving or inserting a row gives other faces to those behind it, and the names
 * must move with their picture.
 */
namespace Snoutkin.Server;

/// <summary>
/// Who is who among the other inhabitants: each picture has its own names, so nobody is called Rosie with a beard. They are short
/// enough for the narrowest list.
/// </summary>
internal static class BotNames
{
    /// <summary>Half the faces belong to women; the elephant and the spaceman may be anybody.</summary>
    private static readonly (bool IsFemale, string[] Names)[] s_faces =
    [
        (false, ["Milo", "Oskar", "Jasper", "Finn", "Theo", "Emil", "Luca", "Ben77", "Jonas", "Matti", "Hugo", "Tomtom", "Felix", "Anton", "Noah"]),
        (true, ["Tilda", "Stella", "Luna", "Nova", "Mina", "Zoe22", "Lila", "Cleo", "Ivy", "Yara", "Roxy", "Vera", "Aria", "Violet", "Selma"]),
        (true, ["Amara", "Zuri", "Naomi", "Imani", "Nia", "Makena", "Kesi", "Abena", "Simone", "Thandi", "Josie", "Safi", "Ella", "Queenie", "Ayo"]),
        (true, ["Pippa", "Lotte", "Ronja", "Fenja", "Greta", "Maisie", "Ginger", "Poppy", "Annika", "Merle", "Hattie", "Penny", "Clara", "Wilma", "Peggy"]),
        (false, ["Rufus", "Walter", "Otto", "Gustav", "Bruno", "Knut", "Edgar", "Harald", "Magnus", "OldTom", "UncleBob", "PapaJim", "Albert", "Sven", "Igor"]),
        (false, ["Arlo", "Koda", "Dante", "Marcus", "Jamal", "Leo", "Diego", "Rico", "Mateo", "Kofi", "Sami", "Zane", "Jay99", "Kenji", "Andre"]),
        (true, ["Ines", "Freya", "Linnea", "Sophie", "Astrid", "Emma", "Hanna", "Goldie", "Heidi", "Saskia", "Nora", "Marie", "Lena", "Kirsten", "Maja"]),
        (false, ["Pedro", "RedBart", "OldSalt", "Rodrigo", "Corsair", "Marlon", "Raul", "Rocco", "SeaDog", "Enzo", "Tiago", "Mariner", "OneEyeJo", "Bandana", "Captain"]),
        (false, ["ChefLuis", "Paolo", "Marcel", "Pierre", "Waffles", "Noodles", "Biscuit", "Pickles", "Truffle", "Mustard", "Pancake", "Antoine", "Giorgio", "Fabio", "Dumpling"]),
        (true, ["Granny", "Nonna", "OmaLene", "Edith", "Agatha", "Gertrud", "Mabel", "Olga", "Babushka", "Dorothy", "Hilda", "Ethel", "Winnie", "NanaJo", "Martha"]),
        (false, ["DJKoda", "Beatbox", "Ravi", "Spike", "Dex", "Kai", "Nilo", "Mixtape", "Bassline", "Rio", "Zack", "Tariq", "Loop88", "Vinyl", "Omar"]),
        (false, ["Ace", "Wingman", "Rudi", "Charlie", "Lars", "Nils", "Bertie", "Wilbur", "Henrik", "Pilot77", "Kasper", "SkyJoe", "Jetlag", "Arvid", "Looping"]),
        (true, ["Amina", "Leyla", "Yasmin", "Farah", "Salma", "Noor", "Samira", "Hana", "Zahra", "Dalia", "Aisha", "Rania", "Mariam", "Sana", "Nadia"]),
        (true, ["Suki", "Sakura", "Mei", "Yuki", "Hanako", "Daisy", "Rosie", "Petunia", "Flora", "Blossom", "Momo", "Kiko", "Lily", "Aiko", "Camellia"]),
        (true, ["Trunky", "Peanut", "Tusker", "BigEars", "Jumbo", "Ellie", "Tooter", "Mudbath", "Stomper", "Snoozle", "Floppy", "Splash", "Grumbo", "Mammoth", "Puddles"]),
        (false, ["Orion", "Comet", "MoonJim", "Astro", "Rocket", "Lunar", "Sputnik", "Apollo", "Zenith", "Saturn", "Nebula", "Galaxy", "Meteor", "Pluto", "Eclipse"]),
    ];

    /// <summary>Neighbours in the row have different faces.</summary>
    public static (string Name, int Picture, bool IsFemale) Of(int bot)
    {
        // The remainder picks the row, so indexes 0 to 15 go once through the sixteen faces and 16
        // starts again at the first. The index must not be negative, or the remainder would point
        // outside the table.
        int face = bot % s_faces.Length;
        (bool isFemale, string[] names) = s_faces[face];
        // The quotient moves one name further after each full round of faces: bot 17 has face 1
        // and name 1, Stella, and bot 239 has face 15 and name 14, Eclipse. Sixteen faces with
        // fifteen names make 240 pairs, just as many as Bots.Count; a larger count would begin
        // again with Milo.
        return (names[bot / s_faces.Length % names.Length], face, isFemale);
    }
}
