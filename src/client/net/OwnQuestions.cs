using System.Collections;

namespace Snoutkin.Client;

/// <summary>
/// What the game asks by itself, at the start of a session and on a new island, nobody asks again until the next login. Such a question is repeated
/// until the servers have an answer. What a player has tapped is never repeated.
/// </summary>
public static class OwnQuestions
{
    /// <summary>Codes of servers in trouble. All others are answers.</summary>
    private const int FirstTrouble = 10, LastTrouble = 99;
    private const float FirstPause = 3, LongestPause = 20;

    private static readonly object s_mark = new(), s_renewal = new();

    /// <summary>Whatever this starts asks by itself, also later: it must be harmless when asked twice.</summary>
    public static void During(Action step) => Under(s_mark, step);

    /// <summary>The same for what is shown already. What the player does meanwhile is newer than the answer: open windows then ask once more.</summary>
    public static void Renew(Action step) => Under(s_renewal, step);

    /// <summary>Starts what holds the player up: nobody is kept waiting until there is an answer.</summary>
    public static Routine AskOnce(Component who, IEnumerator steps)
    {
        Routine? routine = null;
        Under(null, () => routine = who.StartRoutine(steps));
        return routine!;
    }

    private static void Under(object? mark, Action step)
    {
        object? before = Routine.Mark;
        Routine.Mark = mark;
        try
        {
            step();
        }
        finally
        {
            Routine.Mark = before;
        }
    }

    /// <summary>What is asked right now is repeated by itself.</summary>
    internal static bool AreAsked => Routine.Mark == s_mark || AreRenewals;
    internal static bool AreRenewals => Routine.Mark == s_renewal;

    public static bool IsTrouble(int code) => code is >= FirstTrouble and <= LastTrouble;

    /// <param name="code">Of the answer that has come, if any.</param>
    internal static IEnumerator Ask(Func<IEnumerator> question, Func<int?> code)
    {
        yield return question();
        bool isRepeated = false;
        for (float pause = FirstPause; AreAsked && (code() is not { } answered || IsTrouble(answered)); pause = Math.Min(pause * 2, LongestPause))
        {
            yield return Wait.Seconds(pause);
            yield return question();
            isRepeated = true;
        }
        // The first question can have brought a present, of which the second answer knows nothing.
        if (isRepeated)
            Recount.Amounts();
    }
}
