namespace Snoutkin.Client;

/// <summary>How long a warrant lasts and how many attacks it pays for.</summary>
public static class WarrantTerms
{
    private const int UsualSeconds = 172800, UsualAttacks = 5;

    public static int HoursOf(UserPropertyData warrant) =>
        (int)Math.Ceiling(JsonUtils.GetInt(warrant.PropertyDetail, "expire", UsualSeconds) / 3600.0);

    public static int AttacksOf(UserPropertyData warrant) => JsonUtils.GetInt(warrant.PropertyDetail, "attackLimit", UsualAttacks);
}
