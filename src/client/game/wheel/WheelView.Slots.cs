/*
 * Sets labels and icons around the disc from a list of WheelItemData. SetWheelItems compares the
 * list with _slots place by place and replaces only what differs. The nodes arrive later through a
 * callback, so CreateItemNode first asks the SlotView whether it is still wanted, then places them
 * and records the label.
 */
namespace Snoutkin.Client;

// What stands on the disc. Only slots that really change are made anew, so that the others never blink.
public sealed partial class WheelView
{
    private const float LabelRadius = 209, IconRadius = 141, IconScale = 0.95f;

    /// <summary>One slot on show. Its pictures may still be loading.</summary>
    private sealed class SlotView(WheelItemData item)
    {
        public readonly WheelItemData Item = item;
        public Node? Label, Icon;

        public bool IsGone { get; private set; }

        /// <summary>
        /// The index counts too, because ItemTransDict is keyed by it.
        /// </summary>
        public bool Shows(WheelItemData other) =>
            (Item.EventType, Item.Value, Item.Index) == (other.EventType, other.Value, other.Index);

        public void Remove()
        {
            // Works before the pictures have arrived as well: the mark stays, and CreateItemNode
            // calls Remove again for nodes that come late.
            IsGone = true;
            Label?.DestroyNow();
            Icon?.DestroyNow();
        }
    }

    private readonly List<SlotView> _slots = [];
    private Node _itemsContainerTrans = null!;

    /// <summary>The label of each slot, by the slot's place on the disc.</summary>
    public Dictionary<int, Node> ItemTransDict { get; } = [];

    private void SetWheelItems(List<WheelItemData> items)
    {
        // Another number of slots changes the angles, so no slot can stay where it is.
        if (_slots.Count != items.Count)
        {
            _slots.ForEach(static slot => slot.Remove());
            _slots.Clear();
            ItemTransDict.Clear();
        }
        if (items.Count == 0)
            return;
        // Whole degrees; an empty list has left above, before it could divide by zero.
        int angle = 360 / items.Count;
        for (int i = 0; i < items.Count; i++)
        {
            if (i < _slots.Count && _slots[i].Shows(items[i]))
                continue;
            var slot = new SlotView(items[i]);
            // The old slot must be removed before it is overwritten, or its nodes would stay on
            // the disc with nobody holding them.
            if (i < _slots.Count)
                _slots[i].Remove();
            else
                _slots.Add(slot);
            _slots[i] = slot;
            // The half step puts a slot in the middle of its sector: with 8 slots of 45 degrees,
            // the first stands at 22.5 and the second at 67.5.
            CreateItemNode(slot, (i + 0.5f) * angle);
        }
        _wheelRollAnimat.SetDivAngle(angle);
    }

    private void CreateItemNode(SlotView slot, float angle) => UIWheelItem.CreateWheelItem(slot.Item, (label, icon) =>
    {
        (slot.Label, slot.Icon) = (label, icon);
        if (slot.IsGone || !this.IsAlive())
        {
            slot.Remove();
            return;
        }
        if (label != null)
        {
            ItemTransDict[slot.Item.Index] = label;
            SetPositionAndAnglesOnWheel(label, angle, LabelRadius);
        }
        if (icon != null)
        {
            icon.Scale = IconScale;
            SetPositionAndAnglesOnWheel(icon, angle, IconRadius);
        }
    }, () => !slot.IsGone);

    private void SetPositionAndAnglesOnWheel(Node node, float degrees, float radius)
    {
        // The parent comes first, since place and rotation below are meant relative to the disc's
        // content.
        node.SetParent(_itemsContainerTrans);
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        // Zero is the top and angles grow to the left: a label at 90 degrees lands at (-209, 0).
        node.LocalPosition = (-sin * radius, cos * radius);
        node.Rotation = degrees;
    }
}
