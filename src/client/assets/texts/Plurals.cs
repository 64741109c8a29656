using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Lets a text choose the form of a word by its number: "{0} {0:day|days} left". Romanian has a third form, from 20 on.</summary>
public sealed class Plurals : IFormatProvider, ICustomFormatter
{
    private const char Between = '|';

    public static readonly Plurals Provider = new();

    public object? GetFormat(Type? formatType) => formatType == typeof(ICustomFormatter) ? this : null;

    public string Format(string? format, object? arg, IFormatProvider? formatProvider)
    {
        if (format?.Contains(Between) == true)
        {
            var forms = format.Split(Between);
            return forms[Math.Min(FormOf(arg), forms.Length - 1)];
        }
        return arg is IFormattable value ? value.ToString(format, CultureInfo.InvariantCulture) : arg?.ToString() ?? "";
    }

    private static int FormOf(object? arg)
    {
        // Large amounts come as they are written, thousands and more with a letter behind them.
        string written = Convert.ToString(arg, CultureInfo.InvariantCulture) ?? "";
        if (written.Length > 1 && written[^1] is 'K' or 'M' or 'B' or 'T')
            return 2;
        string digits = string.Concat(written.Where(char.IsAsciiDigit));
        if (!long.TryParse(digits, NumberStyles.None, CultureInfo.InvariantCulture, out long number))
            return 1;
        if (number == 1 || number == 0 && Language.CurrentLanguage is SupportedLanguages.French or SupportedLanguages.Portuguese)
            return 0;
        return number == 0 || number % 100 is > 0 and < 20 ? 1 : 2;
    }
}
