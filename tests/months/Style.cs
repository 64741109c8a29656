namespace Snoutkin.Months;

/// <summary>How somebody plays, day after day.</summary>
/// <param name="Hours">When the sittings begin.</param>
/// <param name="Budget">Dollars a month.</param>
/// <param name="Patience">Minutes after which a sitting ends, whatever is left.</param>
public sealed record Style(int[] Hours, bool WatchesFilms = false, bool PlaysEvents = true, bool RaisesBet = true, double Budget = 0, double Patience = 45)
{
    public static readonly Style Once = new([20]), Regular = new([13, 20]), Eager = new([8, 13, 18, 22], WatchesFilms: true), Buyer = new([13, 20], Budget: 10),
        Careful = new([13, 20], RaisesBet: false);
}
