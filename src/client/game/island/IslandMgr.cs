namespace Snoutkin.Client;

/// <summary>Has the player's own island on the main screen: beside the wheel, in the middle, or out of the way.</summary>
public sealed partial class IslandMgr : MonoSingleton<IslandMgr>
{
    /// <summary>Builds and repairs under way; each counts until its celebration is over.</summary>
    public int buildRequestCount;

    private IslandView? _selfIsland;
    private Group? _selfIslandRender;
    private IslandAssetHelper? _islandAssetHelp;

    /// <summary>From the build that completes an island until the next one has appeared. A part that is damaged before the feast is built like any other.</summary>
    public bool IsInOpendNextIslnad { get => field && (IsAcrossIsland || Global.UserData.IslandData.IsComplete); private set; }

    /// <summary>While the player moves on to the next island.</summary>
    public bool IsAcrossIsland { get; set; }

    public IslandAssetHelper? IslandAssetHelper { get => _islandAssetHelp; set => _islandAssetHelp = value; }

    protected override (string Name, Action<object?> Handler)[] Listeners => [(EventNames.LoginSuccess, OnLoginSuccHandler), (EventNames.NewDays, OnNewDay)];

    private static void OnNewDay(object? _)
    {
        if (Global.UserData.MiniShield.DetailObject is PropertyDetail_MiniShield shields)
            shields.hadUseNum = 0;
    }

    public IslandView? GetCurrentIsland() => _selfIsland.IsAlive() ? _selfIsland : null;
    public UIBuildButton? GetBuildButton() => _uiBuildButton.IsAlive() ? _uiBuildButton : null;

    protected override void OnEnable()
    {
        EventCenter.AddListener(EventNames.IslandDataUpdateEvent, OnIslandDataUpdateHandler);
        foreach (var (name, handler) in DiscountListeners)
            EventCenter.AddListener(name, handler);
    }

    protected override void OnDisable()
    {
        EventCenter.RemoveListener(EventNames.IslandDataUpdateEvent, OnIslandDataUpdateHandler);
        foreach (var (name, handler) in DiscountListeners)
            EventCenter.RemoveListener(name, handler);
    }

    private void OnIslandDataUpdateHandler(object? _)
    {
        if (GetCurrentIsland() is not { } island)
            return;
        island.SetIslandData(Global.UserData.IslandData);
        if (GameSceneController.Instance.CurrentSceneType == GameSceneType.Island)
            island.ShowRepairButtons();
    }

    private void Show(bool isVisible) => UIManager.ToggleCanvasGroupShow(_selfIslandRender, isVisible);
}
