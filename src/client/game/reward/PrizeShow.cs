/*
 * Puts a single reward on the podium, or any other number into a row scaled to fit, and lets the
 * one in use bounce in.
 */
namespace Snoutkin.Client;

/// <summary>What a window promises or gives, on the stage.</summary>
public sealed class PrizeShow : Component
{
    private const float RowWidth = 620, ItemWidth = 194;

    [Child("Podium")] private PrizePodium _podium = null!;
    [Child("Carried")] private RewardPreviewItem _carried = null!;
    [Child("RewardRow")] private RewardTipsView _row = null!;

    public void Show(List<RewardItemData> rewards)
    {
        var single = rewards is [var only] ? only : null;
        _carried.SetItem(single);
        _row.Node.SetActive(single == null);
        // Three rewards need 582 and keep full size; four need 776 and shrink to about 0.8. An
        // empty list counts as one.
        _row.Node.Scale = Math.Min(1, RowWidth / (Math.Max(1, rewards.Count) * ItemWidth));
        _row.SetData(single == null ? rewards : []);
        _podium.Appear(single);
        var prize = single == null ? _row.Node : _carried.Node;
        // Read after the row is scaled, so the bounce ends at that scale.
        var size = prize.Scale;
        prize.Scale = size * .2f;
        Tween.Sequence(new[] { 1.2f, .92f, 1.05f, 1 }.Select(share => prize.ScaleTo(size * share, .12f, Ease.OutSine))).Of(prize);
    }
}
