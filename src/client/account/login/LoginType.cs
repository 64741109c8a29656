namespace Snoutkin.Client;

/// <summary>The ways to log in, as this client counts them. The messages' own numbers differ from 2 upwards.</summary>
public static class LoginType
{
    public const int None = -1;
    public const int Guest = 0;
    public const int Facebook = 1;
    public const int QQ = 3;
    public const int Union = 4;
    public const int Apple = 5;
    public const int UnionGuest = 6;
    public const int WX = 11;

    public static string GetAbbreviationKeyInLanguage(int type) => type switch
    {
        Guest or Apple or UnionGuest => nameof(Guest),
        Facebook => nameof(Facebook),
        QQ => nameof(QQ),
        Union => nameof(Union),
        WX => nameof(WX),
        _ => "",
    };
}
