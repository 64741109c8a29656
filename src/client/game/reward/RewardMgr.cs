namespace Snoutkin.Client;

public sealed class RewardMgr : MonoSingleton<RewardMgr>
{
    public bool IsDisplayingReward => false;
}
