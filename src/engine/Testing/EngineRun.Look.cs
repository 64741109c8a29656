namespace Snoutkin.Engine;

// Finding things by what they are called or what is written on them.
public partial class EngineRun
{
    /// <summary>The top-most visible node of that name. "Panel/Row/Button" asks for names one below the other, with others in between.</summary>
    public Node? Find(string path)
    {
        var names = path.Split('/');
        return FindLast(node => Matches(node, names));
    }

    /// <summary>The top-most visible text that says just this, or else one that contains it.</summary>
    public Node? FindText(string words) =>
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

    /// <summary>A visible node by its name, or by what is written on it.</summary>
    public Node Get(string nameOrWords) => Find(nameOrWords) ?? FindText(nameOrWords)
        ?? throw new RunException($"nothing visible is called \"{nameOrWords}\" or says so; on the screen are: {string.Join(", ", VisibleTexts())}{RecentFailures()}");

    public T Get<T>(string nameOrWords) where T : class =>
        Get(nameOrWords).GetInChildren<T>() ?? throw new RunException($"{nameOrWords} has no {typeof(T).Name}");

    public bool Sees(string nameOrWords) => (Find(nameOrWords) ?? FindText(nameOrWords)) != null;

    /// <summary>What is written on a visible node or below it; empty when there is no such node.</summary>
    public string TextOf(string name) => Find(name)?.GetInChildren<Text>()?.Content ?? "";

    public List<string> VisibleTexts()
    {
        var texts = new List<string>();
        foreach (var item in DrawOrder.Build())
            if (item.Node.Get<Text>() is { IsActiveAndEnabled: true, Content.Length: > 0 } text)
                texts.Add(text.Content);
        return texts;
    }
}
