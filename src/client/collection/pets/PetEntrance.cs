/*
 * Draws the pet that follows the player, or an egg, on the main screen's pet button and opens the
 * pets' room on a click. Refresh picks the figure from the module lock and Data.FollowPetID, and
 * runs when the component is enabled and on each PetRefreshPetEntrance. ShowEgg and ShowPet first
 * clear the old figure and then let Place build the new one. Apart from this, Tick looks once a
 * second whether the red mark is due.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The pet beside the wheel, or the egg out of which the first one comes.</summary>
public sealed class PetEntrance : Component
{
    private const int Nobody = 0;
    private const float PetSize = .5f, EggSize = .3f;

    [Child("Pet")] private Node _petNode = null!;
    [Child("Shadow")] private Node _shadow = null!;
    [Child("RedMark")] private Node _redDot = null!;
    private Button _btn = null!;
    private ClipPlayer? _petSpine;
    /// <summary>
    /// Number of the pet whose figure was drawn last; RemoveFigure sets it to 0, so it is also 0
    /// while the egg lies here.
    /// </summary>
    private int _curPetId = -1;

    private static PetRuntimeData Data => PetMgr.Instance.Data;

    protected override void Awake()
    {
        _btn = Get<Button>()!;
        _btn.OnClick += OnClick;
        _redDot.SetActive(false);
        GuideMgr.Instance.SetTarget(GuideTargetID.PetButton, _btn.Node, GuideTargetType.UI);
        var collecting = CommonAnimationHelper.Instance;
        collecting.RegisterDefaultTarget(PropertyNames.PetFeedEnergy, _petNode);
        collecting.RegisterDefaultTarget(PropertyNames.PetFeedExp, _petNode);
        this.Hear(EventNames.PetRefreshPetEntrance, OnRefresh);
    }

    protected override void OnEnable()
    {
        // Not forced, so a figure of the same pet survives when the component is switched off and
        // on.
        Refresh(false);
        StartRoutine(Tick());
    }

    private void OnRefresh(object? _) => Refresh(true);

    private IEnumerator Tick()
    {
        while (true)
        {
            // Asked again each second, because the times it depends on run out without an event.
            _redDot.SetActive(HasNews);
            yield return Yielders.GetWaitForSeconds(1);
        }
    }

    private static bool HasNews
    {
        get
        {
            var (manager, follower) = (PetMgr.Instance, Data.FollowPetID);
            if (follower <= 0)
                return false;
            // Toys are looked up by the number of their pet. A toy the player does not have gives
            // null, which does not match the pattern and so is not ready.
            bool isToyReady = manager.ToyStoreData.leftTime < 1 || Data.GetPetToyData(follower) is { LeftTime: < 1 };
            // The two halves stand apart, as && binds before ||. A ready toy counts only until the
            // pets have been visited; a free pet that is due counts even after that, as long as a
            // pet other than the dragon is still locked.
            return isToyReady && !manager.IsEnterPetView || Data.FreePetLeftTime < 1 && Data.Pets.Values.Any(static pet => pet is { IsUnlock: false, Id: not PetIds.Dragon });
        }
    }

    private void Refresh(bool isForced)
    {
        bool isUnlocked = ModuleUnlockMgr.Instance.IsUnlocked(UnlockModuleName.Pet);
        string? next = (ActivityCenterMgr.Instance.GetActivityData(ActivityName.UnlockEntrance) as UnlockEntranceData)?.Mod;
        int follower = Data.FollowPetID;
        Debug.LogWarning($"isUnlockPet:{isUnlocked}PetMgr.Instance.Data.FollowPetID:{follower} actData?.Mod:{next}");
        // The order decides. Without a follower the egg shows when the module is open or is the
        // next to be unlocked; a locked module otherwise shows nothing; an open one shows the
        // follower. If pet 2 stands here and still follows, an unforced call changes nothing,
        // while a forced one builds it anew, which also updates its skin and its hunger.
        if ((isUnlocked || next == UnlockModuleName.Pet) && follower < 1)
            ShowEgg();
        else if (!isUnlocked)
            RemoveFigure();
        else if ((follower != _curPetId || isForced) && Data.GetPetData(follower) is { } pet)
            ShowPet(pet);
        // Checked after all branches, so no shadow is left where no figure could be made.
        _shadow.SetActive(_petSpine != null);
    }

    private void RemoveFigure()
    {
        _petSpine?.Node.Destroy();
        (_petSpine, _curPetId) = (null, Nobody);
    }

    private void ShowEgg()
    {
        RemoveFigure();
        Place(Global.Assets.PetCommonRes?.GetPetEggPrefab(), EggSize);
    }

    private void ShowPet(PetData pet)
    {
        RemoveFigure();
        _curPetId = pet.Id;
        // The elephant stands at .5 * 1.1 = .55, the others at .5.
        Place(Global.Assets.PetCommonRes?.GetPetPrefab(pet.Id), PetSize * PetCommonAssets.SizeOf(pet.Id));
        if (_petSpine == null)
            return;
        _petSpine.Skin = pet.GetSkinId().ToString();
        _petSpine.Play(pet.IsHungry ? "hugry" : "daiji", loop: true);
    }

    private void Place(Template? figure, float scale)
    {
        // Without the common assets or a template this stays null, which ShowPet, Refresh and
        // OnClick test for.
        _petSpine = figure?.Create<ClipPlayer>(_petNode);
        (_petNode.Pivot, _petNode.AnchorMin, _petNode.AnchorMax, _petNode.AnchoredPosition) = ((.5f, 0), (1, 0), (1, 0), (-90, 25));
        if (_petSpine != null)
            (_petSpine.Node.AnchoredPosition, _petSpine.Node.Scale) = ((0, -50), scale);
    }

    private void OnClick()
    {
        if (_petSpine == null || UIManager.Instance.GetWinInstance(WinID.UIPetMainView) is { IsOpened: true })
            return;
        // The egg can lie here before the module is open, so the lock is tested before the missing
        // follower; otherwise the click would ask the server for a pet too early.
        if (!ModuleUnlockMgr.Instance.IsUnlocked(UnlockModuleName.Pet))
            TopTip.Show(Language.GetText("Pet.Module.Unlock"));
        else if (Data.FollowPetID < 1)
            EventCenter.Invoke(EventNames.UnlockedPetModule);
        else
            PetMgr.Instance.OpenPet();
    }
}
