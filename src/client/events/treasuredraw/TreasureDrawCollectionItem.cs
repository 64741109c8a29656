/*
 * Draws a collection as a row of icons with its prize. Init sets the pictures, SetItem binds the
 * data, and each arriving piece of the same property redraws the icons through
 * PropertyFlyHitBegin. PlayDone ends a complete collection with its animation and prize. SetIcons
 * also registers the targets for flying pieces, so it has to run whenever the count changes.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A collection beside the board: an icon for each piece, and the prize for all of them.</summary>
public sealed class TreasureDrawCollectionItem : Component
{
    [Child("Icons")] private Node _icons = null!;
    [Child("Reward")] private RewardPreviewItem _rewardItem = null!;
    [Child("Done")] private Node _doneMaskGo = null!;
    [Child] private ClipPlayer _anim = null!;
    private TreasureDrawCollectionInfo? _info;

    private IReadOnlyList<Node> _iconGoList => _icons.Children;

    protected override void Awake() => this.Hear(EventNames.PropertyFlyHitBegin, hit =>
    {
        // The event comes for other properties too, and can come before SetItem has bound a
        // collection.
        if (_info != null && (hit as PropertyFlyHitParam)?.PropertyType == _info.PropertyType)
            SetIcons();
    });

    public void Init(string propertyType)
    {
        foreach (var icon in _iconGoList)
            StartRoutine(PropertyUtils.SetPropertyIcon(icon.GetInChildren<Image>()!, propertyType, 0));
    }

    public void SetItem(TreasureDrawCollectionInfo? info)
    {
        _info = info;
        Node.SetActive(info != null);
        if (info == null)
            return;
        _rewardItem.SetItem(info.Reward);
        SetIcons();
        SetDoneMask();
    }

    /// <summary>
    /// Needs _info to be set. With 5 needed and 2 owned, places 4, 3 and 2 register in turn, so
    /// that place 2 is the last; icons from place 5 on are hidden.
    /// </summary>
    private void SetIcons()
    {
        // Downwards, so that the next piece flies to the first empty place.
        for (int i = _iconGoList.Count - 1; i >= 0; i--)
        {
            var icon = _iconGoList[i];
            icon.SetActive(i < _info!.NeedCount);
            if (i >= _info.NeedCount)
                continue;
            bool isOwn = _info.HasExchanged || i < _info.OwnCount;
            Utils.SetGreyStatusRecursively(icon, isOwn);
            if (!isOwn)
                CommonAnimationHelper.Instance.RegisterDynamicTarget(_info.PropertyType, icon);
        }
    }

    private void SetDoneMask()
    {
        bool isDone = _info?.HasExchanged == true;
        _doneMaskGo.SetActive(isDone);
        _rewardItem.Node.SetActive(!isDone);
    }

    /// <summary>
    /// The record must already be marked as exchanged, so that SetIcons fills the row before the
    /// animation. The mask waits until the prize has been displayed, because it hides the prize's
    /// icon.
    /// </summary>
    public IEnumerator PlayDone(RewardDisplayInfo reward)
    {
        SetIcons();
        _anim.Play("Done");
        yield return CustomExtensions.WaitForAnimation(_anim, "Done", null);
        yield return reward.Display().WaitForComplete();
        SetDoneMask();
    }
}
