namespace Snoutkin.Client;

public sealed class SeasonBoxMgr : MonoSingleton<SeasonBoxMgr>
{
    public long GetCardsBoomExtraNum(long boxId) => 0;
    public void OnGainSeasonBox(RewardData reward) { }
}
