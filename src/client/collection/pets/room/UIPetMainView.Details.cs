/*
 * Shows the chosen pet's level, energy and skills, and runs its two main actions, unlocking and
 * following. ChoosePetByID in this class calls the Update methods with the chosen record; the
 * actions call PetMgr and redraw when the answer comes. Unlocking is free or paid as
 * IsDiamondUnlock decides, and leads through the hatch view to OnHatched. Following leads to
 * OnFollows, which must fetch the records anew before it draws. Callbacks check that the view is
 * still there.
 */
namespace Snoutkin.Client;

// Level and energy, what the pet can do, and whether it follows or still has to hatch.
public sealed partial class UIPetMainView
{
    private static readonly Color AtWork = Color.Parse("#0268B2"), AtRest = Color.Parse("#919191");

    [Child("Content/Info")] private Node _petInfoNode = null!;
    [Child("Content/Info")] private Group _petInfoNodeCanvasGroup = null!;
    [Child("Content/Info/ExpBarBG/Level/Text")] private Text _levelTxt = null!;
    [Child("Content/Info/ExpBarBG/Fill")] private UIFillSlicedImage _expProgress = null!;
    [Child("Content/Info/ExpBarBG/Text")] private Text _expProgressTxt = null!;
    [Child("Content/Info/EnergyBarBG/Fill")] private UIFillSlicedImage _energyProgress = null!;
    [Child("Content/Info/EnergyBarBG/Text")] private Text _eneryProgressTxt = null!;
    [Child("Content/Skill1/Ring/Icon")] private Image _skillIcon1 = null!;
    [Child("Content/Skill2/Ring/Icon")] private Image _skillIcon2 = null!;
    [Child("Content/Skill1/Text")] private Text _skillInfoTxt1 = null!;
    [Child("Content/Skill2/Text")] private Text _skillInfoTxt2 = null!;
    [Child("Content/Skill1")] private PointerHandle _skillInfoBtn1 = null!;
    [Child("Content/Skill2")] private PointerHandle _skillInfoBtn2 = null!;
    [Child("Content/Skill2/Effect")] private ClipPlayer _skillIcon2Effect = null!;
    [Child("Content/SkillInfo")] private Node _skillInfoPopupNode = null!;
    [Child("Content/SkillInfo/Back/Text")] private Text _skillInfoPopupTxt = null!;
    [Child("Content/Follow")] private Button _followBtn = null!;
    [Child("Content/Follow/Icon")] private Image _followBtnIcon = null!;
    [Child("Content/Follow/Text")] private Text _followBtnText = null!;
    [Child("Content/Get")] private Button _getBtn = null!;
    [Child("Content/Get/Diamonds")] private Node _getDiamondNode = null!;
    [Child("Content/Get/Diamonds/Text")] private Text _getDiamondNumText = null!;
    [Child("Content/Get/Time")] private Text _freePetTimeTxt = null!;
    /// <summary>
    /// Kept so that a new update can stop the running one; otherwise two tweens would write the
    /// same bar.
    /// </summary>
    private Tween? _expFill, _energyFill;

    private void BindButtons()
    {
        _followBtn.OnClick += Follow;
        _getBtn.OnClick += Unlock;
    }

    /// <summary>
    /// Gives a bar's fill from 0 to 1: 30 of 120 is .25, 150 of 120 is held at 1, and a whole of
    /// zero or less gives 0 instead of a division by zero.
    /// </summary>
    private static float Share(int part, int whole) => whole <= 0 ? 0 : Math.Clamp((float)part / whole, 0, 1);

    private static Tween Fill(UIFillSlicedImage bar, float share) =>
        Tween.Of(bar, share, 1, () => bar.sliceFillAmount, value => bar.sliceFillAmount = value);

    private void UpdatePetProgressBar(PetData pet, bool isLevelUp)
    {
        // For a locked pet the panel fades out and its old contents stay untouched.
        _petInfoNodeCanvasGroup.FadeTo(pet.IsUnlock ? 1 : 0, Moment);
        if (!pet.IsUnlock)
            return;
        _levelTxt.Content = pet.Level.ToString();
        _eneryProgressTxt.Content = $"{pet.CurEnergy}/{pet.MaxEnergy}";
        _energyFill?.Kill();
        _energyFill = Fill(_energyProgress, Share(pet.CurEnergy, pet.MaxEnergy));
        _expFill?.Kill();
        var rise = Fill(_expProgress, Share(pet.Exp, pet.ExpNeed));
        string exp = $"{pet.Exp}/{pet.ExpNeed}";
        // After a level-up the bar runs to full, drops to empty and rises to the new share: at
        // 5/50 it goes to 1, then 0, then .1. The text waits for the end so that it does not show
        // the new numbers beside the old bar.
        if (isLevelUp)
            _expFill = Tween.Sequence(Fill(_expProgress, 1), Tween.Call(() => _expProgress.sliceFillAmount = 0), rise).OnEnd(() => _expProgressTxt.Content = exp);
        else
            (_expFill, _expProgressTxt.Content) = (rise, exp);
    }

    private void UpdateSkillInfo(PetData pet)
    {
        _skillIcon1.Sprite = Assets?.GetPetSkillIcon(pet.Id, isAuto: false);
        _skillIcon2.Sprite = Assets?.GetPetSkillIcon(pet.Id, isAuto: true);
        _skillInfoTxt1.Content = Language.GetText("Pet.Skill.Main.Desc." + pet.Id);
        _skillInfoTxt2.Content = Language.GetText("Pet.Skill.Auto.Desc." + pet.Id);
        // The automatic skill is drawn as working just for the pet that follows the player.
        bool isFollowing = pet.Id == Data.FollowPetID;
        _skillInfoTxt2.Color = isFollowing ? AtWork : AtRest;
        Utils.SetGreyStatusRecursively(_skillIcon2.Node.Parent!, isFollowing);
    }

    private void OnSkillPressed(PointEventData pointer, Node icon, bool isAuto)
    {
        // Letting go hides the popup before any check on the pet, so it cannot stay open if the
        // choice changed during the press.
        if (pointer.EventType is PointEventType.Up or PointEventType.Cancel)
            _skillInfoPopupNode.SetActive(false);
        // The order matters: DoPetBaseCheck shows a tip when it fails, so it must run for a press
        // and not for other pointer events.
        if (pointer.EventType != PointEventType.Down || !DoPetBaseCheck() || _curSelPetData is not { } pet)
            return;
        _skillInfoPopupNode.LocalPosition = _skillInfoPopupNode.Parent!.WorldToLocal(icon.Position) + (0, 50);
        _skillInfoPopupTxt.Content = isAuto ? PetSkillTexts.Auto(pet, Data.GetPetToyData(pet.Id)) : Language.GetText("Pet.Skill.Main.Info." + pet.Id);
        _skillInfoPopupNode.SetActive(true);
    }

    /// <summary>
    /// Diamonds are needed while the free timer still runs, and for the Dragon at all times.
    /// </summary>
    private static bool IsDiamondUnlock(PetData pet) => Data.FreePetLeftTime > 0 || pet.Id == PetIds.Dragon;

    private void RefreshFreePetTime()
    {
        if (_curSelPetData is not { } pet)
        {
            Debug.Log("RefreshFreePetTime _curSelPetData == null");
            return;
        }
        bool isPaid = IsDiamondUnlock(pet);
        // The Dragon costs diamonds but is given no countdown, because waiting does not make it
        // free.
        _freePetTimeTxt.Content = isPaid && pet.Id != PetIds.Dragon
            ? StringUtils.FormatLanguage("Pet.Toy.Free.Time", Utils.GetCountdownString(Data.FreePetLeftTime, "hh:mm:ss")) : "";
        _getDiamondNumText.Content = Data.PetUnlockConfig?.PetCost.ToString() ?? "";
        _getDiamondNode.SetActive(isPaid);
        // The dots depend on the same timer, so they are renewed together with the countdown.
        foreach (var button in _petListBtns)
            button.UpdateRedDot();
    }

    private void UpdateButtons(PetData pet)
    {
        bool isFollowing = pet.Id == Data.FollowPetID;
        _getBtn.Node.SetActive(!pet.IsUnlock);
        _followBtn.Node.SetActive(pet.IsUnlock);
        // The follow button is hidden for a locked pet, so its icon, text and lock need no update.
        if (!pet.IsUnlock)
            return;
        _followBtnIcon.Node.SetActive(isFollowing);
        _followBtnText.Content = Language.GetText(isFollowing ? "Pet.Button.Followed" : "Pet.Button.Follow");
        Utils.SetButtonLocked(_followBtn, isFollowing);
    }

    private void Unlock()
    {
        if (_curSelPetData is not { IsUnlock: false } pet)
            return;
        // Decided once, so that the price check and the free flag in the request agree even if the
        // timer runs out in between.
        bool isPaid = IsDiamondUnlock(pet);
        // Nobody pays a price that is not known yet.
        if (isPaid && Data.PetUnlockConfig == null)
            return;
        int cost = isPaid ? Data.PetUnlockConfig!.PetCost : 0;
        // At a cost of 300 with 120 diamonds, 180 are missing and the store is offered for that
        // amount. A free pet costs 0, so nothing is missing.
        long missing = cost - Global.UserData.Diamond.Value;
        if (missing > 0)
        {
            QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.Diamond, missing, PetMgr.ReportPlace);
            return;
        }
        GameStateUtils.ActiveLoadingUntil(PetMgr.Instance.RequestGetPet(pet.Id.ToString(), !isPaid, cost, isDone =>
        {
            if (isDone)
                UIManager.Open(WinID.UIPetHatchView, new UIPetHatchViewParam(pet.Id, openPetView: false), _ => OnHatched(pet.Id));
        }));
    }

    private void OnHatched(int petId)
    {
        // The view may have been closed or hidden by the time this callback runs.
        if (!this.IsAlive() || !Node.IsActive)
            return;
        // Choosing the same pet again replaces the egg with the pet's own figure and switches the
        // buttons and the info panel.
        ChoosePetByID(petId);
        foreach (var button in _petListBtns)
            button.Refresh();
    }

    private void Follow()
    {
        if (_curSelPetData is { } pet)
            StartRoutine(PetMgr.Instance.RequestPetFollow(pet.Id, (isDone, _) =>
            {
                if (isDone && IsActiveAndEnabled)
                    OnFollows(pet.Id);
            }));
    }

    private void OnFollows(int petId)
    {
        // The answer has made new records of all pets.
        _curSelPetData = Data.GetPetData(_curSelPetData?.Id ?? 0);
        // The row's buttons hold records of their own, so they too are given the new ones. Pets
        // are numbered from 1 and the list from 0.
        for (int i = 0; i < _petListBtns.Count; i++)
            _petListBtns[i].SetData(Data.GetPetData(i + 1));
        if (_curSelPetData is not { } pet)
            return;
        // These two are redrawn whichever pet is shown, because following one pet changes the
        // state of the one followed before.
        UpdateSkillInfo(pet);
        UpdateButtons(pet);
        // Another one may stand in the room by now.
        if (pet.Id != petId)
            return;
        _skillIcon2Effect.Node.SetActive(true);
        _skillIcon2Effect.OnComplete = _ => _skillIcon2Effect.Node.SetActive(false);
        _skillIcon2Effect.Play("animation");
        // The upper bound of Next is exclusive, so the last argument is 1 or 2.
        AudioPlayer.Play(AudioNames.GetPetTouchedAudio(pet.Id, pet.IsHungry ? 2 : 1, Random.Shared.Next(1, 3)));
    }
}
