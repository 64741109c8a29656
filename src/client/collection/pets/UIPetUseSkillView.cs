namespace Snoutkin.Client;

public enum UIPetUseSkillViewType { Attack = 0, Steal = 1 }

/// <summary>Offers the pets that can help in an attack or a raid; the player takes one of them or none.</summary>
public sealed class UIPetUseSkillView : Component
{
    private const float TurnSeconds = .3f, BetweenIcons = .12f;
    private static readonly Vec2[] _petIconPosList = [(-110, 10), (110, 10), (0, 75)];

    [Child("Circle")] private Node _circle = null!;
    [Child("Icon")] private Template _petIconPrefab = null!;
    [Child("Icons")] private Node _petIconList = null!;
    private readonly List<UIPetUseSkillPetIcon> _icons = [];
    private UIPetUseSkillPetIcon? _curSelIcon;
    private UIPetUseSkillViewType _type;
    private Action? _onSelDogCallback;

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
        _curSelIcon = null;
        var pets = GetValidPets().Take(_petIconPosList.Length).ToList();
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

    private IEnumerable<PetData> GetValidPets()
    {
        var data = PetMgr.Instance.Data;
        return (_type == UIPetUseSkillViewType.Attack ? data.SkillPetIDListAttack : data.SkillPetIDListSteal)
            .Select(data.GetPetData).OfType<PetData>().Where(static pet => pet is { IsUnlock: true, IsFreeze: false });
    }

    public void Hide()
    {
        for (int i = 0; i < _icons.Count; i++)
            _icons[i].Hide(i * BetweenIcons);
        Tween.Sequence(_circle.RotateTo(180, TurnSeconds), Tween.Wait(Math.Max(BetweenIcons * _icons.Count, TurnSeconds)))
            .OnEnd(() => Node.SetActive(false));
    }

    private void OnPetIconClicked(UIPetUseSkillPetIcon icon)
    {
        _curSelIcon?.SetSelected(false);
        _curSelIcon = icon == _curSelIcon ? null : icon;
        CurSelPetData = _curSelIcon?.Data;
        _curSelIcon?.SetSelected(true);
        if (_type != UIPetUseSkillViewType.Steal || CurSelPetData?.Id != PetIds.Dog)
            return;
        Hide();
        _onSelDogCallback?.Invoke();
    }
}
