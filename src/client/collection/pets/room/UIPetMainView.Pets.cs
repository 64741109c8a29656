/*
 * Builds the row of pet buttons and puts the chosen pet, or its egg, into the room. InitView fills
 * the row and ends in ChoosePetByID, the one path by which the choice changes: it resets the old
 * button and figure, stores the new record in _curSelPetData and then redraws each part from it.
 * Touches and idle moves play on _petSpine, which is rebuilt at each choice. The onPlayAnim flag
 * keeps a second touch from cutting into a running one.
 */
namespace Snoutkin.Client;

// The row of pets, and the one that is shown.
public sealed partial class UIPetMainView
{
    private const float SmallButton = .85f, Moment = .3f;

    /// <summary>What the frame hangs below the button that it surrounds.</summary>
    private const float FrameDrop = 27;

    [Child("Content/Name")] private ClipPlayer _petNameSpine = null!;
    [Child("Content/Name/Ribbon/Title")] private Text _nameTxt = null!;
    [Child("Content/Pet")] private Node _petSpineNode = null!;
    [Child("Content/Touch")] private PointerHandle _petTouchedHandle = null!;
    [Child("Content/List/Buttons")] private Node _petBtnList = null!;
    [Child("Content/List/Frame")] private Node _selectFrame = null!;
    [Child("Content/List/Arrow")] private Node _selectArow = null!;
    [Child("ListButton")] private Template _petListBtnPrefab = null!;
    private readonly List<UIPetListBtn> _petListBtns = [];
    /// <summary>
    /// The figure now in the room, a pet or an egg. It is null when its template could not be had,
    /// so users have to test it.
    /// </summary>
    private ClipPlayer? _petSpine;
    private PetData? _curSelPetData;
    private bool onPlayAnim;

    private void InitView(int? shown)
    {
        _energyIconNode.Node.SetActive(false);
        _expProgress.sliceFillAmount = _energyProgress.sliceFillAmount = 0;
        for (int i = 0; i < Data.Pets.Count; i++)
        {
            // Buttons from an earlier call are used again; new ones are made just for the pets
            // beyond them.
            if (i >= _petListBtns.Count)
            {
                var added = _petListBtnPrefab.Create<UIPetListBtn>(_petBtnList);
                added.SetOnClickedCallback(OnListTapped);
                _petListBtns.Add(added);
            }
            var button = _petListBtns[i];
            button.Node.Scale = SmallButton;
            button.SetSelected(false);
            button.SetData(Data.GetPetData(i + 1));
        }
        // UpdateSelEffect reads the chosen button's position, so the row has to be laid out before
        // a pet is chosen.
        Layout.Now(_petBtnList);
        _curSelPetData = null;
        // A pet asked for by the caller comes first, then the one that follows the player, then
        // the Elephant.
        ChoosePetByID(shown ?? (Data.GetPetData(Data.FollowPetID) == null ? PetIds.Elephant : Data.FollowPetID));
    }

    private void OnListTapped(int petId)
    {
        if (_curSelPetData?.Id != petId)
            ChoosePetByID(petId);
    }

    /// <summary>
    /// Pet 1 has index 0. A number outside the list gives null, not an exception.
    /// </summary>
    private UIPetListBtn? ButtonOf(PetData? pet) => pet == null ? null : _petListBtns.ElementAtOrDefault(pet.Id - 1);

    private void ChoosePetByID(int petId)
    {
        // The touch flag and the end handler belong to the old figure. If the flag stayed set, the
        // new pet would not react to touches.
        onPlayAnim = false;
        if (_petSpine != null)
            _petSpine.OnComplete = null;
        if (ButtonOf(_curSelPetData) is { } before)
        {
            before.SetSelected(false);
            before.Node.ScaleTo(SmallButton, Moment);
        }
        _curSelPetData = Data.GetPetData(petId);
        RefreshFreePetTime();
        // For an unknown number the old figure stays in place, but the old button has already been
        // deselected.
        if (_curSelPetData is not { } pet)
            return;
        UpdatePetSpine(pet);
        UpdatePetNameSpine();
        UpdateSelEffect(pet);
        UpdateSkillInfo(pet);
        UpdatePetProgressBar(pet, false);
        UpdateMenuIcon(pet);
        UpdateButtons(pet);
    }

    private void UpdatePetSpine(PetData pet)
    {
        _petSpine?.Node.Destroy();
        HideBubbleNode();
        _petSpine = (pet.IsUnlock ? Assets?.GetPetPrefab(pet.Id) : Assets?.GetPetEggPrefab())?.Create<ClipPlayer>(_petSpineNode);
        if (_petSpine == null)
            return;
        if (!pet.IsUnlock)
        {
            _petSpine.Node.Scale = .8f;
            _petSpine.Play("huxi", loop: true);
            return;
        }
        _petSpine.Node.Scale = PetCommonAssets.SizeOf(pet.Id);
        _petSpine.Skin = pet.GetSkinId().ToString();
        PlayPetIdleAnimation(false);
        // A pet without experience wishes for cake; the others wish for a snack.
        ShowBubbleNode(pet.Exp == 0 ? BubbleType.ExpIcon : BubbleType.EnergyIcon);
    }

    private void UpdatePetNameSpine()
    {
        // The name is changed when track "2" ends and is read at that moment, so after quick
        // switching the latest pet's name appears.
        _petNameSpine.OnComplete = track =>
        {
            if (track == "2")
                _nameTxt.Content = _curSelPetData?.Name ?? "";
        };
        HideName();
        ShowName();
    }

    private void HideName() => _petNameSpine.Play("2");

    private void ShowName()
    {
        _petNameSpine.Queue("1");
        _petNameSpine.Queue("3", loop: true);
    }

    private void UpdateSelEffect(PetData pet)
    {
        if (ButtonOf(pet) is not { } button)
            return;
        var place = _selectFrame.Parent!.WorldToLocal(button.Node.Position);
        // A followed pet's frame pulses in an endless loop, which has to be stopped before the
        // frame is moved and scaled anew.
        Tween.KillOf(_selectFrame);
        _selectFrame.LocalPosition = place - (0, FrameDrop);
        if (pet.IsFollow)
        {
            _selectFrame.Scale = 1;
            _selectFrame.PunchScale(.2f, 1.6f, 1).Loop();
        }
        else
        {
            _selectFrame.Scale = 1.2f;
            _selectFrame.ScaleTo(1, Moment);
        }
        Tween.KillOf(_selectArow);
        // The arrow slides sideways to the button and keeps its own height.
        _selectArow.LocalMoveTo((place.X, _selectArow.LocalPosition.Y), .35f);
        // When the same pet is chosen again, ChoosePetByID has just begun to shrink this very
        // button; that tween would work against the growth started below.
        Tween.KillOf(button.Node);
        button.SetSelected(true);
        button.Node.ScaleTo(1, Moment);
    }

    private void PlayPetIdleAnimation(bool isQueued)
    {
        if (_petSpine == null || _curSelPetData is not { } pet)
            return;
        string mood = MoodOf(pet), first = $"{mood}_{Random.Shared.Next(1, 3)}";
        Debug.Log("firstAniName " + first);
        // Queued, the idle move waits for the clip that is playing; otherwise it replaces it.
        // Either way one of two short moves, such as "daiji_1", leads into the endless mood loop.
        if (isQueued)
            _petSpine.Queue(first);
        else
            _petSpine.Play(first);
        _petSpine.Queue(mood, loop: true);
    }

    private static string MoodOf(PetData pet) => pet is { IsHungry: true, IsUnlock: true } ? "hugry" : "daiji";

    private void OnPetTouched(PointEventData pointer)
    {
        if (pointer.EventType != PointEventType.Down || onPlayAnim || _petSpine == null || _curSelPetData is not { IsUnlock: true } pet)
            return;
        onPlayAnim = true;
        string mood = MoodOf(pet);
        int way = Random.Shared.NextSingle() < .5f ? 1 : 2;
        var figure = _petSpine;
        figure.Play($"{mood}_{way}");
        figure.Queue(mood, loop: true);
        // The short move has a name with a number, so it does not match here. The flag is released
        // when the mood track that follows completes for the first time.
        figure.OnComplete = track =>
        {
            if (track is "daiji" or "hugry")
                (figure.OnComplete, onPlayAnim) = (null, false);
        };
        AudioPlayer.Play(AudioNames.GetPetTouchedAudio(pet.Id, pet.IsHungry ? 2 : 1, way));
    }
}
