namespace Snoutkin.Client;

public sealed class SeasonCardMgr : MonoSingleton<SeasonCardMgr>
{
    public bool IsSeasonCard(long groupId) => groupId > 10000;
}
