/*
 * Plays a popup in which rewards drop into a grid and a claim button then closes it. OnOpen first
 * has SetContent build the hidden items and button; PlayAppearAnimat then moves the title and
 * starts ShowItems, which gives each item its own timed sequence in Drop. The last item to land
 * brings the button through ShowButton. GetTargetPosition and RowsOf work out the grid from the
 * number of rewards, and AutoDropRewardItem reveals its picture when its effect clip sends an
 * event.
 */
namespace Snoutkin.Client;

/// <summary>Small things that dropped beside something else fall into a grid, one after the other.</summary>
public sealed class AutoDropRewardPopup : UIWin
{
    private const float ItemsDelay = 0.7f, ItemInterval = 0.12f;
    /// <summary>
    /// Looked up by a position from 1 modulo 4, so the fourth of a row finds the rightmost column
    /// at index 0; positions 1 to 4 give -198, -66, 66 and 198.
    /// </summary>
    private static readonly float[] Columns = [198, -198, -66, 66];

    [Child("Panel/Title")] private Node _titleText = null!;
    [Child("Panel/Rewards")] private Node _rewardsTrans = null!;
    [Child("Panel/Claim")] private Button _claimBtn = null!;
    [Child("Panel/Item")] private Template _autoDropRewardItemPrefab = null!;
    private readonly List<AutoDropRewardItem> _dropRewardItemList = [];
    private List<RewardItemData> _rewardItemList = [];

    protected override void OnAwake()
    {
        base.OnAwake();
        _claimBtn.OnClick += CloseWithoutParam;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _rewardItemList = openParams as List<RewardItemData> ?? [];
        SetContent();
        PlayAppearAnimat();
    }

    private void SetContent()
    {
        _titleText.SetActive(false);
        _rewardsTrans.DestroyChildren(now: true);
        _dropRewardItemList.Clear();
        float scale = _rewardItemList.Count switch { 1 => 1, 2 => 0.9f, _ => 0.85f };
        foreach (var reward in _rewardItemList)
        {
            var item = _autoDropRewardItemPrefab.Create<AutoDropRewardItem>(_rewardsTrans);
            item.SetData(reward, scale);
            item.Node.SetActive(false);
            _dropRewardItemList.Add(item);
        }
        var button = _claimBtn.Node;
        button.Scale = 0.1f;
        // Heights are set for one to three rows, up to 12 rewards: 4 rewards put the button at
        // -190, 5 at -230 and 9 at -310.
        button.LocalPosition = (0, RowsOf(_rewardItemList.Count) switch { 2 => -230, 3 => -310, _ => -190 });
        button.SetActive(false);
    }

    /// <summary>
    /// Rounds up in whole numbers: 4 gives 1, 5 gives 2, and 0 gives 0.
    /// </summary>
    private static int RowsOf(int count) => (count + 3) / 4;

    private void PlayAppearAnimat()
    {
        AudioPlayer.Play(AudioNames.PanelOpen);
        _titleText.SetActive(true);
        (_titleText.LocalPosition, _titleText.Scale) = (0, 0.6f);
        // The steps add up to 0.79 seconds, so with ItemsDelay at 0.7 the first item starts just
        // before the title is at rest.
        Tween.Sequence(
            _titleText.ScaleTo(1.2f, 0.15f, Ease.OutSine),
            _titleText.ScaleTo(0.96f, 0.12f, Ease.Linear),
            _titleText.ScaleTo(1, 0.12f, Ease.Linear),
            Tween.Of(_titleText, 280, 0.4f, () => _titleText.LocalPosition.Y, y => _titleText.LocalPosition = (0, y), Ease.InOutSine));
        StartRoutine(ShowItems());
    }

    private System.Collections.IEnumerator ShowItems()
    {
        yield return Yielders.GetWaitForSeconds(ItemsDelay);
        for (int i = 0; i < _dropRewardItemList.Count; i++)
            Drop(_dropRewardItemList[i], i);
        // Without items there is no last landing to bring the button, so it has to come from here
        // or it would stay hidden.
        if (_dropRewardItemList.Count == 0)
            ShowButton();
    }

    private void Drop(AutoDropRewardItem item, int index)
    {
        var (node, count) = (item.Node, _dropRewardItemList.Count);
        node.Scale = 0.1f;
        // Each sequence runs by itself and moves for 0.6 seconds after its wait: the third item
        // starts at 0.24 seconds, while the first is still moving.
        Tween.Sequence(
            Tween.Wait(index * ItemInterval),
            Tween.Call(() =>
            {
                node.SetActive(true);
                item.Show();
                AudioPlayer.Play(AudioNames.RewardDisplayItemShow);
            }),
            Tween.Together(node.ScaleTo(1.12f, 0.3f, Ease.Linear), node.LocalMoveTo(GetTargetPosition(index + 1, count), 0.3f, Ease.Linear)),
            node.ScaleTo(0.96f, 0.15f, Ease.Linear),
            node.ScaleTo(1, 0.15f, Ease.Linear))
            .OnEnd(() =>
            {
                if (index + 1 == count)
                    ShowButton();
            });
    }

    private void ShowButton()
    {
        var button = _claimBtn.Node;
        button.SetActive(true);
        Tween.Sequence(button.ScaleTo(1.12f, 0.16f, Ease.Linear), button.ScaleTo(0.96f, 0.12f, Ease.Linear), button.ScaleTo(1, 0.12f, Ease.Linear));
    }

    /// <param name="index">From 1.</param>
    public static Vec2 GetTargetPosition(int index, int totalNum)
    {
        if (totalNum < 4)
            return totalNum switch
            {
                2 => (index == 1 ? -68 : 68, 0),
                3 => ((index - 2) * 148, 0),
                _ => 0,
            };
        // For the sixth of 6 rewards the row is 2, so y is -68, and 6 % 4 picks the column at -66.
        int row = RowsOf(index);
        float y = RowsOf(totalNum) switch
        {
            2 => row == 1 ? 68 : -68,
            3 => (2 - row) * 142,
            _ => 0,
        };
        return (Columns[index % 4], y);
    }
}

/// <summary>One thing that falls: first its flash, then itself.</summary>
public sealed class AutoDropRewardItem : Component
{
    private const string Fall = "animation", Landed = "go";

    [Child("Container")] private Node _containerTrans = null!;
    [Child("Container/Item")] private RewardPreviewItem _previewItem = null!;
    [Child("Container/Effect")] private ClipPlayer _spineEffect = null!;

    protected override void Awake()
    {
        _spineEffect.OnEvent = (name, _) =>
        {
            if (name == Landed)
                _previewItem.Node.SetActive(true);
        };
        _spineEffect.OnComplete = _ => _spineEffect.Node.SetActive(false);
    }

    public void SetData(RewardItemData itemData, float scale)
    {
        _previewItem.SetItem(itemData);
        _previewItem.Node.SetActive(false);
        // The scale goes on the container because Drop animates the item's own node to 1 and would
        // overwrite it there.
        _containerTrans.Scale = scale;
    }

    public void Show()
    {
        _spineEffect.Node.SetActive(true);
        _spineEffect.Play(Fall, loop: true);
    }
}
