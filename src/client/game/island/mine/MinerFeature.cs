/*
 * Hands the mine's manager and its two windows to the registry.
 */
namespace Snoutkin.Client;

public sealed class MinerFeature : IFeature
{
    public void Register(Features on)
    {
        on.Manager<MinerMgr>(41);
        on.Windows("Miner", WinID.MinerView, WinID.MinerMaxLevelEffect);
    }
}
