using System.Collections;

namespace Snoutkin.Client;

// The event that counts builds and repairs.
public sealed partial class IslandMgr
{
    private const string BuildScoreId = "buildingScore";
    private static readonly Vec2 EntrancePlace = new(276, 402), EntranceHidden = new(276, 860);

    /// <summary>Points that the event has not been shown yet.</summary>
    public int buildScore;

    private MainEntranceItem_BuildMadness? _buildMadnessEntrance;

    /// <summary>The event's points are on their way to its door.</summary>
    internal bool IsCollectingScore { get; private set; }

    private static ActivityData? BuildEvent => ActivityCenterMgr.Instance.GetActivityData(BuildScoreId) is { LeftSecond: >= 1 } activity ? activity : null;

    /// <summary>False while a new level of the event waits to be celebrated.</summary>
    public bool CanBuildCheck()
    {
        if (BuildEvent == null || BuildMadnessMgr.Instance is not { buildMadnessData: not null } madness || madness.IsCompleteAllLevel())
            return true;
        long needed = madness.GetUpgradeNeedScore();
        if (needed < 1 || buildScore < needed)
            return true;
        Debug.Log($"buildScore: {buildScore}, GetUpgradeNeedScore: {needed}");
        return false;
    }

    public void CountBuildScore(bool isRepair)
    {
        if (ActivityCenterMgr.Instance.GetActivityData(BuildScoreId) is { LeftSecond: > 0 } && BuildMadnessMgr.Instance.GetBuildScoreInfo() is { } points)
            buildScore += (int)(isRepair ? points.RepaireScore : points.BuildingScore);
    }

    public IEnumerator CollectBuildScore()
    {
        IsCollectingScore = true;
        try
        {
            if (BuildEvent is not { } activity)
                yield break;
            if (BuildMadnessMgr.Instance.buildMadnessData == null)
                yield return BuildMadnessMgr.Instance.GetData();
            yield return Wait.While(() => buildRequestCount > 0 || IsAcrossIsland);
            Debug.Log($"[IslandMgr] buildScore: {buildScore}, {GameSceneController.Instance.CurrentSceneType}");
            yield return GameStateUtils.DisableInputUntil(CommonAnimationHelper.Instance.PlayBuildScoreFlyAnimat(BuildScoreId, buildScore,
                ActivityCenterMgr.Instance.GetEntrance(activity.ID), null, HandOverBuildScore, Vec2.Zero, .2f));
        }
        finally
        {
            IsCollectingScore = false;
        }
    }

    /// <summary>The event's entrance counts the points of a new level when its bar is full. Without an entrance nobody would.</summary>
    private void HandOverBuildScore()
    {
        bool waits = buildScore >= BuildMadnessMgr.Instance.GetUpgradeNeedScore() && _buildMadnessEntrance.IsAlive() && _buildMadnessEntrance.Node.IsActive;
        var points = new BuildMadnessParams(buildScore, waits ? CountHandedOver : null);
        if (!waits)
            CountHandedOver();
        EventCenter.Invoke(EventNames.BuildingScoreAdd, points);
    }

    /// <summary>Also behind a full level: its window asks too, but may not open.</summary>
    private void CountHandedOver()
    {
        buildScore = 0;
        if (Global.GameStatus == GameStatus.Playing && BuildMadnessMgr.Instance is { } madness)
            CoroutineProxy.Start(madness.RequestBuildMadnessInfo(null));
    }

    public void SetBuildMadnessEntranceStatus(bool isShow)
    {
        if (_buildMadnessEntrance.IsAlive())
            _buildMadnessEntrance.Node.AnchoredPosition = isShow ? EntrancePlace : EntranceHidden;
        else if (isShow)
            StartRoutine(CreateBuildMadnessEntrance(null));
    }

    /// <summary>Another run has a door of its own, and begins with points of its own.</summary>
    private IEnumerator TakeEntranceAway(MainEntranceItem_BuildMadness door, ActivityData activity)
    {
        while (BuildEvent == activity && door.IsAlive())
            yield return Yielders.GetWaitForSeconds(1);
        if (!door.IsAlive())
            yield break;
        door.Node.Destroy();
        buildScore = 0;
        yield return BuildMadnessMgr.Instance.RequestBuildMadnessInfo(null);
        if (GameSceneController.Instance.CurrentSceneType == GameSceneType.Island)
            SetBuildMadnessEntranceStatus(true);
    }

    public IEnumerator CreateBuildMadnessEntrance(Action? callback)
    {
        if (BuildEvent is not { } activity)
            yield break;
        if (!_buildMadnessEntrance.IsAlive())
        {
            var request = GameAssetsManager.LoadAsset<Template>("Assets/MainEntrance/MainEntranceItem_BuildMadness");
            yield return Wait.Until(request.IsLoadComplete);
            if (request.GetAsset(0) is not Template template)
                yield break;
            _buildMadnessEntrance = template.Create<MainEntranceItem_BuildMadness>(Global.Canvas.Popup.Node);
            // A window that is open already has its close button there.
            _buildMadnessEntrance.Node.SiblingIndex = 0;
            _buildMadnessEntrance.SetItem(activity, ActivityPosition.TopRight);
            _buildMadnessEntrance.Node.AnchoredPosition = EntrancePlace;
            StartRoutine(TakeEntranceAway(_buildMadnessEntrance, activity));
        }
        _buildMadnessEntrance.Node.SetActive(true);
        callback?.Invoke();
    }
}
