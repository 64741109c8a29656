namespace Snoutkin.Client;

/// <summary>A mark of the bank that stands on an event's bar.</summary>
/// <param name="idx">Its place in the level's list.</param>
/// <param name="go">The mark on the screen.</param>
public sealed record ProgressScoreInfo(int idx, Node go, SnoutkinBankScoreInfo scoreInfo);

/// <summary>One leg of a bar on its way: how full it is at its end, and the seconds until then.</summary>
public readonly record struct ProgressSegmentsParams(float endValue, float duration = .5f);
