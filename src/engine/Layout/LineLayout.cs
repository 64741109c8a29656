/*
 * Lines up children along one axis, which the subclass names, and aligns them singly across the
 * other. For each axis MeasureRows adds up or compares the children's wishes, and ArrangeRows then
 * places them by the same WishOf. ArrangeLine reads the total that the base class stored, so
 * measuring an axis has to come before arranging it.
 */
namespace Snoutkin.Engine;

/// <summary>Children one after the other.</summary>
public abstract class LineLayout : LayoutGroup
{
    private float _spacing;
    private bool _controlWidth, _controlHeight, _expandWidth, _expandHeight, _reverse;

    public float Spacing { get => _spacing; set { _spacing = value; Mark(); } }

    /// <summary>Give the children the width they ask for; otherwise they keep their own.</summary>
    public bool ControlWidth { get => _controlWidth; set { _controlWidth = value; Mark(); } }
    public bool ControlHeight { get => _controlHeight; set { _controlHeight = value; Mark(); } }

    /// <summary>Share out the room that is left over, also among children that do not ask for it.</summary>
    public bool ExpandWidth { get => _expandWidth; set { _expandWidth = value; Mark(); } }
    public bool ExpandHeight { get => _expandHeight; set { _expandHeight = value; Mark(); } }

    /// <summary>The last child comes first.</summary>
    public bool Reverse { get => _reverse; set { _reverse = value; Mark(); } }

    private protected abstract int Axis { get; }

    private bool Controls(int axis) => axis == 0 ? _controlWidth : _controlHeight;

    private SizeWish WishOf(Node child, int axis)
    {
        SizeWish wish;
        if (Controls(axis))
        {
            wish = SizeWish.Of(child, axis);
        }
        else
        {
            // A child's fitter runs after this layout has placed it, so its current size may be
            // out of date; the preferred size is what it will take.
            float own = child.FitterPart is { Enabled: true } fitter && fitter.Fits(axis)
                ? SizeWish.Of(child, axis).Preferred
                : child.Size.Along(axis);
            wish = new SizeWish(own, own, 0);
        }
        // Raises the share to at least 1; a child that asks for 3 keeps 3.
        return (axis == 0 ? _expandWidth : _expandHeight) ? wish with { Flexible = Math.Max(1, wish.Flexible) } : wish;
    }

    private protected override SizeWish MeasureRows(int axis)
    {
        float padding = Padding.Both(axis), min = 0, preferred = 0, flexible = 0;
        bool isLine = axis == Axis;
        foreach (var child in Rows)
        {
            var wish = WishOf(child, axis);
            if (isLine)
            {
                min += wish.Min + _spacing;
                preferred += wish.Preferred + _spacing;
                flexible += wish.Flexible;
            }
            else
            {
                (min, preferred, flexible) = (Math.Max(min, wish.Min), Math.Max(preferred, wish.Preferred), Math.Max(flexible, wish.Flexible));
            }
        }
        // The loop added one spacing too many. Preferred widths 100 and 50 with spacing 10 give
        // 170, then 160. Without children there is none to take back.
        if (isLine && Rows.Count > 0)
            (min, preferred) = (min - _spacing, preferred - _spacing);
        return new SizeWish(min + padding, Math.Max(min, preferred) + padding, flexible);
    }

    private protected override void ArrangeRows(int axis)
    {
        if (axis == Axis)
            ArrangeLine(axis);
        else
            ArrangeAcross(axis);
    }

    private void ArrangeAcross(int axis)
    {
        float room = Node.Size.Along(axis), inner = room - Padding.Both(axis), align = AlignmentAlong(axis);
        foreach (var child in Rows)
        {
            var wish = WishOf(child, axis);
            // A flexible child fills the inner room, others shrink to it, but none goes below its
            // minimum. With inner 200 and minimum 250, centered, the child starts 25 before the
            // padding edge and overhangs both sides.
            float size = Controls(axis) ? Math.Max(wish.Min, Math.Min(inner, wish.Flexible > 0 ? inner : wish.Preferred)) : wish.Preferred;
            child.SetPlaceAlong(axis, Padding.Start(axis) + (inner - size) * align, size);
        }
    }

    private void ArrangeLine(int axis)
    {
        var total = Wish(axis);
        float room = Node.Size.Along(axis), left = room - total.Preferred, align = AlignmentAlong(axis), at = Padding.Start(axis);
        // 1 gives preferred sizes, 0 minimum sizes: minimum 100, preferred 300 and room 200 give
        // .5. Equal totals would divide by zero, so they take 1.
        float share = 0, shrink = total.Preferred > total.Min ? Math.Clamp((room - total.Min) / (total.Preferred - total.Min), 0, 1) : 1;
        // Spare room goes to flexible children first and otherwise moves the whole line by the
        // alignment. A line that is too long moves as well if sizes are not controlled; a
        // controlled one starts at the padding.
        if (left > 0 && total.Flexible > 0)
            share = left / total.Flexible;
        else if (left > 0 || !Controls(axis))
            at += left * align;
        for (int i = 0; i < Rows.Count; i++)
        {
            var child = Rows[_reverse ? Rows.Count - 1 - i : i];
            var wish = WishOf(child, axis);
            // A child whose size is not controlled keeps it and is aligned inside its cell: size
            // 50 with a share of 30 has a cell of 80 and, centered, moves by 15.
            float cell = wish.Min + (wish.Preferred - wish.Min) * shrink + wish.Flexible * share;
            if (Controls(axis))
                child.SetPlaceAlong(axis, at, cell);
            else
                child.SetPlaceAlong(axis, at + (cell - wish.Preferred) * align, wish.Preferred);
            // Advances by the cell, not by the child's size, so shared room stays between the
            // children.
            at += cell + _spacing;
        }
    }
}

public sealed class HorizontalLayout : LineLayout
{
    private protected override int Axis => 0;
}

public sealed class VerticalLayout : LineLayout
{
    private protected override int Axis => 1;
}
