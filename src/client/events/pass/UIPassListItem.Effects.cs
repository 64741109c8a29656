/*
 * Lets a list row react to what is announced through EventCenter: lights going on and off, a
 * bought gold track, a claimed reward. A row listens only while it is enabled, and its delayed
 * effects are bound to it, so that OnDisable can end both. Handlers that need a level return early
 * when the row has none. They read the state from the pass data, so the data has to be up to date
 * before an event is sent.
 */
namespace Snoutkin.Client;

// What the window tells all rows at once.
public sealed partial class UIPassListItem
{
    private const float UnlockSeconds = 1.05f, LightInterval = 0.2f;

    /// <summary>
    /// Built at the first OnEnable and kept, so that OnDisable removes the same delegates that were
    /// added.
    /// </summary>
    private (string Name, Action<object?> Handler)[]? _listeners;

    private (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.PassHideListItemLight, OnHideLight),
        (EventNames.PassShowListItemLight, OnShowLight),
        (EventNames.PassUnlockListItemLight, OnUnlockLight),
        (EventNames.PassActivePassUpdateItem, OnActivePass),
        (EventNames.PassRefreshListItem, OnRefresh),
        (EventNames.PassGotReward, OnGotReward),
    ];

    protected override void OnEnable()
    {
        foreach (var (name, handler) in _listeners ??= Listeners)
            EventCenter.AddListener(name, handler);
    }

    protected override void OnDisable()
    {
        // Without this, a waiting sequence would still go off on a row that has been disabled or
        // shows another level by then.
        Tween.KillOf(this);
        foreach (var (name, handler) in _listeners!)
            EventCenter.RemoveListener(name, handler);
    }

    private void OnRefresh(object? _)
    {
        if (_levelData != null)
            SetItem(_levelData, _index);
    }

    private void OnGotReward(object? arg)
    {
        // The event reaches all listening rows, and only the one with the claimed level's ID goes
        // on. Both flags can be set, so the two tracks are checked separately.
        if (arg is not GetPassRewardParams got || _levelData is not { } level || got.Id != level.ID)
            return;
        if (got.isFreeReward)
            Take(_freeCornerIconImg, _freeItems, _freeRewardBtn, level.GotFreeReward);
        if (got.isPayReward)
            Take(_passCornerIconImg, _passItems, _passRewardBtn, level.GotPassReward);
    }

    private void Take(Image corner, List<UIPassRewardItem> items, Button button, bool isTaken)
    {
        ShowCorner(corner, _checkIcon, isTaken);
        Idle(items, false);
        button.Interactable = !isTaken;
    }

    /// <summary>The gold track was bought: one lock after the other springs open.</summary>
    private void OnActivePass(object? _)
    {
        // The wait is read before this row adds its own step below, so the rows start one after
        // the other: from 0 and with steps of 0.1 they wait 0, 0.1 and 0.2 seconds.
        Tween.Sequence(
            Tween.Wait(Mgr.RefreshListItemDelay),
            Tween.Call(() => _passAnim.Play("Reward_JieSuo")),
            Tween.Wait(UnlockSeconds),
            Tween.Call(() =>
            {
                _passCornerIconImg.Node.SetActive(false);
                // Under the mask the level is not reached yet, so its items stay still.
                if (!_mask.ActiveSelf)
                    Idle(_passItems, true);
            })).Of(this);
        Mgr.RefreshListItemDelay += _refreshListItemDelay;
    }

    /// <summary>Levels that have just been reached light up, the lowest first.</summary>
    private void OnUnlockLight(object? _)
    {
        // With a LastLevel of 4 and a CurrentLevel of 7, rows 5, 6 and 7 go on and wait 0.2, 0.4
        // and 0.6 seconds. Mask and icon change at once; only the light waits.
        if (_levelData == null || _index <= Data.LastLevel || _index > Data.CurrentLevel || !Data.IsReached(_levelData))
            return;
        _mask.SetActive(false);
        ShowLevelIcon(true);
        _lineSeparate.SetActive(true);
        Tween.Sequence(Tween.Wait((_index - Data.LastLevel) * LightInterval), Tween.Call(() =>
        {
            _saoguangAnim.Play("Reward_SaoGuang");
            AudioPlayer.Play(AudioNames.PassBoostLight);
            Idle(_freeItems, true);
            if (Data.PassUnlock)
                Idle(_passItems, true);
        })).Of(this);
    }

    private void OnShowLight(object? _)
    {
        if (_levelData == null)
            return;
        bool isReached = Data.IsReached(_levelData);
        // An answer can have overtaken the light over new levels.
        _mask.SetActive(!isReached);
        ShowLevelIcon(isReached);
        ShowHighlight();
        // Checked after ShowHighlight, so the fade plays only where the yellow light is active by
        // then.
        if (_yellowLightParentAnim.Node.ActiveSelf)
            _yellowLightParentAnim.Play("YellowLight_FadeIn");
    }

    private void OnHideLight(object? _)
    {
        if (_yellowLightParentAnim.Node.ActiveSelf)
            _yellowLightParentAnim.Play("YellowLight_FadeOut");
        _yellowLightBottom.Node.SetActive(false);
        _lineSeparate.SetActive(false);
    }
}
