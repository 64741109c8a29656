using System.Collections;

namespace Snoutkin.Client;

/// <summary>
/// What the game asks by itself, at the start of a session and on a new island, nobody asks again until the next login. Such a question is repeated
/// until the servers have an answer, and so is whatever hangs on it.
/// </summary>
public static class OwnQuestions
{
    /// <summary>Codes of servers in trouble. All others are answers.</summary>
    private const int FirstTrouble = 10, LastTrouble = 99;
    private static readonly float[] s_pauses = [5, 15, 45];

    public static bool AreAsked { get; private set; }

    public static void During(Action step, bool areAsked = true)
    {
        bool before = AreAsked;
        AreAsked = areAsked;
        try
        {
            step();
        }
        finally
        {
            AreAsked = before;
        }
    }

    public static bool IsTrouble(int code) => code is >= FirstTrouble and <= LastTrouble;

    /// <param name="code">Of the answer that has come, if any.</param>
    internal static IEnumerator Ask(Func<IEnumerator> question, Func<int?> code) => AreAsked ? Repeat(question, code) : question();

    private static IEnumerator Repeat(Func<IEnumerator> question, Func<int?> code)
    {
        yield return question();
        foreach (float pause in s_pauses)
        {
            if (code() is { } answered && !IsTrouble(answered))
                yield break;
            yield return Wait.Seconds(pause);
            yield return question();
        }
    }
}
