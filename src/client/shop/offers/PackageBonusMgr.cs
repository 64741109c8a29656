/*
 * Follows the limited bonuses on packs from their start to their end and announces both moments.
 * Entering the main scene requests the bonuses, RequestBonusData sorts them into two lists, and
 * WaitForEnd checks these each second until both are empty. Separately, TakeNewPrices lets an
 * offer request fresh products and be called back once they have arrived.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Tells the packs when better ones begin or end to be sold in their place.</summary>
public sealed class PackageBonusMgr : MonoSingleton<PackageBonusMgr>
{
    private const float AnnounceDelay = 2;

    /// <summary>
    /// The first list holds bonuses that have not begun, the second those that run and wait for
    /// their end; LeftSeconds looks only at the second.
    /// </summary>
    private readonly List<PackageBonusInfo> _waitOnlineList = [], _waitOutlineList = [];
    private readonly Dictionary<string, Action> _waitForPrices = [];

    protected override (string Name, Action<object?> Handler)[] Listeners =>
        [(EventNames.EnterMainScene, OnEnterMainSceneHandle), (EventNames.OnProductRequestServerBack, OnProductRequestServerBack)];

    private void OnEnterMainSceneHandle(object? _) => Init();
    public void Init() => StartRoutine(RequestBonusData());

    public IEnumerator RequestBonusData()
    {
        PackageBonusInfoRsp? rsp = null;
        yield return GameSocket.Ask<PackageBonusInfoRsp>(CMD.PackageBonusInfoReq, new PackageBonusInfoReq(), answer => rsp = answer, isTold: false);
        // Without an answer both lists keep what they had.
        if (rsp == null)
            yield break;
        // With start 100 and end 200, a bonus goes into the first list at 50, into the second at
        // 150, and into neither at 200.
        Take(_waitOnlineList, rsp.BonusList.Where(static bonus => Now < bonus.StartTime));
        Take(_waitOutlineList, rsp.BonusList.Where(static bonus => bonus.StartTime <= Now && Now < bonus.EndTime));
        yield return WaitForEnd();
    }

    private static long Now => Global.UserData.ServerTime;

    private static void Take(List<PackageBonusInfo> list, IEnumerable<PackageBonusInfo> bonuses)
    {
        list.Clear();
        list.AddRange(bonuses);
    }

    private IEnumerator WaitForEnd()
    {
        while (_waitOnlineList.Count + _waitOutlineList.Count > 0)
        {
            yield return Yielders.GetWaitForSeconds(1);
            var begun = _waitOnlineList.FindAll(static bonus => bonus.StartTime <= Now);
            _waitOnlineList.RemoveAll(begun.Contains);
            // Begun bonuses move over before the ends are checked, so one that starts and ends
            // between two checks is announced for both.
            _waitOutlineList.AddRange(begun);
            var ended = _waitOutlineList.FindAll(static bonus => bonus.EndTime <= Now);
            _waitOutlineList.RemoveAll(ended.Contains);
            // Each announcement waits in its own routine, so the delay does not hold up the
            // checks.
            foreach (var bonus in begun.Concat(ended))
                StartRoutine(DelayInvoke(() => EventCenter.Invoke(EventNames.OnPackageBonusChanged, bonus)));
        }
    }

    private static IEnumerator DelayInvoke(Action action)
    {
        yield return Yielders.GetWaitForSeconds(AnnounceDelay);
        action();
    }

    /// <summary>How many seconds the packs of an offer still hold more; 0 when they are as always.</summary>
    public long LeftSeconds(string activity) => _waitOutlineList.Find(bonus => Concerns(bonus, activity)) is { } bonus ? Math.Max(0, bonus.EndTime - Now) : 0;

    /// <summary>If a change is about the running offer of that name, the shop is asked for its new prices, and the offer called when they are there.</summary>
    internal void TakeNewPrices(object? change, string activity, Action onPrices)
    {
        if (!Concerns(change, activity))
            return;
        // Stored before the request goes out, so that the answer finds it. A second call for the
        // same activity replaces the first callback.
        _waitForPrices[activity] = onPrices;
        EventCenter.Invoke(EventNames.OnProductReRequestServer);
    }

    private void OnProductRequestServerBack(object? _)
    {
        // Copied and cleared before the calls, because a callback may register itself again
        // through TakeNewPrices.
        Action[] offers = [.. _waitForPrices.Values];
        _waitForPrices.Clear();
        foreach (var onPrices in offers)
            onPrices();
    }

    /// <summary>
    /// The SID must match too, so a bonus for another run of the same activity is ignored.
    /// </summary>
    private static bool Concerns(object? change, string activity) => change is PackageBonusInfo bonus && bonus.ActName == activity
        && ActivityCenterMgr.Instance.GetActivityData(activity) is { IsActive: true } record && record.SID == bonus.ActSID;
}
