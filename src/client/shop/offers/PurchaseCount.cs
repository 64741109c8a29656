using System.Collections;

namespace Snoutkin.Client;

/// <summary>What a player has bought is counted by the server alone: after a purchase it is asked until it answers.</summary>
internal static class PurchaseCount
{
    private const int Tries = 4;
    private const float BetweenTries = 3;

    /// <param name="ask">Calls back whether the new count is there.</param>
    public static IEnumerator Take(Func<Action<bool>, IEnumerator> ask)
    {
        bool isThere = false;
        for (int i = 0; i < Tries && !isThere; i++)
        {
            if (i > 0)
                yield return Yielders.GetWaitForSeconds(BetweenTries);
            yield return ask(isDone => isThere = isDone);
        }
    }
}
