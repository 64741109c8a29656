using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>One conversation with the support team, as the list of them shows it.</summary>
public sealed class FeedbackHistoryItemData(JToken? json)
{
    private const int ContentLength = 12;
    private const int StampLength = 10;

    private readonly string _content = JsonUtils.GetString(json, "content");

    public string Thread { get; } = JsonUtils.GetString(json, "thread");
    public string MsgID { get; } = JsonUtils.GetString(json, "id");
    public int FeedbackType { get; } = JsonUtils.GetInt(json, "fbType");
    public string TimeText { get; } = ToDate(JsonUtils.GetString(json, "time"));

    public string Title => Language.GetText("Settings.SettingFeedback.QuestionType" + FeedbackType);
    public string Content => Utils.ShortenNick(_content, ContentLength) + "...";

    /// <param name="time">Seconds, with or without more digits behind them. A time that is none has no date.</param>
    public static string ToDate(string time) =>
        time.Length >= StampLength && time.Take(StampLength).All(char.IsAsciiDigit) ? Utils.StampToDateTime(time).ToString(Language.DatePattern("yyyy-MM-dd")) : "";
}
