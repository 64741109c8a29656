/*
 * Shows one cell of the hunt's board: its prize at the current bet, its lucky marks, and the light
 * that passes over it. SetData assigns the cell and makes it a target for the guide; later bet
 * changes arrive as events and recompute the amount, while SetStatus switches the light.
 */
namespace Snoutkin.Client;

/// <summary>One cell of the hunt's board.</summary>
public sealed class TreauserHuntGirdItem : Component
{
    private const float GlowSeconds = .35f;

    [Child("Light")] private Image _lightImg = null!;
    [Child("Lucky")] private Node _lucklyImg = null!;
    [Child("Star")] private Node _luckIcon = null!;
    [Child("Reward")] private RewardPreviewItem _previewItem = null!;
    private TreasureCell? _cellData;
    private long _betNum = 1;

    protected override void Awake()
    {
        _previewItem.DisableClick();
        this.Hear(EventNames.TreasureHuntBetChangeEvent, bet =>
        {
            // The event must carry a boxed long, as unboxing an int here would throw. A bet that
            // comes before SetData is stored, but nothing is drawn yet.
            _betNum = (long)bet!;
            SetItemValue();
        });
    }

    public void SetData(int index, TreasureCell cell, long bet)
    {
        (_cellData, _betNum) = (cell, bet);
        SetStatus(false);
        SetItemValue();
        GuideMgr.Instance.SetTarget(GuideTargetID.TreasureHuntGirdItem_1 + index, Node, GuideTargetType.UI);
    }

    private void SetItemValue()
    {
        if (_cellData is not { } cell)
            return;
        // The order of the arms matters: a score cell shows points even when it is lucky, and the
        // last arm takes lucky gold and every other type.
        string property = cell.AwardType switch
        {
            TreasureCellAwardType.Score => PropertyNames.TreasureHuntScore,
            TreasureCellAwardType.Gold when !cell.Lucky => PropertyNames.Money2,
            _ => PropertyNames.MoneyCard,
        };
        // For gold, Num 5000 at bet 2 and a spin price of 100 gives 5000 * 2 * 100 / 10000 = 100.
        // Division drops the fraction: 5000 points at bet 3 give 1.
        long num = cell.CountNum(_betNum, TreasureHuntMgr.Instance.Data.SpinGold);
        _previewItem.SetItem(new RewardItemData(property, num, num));
        _luckIcon.SetActive(cell.Lucky);
        _lucklyImg.SetActive(cell.Lucky);
    }

    /// <summary>The light goes on at once and leaves a trail.</summary>
    public void SetStatus(bool isOn)
    {
        // A fade that still runs must end first, or it would go on dimming a light that has just
        // been switched on again.
        Tween.KillOf(_lightImg.Node);
        if (isOn)
        {
            _lightImg.Node.SetActive(true);
            _lightImg.Alpha = 1;
        }
        else if (_lightImg.Node.IsActive)
        {
            _lightImg.FadeTo(0, GlowSeconds);
        }
        else
        {
            _lightImg.Node.SetActive(false);
        }
    }
}
