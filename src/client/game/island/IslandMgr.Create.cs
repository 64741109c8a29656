/*
 * Creates the small island beside the wheel, the build button and the invisible button that leads
 * to the island, and exchanges the island when the player moves on. One loader, _islandAssetHelp,
 * serves both early loading and creation, and is handed to the view made from it. CreateNewIsland
 * keeps the old view until its successor exists. If the pictures fail to load,
 * CreateNewIslandLater goes on trying in the background and makes the exchange at a quiet moment.
 */
using System.Collections;

namespace Snoutkin.Client;

// What stands on the scene layer for the island.
public sealed partial class IslandMgr
{
    private const float SmallScale = .4f;
    private static readonly Vec2 BesideWheel = new(240, -248);

    private UIBuildButton? _uiBuildButton;
    private Button? _switchToIslandButton;
    private Vec2 _selfIslandOriPosition = BesideWheel;
    private Vec2 _buildBtnOriPosition;

    public IEnumerator LoadIslandAssetAndCreate(bool loadAllPart, Action<bool>? callback)
    {
        // The two buttons are made even if the island could not be loaded. The switch button comes
        // after the island because it takes its position, which is BesideWheel until an island
        // sets it.
        yield return LoadAssetAndCreateIsland(loadAllPart, callback);
        yield return CreateBuildButton();
        CreateSwitchToIslandButton();
    }

    public IEnumerator LoadIslandAsset(bool loadAllPart, Action<Template?>? callback)
    {
        // A loader already there is used again whatever island it belongs to, so whoever moves to
        // another island has to clear it first, as CreateNewIsland does.
        var loader = _islandAssetHelp ??= new IslandAssetHelper(Global.UserData.IslandData.IslandId);
        yield return loader.LoadIslandPrefab(callback);
        if (loadAllPart)
            yield return loader.LoadAllPartAsset();
    }

    public IEnumerator LoadAllPartAsset() => _islandAssetHelp?.LoadAllPartAsset() ?? Enumerable.Empty<object>().GetEnumerator();

    public IEnumerator LoadAssetAndCreateIsland(bool loadAllPart, Action<bool>? callback)
    {
        Template? template = null;
        yield return LoadIslandAsset(loadAllPart, loaded => template = loaded);
        // The callback runs after the island has been created, so on true it can already use the
        // view.
        if (template != null)
            CreateIsland(template);
        callback?.Invoke(template != null);
    }

    private void CreateIsland(Template template)
    {
        var node = template.Create(Global.Canvas.Scene.Node);
        node.SiblingIndex = 1;
        (node.Scale, node.LocalPosition) = (SmallScale, BesideWheel);
        _selfIslandOriPosition = node.LocalPosition;
        _selfIsland = node.Get<IslandView>()!;
        _selfIsland.SetIslandAssetHelp(_islandAssetHelp!);
        _selfIsland.SetIslandData(Global.UserData.IslandData);
        _selfIslandRender = node.GetOrAdd<Group>();
    }

    public IEnumerator CreateBuildButton()
    {
        var request = GameAssetsManager.LoadAsset<Template>("Assets/IslandBuild/UIBuildButton");
        yield return Wait.Until(request.IsLoadComplete);
        // If loading fails there is no build button, which is why the field is read with a null
        // test elsewhere.
        if (request.GetAsset(0) is not Template template)
            yield break;
        _uiBuildButton = template.Create<UIBuildButton>(Global.Canvas.Scene.Node);
        _uiBuildButton.Node.SetActive(false);
        _buildBtnOriPosition = _uiBuildButton.Node.LocalPosition;
    }

    /// <summary>The small island itself takes no taps: this lies over it.</summary>
    private void CreateSwitchToIslandButton()
    {
        var node = new Node("SwitchToWheelButton", Global.Canvas.Scene.Node) { SizeDelta = 180 };
        node.LocalPosition = _selfIslandOriPosition;
        node.Add<HitArea>();
        _switchToIslandButton = node.Add<Button>();
        _switchToIslandButton.OnClick += OnSwitchToIslandClick;
    }

    private static void OnSwitchToIslandClick()
    {
        // Taps count only on the wheel scene and while its buttons are enabled, so a second tap
        // after the scene has changed does nothing.
        if (GameSceneController.Instance.CurrentSceneType == GameSceneType.Wheel && GameStateMgr.Instance.WheelButonEnabled)
            CoroutineProxy.Start(GameSceneController.Instance.SwitchWheelToIsland());
    }

    /// <summary>The control between wheel and island that leads to the other one.</summary>
    internal Node? WayTo(GameSceneType scene) => scene switch
    {
        GameSceneType.Wheel => _uiBuildButton?.BackButton,
        GameSceneType.Island => _switchToIslandButton?.Node,
        _ => null,
    };

    public void ShowSwitchToIslandButton() => _switchToIslandButton?.Node.SetActive(true);
    public void HideSwitchToIslandButton() => _switchToIslandButton?.Node.SetActive(false);

    /// <summary>Puts the player's present island in the place of the old one, which stays until the new one is there.</summary>
    public IEnumerator CreateNewIsland()
    {
        // Fetched before loading, because CreateIsland puts the new view into _selfIsland.
        var old = GetCurrentIsland();
        // Each view ends its own loader, so the new one must not stand on it.
        if (_islandAssetHelp != null && (_islandAssetHelp == old?.AssetHelper || _islandAssetHelp.IslandId != Global.UserData.IslandData.IslandId))
            _islandAssetHelp = null;
        bool isCreated = false;
        // A loader filled ahead of time for the present island survives the test above and is used
        // here. One for island 4 is dropped once the player is on 5.
        yield return LoadAssetAndCreateIsland(false, created => isCreated = created);
        if (!isCreated || GetCurrentIsland() is not { } island)
        {
            // The old ground stays for the time being, but what was built on it is gone.
            old?.SetIslandData(Global.UserData.IslandData);
            StartRoutine(CreateNewIslandLater());
            yield break;
        }
        // CreateIsland always puts the view small beside the wheel, but the old one may stand
        // elsewhere in another size, so its scale and position are copied before it is destroyed.
        if (old.IsAlive())
        {
            (island.Node.Scale, island.Node.LocalPosition) = (old.Node.Scale, old.Node.LocalPosition);
            old.Node.Destroy();
        }
        island.HideFlag();
    }

    /// <summary>
    /// True when no journey to another island, build or open view is in the way and the game is at
    /// play or on the island, so that the ground is not exchanged in the middle of an action.
    /// </summary>
    private bool IsBetweenMoves => !IsAcrossIsland && buildRequestCount == 0 && PhysicalBtnBack.IsViewFree
        && (TaskPredicate.GameSceneAtPlay() || TaskPredicate.GameSceneAtIsland());

    /// <summary>Its pictures could not be fetched. When they are here it takes its place.</summary>
    private IEnumerator CreateNewIslandLater()
    {
        do
        {
            // Loading has only just failed, so the wait comes before each try. The loop ends only
            // when the prefab is there.
            yield return Yielders.GetWaitForSeconds(10);
            yield return LoadIslandAsset(false, null);
        }
        while (_islandAssetHelp?.IslandPrefab == null);
        yield return Wait.Until(() => IsBetweenMoves);
        // Another call may have put up the right island during the wait, and creating it again
        // would only replace it with itself.
        if (GetCurrentIsland()?.AssetHelper?.IslandId == Global.UserData.IslandData.IslandId)
            yield break;
        // The loader filled above fits the present island and belongs to no view yet, so
        // CreateNewIsland keeps it. Update and flag follow because they concern the new view.
        yield return CreateNewIsland();
        OnIslandDataUpdateHandler(null);
        yield return ShowFalgAnimator(null);
    }
}
