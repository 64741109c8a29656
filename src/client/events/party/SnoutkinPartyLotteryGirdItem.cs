/*
 * Draws one cell of the ring: its ground, its prize, the mark of the final prize and its light.
 * The panel switches the light through SetStatus, and a cell starts dark.
 */
namespace Snoutkin.Client;

/// <summary>A prize in the ring.</summary>
public sealed class SnoutkinPartyLotteryGirdItem : Component
{
    [Child("Ground")] private Image _ground = null!;
    [Child("Great")] private Node _lucklyImg = null!;
    [Child("Prize")] private RewardPreviewItem _previewItem = null!;
    [Child("Light")] private Node _lightImg = null!;

    /// <summary>The lamps take turns round the ring.</summary>
    [FromTemplate] private List<Sprite> _lamps = [];
    private SnoutkinPartyWheelInfo? _cellData;

    protected override void Awake() => SetStatus(false);

    public void SetData(int index, SnoutkinPartyWheelInfo cell)
    {
        _cellData = cell;
        // With 2 lamps, cells 0 and 2 get the first and cell 1 the second; the template must bring
        // at least one.
        _ground.Sprite = _lamps[index % _lamps.Count];
        SetItemValue();
    }

    private void SetItemValue()
    {
        _previewItem.SetItem(GetRewardItem());
        _lucklyImg.SetActive(_cellData?.IsFinal == true);
    }

    public void SetStatus(bool isOn) => _lightImg.SetActive(isOn);
    public RewardItemData? GetRewardItem() => _cellData?.Reward;
}
