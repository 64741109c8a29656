using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// What the competition asks the server. Failures are told by the web layer.
public sealed partial class TournamentMgr
{
    private readonly Turn _rankClaim = new(), _stageClaim = new();

    public IEnumerator StarCompCheck(Action<bool>? callback)
    {
        JToken? data = null;
        yield return HTTP.AskData(URLs.StarCompGetInfo, [], answer => data = answer);
        if (data == null)
        {
            callback?.Invoke(false);
            yield break;
        }
        // Whoever joins a race has no place yet from which to rise.
        if (TData.Status == StarCompetitionStatus.None)
            _lastRank = Unknown;
        TData.Parse(data);
        UpdateEndTime();
        callback?.Invoke(true);
        switch (TData.Status)
        {
            case StarCompetitionStatus.None: UpdateStarCompStatus(); break;
            case StarCompetitionStatus.Complete: Record?.SetDoneStatus(true); break;
            default: yield return StarCompRank(static _ => UpdateStarCompStatus()); break;
        }
    }

    public IEnumerator StarCompRank(Action<List<TournamentRankItemData>>? callback)
    {
        var list = new List<TournamentRankItemData>();
        yield return HTTP.AskData(URLs.StarCompGetRankInfo, [], data =>
        {
            if (data == null)
                return;
            list.AddRange(JsonUtils.GetArray(data, "rankList").Select(static (row, index) => new TournamentRankItemData(index + 1, row)));
            TData.SetRankList(list);
            CheckRankIsRise();
        });
        callback?.Invoke(list);
    }

    /// <summary>The prize for the player's place, once: who comes during the claim hears how it ended.</summary>
    public IEnumerator GetStarCompReward(Action<bool>? callback)
    {
        int before = _paidRanks;
        yield return _rankClaim.Take(() => _paidRanks > before ? null : ClaimRank());
        bool isPaid = _paidRanks > before;
        callback?.Invoke(isPaid);
        if (!isPaid)
            yield break;
        yield return StarCompCheck(null);
        // The prize has held the next race back: it begins when somebody asks.
        Recount.Everything();
    }

    /// <summary>Counted, because the race that follows begins with the answer to the claim.</summary>
    private int _paidRanks;

    private IEnumerator ClaimRank() => HTTP.AskData(URLs.StarCompGetRankReward, [], data =>
    {
        if (data == null)
            return;
        _paidRanks++;
        TData.Status = StarCompetitionStatus.Complete;
        _lastRank = Unknown;
        new RewardDisplayInfo(RewardsIn(data)).Display();
        CheckGetAllReward();
    });

    private static RewardData RewardsIn(JToken data) =>
        new(PropertyUtils.ParseRewardWithJson(JsonUtils.GetJson(JsonUtils.GetJson(data, "reward"), "newReward")));

    /// <param name="callback">Hears when the player has the chest's content, or that it did not open.</param>
    public void GetStarCompStageReward(int idx, Action<bool>? callback) => StartRoutine(ClaimStage(idx, callback));

    private IEnumerator ClaimStage(int idx, Action<bool>? callback)
    {
        JToken? data = null;
        yield return _stageClaim.Take(() => Record is { LeftSecond: < 1 } ? null
            : HTTP.AskData(URLs.StarCompGetStageReward, new WebForm { { "stage", idx } }, answer => data = answer));
        if (data != null)
        {
            // The window that asked can have closed, and the next one must not ask again.
            if (TData.StageData.StageRewardItems.Find(stage => stage.Idx == idx) is { } paid)
                paid.IsGetReward = true;
            yield return new RewardDisplayInfo(RewardsIn(data)) { IsMultipleRewardAnimat = true }.Display().WaitForComplete();
        }
        callback?.Invoke(data != null);
    }
}
