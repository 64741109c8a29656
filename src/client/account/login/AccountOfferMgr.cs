using System.Globalization;

namespace Snoutkin.Client;

/// <summary>
/// Decides when the game itself asks a guest about an account: when there is something to lose, never in the first quarter of an
/// hour, and at most once in some days. What a guest chooses, such as to share, may always lead there.
/// </summary>
public sealed class AccountOfferMgr : MonoSingleton<AccountOfferMgr>
{
    private const long Newcomer = 15 * 60, Between = 3 * 86400;
    private const string NextKey = "AccountOfferAfter";

    protected override (string Name, Action<object?> Handler)[] Listeners => [(EventNames.GameStart, static _ =>
    {
        if (!UserPrefs.HasKey(NextKey))
            Wait(Newcomer);
    })];

    private static void Wait(long seconds) => UserPrefs.SetString(NextKey, (Clock.UtcSeconds + seconds).ToString(CultureInfo.InvariantCulture));

    /// <summary>True when it is time to ask; the next time is then some days away.</summary>
    public bool Take()
    {
        if (!Global.IsGuest || Global.IsAppStoreVerify || !long.TryParse(UserPrefs.GetString(NextKey), NumberStyles.Integer, CultureInfo.InvariantCulture, out long next)
            || Clock.UtcSeconds < next)
            return false;
        Wait(Between);
        return true;
    }

    /// <summary>Asks as soon as nothing else is on the screen, if it is time.</summary>
    public void Offer(string source)
    {
        if (Take())
            FreeScreen.WhenCalm(TaskPriority.BindPanel, null,
                () => UIGuideFacebookLogin.Show(new UIGuideFacebookLogin.OpenParam(LoginType.Guest, true, source, "2", "1"), null));
    }
}
