using System.Collections;
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>What the support team is asked and told.</summary>
public static class FeedbackRequests
{
    /// <summary>Shorter words help nobody.</summary>
    public const int ShortestText = 5;

    private const int MostRows = 50;
    /// <summary>The player's own clock, which also names new conversations.</summary>
    public static string SendTime => Utils.ConvertUTCDateTimeInt(Clock.LocalNow).ToString(CultureInfo.InvariantCulture);

    public static string Greeting => Language.GetText("Settings.Feedback.Greetings");

    /// <param name="callback">Gets the conversations, or none after a failure.</param>
    public static IEnumerator LoadHistory(Action<JArray?> callback) => Load("feedbackv2/get", new WebForm { { "limit", MostRows } }, callback);

    public static IEnumerator LoadDetail(string thread, Action<JArray?> callback) =>
        Load(URLs.LoadFeedbackDetail, new WebForm { { "limit", MostRows }, { "thread", thread } }, callback);

    private static IEnumerator Load(string path, WebForm form, Action<JArray?> callback) =>
        HTTP.Ask(path, form, reply => callback(reply == null ? null : JsonUtils.GetJson(reply, "data") as JArray ?? []));

    /// <param name="onThanks">Only called when the words have arrived.</param>
    public static IEnumerator Submit(string content, int type, string thread, Action<string> onThanks)
    {
        var form = new WebForm { { "content", content }, { "fbType", type }, { "thread", thread }, { "time", SendTime } };
        return HTTP.Ask("feedbackv2/submit", form, reply =>
        {
            if (reply != null)
                onThanks(Language.GetText("Settings.Feedback.ThankWord"));
        });
    }

    /// <summary>Tells a player who has written too little.</summary>
    public static bool IsLongEnough(string text)
    {
        if (text.Length >= ShortestText)
            return true;
        TopTip.Show(Language.GetText("Settings.Feedback.NoLessThan"), 2);
        return false;
    }
}
