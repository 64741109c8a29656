namespace Snoutkin.Engine;

// Looking where a player looks.
public partial class EngineRun
{
    public Node? Find(string path) => Sight.Find(path);
    public Node? FindText(string words) => Sight.FindText(words);
    public List<string> VisibleTexts() => Sight.Texts();

    /// <summary>A visible node by its name, or by what is written on it.</summary>
    public Node Get(string nameOrWords) => Find(nameOrWords) ?? FindText(nameOrWords)
        ?? throw new RunException($"nothing visible is called \"{nameOrWords}\" or says so; on the screen are: {string.Join(", ", VisibleTexts())}{RecentFailures()}");

    public T Get<T>(string nameOrWords) where T : class =>
        Get(nameOrWords).GetInChildren<T>() ?? throw new RunException($"{nameOrWords} has no {typeof(T).Name}");

    public bool Sees(string nameOrWords) => (Find(nameOrWords) ?? FindText(nameOrWords)) != null;

    /// <summary>What is written on a visible node or below it; empty when there is no such node.</summary>
    public string TextOf(string name) => Find(name)?.GetInChildren<Text>()?.Content ?? "";
}
