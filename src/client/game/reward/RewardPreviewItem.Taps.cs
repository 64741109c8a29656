namespace Snoutkin.Client;

// What a tap tells about a reward.
public partial class RewardPreviewItem
{
    private void OnBtnClickHandle()
    {
        if (_clickable && RewardItemData is { } item)
            RewardKind.Of(item.PropertyName).Tips?.Invoke(new RewardPreviewDetailTipsParam(item, _iconButton.Node));
    }
}
