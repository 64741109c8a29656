/*
 * Enters the star unlock's manager, window, guide and activity event into Features, with
 * UnlockEntranceData.Create building the event's data.
 */
namespace Snoutkin.Client;

public sealed class UnlockFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<ModuleUnlockMgr>(34);
        on.Windows("ModuleUnlock", WinID.ModuleUnlockPanel);
        on.Event(ActivityName.UnlockEntrance, UnlockEntranceData.Create, entrance: "Unlock");
        on.Guide(GuideID.FucUnlock, static () => new UnlockGuide());
    }
}
