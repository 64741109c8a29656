/*
 * Shows the name, daily output and miners of an island, and fades in and out. SetIslandMinerData
 * fills the panel at once, visible or not; null gives an empty name, an output of zero and no
 * heads. ShowPanel and HidePanel share one tween, so the later call wins.
 */
namespace Snoutkin.Client;

/// <summary>The miners of an island at a glance; a tap on it leads to the shop for more.</summary>
public sealed class MinerLevelPanel : Component
{
    private const float Seconds = .21f, Small = .9f;

    [Child] private Group _panelCanvasGroup = null!;
    [Child("Button")] private Button _itemBtn = null!;
    [Child("Complete")] private Node _iconCompleteImg = null!;
    [Child("Name/Text")] private Text _islandNameText = null!;
    [Child("RedMark")] private Node _redDotGo = null!;
    [Child("Button/Output")] private Text _curOutputText = null!;
    [Child("Heads")] private Node _snoutGoList = null!;
    [Child("Points")] private Node _pointGoList = null!;
    private Action? _callback;
    private Tween? _tween;
    private IslandMinerData? _islandMinerData;

    protected override void Awake()
    {
        // The callback is looked up at the tap, so it may be set or exchanged after Awake.
        _itemBtn.OnClick += () => _callback?.Invoke();
        (Node.Scale, _panelCanvasGroup.Alpha) = (Small, 0);
        // Small, transparent and inactive: the same state in which HidePanel ends, so ShowPanel
        // can start from either.
        Node.SetActive(false);
    }

    public void SetButtonClickCallback(Action callback) => _callback = callback;

    public void SetIslandMinerData(IslandMinerData? data)
    {
        _islandMinerData = data;
        SetContent();
    }

    private void SetContent()
    {
        var island = _islandMinerData;
        // Comparisons with null are false, so without data the island is neither complete nor
        // ready for an upgrade.
        bool isComplete = island?.IsComplete == true, canUpgrade = island?.CanUpgradeCount > 0;
        _islandNameText.Content = island == null ? "" : IslandMgr.Instance.islandConfigDict.GetValueOrDefault(island.IslandId)?.Name ?? "";
        _curOutputText.Content = StringUtils.FormatBigNumber(island?.CurLvProduceMoney ?? 0, 1) + Language.GetText("Miner.Day");
        // The output text lies inside the button and disappears with it on a complete island.
        _itemBtn.Node.SetActive(!isComplete);
        _iconCompleteImg.SetActive(isComplete);
        _redDotGo.SetActive(canUpgrade);
        int level = island?.CurMinerLv ?? 0;
        Show(_snoutGoList, 0, level);
        // At level 2 heads 0 and 1 are shown, and point 2 marks the free place after them.
        Show(_pointGoList, level, canUpgrade ? 1 : 0);
    }

    private static void Show(Node list, int from, int count)
    {
        // Sets each child, so nothing remains from the island before. A range beyond the end shows
        // nothing.
        for (int i = 0; i < list.Children.Count; i++)
            list.Children[i].SetActive(i >= from && i < from + count);
    }

    public void ShowPanel()
    {
        // A hide that is still running would otherwise end by switching the panel off again.
        _tween?.Kill();
        Node.SetActive(true);
        _tween = Tween.Together(Node.ScaleTo(1, Seconds, Ease.OutSine), _panelCanvasGroup.FadeTo(1, Seconds));
    }

    public void HidePanel()
    {
        _tween?.Kill();
        _tween = Tween.Together(Node.ScaleTo(Small, Seconds, Ease.InSine), _panelCanvasGroup.FadeTo(0, Seconds)).OnEnd(() => Node.SetActive(false));
    }
}
