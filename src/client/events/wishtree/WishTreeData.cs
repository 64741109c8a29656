namespace Snoutkin.Client;

/// <summary>A number of wishes at which something is given.</summary>
public class WishTimesRewardBase : RewardTargetData
{
    public int ID;

    /// <summary>The reward has been taken.</summary>
    public bool Status;
    public long WishTimes;
    public List<RewardItemData> Rewards = [];

    /// <summary>The player may take it, or has taken it.</summary>
    public bool IsReach;
}

public sealed class PersonWishTimesReward : WishTimesRewardBase
{
    public PersonWishTimesReward(Tarnwick.Com.Orbelle.Proto.PersonWishTimesReward info) => (ID, Status, WishTimes, IsReach) = (info.ID, info.Status, info.WishTimes, true);
}

/// <summary>A milestone of all players together, with the one who has won it.</summary>
public sealed class StaffWishTimesReward : WishTimesRewardBase
{
    public StaffWishTimesReward(Tarnwick.Com.Orbelle.Proto.StaffWishTimesReward info)
    {
        (ID, Status, WishTimes, UID, Player, Photo, PicFrameId) = (info.ID, info.Status, info.WishTimes, info.UID, info.Player, info.Photo, info.PictureFrameID);
        IsReach = IsMine;
        Rewards = [.. info.Rewards.Select(static reward => new RewardItemData(reward))];
        Debug.Log(StringUtils.Format("[StaffWishTimesReward] {0}", Rewards.Count));
    }

    public string UID { get; set; }
    public string Player { get; set; }

    /// <summary>An address, or the number of a built-in picture.</summary>
    public string Photo { get; set; }
    public long PicFrameId { get; }

    public bool IsMine => UID.Length > 0 && UID == Global.UserData.Uid.ToString();
}

/// <param name="id">The milestone.</param>
/// <param name="type">Whose it is.</param>
public sealed record WishTreeUpdateParams(int id, WishTreeTargetType type);

/// <summary>What the server has told about the tree. The lists stay the same objects.</summary>
public sealed class WishTreeData
{
    public WishTreeData() { }
    public WishTreeData(WishTreeInfoRsp rsp) => Parse(rsp);

    /// <summary>Today's free wish balls have not been taken.</summary>
    public bool IsDailyFirst { get; set; }
    public long WishBall { get; set; }
    public long StaffWishTimes { get; set; }
    public long PersonWishTimes { get; set; }

    /// <summary>Everything that the player's wishes have brought.</summary>
    public List<RewardItemData> Rewards { get; } = [];
    public List<PersonWishTimesReward> PersonList { get; } = [];
    public List<StaffWishTimesReward> StaffList { get; } = [];

    /// <summary>The products that are wish balls: to buy, and for free.</summary>
    public List<string> Pids { get; } = [];

    public void Parse(WishTreeInfoRsp rsp)
    {
        (IsDailyFirst, WishBall, StaffWishTimes, PersonWishTimes) = (rsp.IsDailyFirst, rsp.WishBall, rsp.StaffWishTimes, rsp.PersonWishTimes);
        Fill(Pids, rsp.Pids);
        ParseWishReward(rsp.DrawRewards);
        Fill(PersonList, rsp.Person.Select(static info => new PersonWishTimesReward(info)));
        ParseStaffReward(rsp.Staff);
    }

    public void ParseWishReward(IEnumerable<Reward> rewards) => Fill(Rewards, rewards.Select(static reward => new RewardItemData(reward)));

    public void ParseStaffReward(IEnumerable<Tarnwick.Com.Orbelle.Proto.StaffWishTimesReward> winners) =>
        Fill(StaffList, winners.Select(static info => new StaffWishTimesReward(info)));

    private static void Fill<T>(List<T> list, IEnumerable<T> items)
    {
        list.Clear();
        list.AddRange(items);
    }
}
