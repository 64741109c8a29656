/*
 * Registers the holiday packages' manager, window, event and jump; the jump goes through Enter,
 * which fetches the data before the window opens.
 */
namespace Snoutkin.Client;

public sealed class HolidayPackageFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<HolidayPackageMgr>(60);
        on.Windows("HolidayPackage", WinID.UIHolidayPackage);
        on.Jump(JumpType.HolidayPackage, static () => JumpInfoHelper.Follow(HolidayPackageMgr.Instance.Enter()));
        on.Event(ActivityName.HolidayPackage, ActivityData.Create<ActHolidayPackage>, windows: [WinID.UIHolidayPackage]);
    }
}
