/*
 * Flies event points as icons over the popup layer to a destination. Both public routines load the
 * same template, get icon and start from ScoreIconOf and ScoreStart, show a large icon with the
 * amount through ShowTopIcon, hold it and send it off. PlayAddScoreFlyAnimat sends small icons
 * ahead and calls back when all is over; PlayBuildScoreFlyAnimat has no small ones and calls back
 * during the flight. The template is released in a finally block after the flight, and on an early
 * exit too.
 */
using System.Collections;

namespace Snoutkin.Client;

// Points of an event on their way to its entrance.
public sealed partial class CommonAnimationHelper
{
    private const string ScoreTemplate = "Assets/Common/ScoreFlyAnimation", SkinScoreIcon = "ScoreIcon";
    private const float ShowSeconds = 0.6f, TrailSeconds = 0.5f;

    /// <summary>"+N" stands still while smaller icons fly ahead, then it follows them.</summary>
    /// <param name="iconAction">For every small icon that arrives, and once for the large one.</param>
    /// <param name="startWorldPos">Zero for the middle of the screen.</param>
    public IEnumerator PlayAddScoreFlyAnimat(string activityName, int increaseNum, Node? destTrans, Action? iconAction, Action? callback,
        Vec2 startWorldPos, float interval, int nodeNum)
    {
        var request = GameAssetsManager.LoadAsset<Template>(ScoreTemplate);
        try
        {
            yield return Wait.Until(request.IsLoadComplete);
            if (request.GetAsset(0) is Template template && destTrans.IsAlive())
                yield return FlyScore(template);
        }
        finally
        {
            request.Unload();
        }
        // Reached also when the template is missing or the destination is gone, so the caller gets
        // its call even without a flight.
        callback?.Invoke();

        IEnumerator FlyScore(Template template)
        {
            // The target position is read once, so all icons of this run fly to the same point
            // even if the destination moves.
            var (icon, start, end) = (ScoreIconOf(activityName), ScoreStart(startWorldPos), destTrans!.Position);
            AudioPlayer.Play(AudioNames.TournamentScoreGain);
            var top = ShowTopIcon(template, icon, start, increaseNum);
            for (int i = 0; i < nodeNum; i++)
            {
                var small = template.Create<ScoreFlyAnimation>(Global.Canvas.Popup.Node);
                small.Node.Name = "flyGO_" + i;
                small.SetImage(icon, false, start, 0);
                small.SetIconTranState(true);
                small.PlayFly(end, TrailSeconds, () =>
                {
                    iconAction?.Invoke();
                    small.Node.Destroy();
                }, isLast: false, isScaleAni: true, isLastDelay: true);
                yield return Yielders.GetWaitForSeconds(interval);
            }
            // With 5 small icons 0.1 seconds apart, the large one leaves about 1.1 seconds after
            // the first small one.
            yield return Yielders.GetWaitForSeconds(ShowSeconds);
            bool isDone = false;
            top.PlayFly(end, ScoreFlyAnimation.FlyDuration, () => isDone = true, isLast: true, isScaleAni: true, isLastDelay: true);
            // The last iconAction is timed by this wait, not by the arrival; isDone only decides
            // when the icon is removed.
            yield return Yielders.GetWaitForSeconds(0.5f);
            iconAction?.Invoke();
            // An icon destroyed from elsewhere might not report its end, so its loss ends the wait
            // as well.
            yield return Wait.Until(() => isDone || !top.IsAlive());
            top.Node.Destroy();
        }
    }

    /// <summary>Waits until the view stands still; <paramref name="callback"/> comes as the icon arrives.</summary>
    public IEnumerator PlayBuildScoreFlyAnimat(string activityName, int increaseNum, Node? destTrans, Action? iconAction, Action? callback,
        Vec2 startWorldPos, float interval)
    {
        var request = GameAssetsManager.LoadAsset<Template>(ScoreTemplate);
        try
        {
            yield return Wait.Until(request.IsLoadComplete);
            yield return Wait.Until(GameSceneController.Instance.IsInTransitioning);
            // Checked after the waits, as the destination may have gone meanwhile. The callback is
            // made here because yield break skips the one below, though not the finally block.
            if (request.GetAsset(0) is not Template template || !destTrans.IsAlive())
            {
                callback?.Invoke();
                yield break;
            }
            AudioPlayer.Play(AudioNames.TournamentScoreGain);
            var top = ShowTopIcon(template, ScoreIconOf(activityName), ScoreStart(startWorldPos), increaseNum);
            yield return Yielders.GetWaitForSeconds(ShowSeconds);
            bool isDone = false;
            top.PlayFly(destTrans.Position, ScoreFlyAnimation.FlyDuration, () => isDone = true, isLast: true, isScaleAni: true, isLastDelay: true);
            yield return Yielders.GetWaitForSeconds(0.4f);
            callback?.Invoke();
            yield return Wait.Until(() => isDone || !top.IsAlive());
            top.Node.Destroy();
        }
        finally
        {
            request.Unload();
        }
    }

    /// <summary>
    /// The caller owns the icon and has to destroy it after its flight.
    /// </summary>
    private static ScoreFlyAnimation ShowTopIcon(Template template, Sprite? icon, Vec2 start, int increaseNum)
    {
        var top = template.Create<ScoreFlyAnimation>(Global.Canvas.Popup.Node);
        top.SetImage(icon, true, start, increaseNum);
        top.PlayIconAppearAni();
        top.SetIconTranState(true);
        return top;
    }

    private static Vec2 ScoreStart(Vec2 startWorldPos) =>
        startWorldPos == Vec2.Zero ? Global.Canvas.Popup.Node.Position + CollectStart : startWorldPos;

    private static Sprite? ScoreIconOf(string activityName)
    {
        var icons = Global.Assets.ScoreIconAssets;
        // The sprite of a named skin comes first. Without a skin name, or when that skin has no
        // such sprite, the icon set's own one is used; without an icon set the result is null.
        return (icons?.GetSkinName(activityName) is { Length: > 0 } skin ? SkinUIMgr.Instance.GetSpriteFromImages(skin, SkinScoreIcon) : null)
            ?? icons?.Get(activityName);
    }
}
