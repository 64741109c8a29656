namespace Snoutkin.Client;

public enum SnoutAdventurePosType { Gate = 1, Box = 2 }

public enum SnoutAdventureGateStatus { Lock = 0, Unlock = 1, Complete = 2 }

/// <summary>A stop of the voyage. What lies behind the player is complete, where he stands is open.</summary>
public abstract class SnoutAdventureStepItemData(int index, int type, int id)
{
    private SnoutAdventureGateStatus _status;

    /// <summary>From 0.</summary>
    public int Index { get; } = index;
    public SnoutAdventurePosType Type { get; } = (SnoutAdventurePosType)type;
    public int Id { get; } = id;

    public SnoutAdventureGateStatus Status
    {
        get
        {
            if (SnoutAdventureMgr.Instance.AdventureData is { } adventure && Index <= adventure.CurPos)
                _status = Index < adventure.CurPos ? SnoutAdventureGateStatus.Complete : SnoutAdventureGateStatus.Unlock;
            return _status;
        }
        set => _status = value;
    }
}

/// <summary>The way to an island that wants to be built.</summary>
public sealed class SnoutAdventureGateItemData(int index, int type, int id) : SnoutAdventureStepItemData(index, type, id)
{
    public int OrbelleId => Id;
    public string OrbelleName => "";
}

public sealed class SnoutAdventureTreasureBoxData(int index, int type, int id) : SnoutAdventureStepItemData(index, type, id)
{
    public List<RewardItemData> Rewards { get; } = [];

    /// <summary>From 1, the plainest, to 3.</summary>
    public int BoxType { get; set; } = 1;
}

/// <summary>A part of the voyage's island: what stands, and what the next step costs.</summary>
public sealed class SnoutAdventureBuildItemData
{
    public IslandPartType PartType { get; init; }
    public int IslandId { get; init; }
    public int Lv { get; set; }
    public IslandPartSt St { get; set; }
    public long Money { get; init; }

    public string SpriteName => $"{(int)PartType}_{Lv}_0";
    public bool IsComplete => Lv == IslandPartData.MaxLevel && St != IslandPartSt.Broken;
    public bool IsNeedRepair => Lv >= 1 && St == IslandPartSt.Broken;
    public bool IsEnoughMoney => Global.UserData.Money.Value >= Money;
}

/// <summary>A purchase on the voyage's island has come to its end.</summary>
/// <param name="partData">The part as it was before.</param>
public sealed record SnoutAdventureFinishBuildOrRepairEventData(bool isSucc, IslandPartData partData);
