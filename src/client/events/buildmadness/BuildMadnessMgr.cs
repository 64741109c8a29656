/*
 * Holds the player's state in the building event and its three config tables, and joins them into
 * levelDataList. RequestBuildMadnessInfo brings the state and GetConfig the tables; both end in
 * BuildLadder. GetBuildMadnessReward claims a prize and moves score and awardLevel on. The level
 * getters derive what is left to fill from score and ladder, and give 0 when no level is open.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The building event: what is built and repaired fills a ladder, and each of its levels pays.</summary>
public sealed class BuildMadnessMgr : MonoSingleton<BuildMadnessMgr>
{
    private readonly Turn _info = new();
    /// <summary>
    /// True while a claim is under way, so that two callers cannot claim at the same time.
    /// </summary>
    private bool _requestReward;

    public SnoutkinBuildingScoreConstantConfigAry? ConstantConfigAry { get; private set; }
    public SnoutkinBuildingScoreRoomConfigAry? RoomConfigAry { get; private set; }
    public SnoutkinBuildingScoreAwardConfigAry? AwardConfigAry { get; private set; }

    /// <summary>None until the event has been asked for.</summary>
    public BuildMadnessData? buildMadnessData { get; private set; }
    public List<BuildMadnessLevelData> levelDataList { get; private set; } = [];

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.AnswerLost, _ =>
        {
            // Only data fetched before is refreshed; without it, the first request is left to
            // GetData or the jump.
            if (buildMadnessData != null)
                StartRoutine(RequestBuildMadnessInfo(null));
        }),
    ];

    protected override void OnAwake()
    {
        base.OnAwake();
        MainEntranceItem_BuildMadness.Forget();
    }

    public IEnumerator GetData()
    {
        yield return RequestBuildMadnessInfo(null);
        yield return GetConfig();
    }

    public IEnumerator GetConfig()
    {
        var tables = ConfigCenterMgr.Instance;
        yield return tables.RequestConfig<SnoutkinBuildingScoreConstantConfigAry>(ConfigKeys.SnoutkinBuildingScoreConstantConfig, table => ConstantConfigAry = table);
        yield return tables.RequestConfig<SnoutkinBuildingScoreRoomConfigAry>(ConfigKeys.SnoutkinBuildingScoreRoomConfig, table => RoomConfigAry = table);
        yield return tables.RequestConfig<SnoutkinBuildingScoreAwardConfigAry>(ConfigKeys.SnoutkinBuildingScoreAwardConfig, table =>
        {
            AwardConfigAry = table;
            BuildLadder();
        });
    }

    /// <summary>Whichever comes last, the table or the player's room.</summary>
    private void BuildLadder()
    {
        if (buildMadnessData is { } player && AwardConfigAry != null)
            levelDataList = GetLevelInfoList(player.sId, player.roomId);
    }

    /// <summary>
    /// An answer is parsed into the object already held, because a new one would lose ShownScore
    /// and the popup would climb from the paid levels again. A null answer keeps the old data and
    /// calls back with false.
    /// </summary>
    public IEnumerator RequestBuildMadnessInfo(Action<bool>? callback) => _info.Take(() =>
        GameSocket.Ask<GameBuildingScoreInfoRsp>(CMD.GameBuildingScoreInfoReq, new GameBuildingScoreInfoReq(), rsp =>
        {
            // Nobody else tells what the last building has brought: a refusal must not be the last word either.
            if (rsp == null)
                Recount.Everything();
            else if (buildMadnessData != null)
                buildMadnessData.Parse(rsp);
            else
                buildMadnessData = new BuildMadnessData(rsp);
            BuildLadder();
            callback?.Invoke(rsp != null);
        }));

    /// <summary>Claims the next level that has been reached.</summary>
    public IEnumerator GetBuildMadnessReward(Action<GameBuildingScoreAwardRsp?>? callback)
    {
        // A second claim is not queued: its caller gets null at once, the same as for a claim
        // without an answer.
        if (_requestReward)
        {
            callback?.Invoke(null);
            yield break;
        }
        _requestReward = true;
        try
        {
            yield return GameSocket.Ask<GameBuildingScoreAwardRsp>(CMD.GameBuildingScoreAwardReq, new GameBuildingScoreAwardReq(), rsp =>
            {
                // The claim's answer carries the new score and awardLevel; the popup reads
                // awardLevel afterwards to see whether the claim worked.
                if (rsp != null && buildMadnessData is { } player)
                    (player.score, player.awardLevel) = (rsp.Score, rsp.AwardLevel);
                callback?.Invoke(rsp);
            });
        }
        finally
        {
            // If the flag stayed set, later claims would all end with null.
            _requestReward = false;
        }
    }

    public SnoutkinBuildingScoreConstantConfig? GetBuildScoreInfo() => ConstantConfigAry?.Ary.FirstOrDefault();

    /// <summary>
    /// The lower bound belongs to the room and the upper one does not: with 10 and 20, island 19
    /// matches and island 20 falls to another row.
    /// </summary>
    public SnoutkinBuildingScoreRoomConfig? GetRoomConfig() =>
        RoomConfigAry?.Ary.FirstOrDefault(static room => room.MinOrbelle <= Global.UserData.IslandData.IslandId && Global.UserData.IslandData.IslandId < room.MaxOrbelle);

    /// <summary>
    /// Adds up the needs in the order of the table, so its rows must stand from the lowest level to
    /// the highest. Needs of 10, 20 and 30 give totals of 10, 30 and 60. Without a table the list
    /// is empty.
    /// </summary>
    public List<BuildMadnessLevelData> GetLevelInfoList(long sId, long roomId)
    {
        var levels = new List<BuildMadnessLevelData>();
        long total = 0;
        foreach (var row in AwardConfigAry?.Ary.Where(row => row.SID == sId && row.RoomId == roomId) ?? [])
        {
            List<RewardItemData> rewards = [.. row.Rewards.Select(static reward => new RewardItemData(reward))];
            rewards.ForEach(static reward => reward.ConversionCoefficient());
            levels.Add(new BuildMadnessLevelData(row.Level, row.NeedScore, rewards, total += row.NeedScore));
        }
        return levels;
    }

    /// <summary>The level that is being filled; none when all are full.</summary>
    private BuildMadnessLevelData? Current => buildMadnessData is { } player ? levelDataList.Find(level => player.score < level.totalLevelScore) : null;

    public long GetCurLevel() => Current?.level ?? 0;
    /// <summary>
    /// With totals of 10, 30 and 60, a score of 35 is in the third level, which begins at 60 - 30 =
    /// 30: 5 points are in it, and GetUpgradeNeedScore gives 25.
    /// </summary>
    public long GetCurLevelScore() => Current is { } level ? buildMadnessData!.score - (level.totalLevelScore - level.needScore) : 0;
    public long GetCurLevelNeedScore() => Current?.needScore ?? 0;
    public long GetUpgradeNeedScore() => Current is { } level ? level.totalLevelScore - buildMadnessData!.score : 0;
    public long GetTotalScore() => levelDataList.Sum(static level => level.needScore);
    /// <summary>
    /// A full ladder is complete only once its last prize is claimed. Comparing awardLevel with the
    /// count relies on levels numbered from 1 without gaps. An empty ladder counts as complete.
    /// </summary>
    public bool IsCompleteAllLevel() => levelDataList.Count == 0 || (buildMadnessData?.awardLevel == levelDataList.Count && GetUpgradeNeedScore() == 0);
}
