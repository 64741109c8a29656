using System.Collections;

namespace Snoutkin.Client;

public static class CountDowns
{
    /// <summary>Writes the time left once a second down to 0, as long as the component is there, and tells when none is left.</summary>
    /// <param name="left">Seconds.</param>
    /// <param name="key">The words around the time, with one place for it; empty for the bare time.</param>
    /// <param name="write">Turns the seconds into a text; days and all without it.</param>
    public static Routine CountDown(this Component who, Text text, Func<long> left, Action? onEnd = null, string key = "ActivityCenter.Act.RemainTime.Tips", Func<long, string>? write = null)
    {
        return who.StartRoutine(Run());

        IEnumerator Run()
        {
            for (long seconds; (seconds = left()) > 0;)
            {
                Show(seconds);
                yield return Yielders.GetWaitForSeconds(1);
            }
            Show(0);
            onEnd?.Invoke();
        }

        void Show(long seconds)
        {
            string time = (write ?? StringUtils.SecondToDHMS)(seconds);
            text.Content = key.Length > 0 ? StringUtils.FormatLanguage(key, time) : time;
        }
    }
}
