/*
 * Asks the server for the player's counters on waking and on renewal, and writes them into rows
 * that already exist in the window; an answer that reports failure leaves the rows as they are.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>How often the player has attacked and raided, and been attacked and raided.</summary>
public sealed class StatisticsPanel : UIWin
{
    /// <summary>
    /// The order matters: the first key fills the first row, and so on. Zip stops at the shorter
    /// side, so with these 13 keys a 14th row would keep the text it has.
    /// </summary>
    private static readonly string[] _keyArr =
    [
        "get_money", "attack_damage", "attack_destroy", "attack_total", "attack_money", "steal_succ", "steal_fail", "steal_total",
        "steal_money", "attacked_defense", "attacked_damage", "attacked_destroy", "stealed_total",
    ];

    [Child("Panel/Content/List")] private ScrollView _scrollRect = null!;
    [Child("Panel/Content/List/Content")] private Node _rows = null!;

    protected override void OnAwake() => Ask();

    protected internal override void OnRenew() => Ask();

    private void Ask() => CoroutineProxy.Start(UserInfoMgr.RequestUserStatisticsInfo(Global.UserData.Uid, OnStatistics));

    private void OnStatistics(JToken? reply)
    {
        if (JsonUtils.GetRequestRet(reply) != 0 || !this.IsAlive())
            return;
        var counters = JsonUtils.GetJson(reply, "tj");
        foreach (var (row, key) in _rows.Children.Zip(_keyArr))
            row.Find("Value")!.Get<Text>()!.Content = StringUtils.FormatBigNumber(JsonUtils.GetLong(counters, key), 1);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        StartRoutine(ScrollToTop());
    }

    private IEnumerator ScrollToTop()
    {
        yield return null;
        _scrollRect.NormalizedPosition = (0, 1);
    }
}
