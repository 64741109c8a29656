/*
 * A singleton whose GainReward has an empty body and changes nothing.
 */
namespace Snoutkin.Client;

public sealed class IndentMissionMgr : MonoSingleton<IndentMissionMgr>
{
    public void GainReward(RewardItemData[] items) { }
}
