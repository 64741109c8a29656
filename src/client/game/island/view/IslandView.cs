/*
 * Holds the island's parts, buttons and data and ties its life to its assets. Awake collects a
 * view and a button for each part type, and CreateIsland makes an island from the prefab and gives
 * it first the asset helper, then the data. SetIslandData passes each part's data to its view and
 * button and brings shields, flag and icons up to date; RefreshIsland does the same with the data
 * already there. OnDestroy gives back what was loaded.
 */
namespace Snoutkin.Client;

/// <summary>An island on the screen: the player's own, a target, or one on the map. It shows what its data says.</summary>
public sealed partial class IslandView : Component
{
    /// <summary>
    /// Ordered by enum value. PartView and PartButton count on this, and on values that run from 1
    /// without a gap.
    /// </summary>
    private static readonly string[] PartNames = Enum.GetNames<IslandPartType>();

    [Child("Container/MainZone")] private Node _mainZone = null!;
    [Child("Container/Flag/FlagPole")] private Node _flagPoleTrans = null!;
    [Child("Container/Flag/FlagCloth")] private Image _flagClothImage = null!;
    private readonly List<IslandPartView> _islandPartList = [];
    private readonly List<IslandPartButton> _islandPartButtonList = [];
    /// <summary>
    /// Everything in here is unloaded in OnDestroy.
    /// </summary>
    private readonly List<GameAssetRequest> _requestList = [];
    private IslandAssetHelper? _islandAssetHelper;
    private IslandData? _islandData;
    private IslandAnimatMaker _islandAnimatMaker = null!;

    private Node FlagCloth => _flagClothImage.Node;

    public IslandAssetHelper? AssetHelper => _islandAssetHelper;
    public IslandData? Data => _islandData;

    protected override void Awake()
    {
        _islandAnimatMaker = Node.Add<IslandAnimatMaker>();
        foreach (string name in PartNames)
        {
            // The prefab must have a node with the name of each part and one with "Btn" before it;
            // both lists are filled in the same order.
            _islandPartList.Add(Node.Find("Container/" + name)!.Get<IslandPartView>()!);
            var button = Node.Find("Container/Btn" + name)!.Get<IslandPartButton>()!;
            button.SetButtonClickCallback(OnPartButtonClick);
            button.Node.SetActive(false);
            _islandPartButtonList.Add(button);
        }
        // The fireworks are fetched ahead only when the player is on the highest island. Elsewhere
        // ShowFirework loads them when it needs them.
        if (Global.UserData.IslandData?.IslandId == Global.UserData.MaxIsland)
            _loadFrieworkCor = StartRoutine(LoadFireworkPrefab());
        this.Hear(EventNames.InstallMiniShield, OnInstallMiniShield);
        this.Hear(EventNames.PlayerFlagChaned, OnPlayerFlagChaned);
    }

    /// <summary>Nothing, when the island's art has not come.</summary>
    public static IslandView? CreateIsland(IslandAssetHelper assetHelper, IslandData islandData, Node? parent = null)
    {
        if (assetHelper.IslandPrefab?.Create(parent ?? Stage.Root).Get<IslandView>() is not { } view)
        {
            Debug.LogError("create island fail. assetHelper IslandPrefab not exist.");
            return null;
        }
        // Must come before the data: SetIslandData makes the parts draw themselves, and a part
        // without a helper loads no picture.
        view.SetIslandAssetHelp(assetHelper);
        view.SetIslandData(islandData);
        return view;
    }

    /// <summary>The loader now belongs to the view and ends with it.</summary>
    public void SetIslandAssetHelp(IslandAssetHelper assetHelper)
    {
        _islandAssetHelper = assetHelper;
        foreach (var part in _islandPartList)
            part.SetAssetHelper(assetHelper);
    }

    public void SetIslandData(IslandData islandData)
    {
        _islandData = islandData;
        // The shorter list sets the limit, so data without a view is passed over. The data has to
        // be in the order of the types, because a view is later found by type and not by its data.
        for (int i = 0; i < Math.Min(islandData.PartDataList.Count, _islandPartList.Count); i++)
        {
            var part = islandData.PartDataList[i];
            _islandPartList[i].SetIslandPartData(part);
            _islandPartButtonList[i].SetIslandPartData(part);
            // On other islands no standing shields are shown.
            if (islandData.IsSelf)
                MatchMiniShield(_islandPartList[i], part);
        }
        SetFlag();
        if (islandData.IsSelf)
            SetButtonsRepairStatus();
    }

    public void RefreshIsland()
    {
        if (_islandData != null)
            SetIslandData(_islandData);
    }

    /// <summary>
    /// Without data an island counts as empty and not complete.
    /// </summary>
    public bool IsEmpty() => _islandData?.IsEmpty ?? true;
    public bool IsComplete() => _islandData?.IsComplete ?? false;

    /// <summary>
    /// Type 1 is at index 0; a type of 0 would throw.
    /// </summary>
    private IslandPartView PartView(IslandPartType type) => _islandPartList[(int)type - 1];
    private IslandPartButton PartButton(IslandPartType type) => _islandPartButtonList[(int)type - 1];

    protected override void OnDestroy()
    {
        // The island can go while a site is still running, and then no StopBuild comes to end the
        // loop.
        if (_buildAudioId != 0)
            AudioPlayer.StopAudio(_buildAudioId);
        _islandAssetHelper?.Unload();
        _islandAssetHelper = null;
        foreach (var request in _requestList)
            request.Unload();
        _requestList.Clear();
        // This request is kept in its own field and not in the list, so it is unloaded separately.
        _fireworkRequest?.Unload();
    }
}
