namespace Snoutkin.Client;

public sealed class HolidayPackageFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<HolidayPackageMgr>(60);
        on.Windows("HolidayPackage", WinID.UIHolidayPackage);
        on.Jump(JumpType.HolidayPackage, JumpToHolidayPackage);
        on.Event(ActivityName.HolidayPackage, ActivityData.Create<ActHolidayPackage>, windows: [WinID.UIHolidayPackage]);
    }

    private static void JumpToHolidayPackage() => HolidayPackageMgr.Instance.Enter();
}
