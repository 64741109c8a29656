/*
 * Lays out up to three usable pets, keeps at most one of them selected and offers a film when none
 * has the energy for a skill. Show builds the icons anew from PetMgr's data, each tap comes back
 * through OnPetIconClicked, and the owner reads the result from CurSelPetData. A watched film ends
 * in OnRested, which stores the energy and takes the pet along as if it had been tapped. The valid
 * pets depend on _type, so Show has to set it before anything asks for them.
 */
namespace Snoutkin.Client;

public enum UIPetUseSkillViewType { Attack = 0, Steal = 1 }

/// <summary>Offers the pets that can help in an attack or a raid; the player takes one of them or none.</summary>
public sealed class UIPetUseSkillView : Component
{
    private const float TurnSeconds = .3f, BetweenIcons = .12f;
    /// <summary>
    /// Two pets take the first two places, left and right; a single pet takes the last one, in the
    /// middle.
    /// </summary>
    private static readonly Vec2[] _petIconPosList = [(-110, 10), (110, 10), (0, 75)];

    [Child("Circle")] private Node _circle = null!;
    [Child("Icon")] private Template _petIconPrefab = null!;
    [Child("Icons")] private Node _petIconList = null!;
    [Child("Film")] private Button _adButton = null!;
    private readonly List<UIPetUseSkillPetIcon> _icons = [];
    private UIPetUseSkillPetIcon? _curSelIcon;
    private UIPetUseSkillViewType _type;
    private Action? _onSelDogCallback;

    private static PetRuntimeData Data => PetMgr.Instance.Data;

    protected override void Awake()
    {
        _adButton.Node.SetActive(false);
        _adButton.OnClick += OnAdButtonClick;
        SceneSubsidyMgr.Instance.AddSceneSubsidyWatcher(SceneSubsidyNames.PetEnergyNotEnough, OnSceneSunsidyChanged, _adButton.Node);
    }

    /// <summary>Nothing while no pet is taken along. A new row of pets leaves the choice as it was until the next tap.</summary>
    public PetData? CurSelPetData { get; private set; }

    /// <summary>In a raid the dog starts at once.</summary>
    public void SetOnDogSelCallback(Action callback) => _onSelDogCallback = callback;

    public void Show(UIPetUseSkillViewType type)
    {
        _type = type;
        _circle.Rotation = -180;
        _circle.RotateTo(0, TurnSeconds);
        _petIconList.DestroyChildren();
        _icons.Clear();
        // The old icons are destroyed by now, so the next tap must not try to deselect one of
        // them.
        _curSelIcon = null;
        OnSceneSunsidyChanged(SceneSubsidyMgr.Instance.GetSceneSubsidyData(SceneSubsidyNames.PetEnergyNotEnough));
        var pets = GetValidPetIdList().Take(_petIconPosList.Length).Select(static id => Data.GetPetData(id)!).ToList();
        for (int i = 0; i < pets.Count; i++)
        {
            var icon = _petIconPrefab.Create<UIPetUseSkillPetIcon>(_petIconList);
            icon.Node.LocalPosition = pets.Count == 1 ? _petIconPosList[^1] : _petIconPosList[i];
            icon.SetPetData(pets[i]);
            icon.SetButtonClickedCallback(OnPetIconClicked);
            icon.Show(i * BetweenIcons);
            _icons.Add(icon);
        }
    }

    /// <summary>
    /// Keeps the server's order and drops pets that are locked, frozen or without a record, so
    /// callers may use GetPetData on these numbers without a null check.
    /// </summary>
    public List<int> GetValidPetIdList() => (_type == UIPetUseSkillViewType.Attack ? Data.SkillPetIDListAttack : Data.SkillPetIDListSteal)
        .FindAll(static id => Data.GetPetData(id) is { IsUnlock: true, IsFreeze: false });

    /// <summary>
    /// Also true when there is no valid pet at all, which is why the film button checks the count
    /// as well.
    /// </summary>
    public bool IsPetEnergyNotEnough() => !GetValidPetIdList().Exists(static id => Data.GetPetData(id)!.CurEnergy >= Data.SkillCost);

    /// <summary>A little film wakes a tired pet, if all are tired.</summary>
    private void OnSceneSunsidyChanged(SceneSubsidyData? offer) =>
        _adButton.Node.SetActive(offer?.IsCanPopup() == true && GetValidPetIdList().Count > 0 && IsPetEnergyNotEnough());

    private void OnAdButtonClick()
    {
        if (SceneSubsidyMgr.Instance.GetSceneSubsidyData(SceneSubsidyNames.PetEnergyNotEnough) is not { } offer)
            return;
        offer.rewardExtraParam = _type == UIPetUseSkillViewType.Steal ? "steal" : "attack";
        SceneSubsidyMgr.Instance.Trigger(SceneSubsidyNames.PetEnergyNotEnough, (_, isDone, reply) =>
        {
            if (isDone && reply is AdvertisingRewardRsp { Pet: { } rested })
                OnRested(rested);
        });
    }

    private void OnRested(AdvertisingPetInfo rested)
    {
        if (Data.GetPetData((int)rested.PetID) is not { } pet)
            return;
        // Stored before the window is checked, so the pet gets its energy even if the view has
        // been closed meanwhile.
        pet.SetCurEnergy((int)rested.Energy);
        if (!this.IsAlive() || !Node.IsActive || _icons.Find(icon => icon.Data == pet) is not { } shown)
            return;
        shown.SetPetData(pet);
        if (pet.CurEnergy < Data.SkillCost)
            return;
        _adButton.Node.SetActive(false);
        // A tap on the selected icon would deselect it.
        if (shown != _curSelIcon)
            OnPetIconClicked(shown);
    }

    public void Hide()
    {
        _adButton.Node.SetActive(false);
        for (int i = 0; i < _icons.Count; i++)
            _icons[i].Hide(i * BetweenIcons);
        // The node may go only after the last icon has shrunk: with three icons the wait is .36 s,
        // while the last one starts at .25 s and takes .1 s.
        Tween.Sequence(_circle.RotateTo(180, TurnSeconds), Tween.Wait(Math.Max(BetweenIcons * _icons.Count, TurnSeconds)))
            .OnEnd(() => Node.SetActive(false));
    }

    private void OnPetIconClicked(UIPetUseSkillPetIcon icon)
    {
        _curSelIcon?.SetSelected(false);
        // A second tap on the same icon takes the choice back. CurSelPetData is set before the
        // dog's callback runs, so the callback can read it.
        _curSelIcon = icon == _curSelIcon ? null : icon;
        CurSelPetData = _curSelIcon?.Data;
        _curSelIcon?.SetSelected(true);
        if (_type != UIPetUseSkillViewType.Steal || CurSelPetData?.Id != PetIds.Dog)
            return;
        Hide();
        _onSelDogCallback?.Invoke();
    }
}
