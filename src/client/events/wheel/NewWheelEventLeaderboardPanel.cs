/*
 * Fills the ranking panel in two steps: the config tables are requested if they are missing, then
 * the ranking itself. The order matters because Read looks up each row's prizes in the reward
 * table.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Who has the most points in the wheel-score event.</summary>
public sealed class NewWheelEventLeaderboardPanel : GameLeaderboardPanel
{
    protected override ActivityData? _actData => ActivityCenterMgr.Instance.GetActivityData(ActivityName.NewWheelEvent);

    protected override IEnumerator GetData()
    {
        var events = NewWheelEventMgr.Instance;
        if (events.WheelEventScoreConfigAry == null)
            yield return events.RequestConfig();
        yield return events.GetWheelScoreRank(rsp =>
        {
            // The panel may be gone by the time the answer comes. A failed answer passes on the
            // list already held.
            if (this.IsAlive())
                OnGetRankHandle(rsp is { Head: null or { Code: 0 } } ? Read(rsp) : _list);
        });
    }

    private static List<RankItemData> Read(WheelScoreRankRsp rsp)
    {
        var prizes = NewWheelEventMgr.Instance.GetRankRewardList();
        var list = new List<RankItemData>();
        // Rows are skipped when the UID is not made of plain digits or exceeds an int; signs and
        // spaces fail too. A rank without a prize row gets an empty reward list.
        foreach (var row in rsp.List)
            if (int.TryParse(row.UID, NumberStyles.None, CultureInfo.InvariantCulture, out int uid))
                list.Add(new RankItemData(row.Rank, PlayerOf(uid, row), row.Score) { rewards = prizes.Find(prize => prize.rank == row.Rank)?.rewards ?? [] });
        return list;
    }

    private static PlayerBaseData PlayerOf(int uid, WheelScoreRankInfo row) => new()
    {
        Uid = uid, Name = row.Name, StarNum = row.Star, Sex = row.IsWomen ? SexClassify.Sex.female : SexClassify.Sex.male, IsSVIP = row.IsSvip,
        IsVip = row.IsVip, HeadDefaultId = row.CurPicture, HeadUrl = row.FBPicture, PicFrameId = (int)row.AvatarFrame,
    };
}
