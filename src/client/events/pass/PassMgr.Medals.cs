/*
 * Turns the result of a spin into medals and shows them flying to the pass entrance.
 * OnWheelRotateFinish works out the number, and ClientSendReceiveMedal counts it in Data at once.
 * ShowMedals then pauses the automatic spin and queues FlyMedals for a free screen; FlyMedals
 * resumes the spin and leaves ShowProgress to follow after a short delay.
 */
using System.Collections;

namespace Snoutkin.Client;

// Medals from the wheel, on their way to the entrance.
public sealed partial class PassMgr
{
    private const string MedalIcon = "Assets/Pass/PassMedalAnimatorIcon";
    private const int MostIcons = 10, ShowProgressPercent = 80;
    private const float IconInterval = 0.2f, ProgressDelay = 0.5f;

    /// <summary>
    /// The channel rows must be loaded too: without them no slot of the wheel has a medal count.
    /// </summary>
    private bool IsCollecting => ActData is { IsActive: true, LeftSecond: >= 1 } && Data.ExpConfigData.Count > 0;

    private void OnWheelRotateFinish(object? obj)
    {
        if (obj is not PlayResultData result)
        {
            Debug.Log("obj is null");
            return;
        }
        if (!IsCollecting)
            return;
        if (!WheelMgr.Instance.wheelEventDict.TryGetValue(result.ItemData.EventType, out var channel))
        {
            Debug.Log("not ContainsKey: " + result.ItemData.EventType);
            return;
        }
        if (SpinPoints.Medals(Data.MedalRows, channel, result.Multiple) is > 0 and var medals)
            ClientSendReceiveMedal((int)medals, false, result.Word);
    }

    /// <summary>Counts medals that the server will tell of with its next answer.</summary>
    /// <param name="word">Of the answer that brought them.</param>
    public void ClientSendReceiveMedal(int medals, bool noAnim, long word = long.MaxValue)
    {
        // Read before the count, which changes it; the difference tells whether a level was
        // reached.
        int before = Data.ReachedLevels;
        // Data ignores a word that it holds already, and then hasRisen stays false.
        Data.CalculateLevelAndExp(medals, word);
        bool hasRisen = Data.ReachedLevels > before;
        if (hasRisen)
            ActData?.SetNoticeStatus(true);
        if (!noAnim && medals > 0 && IsCollecting)
            ShowMedals(medals, hasRisen);
    }

    private void ShowMedals(int medals, bool hasRisen)
    {
        // Checked before the pause, because only FlyMedals lifts it again.
        if (ActivityCenterMgr.Instance.GetEntrance(ActivityName.Pass) is not { } entrance)
        {
            Debug.LogError("destTrans is null");
            return;
        }
        Debug.Log("[AutoSpin] PassMgr PauseAutoSpin");
        WheelMgr.Instance.PauseAutoSpin();
        FreeScreen.WhenFree(TaskPriority.PassScore, CanShowMedals, () => FlyMedals(entrance, medals, hasRisen));
    }

    private static bool CanShowMedals() => !ActWheelEventMgr.Instance.IsActWheelEventAnimation && !TournamentMgr.Instance.isAddScore
        && GameStateMgr.Instance.InputEnabled && TaskPredicate.GameSceneAtPlay();

    private IEnumerator FlyMedals(Node entrance, int medals, bool hasRisen)
    {
        try
        {
            // 25 medals fly as 10 icons, while the score event below still carries 25.
            yield return GameStateUtils.DisableContentUntil(ContentBlocker.LeaveTaps(CommonAnimationHelper.Instance.PlayIncreaseAnimat(Math.Min(medals, MostIcons), MedalIcon, entrance, () =>
            {
                Debug.Log("[PassMgr] IconCallback");
                // The entrance can be gone by the time an icon lands.
                if (entrance.IsAlive())
                    entrance.Get<MainEntranceItem_Normal>()?.PlayReceiveAction();
            }, null, Vec2.Zero, IconInterval)));
            EventCenter.Invoke(EventNames.AddScoreEvent, new AddScoreParams(ActivityName.Pass, PropertyNames.PassMedal, medals, null));
        }
        finally
        {
            // In a finally, so that an exception in the block above does not leave the automatic
            // spin paused.
            Debug.Log("[AutoSpin] PassMgr ResumeAutoSpin");
            WheelMgr.Instance?.ResumeAutoSpin();
        }
        Utils.DelayCall(() => ShowProgress(hasRisen), ProgressDelay);
    }

    /// <summary>Only when it is worth a look.</summary>
    private void ShowProgress(bool hasRisen)
    {
        // NeedExp is 0 until progress is known. Division rounds down: 47 of 60 gives 78 and stays
        // hidden, 48 gives 80 and is shown. On the last level medals can exceed the need, so 70 of
        // 60 gives 116 and is sent as 1.
        long percent = Data.NeedExp == 0 ? 0 : Data.CurrentExp * 100 / Data.NeedExp;
        if (hasRisen || percent >= ShowProgressPercent)
            EventCenter.Invoke(EventNames.ShowProgressEvent, new ShowProgressParams(ActivityName.Pass, Math.Min(100, percent) / 100f));
    }
}
