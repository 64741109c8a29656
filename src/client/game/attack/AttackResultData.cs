using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>How an attack ended, as the server says.</summary>
public sealed class AttackResultData
{
    public AttackResultData(JToken? reply, AttackTargetData target)
    {
        int ret = JsonUtils.GetRequestRet(reply);
        remainShieldNum = target.ShieldNum = JsonUtils.GetInt(reply, "shield");
        AttackTargetData = target;
        Multiple = JsonUtils.GetInt(reply, "maxFire");
        IsBlocked = ret == 0;
        AttackRewardMoney = JsonUtils.GetLong(reply, "reward");
        TongjiRewardMoney = JsonUtils.GetLong(reply, "tongjiReward");
        SiteUid = JsonUtils.GetString(reply, "siteuid");
        WantedBy = JsonUtils.GetString(reply, "srcname");
        DefensePetId = JsonUtils.GetInt(reply, "petId");
        AttackPetId = JsonUtils.GetInt(reply, "attackPetId");
        AttackPetAddMoney = JsonUtils.GetLong(reply, "attackPetAddMoney");
        HasShield = JsonUtils.GetInt(reply, "hasShield") == 1;
        HasMiniShield = JsonUtils.GetInt(reply, "mini") == 1;
        AnotherBuilding = JsonUtils.GetInt(reply, "anotherBuilding");
        ShieldSkinId = JsonUtils.GetInt(reply, "shieldSkinId", 1);
        PetCurrentEnergy = JsonUtils.GetJson(reply, "currentEnergy") is { } energy ? JsonUtils.ToInt(energy) : null;
        IsPenetrate = AttackPetId == PetIds.Dragon && (ret == 1 && target.ShieldNum > 0 || ret == 0 && HasMiniShield);
    }

    /// <summary>When the server said so, see <see cref="LastWord"/>.</summary>
    public long Word { get; } = UserPropertyData.NextWord();

    public AttackTargetData? AttackTargetData { get; }
    public IslandPartType IslandPartType { get; set; } = IslandPartType.Scenery;
    public int Multiple { get; set; } = 1;

    /// <summary>A shield of whatever kind has stopped the shell.</summary>
    public bool IsBlocked { get; set; }

    /// <summary>The part was broken before this hit.</summary>
    public bool IsDestroyed { get; set; }
    public long AttackRewardMoney { get; set; }

    /// <summary>Paid for a wanted player, and who put the price on them.</summary>
    public long TongjiRewardMoney { get; set; }
    public string WantedBy { get; } = "";

    /// <summary>All that the shot has brought.</summary>
    public long Haul => AttackRewardMoney + AttackPetAddMoney + TongjiRewardMoney;
    public string SiteUid { get; } = "";

    public bool HasShield { get; }
    public bool HasMiniShield { get; set; }

    /// <summary>Shields that the target has left.</summary>
    public int remainShieldNum;
    public int ShieldSkinId { get; } = 1;

    /// <summary>The pet that guards the target, and the one that acted; 0 for none.</summary>
    public int DefensePetId { get; set; }
    public int AttackPetId { get; set; }
    public long AttackPetAddMoney { get; set; }

    /// <summary>The dragon's fire went through a shield.</summary>
    public bool IsPenetrate { get; set; }
    public bool IsDefensedByPet => AttackPetId == PetIds.Elephant;

    /// <summary>A second part that the bear has hit; 0 for none.</summary>
    public int AnotherBuilding { get; }
    public bool IsAnotherBuildingDestroyed { get; set; }
    public bool IsAnotherBuildingDamaged { get; set; }

    /// <summary>Of the pet that was sent along, if the server tells.</summary>
    public int? PetCurrentEnergy { get; }

    /// <summary>Compares with the island as it was before the hit.</summary>
    public void SetParts(IslandPartType partType, IslandData? island)
    {
        IslandPartType = partType;
        IsDestroyed = island?.GetIslandBuildPartItem((int)partType)?.IsBroken ?? false;
        if (AnotherBuilding <= 0 || island?.GetIslandBuildPartItem(AnotherBuilding) is not { } other)
            return;
        IsAnotherBuildingDestroyed = other.St == IslandPartSt.Broken;
        IsAnotherBuildingDamaged = other is { Lv: 0, St: IslandPartSt.Normal };
    }
}
