/*
 * Runs the single steps of the novice guide as coroutines. MainGuide picks one by the step's type,
 * hands it the parameters, and raises GuideStep when it ends, except after requestUrl. Most of the
 * work is showing a finger, mask or dialog and then waiting for a GuideEvent that the game raises
 * when the player has acted. The step that lets the player loose sets _isFree, which Update and
 * CanPlayerAct read until MainGuide clears it for the next step.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// The kinds of steps. Each gets its parameters from the list.
public sealed partial class NoviceGuide
{
    private const string Audio = "Assets/Audio/Guide/";
    private const double PatienceOnIsland = 1.5;
    /// <summary>
    /// Both are seconds from the start of UnderAttack, so the second pause there is 2.5 - 1 = 1.5.
    /// </summary>
    private const float ShotAfter = 1, NewsAfter = 2.5f;

    /// <summary>Nothing for an empty name, or for one that nobody raises.</summary>
    private static GuideEvent? ReadEvent(JToken parameters, string key)
    {
        string name = JsonUtils.GetString(parameters, key);
        if (name.Length == 0)
            return null;
        // TryParse also accepts digits: "99999" would pass as a value without a name, so IsDefined
        // has to turn it away.
        if (Enum.TryParse(name, ignoreCase: true, out GuideEvent type) && Enum.IsDefined(type))
            return type;
        Debug.LogError($"[NoviceGuide] there is no event {name}");
        return null;
    }

    /// <summary>
    /// Without a usable event name this ends at once, so a misspelt name leaves an error in the log
    /// and does not hold up the guide.
    /// </summary>
    private static IEnumerator WaitForEvent(JToken parameters, string key)
    {
        if (ReadEvent(parameters, key) is { } type)
            yield return WaitForGuideEventTrue(type);
    }

    private static IEnumerator Pause(JToken parameters, string key)
    {
        if (JsonUtils.GetFloat(parameters, key) is > 0 and var seconds)
            yield return Yielders.GetWaitForSeconds(seconds);
    }

    private static GuideTargetID ReadTarget(JToken parameters, string key) => (GuideTargetID)JsonUtils.GetInt(parameters, key);
    private static float ReadAlpha(JToken parameters) => JsonUtils.GetFloat(parameters, "alpha");

    private static IEnumerator InitData(JToken parameters)
    {
        HideMask();
        // Cleared before the panel opens, or a true left from an earlier run would end the wait
        // below at once.
        Progress.IsCGComplete = false;
        CGPanel.Show();
        SetBackAreaMaskVisible(false);
        yield return Wait.Until(static () => Progress.IsCGComplete);
        SetBackAreaMaskVisible(true);
        Progress.InitData();
        GameBackGround.Instance?.ShowHiSpeed(1.5f);
        AudioPlayer.Play(Audio + "GuideOrbelleAppear");
        yield return ShowIslandAnimation();
        yield return Yielders.GetWaitForSeconds(1);
    }

    private static IEnumerator ShowDialogTips(JToken parameters)
    {
        yield return Pause(parameters, "delay");
        yield return ShowDialog(JsonUtils.GetInt(parameters, "dialogId"));
        HideMask();
    }

    private static IEnumerator SlideWithDialog(JToken parameters) => ShowDialog(JsonUtils.GetInt(parameters, "dialogId"));

    private static IEnumerator ShowBuildButton(JToken parameters)
    {
        AudioPlayer.Play(Audio + "GuideBuildBtnAppear");
        yield return ShowBuildButtonAnimation();
        // Runs on the main view's own routine and is not waited for, so the view comes back while
        // the button appears; the second below gives both some time.
        UIMainMgr.Instance.StartRoutine(UIMainMgr.Instance.MoveBackView());
        IslandMgr.Instance.GetBuildButton()?.PlayAppearAnimat();
        yield return Yielders.GetWaitForSeconds(1);
        HideMask();
    }

    /// <summary>Who comes back after an update may find more on his island than the list expects, or less.</summary>
    private IEnumerator BuildBuilding(JToken parameters)
    {
        // The id packs type and level: 302 gives type 3 and level 2. A part already at level 2 or
        // above needs no building and the step is skipped.
        var (type, level) = Math.DivRem(JsonUtils.GetInt(parameters, "buildingId"), 100);
        if (Global.UserData.IslandData.GetIslandBuildPartItem(type) is not { } part || part.Lv >= level)
            yield break;
        yield return ShowFingerWithMask(GuideTargetID.BuildButton, ReadAlpha(parameters));
        yield return Yielders.GetWaitForSeconds(1.3f);
        // Points at the level after the present one, not at the listed one: with 302 in the list
        // and the part still at level 0, the target is 301.
        yield return ShowFingerWithMask((GuideTargetID)(type * 100 + part.Lv + 1), MaskAlpha);
        yield return WaitForGuideEventTrue(GuideEvent.BuildComplete);
    }

    private IEnumerator UnderAttack(JToken parameters)
    {
        int part = JsonUtils.GetInt(parameters, "buildingTypeId");
        yield return Yielders.GetWaitForSeconds(ShotAfter);
        AudioPlayer.Play(AudioNames.AttackCannonShoot);
        AudioPlayer.Play(AudioNames.AttackBombFlying);
        IslandMgr.Instance.GetCurrentIsland()?.AttackBuildingForSkill((IslandPartType)part);
        yield return Yielders.GetWaitForSeconds(NewsAfter - ShotAfter);
        // A button left from earlier news would pass the check below, so it is taken out first;
        // whatever is alive afterwards has registered since.
        GuideMgr.Instance.RemoveTarget(GuideTargetID.BottomTipConfirmBtn);
        // Raised under the name of a server push, so its listeners get the attack just as they
        // would get a broadcast.
        EventCenter.Invoke(EventNames.OnServerPushMessage, NoviceGuideMgr.GetUnderAttackData(part));
        yield return Yielders.GetWaitForSeconds(1);
        // The news can also come as a notice that goes by itself.
        if (!GuideMgr.Instance.IsTargetAlive(GuideTargetID.BottomTipConfirmBtn))
            yield break;
        yield return WaitForGuideEventTrue(GuideEvent.BeAttacked);
        yield return ShowFinger(GuideTargetID.BottomTipConfirmBtn, 0, "", 0);
    }

    private static IEnumerator SpinWheel(JToken parameters)
    {
        // The reply to the spin comes first; the named event is optional and is waited for only
        // after it.
        yield return WaitForGuideEventTrue(GuideEvent.RequestComplete);
        yield return WaitForEvent(parameters, "guideEventName");
    }

    /// <summary>
    /// Only waits. The parameters are unused but needed for the signature that the step table asks
    /// for.
    /// </summary>
    private static IEnumerator RequestUrl(JToken parameters) => WaitForGuideEventTrue(GuideEvent.RequestComplete);

    private IEnumerator Repair(JToken parameters)
    {
        // With nothing broken or destroyed there is no repair to make, and the wait for
        // RepairComplete would have nothing to end it.
        if (!Global.UserData.IslandData.PartDataList.Exists(static part => part.IsBroken || part.IsDestroyed))
            yield break;
        yield return ShowFingerWithMask(GuideTargetID.RepairButton, MaskAlpha);
        yield return WaitForGuideEventTrue(GuideEvent.RepairComplete);
        yield return Yielders.GetWaitForSeconds(1);
    }

    /// <summary>
    /// Only the exact word "left" drags left; all else drags right.
    /// </summary>
    private static IEnumerator Slide(JToken parameters) => JsonUtils.GetString(parameters, "direction") == "left"
        ? ShowFingerDragLeft(GuideTargetID.None, 0)
        : ShowFingerDragRight(GuideTargetID.None, 0);

    private IEnumerator FingerButton(JToken parameters)
    {
        // Comes before the pause, so that the player can already tap during the delay.
        if (JsonUtils.GetBool(parameters, "allCanClick"))
            SetBackAreaMaskVisible(false);
        yield return Pause(parameters, "delay");
        // The finger needs its button, so its appearance is awaited first; guideEventName then
        // waits for what the tap brings about.
        yield return WaitForEvent(parameters, "waitForBtnShow");
        yield return ShowFingerWithMask(ReadTarget(parameters, "targetId"), ReadAlpha(parameters));
        yield return WaitForEvent(parameters, "guideEventName");
        yield return Pause(parameters, "clickDelay");
    }

    private static IEnumerator ShowWheel(JToken parameters)
    {
        // Sent out of view first, so that it can slide in once the wheel stands. The opacity,
        // which HideWheel may have set to 0, is restored while the button is still outside.
        Wheel.UiPlayButton?.PlayOutViewAnimatImmediately(null);
        AudioPlayer.Play(Audio + "GuideWheelAppear");
        yield return ShowWheelAppearAnimation();
        Wheel.SetPlayButtonOpacity(1);
        yield return Wheel.UiPlayButton?.PlayInViewAnimat(null);
    }

    private static IEnumerator FingerClickArea(JToken parameters)
    {
        yield return ShowFingerWithMaskSync(ReadTarget(parameters, "targetId"), ReadAlpha(parameters));
        yield return WaitForEvent(parameters, "btnEventName");
        // Both stay up until the button's event has come, and go before the second wait, which
        // then runs with nothing covering the screen.
        HideMask();
        HideFinger();
        yield return WaitForEvent(parameters, "guideEventName");
    }

    private IEnumerator WaitForGuideEvent(JToken parameters)
    {
        if (Progress.isIslandComplete && GameSceneController.Instance.CurrentSceneType == GameSceneType.Wheel)
            yield return Hint(UIGuide.Instance?.ShowFingerDragLeft(GuideTargetID.None, 0));
        if (JsonUtils.GetBool(parameters, "allCanClick"))
        {
            HideMask();
            SetBackAreaMaskVisible(false);
            Progress.IsLockGesture = !Progress.GetStepGestureEnable();
            // From now on Update saves what the player wins, and CanPlayerAct asks CanGoOn whether
            // he still has something to do.
            _isFree = true;
        }
        bool isLast = JsonUtils.GetString(parameters, "guideEventName") == nameof(GuideEvent.GuideComplete);
        // Whoever is quick leaves the island before the wheel has shown all its slots.
        if (ReadEvent(parameters, "guideEventName") is { } type)
            yield return PlayUntil(() => GuideMgr.Instance.GetEventValue(type) || HasLeftFirstIsland);
        // Lifted before the step returns, so the freeze is already off when MainGuide raises
        // GuideStep.
        if (isLast)
            Progress.isFreezeGuideStep = false;
    }

    /// <summary>Who has spent all coins on the island is shown the way back to the wheel.</summary>
    private static IEnumerator PlayUntil(Func<bool> isOver)
    {
        // Marks when the player was last seen able to go on; it is moved forward in every frame in
        // which he is not stranded. Only 1.5 unbroken seconds bring the hint: stranded for 1
        // second, then a popup, and the count begins anew.
        double start = GameTime.Now;
        while (!isOver())
        {
            yield return null;
            if (!IsStranded())
                start = GameTime.Now;
            if (GameTime.Now - start < PatienceOnIsland)
                continue;
            yield return Hint(UIGuide.Instance?.ShowFingerDragRight(GuideTargetID.None, 0));
            // The time spent on the hint does not count, so the next one is again at least 1.5
            // seconds away.
            start = GameTime.Now;
        }
    }

    /// <summary>Whoever may do as he likes ends it with any touch, which reaches what lies under it.</summary>
    private static IEnumerator Hint(IEnumerator? stroke)
    {
        // Without a UIGuide there is no stroke; the empty routine takes its place and is simply
        // done, so the wait below still ends.
        var hint = GuideMgr.Instance.StartRoutine(stroke ?? Enumerable.Empty<object>().GetEnumerator());
        SetBackAreaMaskVisible(false);
        yield return Wait.Until(() => hint.IsDone || PlayerInput.WentUp);
        // A tap on the hand itself is no refusal: the stroke may then play to its end. A touch
        // elsewhere falls through to the stop below.
        if (!hint.IsDone && UIGuide.Instance?.IsHandTapped(PlayerInput.PrimaryPosition) == true)
            yield return hint;
        if (!hint.IsDone)
        {
            // A stopped routine does not get to its own end, so the finger is taken away here.
            hint.Stop();
            HideFinger();
        }
        // Set from the step again, whatever the stroke has left in it.
        Progress.IsLockGesture = !Progress.GetStepGestureEnable();
    }

    /// <summary>Nothing on the first island is waited for any more; nor is it when the program was closed on the way.</summary>
    private static bool HasLeftFirstIsland => Global.UserData.IslandData.IslandId > 1 && !IslandMgr.Instance.IsAcrossIsland;

    private static IEnumerator Delay(JToken parameters) => Pause(parameters, "delay");
}
