/*
 * Shows single rewards as floating icons, either springing out of a box or standing in a fixed
 * row. SetRewardItemData stores the data and hides the node; after it, PlayAppearAnimat flies the
 * node in or ShowNormal shows it at once. Floating moves the inner node and appearing moves the
 * outer one, so both can run together. RewardDisplayListItem fills the items it finds among its
 * children and uses ShowNormal.
 */
namespace Snoutkin.Client;

/// <summary>One reward that has sprung out of a box and floats before the player.</summary>
public sealed class RewardDisplayItem : Component
{
    private const float AppearSeconds = 0.3f, BreathHeight = 6, BreathSeconds = 1.5f;

    [Child("Float")] private Node _containerTrans = null!;
    [Child("Float/Item")] private RewardPreviewItem _previewItem = null!;
    private RewardItemData? _data;
    private Tween? _breathing, _appearing;

    protected override void OnEnable()
    {
        // The loop has no end of its own; without this, enabling the node again would leave two
        // tweens moving it.
        _breathing?.Kill();
        _containerTrans.LocalPosition = (0, BreathHeight);
        _breathing = Tween.Sequence(
            _containerTrans.MoveYTo(-BreathHeight, BreathSeconds, Ease.OutSine),
            _containerTrans.MoveYTo(BreathHeight, BreathSeconds, Ease.OutSine)).Loop();
    }

    /// <summary>Stays hidden until it appears.</summary>
    public void SetRewardItemData(RewardItemData itemData)
    {
        _data = itemData;
        Node.GetOrAdd<Group>().Alpha = 0;
        Node.Scale = 0;
        _previewItem.SetItem(itemData);
    }

    public RewardItemData? GetRewardData() => _data;

    public void PlayAppearAnimat(Vec2 targetPosition, float delay, Action? completeCallback)
    {
        // The sound comes shortly before the landing: with a delay of 0.3 it plays at 0.5 seconds,
        // and the item arrives at 0.6.
        AudioPlayer.Play(AudioNames.RewardDisplayItemShow, delay + 0.2f);
        _appearing = Tween.Together(
            Node.LocalMoveTo(targetPosition, AppearSeconds),
            Node.ScaleTo(1, AppearSeconds, Ease.OutBack),
            Node.GetOrAdd<Group>().FadeTo(1, AppearSeconds))
            .After(delay).OnEnd(() => completeCallback?.Invoke());
    }

    public void AppearNow() => _appearing?.Kill(complete: true);

    public void ShowNormal()
    {
        Node.GetOrAdd<Group>().Alpha = 1;
        Node.Scale = 1;
    }
}

/// <summary>A fixed row of rewards.</summary>
public sealed class RewardDisplayListItem : Component
{
    private List<RewardDisplayItem> itemList = [];

    protected override void Awake()
    {
        itemList = Node.GetAllInChildren<RewardDisplayItem>();
        itemList.ForEach(static item => item.Node.SetActive(false));
    }

    public void SetData(List<RewardItemData> list)
    {
        // The shorter list sets the limit: of five rewards in a row of three, the first three are
        // shown.
        for (int i = 0; i < Math.Min(list.Count, itemList.Count); i++)
        {
            itemList[i].Node.SetActive(true);
            itemList[i].SetRewardItemData(list[i]);
            itemList[i].ShowNormal();
        }
    }

    public Node? GetListItem(int idx) => idx >= 0 && idx < itemList.Count ? itemList[idx].Node : null;
}
