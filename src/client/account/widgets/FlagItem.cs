/*
 * Draws one cell of a flag chooser: SetData gives it an index and the matching sprite, and
 * UpdateStatus lights it when the selected index is its own.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>One flag to choose. Flags are numbered from 1, the cells from 0.</summary>
public sealed class FlagItem : SelectedBaseItem
{
    [Child("Flag")] private Image _flag = null!;
    [Child("Light")] private Node _light = null!;

    protected override void Awake()
    {
        _itemType = WidgetItemType.Flag;
        _light.SetActive(false);
        base.Awake();
    }

    public static Sprite? GetSprite(int flagId) =>
        GlobalAssets.GetSprite(Global.Assets.UniveralAtlas, "Flag_" + flagId.ToString(CultureInfo.InvariantCulture));

    public override void SetData(int index)
    {
        _itemIdx = index;
        // Cell 0 shows "Flag_1".
        _flag.Sprite = GetSprite(index + 1);
    }

    public override void UpdateStatus(SelectedItemData? data)
    {
        // A null or a selection of another item type leaves the light unchanged. For flags, a
        // different index turns it off, so the former choice goes dark.
        if (data?.ItemType == WidgetItemType.Flag)
            OnSelectedHandler(data.ItemIdx == _itemIdx);
    }

    protected override void OnSelectedHandler(bool isSelected)
    {
        base.OnSelectedHandler(isSelected);
        _light.SetActive(isSelected);
    }
}
