namespace Snoutkin.Engine;

/// <summary>What a node asks of its parent along one axis.</summary>
/// <param name="Flexible">Its share of the room that is left over; 0 for none.</param>
internal readonly record struct SizeWish(float Min, float Preferred, float Flexible)
{
    /// <summary>Asks the node's components. A layout element overrules the others where it says something.</summary>
    public static SizeWish Of(Node node, int axis)
    {
        float min = 0, preferred = 0, flexible = 0;
        LayoutElement? element = null;
        var components = node.ComponentList;
        for (int i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (!component.Enabled)
                continue;
            if (component is LayoutGroup group)
            {
                var wish = group.Wish(axis);
                (min, preferred, flexible) = (Math.Max(min, wish.Min), Math.Max(preferred, wish.Preferred), Math.Max(flexible, wish.Flexible));
            }
            else if (component is LayoutElement own)
            {
                element ??= own;
            }
            else if (component is IPreferredSize sized)
            {
                preferred = Math.Max(preferred, axis == 0 ? sized.PreferredWidth : sized.PreferredHeight);
            }
        }
        if (element != null)
        {
            var (ownMin, ownPreferred, ownFlexible) = axis == 0
                ? (element.MinWidth, element.PreferredWidth, element.FlexibleWidth)
                : (element.MinHeight, element.PreferredHeight, element.FlexibleHeight);
            min = ownMin >= 0 ? ownMin : min;
            preferred = ownPreferred >= 0 ? ownPreferred : preferred;
            flexible = ownFlexible >= 0 ? ownFlexible : flexible;
        }
        return new SizeWish(min, Math.Max(min, preferred), flexible);
    }
}
