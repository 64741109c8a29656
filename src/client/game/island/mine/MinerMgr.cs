namespace Snoutkin.Client;

/// <summary>The gold mine: miners dig on the islands that the player has left behind, and fill one box.</summary>
public sealed partial class MinerMgr : MonoSingleton<MinerMgr>
{
    private readonly MinerData _minerData = new();

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.EnterMainScene, OnEnterMainScene),
        (EventNames.AnswerLost, _ => StartRoutine(RequestMinerGoldData())),
        (EventNames.ConfigChangeEvent, OnConfigChange),
    ];

    /// <summary>Whether there is an island behind the player on which another miner can be paid.</summary>
    public bool IsCanUpgradeMiner => _minerData.IsCanUpgradeMiner && GetCurIslandId() < Global.UserData.IslandData.IslandId;
    public bool IsMoneyBoxFull => _minerData.IsMoneyBoxFull;

    private void OnEnterMainScene(object? _) => StartRoutine(LoadMinerData());
    private void OnConfigChange(object? _) => _minerData.ForgetConfigs();

    public MinerData GetMinerData() => _minerData;

    /// <summary>The first island behind the player where a miner can be paid; without one, the island where the player is.</summary>
    public int GetCurIslandId()
    {
        int current = Global.UserData.IslandData.IslandId;
        if (!ModuleUnlockMgr.Instance.IsUnlocked(UnlockModuleName.Miner))
            return current;
        for (int id = 1; id < current; id++)
        {
            if (_minerData.GetIslandMinerData(id) is not { } island)
                break;
            if (island.NextItem is { } next && next.Price <= Global.UserData.Money.Value)
                return id;
        }
        return current;
    }
}
