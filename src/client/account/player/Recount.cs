using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>
/// What the player owns and has reached is counted by the servers alone. Who hears of a change without its total, or has missed
/// an answer, lets the servers say it anew.
/// </summary>
public static class Recount
{
    private const string Path = "props/getAll";
    private const float BetweenAmounts = 1, AfterRefusal = 5, BetweenEvents = 20, LongestWay = 2;

    private static Routine? s_step, s_island;
    private static bool s_isWanted, s_areEventsWanted, s_isAnswerLost;
    private static double s_nextEvents;

    /// <summary>How many there have been. One more after an act: nobody here knows whether it was done.</summary>
    internal static int LostAnswers { get; private set; }

    public static void Amounts() => Ask(withEvents: false);

    /// <summary>Nobody here knows what the server has done: events can have moved on too.</summary>
    public static void Everything() => Ask(withEvents: true);

    /// <summary>What the last session has missed or just asked is nothing to the next one.</summary>
    internal static void Forget() => (s_isWanted, s_areEventsWanted, s_isAnswerLost, s_nextEvents) = (false, false, false, 0);

    /// <summary>
    /// No answer is not a refusal: what was asked for can have been done. When the line is back, whoever hears <see cref="EventNames.AnswerLost"/>
    /// asks again for what he shows or keeps. The game's own questions are on their way again already.
    /// </summary>
    public static void AfterLostAnswer()
    {
        if (OwnQuestions.AreAsked)
            return;
        LostAnswers++;
        s_isAnswerLost = true;
        Everything();
    }

    /// <summary>What an answer says is old when others have overtaken it.</summary>
    /// <param name="seconds">How long it was on its way.</param>
    public static void AfterAnswer(double seconds)
    {
        if (seconds > LongestWay)
            Everything();
    }

    private static void Ask(bool withEvents)
    {
        if (Global.GameStatus != GameStatus.Playing || Global.IsNoviceGuide())
            return;
        s_isWanted = true;
        s_areEventsWanted |= withEvents;
        if (s_step is not { IsDone: false })
            OwnQuestions.During(static () => s_step = CoroutineProxy.Start(Run()));
    }

    /// <summary>Whatever is wanted meanwhile comes next: amounts first, but a line that is always slow wants them for ever, and events get their turn.</summary>
    private static IEnumerator Run()
    {
        while (s_isWanted || s_areEventsWanted)
        {
            if (s_isWanted)
                yield return AskAmounts();
            if (s_areEventsWanted && !MustEventsWait)
                yield return AskEvents();
            else if (!s_isWanted)
                yield return null;
        }
    }

    /// <summary>A network that is always slow must not get busier for that, and no bar may be ahead of its spin. Only automatic spins never rest.</summary>
    private static bool MustEventsWait => s_nextEvents - GameTime.Now is > 0 and <= BetweenEvents || ActWheelEventMgr.Instance.IsActWheelEventAnimation
        || WheelMgr.Instance is { IsInSpin: true } wheel && !wheel.IsWheelModeAuto();

    private static IEnumerator AskAmounts()
    {
        s_isWanted = false;
        bool isRefused = false;
        yield return Request(guide: 0, isTold: false, reply => isRefused = reply == null);
        // Whoever asks does not know what is true: no refusal can be the last word.
        s_isWanted |= isRefused;
        if (s_isWanted)
            yield return Yielders.GetWaitForSeconds(isRefused ? AfterRefusal : BetweenAmounts);
    }

    private static IEnumerator AskEvents()
    {
        s_areEventsWanted = false;
        s_nextEvents = GameTime.Now + BetweenEvents;
        // It waits for the wheel, which can turn for hours.
        if (s_island is not { IsDone: false })
            s_island = CoroutineProxy.Start(IslandMgr.Instance.RequestOwnIsland());
        yield return ActivityCenterMgr.Instance.RequestActivityCenterList(null);
        if (!s_isAnswerLost)
            yield break;
        s_isAnswerLost = false;
        OwnQuestions.Renew(static () => EventCenter.Invoke(EventNames.AnswerLost));
    }

    /// <summary>Takes all amounts over. The callback gets the whole answer, or none.</summary>
    /// <param name="except">Keys that are not the server's to say.</param>
    internal static IEnumerator Request(int guide, bool isTold, Action<JToken?> callback, IReadOnlyCollection<string>? except = null)
    {
        return HTTP.Ask(Path, new WebForm { { "guide", guide }, { "orbelle", Global.UserData.IslandData.IslandId } }, reply =>
        {
            foreach (var (key, value) in JsonUtils.GetJson(reply, "data") as JObject ?? [])
                if (except?.Contains(key) != true)
                    Take(Global.UserData.GetUserPropertyData(key), key, JsonUtils.ToLong(value));
            callback(reply);
        }, isTold);
    }

    /// <summary>What the wheel is about to pay shows when it has come to rest.</summary>
    private static void Take(UserPropertyData property, string key, long total)
    {
        property.realValue = total;
        if (WheelMgr.Instance is not { IsInSpin: true } || key is not (PropertyNames.Money or PropertyNames.Energy or PropertyNames.Shiled))
            property.ResumeValue();
    }
}
