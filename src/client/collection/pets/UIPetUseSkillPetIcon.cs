/*
 * Draws one pet of the row in UIPetUseSkillView and turns a tap into a choice, a purchase or a
 * meal. The owner calls SetPetData before SetSelected, because RefreshUI reads Data without a null
 * check. SetPetData, SetSelected and a finished meal end in RefreshUI, which redraws the icon from
 * Data and _isSelected. The icon does not settle the choice; it hands itself to the callback, and
 * the view answers with SetSelected.
 */
namespace Snoutkin.Client;

/// <summary>A pet that can be taken along, with the energy it has left.</summary>
public sealed class UIPetUseSkillPetIcon : Component
{
    private const float Moment = .01f;

    [Child("Content")] private Node _content = null!;
    [Child("Content/Ground")] private Node _unselected = null!;
    [Child("Content/Selected")] private Node _selectedEffect = null!;
    [Child("Content/Pet")] private Image _petIcon = null!;
    [Child("Content/Energy/Fill")] private UIFillSlicedImage _energyProgress = null!;
    [Child("Content/Button")] private Button _button = null!;
    [FromTemplate] private List<Sprite> _petIcons = [];
    private Action<UIPetUseSkillPetIcon>? _onClickCallback;
    private Tween? _showTween, _hideTween;
    private bool _isSelected;

    public PetData? Data { get; private set; }

    /// <summary>
    /// Energy equal to the cost is enough: at a cost of 10, a pet with 10 can go and one with 9 is
    /// tired.
    /// </summary>
    private bool IsTired => Data == null || Data.CurEnergy < PetMgr.Instance.Data.SkillCost;

    protected override void Awake()
    {
        _content.SetActive(false);
        _button.OnClick += OnClick;
    }

    /// <summary>
    /// A delayed tween left running could still switch _content on or off after the icon is
    /// disabled.
    /// </summary>
    protected override void OnDisable()
    {
        _showTween?.Kill();
        _hideTween?.Kill();
    }

    public void SetButtonClickedCallback(Action<UIPetUseSkillPetIcon> callback) => _onClickCallback = callback;

    public void SetPetData(PetData petData)
    {
        Data = petData;
        RefreshUI();
    }

    public void SetSelected(bool isSelected)
    {
        _isSelected = isSelected;
        RefreshUI();
    }

    private void RefreshUI()
    {
        _petIcon.Sprite = _petIcons.ElementAtOrDefault(Data!.Id - 1);
        _selectedEffect.SetActive(_isSelected);
        _unselected.SetActive(!_isSelected);
        // The cast keeps the fraction: 30 of 40 gives .75, where whole numbers would give 0. A
        // maximum of 0 shows an empty bar.
        _energyProgress.sliceFillAmount = Data.MaxEnergy == 0 ? 0 : (float)Data.CurEnergy / Data.MaxEnergy;
        foreach (var picture in _content.GetAllInChildren<Image>())
            picture.Look = IsTired ? Look.Grey : Look.Normal;
    }

    public void Show(float delay) => _showTween = Tween.Sequence(
        Tween.Wait(delay + Moment), Tween.Call(() => _content.SetActive(true)), Node.PunchScale(1, .4f, 4).WithEase(Ease.OutBack));

    public void Hide(float delay) => _hideTween = Node.ScaleTo(.1f, .1f, Ease.OutBack).After(delay + Moment).OnEnd(() => _content.SetActive(false));

    private void OnClick()
    {
        if (!IsTired)
            _onClickCallback?.Invoke(this);
        else if (Global.UserData.PetFeedEnergy.Value < 1)
            QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.PetFeedEnergy, 1, PetMgr.ReportPlace);
        else
            UICommonDialogSnout.Show(new UICommonDialogSnoutParam(Language.GetText("Pet.Skill.EnergyNotEnought"), callback: Feed));
    }

    private void Feed()
    {
        if (Data != null)
            GameStateUtils.ActiveLoadingUntil(PetMgr.Instance.RequestFeedPet(PropertyNames.PetFeedEnergy, Data.Id, (isDone, _, _) =>
            {
                // The view may have destroyed this icon before the answer comes.
                if (isDone && this.IsAlive())
                    RefreshUI();
            }));
    }
}
