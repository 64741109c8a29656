namespace Snoutkin.Client;

public static class WishTreeRules
{
    /// <summary>How much of a bar is full whose milestones all stand as far from one another. 0 to 1.</summary>
    /// <param name="all">Every milestone, also those of other pages.</param>
    /// <param name="first">Where the page begins.</param>
    /// <param name="count">How many milestones the page has.</param>
    /// <param name="reached">How many of them are reached.</param>
    /// <param name="wishes">What has been wished so far.</param>
    public static float Filling(List<WishTimesRewardBase> all, int first, int count, int reached, long wishes)
    {
        if (reached >= count)
            return 1;
        int at = first + reached;
        long last = at > 0 ? all[at - 1].WishTimes : 0, way = Math.Max(1, all[at].WishTimes - last);
        return (reached + Math.Clamp((float)(wishes - last) / way, 0, 1)) / count;
    }
}
