/*
 * Keeps one member's standing in the clan together with the player's general data in baseData. The
 * constructor and later refreshes share SetData, which overwrites the fields in place, so holders
 * of the object see the new values.
 */
namespace Snoutkin.Client;

/// <summary>One member as the clan sees it.</summary>
public sealed class ClanMemberInfoData
{
    public ClanMemberInfoData(Pb.TribeMemberItem item) => SetData(item);

    public int position { get; set; }
    public int contribution { get; private set; }

    /// <summary>Activeness given to the clan.</summary>
    public int today { get; set; }
    public int week { get; set; }
    public int joinTime { get; private set; }
    public int online { get; private set; }

    /// <summary>Seconds since the last login.</summary>
    public int lasttime { get; private set; }
    public int isSubscribed { get; private set; }
    public int limitScore { get; private set; }
    public int todayRankScore { get; private set; }
    public int weekRankScore { get; private set; }
    public PlayerBaseData baseData { get; } = new();

    public void SetData(Pb.TribeMemberItem item)
    {
        (position, contribution) = (item.position, unchecked((int)item.contribution));
        (today, week) = (unchecked((int)item.today), unchecked((int)item.week));
        (joinTime, online, lasttime) = (unchecked((int)item.joinTime), item.online, unchecked((int)item.lasttime));
        // A message without basicInfo leaves isSubscribed and the player data from an earlier call
        // as they were.
        if (item.basicInfo is { } player)
        {
            isSubscribed = player.isSubscribed;
            baseData.SetPlayerData(player);
        }
        // Stands outside the branch and after SetPlayerData, so that baseData carries the clan
        // position whether or not basicInfo came.
        baseData.FamilyPosition = position;
        limitScore = unchecked((int)item.limitScore);
        (todayRankScore, weekRankScore) = (unchecked((int)item.todayRankScore), unchecked((int)item.weekRankScore));
    }
}
