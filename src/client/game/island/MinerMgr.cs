/*
 * Answers that a miner can't be upgraded, whatever the state.
 */
namespace Snoutkin.Client;

public sealed class MinerMgr : MonoSingleton<MinerMgr>
{
    public bool IsCanUpgradeMiner => false;
}
