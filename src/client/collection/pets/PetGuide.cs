/*
 * Leads a new player through unlocking the pets, hatching the first one, feeding it, getting a toy
 * and playing with it. MainGuide runs the step that belongs to Status, and each step sets the next
 * Status as its last act, so the usual way is Locked, Unhatched, Hatched, Done. Leaving the pets'
 * room sets Left, after which no step can change Status any more. The steps talk to the pet
 * windows through EventCenter and wait for what the player does through guide events.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>From the opening of the pets to the first game with a toy.</summary>
public sealed class PetGuide : ForceGuideBase
{
    /// <summary>
    /// Left and Done both end the loop in MainGuide; only Left can't be overwritten.
    /// </summary>
    private const int Left = 0, Locked = 1, Unhatched = 2, Hatched = 3, Done = 4;
    private const float FeedSeconds = 2.5f;

    /// <summary>Who is refused twice plays on, and is led here again later.</summary>
    private const int UnlockTries = 2;

    private int _status = Locked;

    public PetGuide() : base(GuideID.Pet)
    {
        // With the module open and no pet yet, the unlocking is skipped and the guide begins at
        // the egg.
        if (ModuleUnlockMgr.Instance.IsUnlocked(UnlockModuleName.Pet) && !PetMgr.Instance.HasPet())
            _status = Unhatched;
        EventCenter.AddListener(EventNames.ExitPetMainView, OnExitPetMainView);
    }

    /// <summary>Who has left the pets' room is led no further.</summary>
    public int Status
    {
        get => _status;
        set
        {
            // A step that finishes after the player has left would otherwise set its next Status
            // and bring the guide back to life.
            if (_status != Left)
                _status = value;
        }
    }

    private void OnExitPetMainView(object? _) => _status = Left;

    protected override void OnGuideExit()
    {
        base.OnGuideExit();
        // Undoes the constructor's AddListener; without it the event list would keep hold of a
        // finished guide.
        EventCenter.RemoveListener(EventNames.ExitPetMainView, OnExitPetMainView);
        HideDialog();
        HideFinger();
        HideMask();
        SetBackAreaMaskVisible(false);
    }

    protected override IEnumerator MainGuide()
    {
        // Status is read only between steps, so a change made during a step takes effect when that
        // step has returned.
        while (Status is Locked or Unhatched or Hatched)
            yield return Status switch
            {
                Locked => GuideUnlock(),
                Unhatched => GuideToEgg(),
                _ => IntroducePets(),
            };
    }

    private static bool IsOpen => ModuleUnlockMgr.Instance.IsUnlocked(UnlockModuleName.Pet);

    private IEnumerator GuideUnlock()
    {
        // Ends as soon as the module is open, so a player who unlocks it at the first try is not
        // asked again, and one for whom it is open already skips the loop.
        for (int tries = 0; tries < UnlockTries && !IsOpen; tries++)
        {
            yield return ShowFingerLeftWithMask(GuideTargetID.UnlockButton, MaskAlpha);
            // The mask goes before the wait, as the player has to use the unlock window alone.
            SetBackAreaMaskVisible(false);
            yield return UntilLeft(WinID.ModuleUnlockPanel);
            // Until the server has answered, the egg asks for more stars.
            yield return Wait.While(static () => ModuleUnlockMgr.Instance is { isUnlocking: true } && !IsOpen);
        }
        if (!IsOpen)
        {
            // Done ends the guide without the egg, since the later steps need an open module.
            Status = Done;
            yield break;
        }
        SetBackAreaMaskVisible(true);
        // PetEntrance draws itself again on this, so that the egg is there before the finger
        // points at it a second later.
        EventCenter.Invoke(EventNames.PetRefreshPetEntrance);
        yield return Yielders.GetWaitForSeconds(1);
        Status = Unhatched;
    }

    private IEnumerator GuideToEgg()
    {
        // The click reaches PetEntrance, which raises UnlockedPetModule; PetMgr then asks for the
        // free pet and opens the hatching window. The step ends only when the hatching is reported
        // complete.
        yield return ShowFingerWithMask(GuideTargetID.PetButton, MaskAlpha);
        yield return Freely(GuideEvent.PetHatchComplete);
        Status = Hatched;
    }

    /// <summary>The player does something alone.</summary>
    private static IEnumerator Freely(GuideEvent until)
    {
        SetBackAreaMaskVisible(false);
        yield return WaitForGuideEventTrue(until);
        SetBackAreaMaskVisible(true);
    }

    private IEnumerator IntroducePets()
    {
        yield return WaitForGuideEventTrue(GuideEvent.EnterPetView);
        SetBackAreaMaskVisible(true);
        yield return Yielders.GetWaitForSeconds(1);
        yield return IntroduceFood();
        yield return IntroduceToyShop();
        yield return IntroducePlaying();
        SetBackAreaMaskVisible(false);
        Status = Done;
    }

    private IEnumerator IntroduceFood()
    {
        yield return ShowDialogWithMask(13, GuideTargetID.PetExpBar);
        yield return ShowFingerWithMask(GuideTargetID.PetExpBtn, MaskAlpha);
        // Leaves time for the feeding to play before the next bubble or dialog.
        yield return Yielders.GetWaitForSeconds(FeedSeconds);
        EventCenter.Invoke(EventNames.PetShowBubbleEvent, BubbleType.EnergyIcon);
        yield return ShowDialog(14);
        yield return ShowFingerWithMask(GuideTargetID.PetEnergyBtn, MaskAlpha);
        yield return Yielders.GetWaitForSeconds(FeedSeconds);
        yield return ShowDialog(15);
    }

    private IEnumerator IntroduceToyShop()
    {
        // An OpenPanel left over from an earlier window would end the wait below at once, so it is
        // dropped before the finger sends the player to the shop.
        GuideMgr.Instance.RemoveEvent(GuideEvent.OpenPanel);
        yield return ShowFingerWithMask(GuideTargetID.PetBuyToyBtn, MaskAlpha);
        yield return WaitForGuideEventTrue(GuideEvent.OpenPanel);
        yield return Yielders.GetWaitForSeconds(1);
        // Raised with true here and with false near the end of this step, so the toy window knows
        // how long it is being guided.
        EventCenter.Invoke(EventNames.PetToyGuideEvent, true);
        yield return ShowDialog(16);
        yield return ShowFingerWithMask(GuideTargetID.PetBallRight, MaskAlpha);
        // Must come before Freely, which takes the mask away and lets the player tap anywhere.
        SetToyButtonEnabled(false);
        yield return Freely(GuideEvent.GetPetToyReward);
        EventCenter.Invoke(EventNames.PetShowBubbleEvent, BubbleType.ToyIcon);
        yield return ShowDialog(17);
        // Not waited for: the button comes back half a second later, while the finger below is
        // already pointing at it.
        Utils.DelayCall(static () => SetToyButtonEnabled(true), .5f);
        yield return ShowFingerWithMask(GuideTargetID.PetToyBtn, MaskAlpha);
        GuideMgr.Instance.RemoveAllEvent();
        SetBackAreaMaskVisible(false);
        yield return UntilLeft(WinID.UIPetToyUpgradeView);
        yield return ShowDialog(18);
        EventCenter.Invoke(EventNames.PetToyGuideEvent, false);
        yield return ShowFingerWithMask(GuideTargetID.PetToyCloseBtn, MaskAlpha);
        yield return Yielders.GetWaitForSeconds(.5f);
    }

    /// <summary>A toy that has just been won must not be opened before the guide says so.</summary>
    private static void SetToyButtonEnabled(bool isEnabled)
    {
        // The button may not be registered or may be destroyed by now; then there is nothing to
        // switch.
        if (GuideMgr.Instance.GetTarget(GuideTargetID.PetToyBtn)?.transform is { } toy && toy.IsAlive())
            toy.Get<Button>()!.Enabled = isEnabled;
    }

    private static IEnumerator WaitForToy()
    {
        yield return WaitForGuideEventTrue(GuideEvent.PlayToyComplete);
        yield return Yielders.GetWaitForSeconds(.5f);
    }

    private IEnumerator IntroducePlaying()
    {
        yield return ShowDialogWithMask(19, GuideTargetID.PetBubbleBtn);
        yield return ShowDialog(20);
        yield return ShowFingerWithMask(GuideTargetID.PetPlayToyBtn, MaskAlpha);
        yield return WaitForToy();
        // The upper of the two comes first.
        yield return ShowDialogWithTwoMask(21, GuideTargetID.PetEnergyBar, GuideTargetID.PetPlayToyBtn);
        yield return ShowDialogWithMask(22, GuideTargetID.PetHelpBtn);
        // Waits for the last dialog to go before IntroducePets lifts the mask and sets Done.
        yield return WaitForGuideEventTrue(GuideEvent.DialogHideComplete);
    }
}
