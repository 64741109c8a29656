/*
 * Holds four entrances that lead to one feature each: membership, next unlock, energy bottle and
 * account link. They leave picture, name and click to the base class and add just what differs.
 * The unlock icon redraws itself from records sent by event, the bottle marks its record as done
 * or not by the state of a video offer, and the account icon loops a bounce from awake on.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The premium membership.</summary>
public sealed class MainEntranceItem_SVIP : MainEntrancePanelItem
{
    protected override void SetContent()
    {
        base.SetContent();
        // The capsule stays hidden so that the name is seen; the countdown below still fills the
        // text inside it.
        ShowTime(false);
    }

    protected override void OnCountDown() => SetLeftTime();
    protected override void OnRefreshIcon(object? obj) => SwapIcon(obj);
    public override void PlayReceiveAction() => PlayReceivePulse(_panelTrans);
}

/// <summary>The feature that opens next, and the stars that it takes.</summary>
public sealed class MainEntranceItem_Unlock : MainEntrancePanelItem
{
    [Child("Panel/Stars/Left")] private Text _starLeftText = null!;
    [Child("Panel/Stars/Right")] private Text _starRightText = null!;

    protected override void OnItemAwake()
    {
        base.OnItemAwake();
        if (_button != null)
            GuideMgr.Instance.SetTarget(GuideTargetID.UnlockButton, _button.Node, GuideTargetType.UI);
    }

    protected override void OnItemEnable()
    {
        base.OnItemEnable();
        EventCenter.AddListener(EventNames.UpdateUnlockData, OnUnlockData);
    }

    protected override void OnItemDisable()
    {
        base.OnItemDisable();
        EventCenter.RemoveListener(EventNames.UpdateUnlockData, OnUnlockData);
    }

    private void OnUnlockData(object? record)
    {
        // Goes through SetItem with the position it already has, so the record is replaced and
        // name, stars and time follow it.
        if (record is UnlockEntranceData unlock)
            SetItem(unlock, Position);
    }

    protected override void SetContent()
    {
        base.SetContent();
        // A record of another type keeps the name and picture that the base has just set.
        if (Data is not UnlockEntranceData unlock)
            return;
        SetName(Language.GetText("ModuleUnlock.Unlock.Title." + unlock.Mod, true));
        if (unlock.LeftSecond > 0)
            ShowTime(true);
        _starLeftText.Content = unlock.StarLimit.ToString(CultureInfo.InvariantCulture);
        _starRightText.Content = Language.GetText("ModuleUnlock.Unlock.Icon.Tips", true);
    }

    /// <summary>
    /// A missing record or a negative rest counts as 0, so this clock shows zero where SetLeftTime
    /// would show nothing.
    /// </summary>
    protected override void OnCountDown() => SetTime(StringUtils.SecondToHMS(Math.Max(0, Data?.LeftSecond ?? 0)));
}

/// <summary>A bottle of energy for a video. It is there as long as the offer stands.</summary>
public sealed class MainEntranceItem_TiliBottle : MainEntrancePanelItem
{
    private const float WatchDelay = 1;

    public override void SetItem(ActivityData data, ActivityPosition position)
    {
        base.SetItem(data, position);
        Utils.DelayCall(AddSceneSubsidyWatcher, WatchDelay);
    }

    private void AddSceneSubsidyWatcher()
    {
        // The icon can be destroyed during the delay, and the watcher would then be tied to a
        // panel that is gone.
        if (!this.IsAlive())
            return;
        SceneSubsidyMgr.Instance.AddSceneSubsidyWatcher(ActivityName.TiliBottle, OnSceneSubsidyChanged, _panelTrans);
    }

    /// <summary>The list of films may come later than the door.</summary>
    private void OnSceneSubsidyChanged(SceneSubsidyData? offer)
    {
        // No offer leaves the record as it is. One that cannot pop up marks it done, and one that
        // can takes the mark away again.
        if (offer != null)
            Data?.SetDoneStatus(!offer.IsCanPopup());
    }
}

/// <summary>Reminds a guest to link an account.</summary>
public sealed class MainEntranceItem_BindingFB : MainEntrancePanelItem
{
    /// <summary>The icon's own size.</summary>
    private const float Size = 0.72f;

    protected override void OnItemAwake()
    {
        base.OnItemAwake();
        if (_iconImage != null)
            Bounce(_iconImage.Node);
    }

    /// <summary>
    /// Squash and stretch are factors of Size: the first step is 1.12 * 0.72 = 0.806 wide and 0.8 *
    /// 0.72 = 0.576 high. The steps take 1.72 seconds together. The last one returns to Size, and
    /// the height is back at 0, so that each round starts from rest.
    /// </summary>
    private static void Bounce(Node icon) => Tween.Sequence(
        icon.ScaleTo((1.12f * Size, 0.8f * Size), 0.3f, Ease.OutSine),
        Tween.Together(icon.ScaleTo((0.8f * Size, 1.2f * Size), 0.06f, Ease.InSine), icon.MoveYTo(8, 0.06f, Ease.InSine)),
        Tween.Together(icon.ScaleTo((0.8f * Size, 1.2f * Size), 0.06f, Ease.InSine), icon.MoveYTo(0, 0.06f, Ease.InSine)),
        icon.ScaleTo((1.08f * Size, 0.9f * Size), 0.3f, Ease.OutSine),
        icon.ScaleTo((0.9f * Size, 1.1f * Size), 0.3f),
        icon.ScaleTo((1.06f * Size, 0.95f * Size), 0.3f, Ease.OutSine),
        icon.ScaleTo((0.95f * Size, 1.02f * Size), 0.3f),
        icon.ScaleTo(Size, 0.1f)).After(3).Loop();
}
