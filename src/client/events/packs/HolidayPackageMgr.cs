/*
 * Answers a call to enter with nothing but the coming tip.
 */
namespace Snoutkin.Client;

public sealed class HolidayPackageMgr : MonoSingleton<HolidayPackageMgr>
{
    public void Enter() => ComingTip.Show();
}
