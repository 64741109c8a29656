/*
 * Lays markers over the protect buttons of the build panel. ShowGuideTarget places them and binds
 * each to its part; choosing one hides the overlay and hands the part to the panel. A press on the
 * pointer area also hides it.
 */
namespace Snoutkin.Client;

/// <summary>Lies over the build panel and marks the parts that can take a mini shield.</summary>
public sealed class MiniShieldGuide : Component
{
    [Child] private PointerHandle _pointer = null!;
    [Child("Counter")] private Node _miniShieldNodeTrans = null!;
    [Child("Counter/Text")] private Text _miniShieldNum = null!;
    [Child("Markers")] private Node _markers = null!;
    private UIIslandBuildPanel _buildPanel = null!;
    private List<Button> _protectBtnList = [];

    protected override void Awake()
    {
        // Has to sit below a UIIslandBuildPanel, which OnEnable already relies on.
        _buildPanel = Node.GetInParents<UIIslandBuildPanel>()!;
        _protectBtnList = _markers.GetAllInChildren<Button>();
    }

    protected override void OnEnable()
    {
        _miniShieldNodeTrans.Position = _buildPanel.MiniShieldNodePosition;
        _miniShieldNum.Content = Global.UserData.MiniShield.ValueText;
        _pointer.PointerEventCallback = OnPointer;
    }

    protected override void OnDisable() => _pointer.PointerEventCallback = null;

    private void OnPointer(PointEventData data)
    {
        if (data.EventType == PointEventType.Down)
            Node.SetActive(false);
    }

    public void ShowGuideTarget()
    {
        // Activated before the loop, which needs the panel and marker list that Awake fetches.
        Node.SetActive(true);
        for (int i = 0; i < _protectBtnList.Count; i++)
        {
            var button = _protectBtnList[i];
            // Markers and parts are paired by index, so there must be at least as many parts as
            // markers.
            var part = Global.UserData.IslandData.PartDataList[i];
            button.Node.SetActive(part is { Lv: > 0, IsMiProtected: false, IsDestroyed: false });
            button.Node.Position = _buildPanel.GetItemProtectedPosition(part);
            // Assigned rather than added, so handlers from earlier showings do not pile up.
            button.OnClick = () => OnProtectBtnClicked(part);
        }
    }

    public void OnProtectBtnClicked(IslandPartData part)
    {
        Node.SetActive(false);
        _buildPanel.OnMiniShieldUseHandle(part);
    }
}
