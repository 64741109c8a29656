namespace Snoutkin.Client;

/// <summary>Where cards lie when there are so many of them: a group of places for each number, "5/0" to "5/4" for five.</summary>
public sealed class UIGuardCardItemPos : Component
{
    public Node? GetTarTrans(int count, int index) => Node.Find($"{count}/{index}") ?? Node.Find("1/0");
}
