/*
 * Fills and animates the list of miners for sale on one island. Awake collects the items and sends
 * their clicks through one callback field; SetIslandMinerData hands each item its row. ShowPanel
 * and HidePanel share one tween, so the later call takes over from the earlier.
 */
namespace Snoutkin.Client;

/// <summary>The five miners of an island with their prices.</summary>
public sealed class MinerUpgradePanel : Component
{
    [Child("Background")] private PointerHandle _pointerHandle = null!;
    [Child("Panel")] private Node _panel = null!;
    [Child("Panel/Now")] private Text _curProduce = null!;
    [Child("Panel/Next")] private Text _nextProduce = null!;
    [Child("Panel/Items")] private Node _items = null!;
    private List<MinerUpgradeItem> _itemList = [];
    private Action<MinerUpgradeItemData>? _onItemClickCallback;
    private Tween? _tween;

    protected override void Awake()
    {
        _itemList = _items.GetAllInChildren<MinerUpgradeItem>();
        // The lambda reads the field at the time of the click, so the panel's callback may be set
        // or replaced after this.
        foreach (var item in _itemList)
            item.SetItemClickCallback(row => _onItemClickCallback?.Invoke(row));
        Node.SetActive(false);
    }

    public void SetPointerCallback(Action callback) => _pointerHandle.PointerEventCallback = data =>
    {
        // Reacting to the press alone keeps its release from calling a second time.
        if (data.EventType == PointEventType.Down)
            callback();
    };

    public void SetItemClickCallback(Action<MinerUpgradeItemData> callback) => _onItemClickCallback = callback;

    /// <summary>
    /// Without an island both earnings read 0 and the items keep their former rows.
    /// </summary>
    public void SetIslandMinerData(IslandMinerData? island)
    {
        string day = Language.GetText("Miner.Day");
        _curProduce.Content = StringUtils.FormatBigNumber(island?.CurLvProduceMoney ?? 0) + day;
        _nextProduce.Content = StringUtils.FormatBigNumber(island?.NextLvProduceMoney ?? 0) + day;
        if (island == null)
            return;
        // Zip stops at the shorter list, so with 5 items and 4 rows the fifth item is left
        // unchanged.
        foreach (var (item, row) in _itemList.Zip(island.ItemDataList))
            item.SetItemData(row, island.CurMinerLv);
    }

    public void ShowPanel()
    {
        // A hide still running would go on shrinking the panel and switch the node off at its end.
        _tween?.Kill();
        AudioPlayer.Play("Assets/Audio/Common/PanelShow");
        Node.SetActive(true);
        _panel.Scale = .3f;
        _tween = Tween.Sequence(
            _panel.ScaleTo(1.1f, .18f, Ease.OutSine),
            _panel.ScaleTo(.95f, .21f, Ease.OutSine),
            _panel.ScaleTo(1, .21f, Ease.OutSine));
    }

    /// <summary>
    /// The callback waits for the end of the shrinking, .33 s, and comes after the node is off, so
    /// what it opens does not overlap this panel.
    /// </summary>
    public void HidePanel(Action callback)
    {
        _tween?.Kill();
        AudioPlayer.Play("Assets/Audio/Common/PanelHide");
        _tween = Tween.Sequence(_panel.ScaleTo(1.05f, .12f), _panel.ScaleTo(.1f, .21f, Ease.OutSine)).OnEnd(() =>
        {
            Node.SetActive(false);
            callback();
        });
    }
}
