namespace Snoutkin.Engine;

/// <summary>What a player sees, found by what it is called or what is written on it.</summary>
public static class Sight
{
    /// <summary>The top-most visible node of that name. "Panel/Row/Button" asks for names one below the other, with others in between.</summary>
    public static Node? Find(string path)
    {
        var names = path.Split('/');
        return FindLast(node => Matches(node, names));
    }

    /// <summary>The top-most visible text that says just this, or else one that contains it.</summary>
    public static Node? FindText(string words) =>
        FindLast(node => node.Get<Text>() is { IsActiveAndEnabled: true } text && text.Content == words) ??
        FindLast(node => node.Get<Text>() is { IsActiveAndEnabled: true } text && text.Content.Contains(words, StringComparison.Ordinal));

    private static Node? FindLast(Predicate<Node> choice)
    {
        var items = DrawOrder.Build();
        for (int i = items.Count - 1; i >= 0; i--)
            if (choice(items[i].Node))
                return items[i].Node;
        return null;
    }

    private static bool Matches(Node node, string[] names)
    {
        if (node.Name != names[^1])
            return false;
        int left = names.Length - 2;
        for (var above = node.Parent; above != null && left >= 0; above = above.Parent)
            if (above.Name == names[left])
                left--;
        return left < 0;
    }

    public static List<string> Texts()
    {
        var texts = new List<string>();
        foreach (var item in DrawOrder.Build())
            if (item.Node.Get<Text>() is { IsActiveAndEnabled: true, Content.Length: > 0 } text)
                texts.Add(text.Content);
        return texts;
    }

    /// <summary>The middle of something, where a finger taps it.</summary>
    public static Vec2 PlaceOf(Node node) => Screens.LocalToScreen(node, node.Rect.Center);

    /// <param name="hit">What takes a tap there.</param>
    public static bool IsInReach(Node node, out Node? hit)
    {
        hit = HitTest.At(PlaceOf(node));
        return IsPartOf(hit, node) || IsPartOf(node, hit);
    }

    private static bool IsPartOf(Node? node, Node? whole)
    {
        for (; node != null; node = node.Parent)
            if (ReferenceEquals(node, whole))
                return true;
        return false;
    }
}
