/*
 * Holds a clan as the server's reply describes it, and works out level and progress from its
 * activeness. The constructor copies the reply, reads the members and looks up what the level
 * needs in ClanMgr's level table. Setting one of the three amounts raises its event, and reading
 * the members also updates the player's clan details in Global.UserData.
 */
namespace Snoutkin.Client;

/// <summary>A clan with its members. Windows hear of the amounts that change while they are open.</summary>
public sealed class ClanData
{
    private const int Endless = -1;
    private const int LevelsWithoutTable = 5;

    private long _activeness, _contribution, _clanLimitTimeScore;

    public ClanData() { }

    public ClanData(Pb.TribeInfoRsp reply)
    {
        (isSigned, isDemoted, familyId, name) = (reply.isSigned, reply.isDemoted, reply.familyID, reply.name);
        (patriarchName, patriarchUid, creator) = (reply.patriarchName, reply.patriarchUid, reply.creator);
        // Icons count from 1, so a 0 from the server becomes 1.
        icon = Math.Max(1, reply.icon);
        // Set through the property, so building a clan already raises the event when the amount
        // isn't 0.
        Activeness = reply.activeness;
        (joinOp, joinStar, notice, srvTime) = (reply.joinOp, reply.joinStar, reply.notice, reply.srvTime);
        (recruited, Level) = (reply.recruited, reply.level);
        (Contribution, ClanLimitTimeScore) = (reply.contribution, reply.limitScore);
        (rank, kicking, maxKicking) = (reply.rank, reply.kicking, reply.maxKicking);
        // Needs icon and name to be set, as it copies them to the user's data; the next call
        // likewise needs Level.
        ParseMemberList(reply.memberList);
        SetUpgradeActiveness();
    }

    /// <summary>The player has signed in to the clan today.</summary>
    public bool isSigned { get; set; }
    public int isDemoted { get; }
    public long familyId { get; }
    public string name { get; set; } = "";
    public string patriarchName { get; } = "";
    public long patriarchUid { get; }
    public long creator { get; }
    public int icon { get; set; } = 1;

    /// <summary>2 lets players in directly.</summary>
    public int joinOp { get; set; }
    public int joinStar { get; set; }
    public string notice { get; set; } = "";
    public long srvTime { get; }
    public int recruited { get; set; }
    public int memNum => memberList.Count;
    public int Level { get; set; }
    public int rank { get; }
    public int totalStar { get; private set; }
    public List<ClanMemberInfoData> memberList { get; } = [];
    public int kicking { get; }
    public int maxKicking { get; }

    /// <summary>What fills the present level; -1 on the last one.</summary>
    public long UpgradeActiveness { get; private set; }

    public long Activeness { get => _activeness; set => Change(ref _activeness, value, EventNames.ClanActivenessChangeEvent); }

    /// <summary>The player's own points, for the clan's store.</summary>
    public long Contribution { get => _contribution; set => Change(ref _contribution, value, EventNames.ContributeChangeEvent); }
    public long ClanLimitTimeScore { get => _clanLimitTimeScore; set => Change(ref _clanLimitTimeScore, value, EventNames.ClanLimitTimeScoreChangeEvent); }

    public static int maxMem => ClanMgr.Instance.Config.MaxNumber;

    private static List<Pb.FamilyNewLevelConfig>? Levels => ClanMgr.Instance.FamilyLevelConfigAry?.ary;
    /// <summary>
    /// Until the level table is loaded, 5 levels are assumed.
    /// </summary>
    public static int MaxLevel => Levels?.Count ?? LevelsWithoutTable;

    /// <summary>What was gained within the present level. Counting it finds the level, too.</summary>
    public long CurLevelActiveness => CountCurrentLevelActiveness();

    public ClanMemberInfoData? Self => memberList.Find(static member => member.baseData.Uid == Global.UserData.Uid);

    /// <summary>
    /// The field is written before the event goes out, so listeners that read the property see the
    /// new amount. Setting an equal value raises nothing.
    /// </summary>
    private static void Change(ref long field, long value, string eventName)
    {
        if (field == value)
            return;
        field = value;
        EventCenter.Invoke(eventName, value);
    }

    public void ParseMemberList(List<Pb.TribeMemberItem> members)
    {
        memberList.Clear();
        memberList.AddRange(members.Select(static item => new ClanMemberInfoData(item)));
        // If the player isn't among the members, the user's data stay as they were.
        if (Self is { } self)
            (Global.UserData.FamilyPosition, Global.UserData.FamilyIcon, Global.UserData.FamilyName) = (self.position, icon, name);
        totalStar = memberList.Sum(static member => member.baseData.StarNum);
    }

    /// <summary>
    /// Gives -1 if the table is missing, has no row for this level, or has -1 in that row. It
    /// doesn't follow Level by itself and has to be called after a change.
    /// </summary>
    public void SetUpgradeActiveness() => UpgradeActiveness = Levels?.Find(row => row.level == Level)?.maxContribution ?? Endless;

    /// <summary>
    /// Pays for one level after another and returns the rest, writing Level on the way. With rows
    /// of 100, 200 and -1, an activeness of 250 pays 100, reaches level 2 and returns 150; 350
    /// reaches level 3 and returns 50. The rows must be in order of level.
    /// </summary>
    public long CountCurrentLevelActiveness()
    {
        Level = 1;
        long left = Activeness;
        foreach (var row in Levels ?? [])
        {
            // Reached only when the rows before it are filled; the next check then skips this row,
            // so nothing is taken off for it.
            if (row.maxContribution == Endless)
                Level = MaxLevel;
            if (row.maxContribution <= 0)
                continue;
            if (left < row.maxContribution)
                break;
            left -= row.maxContribution;
            Level++;
        }
        return left;
    }
}
