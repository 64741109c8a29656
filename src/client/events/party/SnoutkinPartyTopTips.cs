/*
 * Plays a ticker of other players' wins. SnoutkinPartyTopMessage turns a win into a line of text;
 * SnoutkinPartyTopTips keeps the lines and loops over them in Show. UpdateNewMsgs replaces the
 * list, while InsertNewMsgs puts lines right after the one being played. Both work on the list and
 * PlayingIndex that Show reads at each step, so they can be called while it runs.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A line about somebody's win.</summary>
public sealed class SnoutkinPartyTopMessage(string name, int priority, bool isFinal, IReadOnlyCollection<RewardItemData> rewards)
{
    private const int GreatPrize = 3;

    /// <summary>None without a prize.</summary>
    public string? Content { get; } = rewards.Count == 0 ? null : Describe(name, priority, isFinal, rewards);

    public SnoutkinPartyTopMessage(SnoutkinPartyBroadcastData win) : this(win.Name, win.Priority, win.IsFinal, win.Rewards) { }

    public static string Describe(string name, int priority, bool isFinal, IEnumerable<RewardItemData> rewards)
    {
        string prizes = PropertyUtils.ListText(rewards);
        // The great prize and the final one share a text. Others pick theirs by number: priority 2
        // uses the key ending in "Reward.2", so each priority needs its own entry.
        return priority == GreatPrize || isFinal
            ? StringUtils.FormatLanguage("SnoutkinParty.Lottery.FinalReward", name, "snoutkinParty", prizes)
            : StringUtils.FormatLanguage("SnoutkinParty.Lottery.Reward." + priority, name, prizes);
    }
}

/// <summary>What others have won, line after line. A long one runs sideways, the next one comes from below.</summary>
public sealed class SnoutkinPartyTopTips : Component
{
    private const float ShortRest = 2, EndRest = .5f, StartRest = .1f, SecondsPerUnit = .015f, Gap = 10, NextLine = 50;

    [Child("Content")] private Node _contentTrans = null!;
    [Child("Content/Lines")] private Node _moveTextRectTrans = null!;
    [Child("Content/Lines/Current")] private Text _currentText = null!;
    [Child("Content/Lines/Next")] private Text _nextText = null!;

    public int PlayingIndex { get; private set; }
    public List<SnoutkinPartyTopMessage> topMessageList { get; private set; } = [];
    public float ShowTextWidth { get; private set; }
    public Vec2 TextOriginPos { get; private set; }

    protected override void Awake() => (ShowTextWidth, TextOriginPos) = (_contentTrans.Width, _moveTextRectTrans.AnchoredPosition);

    /// <summary>
    /// Wraps round: after index 2 of 3 comes 0, and a single line follows itself. The list must not
    /// be empty.
    /// </summary>
    public SnoutkinPartyTopMessage GetNextMessage() => topMessageList[(PlayingIndex + 1) % topMessageList.Count];

    public void UpdateNewMsgs(List<SnoutkinPartyTopMessage> list)
    {
        // An empty list is ignored, as Show divides by the count. The caller's list itself is
        // kept, and InsertNewMsgs later adds to it.
        if (list.Count > 0)
            (topMessageList, PlayingIndex) = (list, 0);
    }

    public void InsertNewMsgs(List<SnoutkinPartyTopMessage> list)
    {
        if (list.Count == 0)
            return;
        // With index 1 of 4 lines the new ones start at 2. While Show still waits, the index is -1
        // and they go to the front.
        topMessageList.InsertRange(Math.Min(PlayingIndex + 1, topMessageList.Count), list);
        _nextText.Content = list[0].Content ?? "";
    }

    /// <summary>Plays for as long as its host does.</summary>
    public IEnumerator Show()
    {
        PlayingIndex = -1;
        Node.SetActive(false);
        while (topMessageList.Count == 0)
            yield return Yielders.GetWaitForSeconds(1);
        Node.SetActive(true);
        PlayingIndex = 0;
        while (true)
        {
            Tween.KillOf(_moveTextRectTrans);
            // By now the next line has moved up into view. The jump back to the start goes unseen
            // because the current text takes over the same line.
            _moveTextRectTrans.AnchoredPosition = TextOriginPos;
            _currentText.Content = topMessageList[PlayingIndex].Content ?? "";
            _nextText.Content = GetNextMessage().Content ?? "";
            yield return ReadLine();
            PlayingIndex = (PlayingIndex + 1) % topMessageList.Count;
            yield return _moveTextRectTrans.MoveYTo(NextLine, 1);
        }
    }

    private IEnumerator ReadLine()
    {
        // The part that does not fit, plus a gap. A text of 600 in a width of 400 gives 210, so it
        // runs 3.15 seconds each way at an even speed.
        float hidden = _currentText.PreferredWidth + Gap - ShowTextWidth;
        if (_currentText.PreferredWidth <= ShowTextWidth)
        {
            yield return Yielders.GetWaitForSeconds(ShortRest);
            yield break;
        }
        yield return _moveTextRectTrans.MoveXTo(-hidden, hidden * SecondsPerUnit, Ease.Linear);
        yield return Yielders.GetWaitForSeconds(EndRest);
        yield return _moveTextRectTrans.MoveXTo(TextOriginPos.X, hidden * SecondsPerUnit, Ease.Linear);
        yield return Yielders.GetWaitForSeconds(StartRest);
    }
}
