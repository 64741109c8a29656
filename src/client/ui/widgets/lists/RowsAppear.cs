using System.Collections;

namespace Snoutkin.Client;

/// <summary>On the content of a list: its first rows swell up one after the other when the list is opened.</summary>
public sealed class RowsAppear : Component
{
    private const int Most = 9;
    private const float Seconds = .4f, Step = .06f, LongestWait = 3;

    protected override void OnEnable() => StartRoutine(Appear());

    /// <summary>Rows may have to wait for an answer.</summary>
    private IEnumerator Appear()
    {
        double end = GameTime.Now + LongestWait;
        while (Node.Children.Count < 2)
        {
            if (GameTime.Now > end)
                yield break;
            yield return null;
        }
        int place = 0;
        foreach (var row in Node.Children)
            if (row is { IsActive: true } && row.Scale == Vec2.One && place < Most)
                Swell(row.GetOrAdd<UIShaker>(), Step * place++);
    }

    private static void Swell(UIShaker row, float delay)
    {
        row.ScalePercent = 0;
        Tween.Value(0, 1, Seconds, percent => row.ScalePercent = percent, Ease.Linear, row).After(delay);
    }
}
