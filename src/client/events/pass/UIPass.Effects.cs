/*
 * Plays the two big effects of the pass window. OnActivePass scrolls to the last level and starts
 * the unlock clip; OnBuyPassBoost fills the bar in PlayBoost, counts up the level in CountLevel
 * and starts the number clip. From there the clips drive the order, through the names that
 * OnAnimEvent receives. List rows learn of it by events and by flags on PassMgr, which have to be
 * reset when an effect ends or is cut short.
 */
using System.Globalization;

namespace Snoutkin.Client;

// The gold track opens, or bought levels are reached.
public sealed partial class UIPass
{
    private const float FillSeconds = 0.25f, MedalSeconds = 0.5f, LevelSeconds = 0.3f, BeforeEffects = 0.2f;

    [Child("Top/Progress/Shine")] private ClipPlayer _animProgressLight = null!;
    [Child("Top/Level")] private ClipPlayer _animLevelIcon = null!;

    /// <summary>
    /// The names must match those set in the clips; an unknown one is ignored without a word.
    /// </summary>
    private void OnAnimEvent(string name)
    {
        switch (name)
        {
            case "ListItemAppear":
                _initListDone = true;
                RebuildList();
                break;
            case "ListItemUnlock":
                EventCenter.Invoke(EventNames.PassActivePassUpdateItem);
                break;
            case "ActBtnSwitch":
                RefreshActionText();
                EventCenter.Invoke(EventNames.PassShowListItemLight);
                break;
            case "JieSuoComplete":
                EndUnlock();
                break;
            case "YelloLightFadeOut":
                EventCenter.Invoke(EventNames.PassHideListItemLight);
                break;
            case "NumShake":
                _animLevelIcon.Play(ANI_PROGRESS_LEVEL);
                AudioPlayer.Play(AudioNames.PassLevelUpIcon);
                RefreshHeader();
                UnlockLevels();
                break;
        }
    }

    private static void EndUnlock()
    {
        Mgr.RefreshListItemDelay = 0;
        (Mgr.IsPlayingUnlockPassAction, Mgr.DontPlayListEnter) = (false, false);
    }

    /// <summary>A window that closes meanwhile must not leave the next one half lit.</summary>
    private void StopEffects()
    {
        // Tweens go first, so that a step still waiting does not raise the flags again after the
        // reset.
        Tween.KillOf(this);
        if (PassMgr.Instance == null)
            return;
        EndUnlock();
        (Mgr.IsPlayingBoostAction, Mgr.HideItemLight) = (false, false);
        // Makes LastLevel equal to the current level, so a rise that was cut short no longer
        // counts as one.
        Data.ApplyLevelAndExp();
    }

    private void OnActivePass(object? _)
    {
        (Mgr.IsPlayingUnlockPassAction, Mgr.DontPlayListEnter) = (true, true);
        ScrollToLevel(Data.LastLevel, null, false);
        Tween.Sequence(Tween.Wait(BeforeEffects), Tween.Call(() =>
        {
            _anim.Play(ANI_UNLOCK);
            AudioPlayer.Play(AudioNames.PassUnlock);
        })).Of(this);
    }

    private void OnBuyPassBoost(object? arg)
    {
        // Matches only a boxed int, which is why QuickBuyPass casts the gain; a long would end
        // here.
        if (arg is not int gained)
            return;
        (Mgr.IsPlayingBoostAction, Mgr.DontPlayListEnter) = (false, true);
        ScrollToLevel(Data.LastLevel, null, false);
        Tween.Sequence(Tween.Wait(BeforeEffects), Tween.Call(() =>
        {
            // Held only for the jump to the old level; rows that appear from now on may play their
            // entrance.
            Mgr.DontPlayListEnter = false;
            PlayBoost(gained);
        })).Of(this);
    }

    private void PlayBoost(int gained)
    {
        EventCenter.Invoke(EventNames.PassHideListItemLight);
        AudioPlayer.Play(AudioNames.PassProgressBar);
        Mgr.HideItemLight = true;
        float fill = _expProgress.sliceFillAmount;
        // Counts on from the text on screen; one that is no number counts as 0.
        _ = long.TryParse(_expProgressTextCur.Content, out long held);
        Tween.Amount(held, held + gained, MedalSeconds, value => _expProgressTextCur.Content = value.ToString(CultureInfo.InvariantCulture), target: this);
        // The time shrinks with the way left: from a fill of 0.6 it takes 0.4 * 0.25 = 0.1
        // seconds.
        Tween.Value(fill, 1, (1 - fill) * FillSeconds, value => _expProgress.sliceFillAmount = value, target: this).OnEnd(CountLevel);
    }

    private void CountLevel()
    {
        _animProgressLight.Play(ANI_PROGRESS_LIGHT);
        AudioPlayer.Play(AudioNames.PassLevelUpNum);
        _ = long.TryParse(_curLevelText.Content, out long shown);
        _curLevelText.Node.Scale = 1.8f;
        // The end of the count starts the clip that carries the effect on.
        Tween.Amount(shown, ShownLevel, LevelSeconds, value => _curLevelText.Content = value.ToString(CultureInfo.InvariantCulture), target: this)
            .OnGone(() => _curLevelText.Node.Scale = 1).OnEnd(() => _anim.Play(ANI_PROGRESS_NUM));
    }

    /// <summary>Goes along the levels that were reached, and lights them.</summary>
    private void UnlockLevels()
    {
        // Raised only now, not when the boost begins: it covers just the scroll along the new
        // levels.
        Mgr.IsPlayingBoostAction = true;
        ScrollToLevel(Data.CurrentLevel, () =>
        {
            // Has to wait for the end of the scroll, since it overwrites LastLevel, where the way
            // began.
            Data.ApplyLevelAndExp();
            Data.LastShowLv = (int)Data.CurrentLevel;
            (Mgr.IsPlayingBoostAction, Mgr.HideItemLight) = (false, false);
            EventCenter.Invoke(EventNames.PassShowListItemLight);
        }, true);
        // Sent as soon as the scroll has been started, not when it arrives.
        EventCenter.Invoke(EventNames.PassUnlockListItemLight);
    }
}
