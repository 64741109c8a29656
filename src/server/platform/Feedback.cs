/*
 * Keeps support conversations in the player's record and serves them through three form commands.
 * Submit finds or opens the thread that the client names and adds the player's message together
 * with a ready reply. List gives an entry for each thread, Detail the messages of one. A new
 * thread gets its first two messages in the same call, which is why List can read the first
 * without a check.
 */
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;

namespace Snoutkin.Server;

public sealed class FeedbackRecord
{
    /// <summary>By the player's own names for them; the newest is the last.</summary>
    public List<FeedbackThread> Threads { get; set; } = [];
}

public sealed class FeedbackThread
{
    public string Name { get; set; } = "";
    public int Type { get; set; }
    public List<FeedbackMessage> Messages { get; set; } = [];
}

/// <param name="Time">Seconds, by the server's clock: the player's may be anywhere.</param>
public sealed record FeedbackMessage(bool IsSupport, string Text, long Time);

/// <summary>Conversations with the support team, which answers at once and always the same.</summary>
public sealed class Feedback : IFeature
{
    private const int LongestText = 1000, MostThreads = 50, MostMessages = 200;

    public void Register(Registry on)
    {
        on.Form("feedbackv2/get", List);
        on.Form(URLs.LoadFeedbackDetail, Detail);
        on.Form("feedbackv2/submit", Submit);
    }

    /// <summary>
    /// Turned round before the limit applies: of A, B and C, a limit of 2 gives C and B.
    /// </summary>
    private static JObject List(Player player, Form form) => new()
    {
        ["data"] = new JArray(player.Record<FeedbackRecord>().Threads.AsEnumerable().Reverse().Take(Limit(form)).Select(static thread => new JObject
        {
            ["id"] = thread.Name,
            ["thread"] = thread.Name,
            ["content"] = thread.Messages[0].Text,
            ["fbType"] = thread.Type,
            ["time"] = thread.Messages[0].Time,
        })),
    };

    /// <summary>
    /// Gives the last messages in the order they were written; an unknown thread gives an empty
    /// list, not a refusal.
    /// </summary>
    private static JObject Detail(Player player, Form form) => new()
    {
        ["data"] = new JArray((Find(player, form)?.Messages ?? []).TakeLast(Limit(form)).Select(static message => new JObject
        {
            ["type"] = message.IsSupport ? 1 : 0,
            ["content"] = message.Text,
            ["time"] = message.Time,
        })),
    };

    /// <summary>
    /// 0 becomes 1 and 500 becomes 50. Clamping before the cast keeps large numbers from
    /// overflowing.
    /// </summary>
    private static int Limit(Form form) => (int)Math.Clamp(form.Number("limit"), 1, MostThreads);

    private static FeedbackThread? Find(Player player, Form form) =>
        player.Record<FeedbackRecord>().Threads.Find(thread => thread.Name == form.Text("thread"));

    private static JObject Submit(Player player, Form form)
    {
        string text = form.Text("content").Trim();
        // Measured after trimming, so blanks alone count as empty. The refusal comes before a
        // thread is opened.
        if (text.Length is 0 or > LongestText)
            throw new Refusal(-1);
        FeedbackThread? thread = Find(player, form);
        if (thread == null)
        {
            List<FeedbackThread> threads = player.Record<FeedbackRecord>().Threads;
            threads.Add(thread = new FeedbackThread { Name = form.Text("thread"), Type = (int)form.Number("fbType") });
            // New threads go to the end, so the first is the oldest.
            if (threads.Count > MostThreads)
                threads.RemoveAt(0);
        }
        // Messages come in pairs, so a thread is full after 100 submissions. Later ones get the
        // same empty reply, but are not stored.
        if (thread.Messages.Count < MostMessages)
            thread.Messages.AddRange([new FeedbackMessage(false, text, player.World.Now), new FeedbackMessage(true, ChatTalks.For(player).Support, player.World.Now)]);
        return [];
    }
}
