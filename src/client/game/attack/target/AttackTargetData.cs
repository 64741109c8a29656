using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Which list a target stands in.</summary>
public enum AttackTargetType { Unknow = 0, Random = 1, Revenge = 2, Friend = 3 }

/// <summary>Why an island is asked for. An attack uses only the first four.</summary>
public enum ServerAttackType { Random = 0, Revenge = 1, Friend = 2, Wanted = 3, FFriend = 4, StarComp = 5, CheckIsland = 6 }

/// <summary>A player whose island can be attacked.</summary>
public sealed class AttackTargetData
{
    public AttackTargetData(JToken? entry, AttackTargetType type)
    {
        Type = type;
        Uid = JsonUtils.GetInt(entry, "uid");
        AttackCount = JsonUtils.GetInt(entry, "attack");
        StealCount = JsonUtils.GetBool(entry, "steal") ? 1 : 0;
        StealMoney = JsonUtils.GetLong(entry, "stealMoney");
        SrcUid = JsonUtils.GetLong(entry, "srcuid");
        SrcName = JsonUtils.GetString(entry, "srcname");
        EmptyFlag = JsonUtils.GetInt(entry, "flag") == 0;
        FamilyId = JsonUtils.GetLong(entry, "familyId");
        FamilyIcon = JsonUtils.GetLong(entry, "familyIcon");
        FamilyName = JsonUtils.GetString(entry, "familyName");
        ShieldSkinID = JsonUtils.GetInt(entry, "shieldSkinId", 1);
        PlayerData = new PlayerBaseData(entry);
    }

    public int Uid { get; set; }
    public AttackTargetType Type { get; set; }
    public ServerAttackType ServerAttackType { get; set; }
    public PlayerBaseData PlayerData { get; set; } = new();

    /// <summary>Missing until the server has been asked; the random target brings it along.</summary>
    public IslandData? IslandData { get; private set; }

    /// <summary>How often they attacked the player, whether they raided, and what they took.</summary>
    public int AttackCount { get; set; }
    public int StealCount { get; set; }
    public long StealMoney { get; set; }

    /// <summary>There is a warrant on them, issued by this player.</summary>
    public bool IsWanted { get; set; }
    public long SrcUid { get; set; }
    public string SrcName { get; set; } = "";

    /// <summary>The kind of the warrant; the small one while it is empty.</summary>
    public string WantedPropss { get; set; } = "";

    /// <summary>Nothing stands on their island.</summary>
    public bool EmptyFlag { get; set; }

    /// <summary>Known after an attack.</summary>
    public int ShieldNum { get; set; }
    public int ShieldSkinID { get; set; } = 1;

    public long FamilyId { get; set; }
    public long FamilyIcon { get; set; }
    public string FamilyName { get; set; } = "";

    public void SetIslandData(IslandData islandData) => IslandData = islandData;
}
