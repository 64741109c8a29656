/*
 * Asks twice for a manager, a window and an activity that nothing has registered, and expects one
 * log failure naming each, so that a repeated request does not flood the log.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client.Tests;

/// <summary>What somebody forgot to register is named, once.</summary>
public class FeaturesTests
{
    /// <summary>
    /// Private to this test, so no feature can register it.
    /// </summary>
    private sealed class LostMgr : MonoSingleton<LostMgr>;

    [Fact]
    public void WhatNoFeatureRegistersIsNamedInTheLogOnce()
    {
        using var game = GameRun.LoggedIn();
        for (int i = 0; i < 2; i++)
        {
            _ = LostMgr.Instance;
            UIManager.Open((WinID)4711);
            ActivityCenterMgr.Instance.InsertPositionData(ActivityPosition.TopLeft, new JObject { ["id"] = "lostEvent" });
            game.Seconds(1);
        }
        foreach (string forgotten in (string[])["LostMgr", "4711", "lostEvent"])
            Assert.Single(game.Failures, failure => failure.Contains(forgotten, StringComparison.Ordinal));
    }
}
