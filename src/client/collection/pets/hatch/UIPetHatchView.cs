/*
 * Runs the hatching of one egg, from the first tap to the pet with its name and a confirm button.
 * InitView resets the scene each time the window is enabled, and OnOpen then brings the pet's
 * number. OnEggTouch counts taps and picks Crack or PlayHatchSuccess, with _isOnAction shutting
 * out taps while either is busy. OnConfirmHandle closes the window and goes on to the pets' room
 * or the guide.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>An egg that the player taps until a pet comes out.</summary>
public sealed class UIPetHatchView : UIWin
{
    private const int CrackingTaps = 2, LastTap = 4;
    private const float BreakingSeconds = 1, Haste = 1.6f;

    [Child("Egg/Figure")] private ClipPlayer _spineEgg = null!;
    [Child("Shell")] private ClipPlayer _spineEggBorken = null!;
    [Child("Egg")] private Node _eggNode = null!;
    [Child("Pet")] private Node _petNode = null!;
    [Child("Pet/Figure")] private Node _petSpineNode = null!;
    [Child("Egg/Touch")] private Button _eggTouchBtn = null!;
    [Child("Pet/Confirm")] private Button _confirmBtn = null!;
    [Child("Pet/Ribbon/Title")] private Text _petNameText = null!;
    private ClipPlayer? _petSpine;
    private bool _isOnAction, _needOpen;
    private int _hitCount, _petId;

    protected override void OnAwake()
    {
        base.OnAwake();
        _eggTouchBtn.OnClick += OnEggTouch;
        _confirmBtn.OnClick += OnConfirmHandle;
    }

    protected override void OnWinEnable() => InitView();

    /// <summary>
    /// Sets _petId to 0, so it has to run before OnOpen stores the number; the other way round, the
    /// pet would be lost.
    /// </summary>
    private void InitView()
    {
        _petNode.SetActive(false);
        _spineEggBorken.Node.SetActive(false);
        _eggNode.SetActive(true);
        _petSpine?.Node.Destroy();
        _petSpine = null;
        _spineEgg.TimeScale = 1;
        _spineEgg.OnComplete = null;
        _spineEgg.Play("huxi", loop: true);
        (_hitCount, _petId, _isOnAction) = (0, 0, false);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is UIPetHatchViewParam param)
            (_petId, _needOpen) = (param.PetId, param.openPetView);
    }

    private void OnEggTouch()
    {
        if (_isOnAction)
        {
            Debug.Log($"EggIsOnAction. {_hitCount}");
            return;
        }
        Debug.Log("OnEggTouch");
        _hitCount++;
        AudioPlayer.Play(AudioNames.PetEggBroke);
        // Taps 1 and 2 play "hit1" and "hit2", tap 3 just makes its sound, and tap 4 hatches the
        // pet. Taps during a running clip return earlier and do not count.
        if (_hitCount <= CrackingTaps)
        {
            Crack("hit" + _hitCount);
        }
        else if (_hitCount == LastTap)
        {
            // Nothing clears this until InitView, so the egg takes no more taps once the pet is on
            // its way.
            _isOnAction = true;
            _spineEgg.TimeScale = Haste;
            StartRoutine(PlayHatchSuccess(BreakingSeconds));
        }
    }

    private void Crack(string clip)
    {
        _isOnAction = true;
        _spineEgg.OnComplete = track =>
        {
            // The queued loop reports to the same handler, but only the end of the crack itself
            // may let the next tap in.
            if (track != clip)
                return;
            Debug.Log("track complete: " + track);
            _isOnAction = false;
        };
        _spineEgg.Play(clip);
        _spineEgg.Queue(clip + "_loop", loop: true);
    }

    private IEnumerator PlayHatchSuccess(float delay)
    {
        AudioPlayer.Play(AudioNames.PetBirth);
        yield return Yielders.GetWaitForSeconds(delay);
        _spineEgg.TimeScale = 1;
        _spineEgg.Play("hit3");
        _spineEggBorken.Node.SetActive(true);
        _petNameText.Content = Language.GetText("Pet.PetName." + _petId);
        _eggNode.SetActive(false);
        _petNode.SetActive(true);
        _spineEggBorken.Play("guang");
        _petSpine = Global.Assets.PetCommonRes?.GetPetPrefab(_petId)?.Create<ClipPlayer>(_petSpineNode);
        // Without a figure the window still shows the name and the confirm button, so the player
        // can go on.
        if (_petSpine == null)
            yield break;
        _petSpine.Node.Scale = PetCommonAssets.SizeOf(_petId);
        _petSpine.Skin = "1";
        _petSpine.Play("food");
        _petSpine.Queue("daiji", loop: true);
        AudioPlayer.Play(AudioNames.GetPetFeedEngAudio(_petId), .2f);
    }

    private void OnConfirmHandle()
    {
        // Read before closing, so that nothing done on closing can change the answer.
        bool needOpen = _needOpen;
        CloseWithoutParam();
        if (needOpen)
            PetMgr.Instance.OpenPet();
        if (GuideMgr.Instance.IsGuideingById(GuideID.FucUnlock))
            GuideMgr.Instance.InvokeEvent(GuideEvent.PetHatchComplete);
    }
}
