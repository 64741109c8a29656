/*
 * Builds the world map from the player's data and loads island pictures as they come into reach.
 * OnAwake builds lines and islands once; OnOpen resets the positions and, when opened with true,
 * rebuilds them for the step to a new island. It leaves the scroll view above the screen, from
 * where PlayEnterAnimat brings it in. Scrolling moves the background clouds and looks for further
 * pictures to load. The window is left through the back button, the switch to the mine or the end
 * of the step.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>All islands along one way, from the first to a place after the last.</summary>
public sealed partial class MapView : UIWin
{
    private const string MapType = "map";
    private const float RightMargin = 300, CloudShare = .35f;

    [Child("Scroll")] private ScrollView _scrollRect = null!;
    [Child("Scroll/Backdrop")] private Node _backdrop = null!;
    [Child("Scroll/Content")] private Node _content = null!;
    [Child("Scroll/Content/Way/Lines")] private Node _lineTrans = null!;
    [Child("Scroll/Content/Way/Islands")] private Node _islandTrans = null!;
    [Child("Scroll/Content/Way/IslandNode")] private Template _islandNodePrefab = null!;
    [Child("Back")] private Button _btnBack = null!;
    [Child("Switch")] private MapMinerSwitchButton _btnSwitch = null!;
    [Child("Clouds")] private Node _cloundTrans = null!;
    private readonly List<Image> _mapLineImageList = [];
    private readonly List<MapIslandNode> _mapIslandNodeList = [];
    /// <summary>
    /// The content's place at the last scroll, from which OnScroll gets the distance moved.
    /// </summary>
    private float _lastContentX;
    /// <summary>
    /// While _isInOpenNewIsland is set, the saved island is already the new one but the map still
    /// shows the player on the island before it.
    /// </summary>
    private bool _prepareExit, _isInOpenNewIsland;

    public SpriteAtlas? _mapAtlas { get; set; }

    private static int CurrentIsland => Global.UserData.IslandData.IslandId;
    private static float Height => Global.CanvasSize.Y;

    protected override void OnAwake()
    {
        base.OnAwake();
        _btnBack.OnClick += static () => CoroutineProxy.Start(GameSceneController.Instance.ExitMapOrMiner(false));
        _btnSwitch.SetBtnClickCallback(OnSwitchToMiner);
        _scrollRect.OnValueChanged = _ => OnScroll();
        CreateView();
    }

    protected override void OnWinEnable()
    {
        base.OnWinEnable();
        // Button, back button and clouds stay hidden until PlayEnterAnimat shows them, each by its
        // own conditions.
        _btnSwitch.Node.SetActive(false);
        _btnBack.Node.SetActive(false);
        _cloundTrans.SetActive(false);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        Node.SetAsFirstSibling();
        _prepareExit = false;
        _isInOpenNewIsland = openParams is true;
        (_lineTrans.LocalPosition, _islandTrans.LocalPosition) = (Vec2.Zero, Vec2.Zero);
        // PlayOpenNewIslandExit leaves the scroll view shrunk to .3.
        _scrollRect.Node.Scale = 1;
        DevicePrefs.SetString(PrefsKeys.LastEnterMapOrMinerType, MapType);
        // Has to follow the reset of both layers, because the middle of the screen is measured in
        // the island layer's space.
        if (_isInOpenNewIsland)
            ShowWayToNewIsland();
        _scrollRect.Node.AnchoredPosition = (0, Height);
        _btnSwitch.SetRedDot(MinerMgr.Instance.IsCanUpgradeMiner);
    }

    private void CreateView()
    {
        _lineTrans.DestroyChildren(now: true);
        _islandTrans.DestroyChildren(now: true);
        // The lists go together with the nodes, since IslandAt and the check for pictures would
        // otherwise reach destroyed ones.
        _mapLineImageList.Clear();
        _mapIslandNodeList.Clear();
        int last = Global.UserData.MaxIsland;
        // One place more than there are islands: with MaxIsland 20 there are 20 lines and 21
        // nodes, the last being the final place.
        for (int k = 1; k <= last + 1; k++)
        {
            if (k <= last)
                AddLine(k);
            AddIsland(k, last);
        }
        // The player's head stands above the neighbours.
        IslandAt(CurrentIsland)?.Node.SetAsLastSibling();
        // The last node sets the width: if it stands at 1764.5, the content is 2064.5 wide.
        _content.Width = _mapIslandNodeList[^1].Node.LocalPosition.X + RightMargin;
        CheckIslandNodeAndLoadThumb();
    }

    private void AddLine(int k)
    {
        var line = new Node("Line" + k, _lineTrans).Add<Image>();
        line.Sprite = _mapAtlas?.Get(MapLayoutConfig.GetLineSprite(k));
        line.RaycastTarget = false;
        line.SetNativeSize();
        line.Node.LocalPosition = MapLayoutConfig.GetLinePositon(k);
        line.Look = k >= CurrentIsland || _isInOpenNewIsland && k + 1 == CurrentIsland ? Look.Far : Look.Normal;
        _mapLineImageList.Add(line);
    }

    private void AddIsland(int k, int last)
    {
        var island = _islandNodePrefab.Create<MapIslandNode>(_islandTrans);
        island.Node.Name = "IslandNode" + k;
        island.Node.LocalPosition = MapLayoutConfig.GetIslandPositon(k);
        // During the step to a new island no node is the current one, so the new island appears as
        // a grey picture instead of a live view.
        island.SetData(new MapIslandData
        {
            islandId = k,
            isCurIsland = k == CurrentIsland && !_isInOpenNewIsland,
            isOpened = k < CurrentIsland,
            isFinal = k > last,
        });
        // Comes after SetData, because SetAvatar takes its height from the data.
        if (k == CurrentIsland && !_isInOpenNewIsland)
            island.SetAvatar(Global.UserData, 1);
        _mapIslandNodeList.Add(island);
    }

    /// <summary>
    /// Ids count from 1. Null for a number without a node, such as 0 for the island before the
    /// first.
    /// </summary>
    private MapIslandNode? IslandAt(int islandId) => _mapIslandNodeList.ElementAtOrDefault(islandId - 1);

    private void OnScroll()
    {
        if (_prepareExit)
            return;
        float x = _content.LocalPosition.X;
        // The clouds follow at about a third of the speed: 100 units of content move them by 35.
        GameBackGround.Instance?.MoveClouds(CloudShare * (x - _lastContentX));
        _lastContentX = x;
        CheckIslandNodeAndLoadThumb();
    }

    /// <summary>The islands in view stand side by side, so the first one beyond them ends the search.</summary>
    private void CheckIslandNodeAndLoadThumb()
    {
        var scene = Global.Canvas.Scene.Node;
        bool hasSeen = false;
        foreach (var island in _mapIslandNodeList)
        {
            // Islands already asked are not measured and do not count as seen, so the search goes
            // on past them to the first one still without a request.
            if (island.IsStartLoadThumb)
                continue;
            // Reaches a whole canvas width to either side of the scene's origin, so pictures are
            // asked for before their island is on the screen.
            bool isInView = MathF.Abs(scene.WorldToLocal(island.Node.Position).X) < Global.CanvasSize.X;
            if (isInView)
                island.StartLoadThumbIfNeed();
            else if (hasSeen)
                return;
            hasSeen |= isInView;
        }
    }

    private void ScrollToCurrentIsland()
    {
        if (IslandAt(CurrentIsland) is not { } island)
            return;
        float view = _scrollRect.Node.Width, room = _content.Width - view;
        // Measured from the content's left edge, wherever its pivot lies.
        float x = _content.WorldToLocal(island.Node.Position).X - _content.Rect.X;
        // Puts the island in the middle of the view. With a view of 1000 and content of 2000, x =
        // 700 gives .2, while x = 300 gives -.2 and is held at 0. Content no wider than the view
        // cannot scroll, and the test also keeps the division from a room of 0.
        if (room > 0)
            _scrollRect.HorizontalNormalizedPosition = Math.Clamp((x - view / 2) / room, 0, 1);
    }

    private void OnSwitchToMiner()
    {
        _btnSwitch.SetRedDot(false);
        ScreenTransitionCloud.ShowCloud(() => CoroutineProxy.Start(EnterMinerView()));
    }

    public IEnumerator EnterMinerView()
    {
        // The mine is open before the map closes, and the cloud lifts last, so the change stays
        // covered.
        yield return UIManager.Instance.OpenWin(WinID.MinerView);
        CloseWithoutParam();
        ScreenTransitionCloud.HideCloud();
    }
}
