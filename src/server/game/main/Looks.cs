using System.Globalization;
using Pb;

namespace Snoutkin.Server;

/// <summary>
/// The looks that parts of the game wear for some weeks of each year. Their table says in short on which day a look begins and
/// on which it is over ("12-01"); clients get the moments of the coming years.
/// </summary>
public static class Looks
{
    private const string Table = "CommonSkinKeyName";
    private const int YearsAhead = 5;

    public static void AddTo(Tables tables, long now)
    {
        if (!tables.Has(Table))
            return;
        var rows = tables.Get<CommonSkinKeyNameConfigAry>(Table).ary;
        // What began before New Year's Eve may still run.
        int first = DateTimeOffset.FromUnixTimeSeconds(now).Year - 1;
        CommonSkinKeyNameConfig[] dated = [.. rows.SelectMany(row => Enumerable.Range(first, YearsAhead + 2).Select(year => InYear(row, year)))];
        rows.Clear();
        rows.AddRange(dated);
    }

    private static CommonSkinKeyNameConfig InYear(CommonSkinKeyNameConfig row, int year)
    {
        long start = At(year, row.startTime), end = At(year, row.endTime);
        return new CommonSkinKeyNameConfig
        {
            skinkey = row.skinkey, skinname = row.skinname, version = row.version, skinType = row.skinType,
            startTimestamp = start, endTimestamp = end > start ? end : At(year + 1, row.endTime),
        };
    }

    private static long At(int year, string day) =>
        DateTimeOffset.ParseExact($"{year:0000}-{day}", "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal).ToUnixTimeSeconds();

    /// <summary>The look that an event wears now: its key in the table is the event's id and the look's name.</summary>
    public static string? Of(World world, string eventId) => !world.Tables.Has(Table) ? null
        : world.Tables.Get<CommonSkinKeyNameConfigAry>(Table).ary.Find(row => row.startTimestamp <= world.Now && world.Now < row.endTimestamp
            && row.skinkey == $"{eventId}_{row.skinname}")?.skinkey;
}
